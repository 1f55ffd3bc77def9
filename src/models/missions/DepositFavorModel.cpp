#include "models/missions/DepositFavorModel.h"

#include <algorithm>

#include "app/store/StoreBridge.h"
#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"

namespace Pv2 {

using PvMobile::LoginCode;
using Velkor::TickClock;
using Velkor::Trace::WriteInfo;

namespace {

using Then = engine::Callback<void()>;

LoginCode AskToBuy(Then openStore, Then onNoCode = {}) {
    constexpr int kSeconds = 10;
    const auto use = [=](const std::string& loginCode) {
        if (loginCode.empty()) return onNoCode();
        setUserLC(loginCode);
        openStore();
    };
    return LoginCode::Ask(use, kSeconds);
}

}

const CommandTable<DepositFavorModel> DepositFavorModel::kCommands = {
    {DEPOSIT_FAVOR_INFO, &DepositFavorModel::OnPlayerFavorDetailData},
    {DEPOSIT_FAVOR_BOUGHT, &DepositFavorModel::ReqFavorInfo},
};

void DepositFavorModel::Init(std::shared_ptr<IUserClient> userClient) {
    if (m_userClient || !userClient) return;
    m_userClient = std::move(userClient);
    m_service.Open(*m_userClient);
    ResetCallback();
}

void DepositFavorModel::End() {
    if (!m_userClient) return;
    ResetCallback();
    m_service.Close();
    for (Command stale; m_service.TryPop(stale);) continue;
    m_userClient = nullptr;
    m_loginCode.End();
}

void DepositFavorModel::Process() {
    if (!m_userClient) return;
    // Commands for other models of this service are ignored here.
    if (Command command; m_service.TryPop(command)) kCommands.TryDispatch(*this, command.Type(), command.Content());
    CheckFavorTimer();
}

void DepositFavorModel::SendCommand(const Command& command) const {
    if (m_service.IsAvailable())
        m_service.Send(command);
    else
        WriteInfo("ServiceClient type %d State is %d", ServiceType::PokerOperation,
                  m_userClient->CreateServiceClient(ServiceType::PokerOperation)->GetState());
}

// The offer

void DepositFavorModel::ReqFavorInfo() {
    if (!m_userClient) return;
    m_askedTick = TickClock::Now();
    SendCommand(Command(DEPOSIT_FAVOR_INFO));
}

void DepositFavorModel::ClearFavorData() {
    m_isAnnounced = false;
    EndOffer();
}

void DepositFavorModel::EndOffer() {
    m_offer = {};
    m_endTick = TickClock::Now();
}

bool DepositFavorModel::IsAllow() const { return m_userClient && TickClock::Now() < m_endTick; }

std::int32_t DepositFavorModel::GetRemainTime() const {
    if (!m_hadOffer) return INT32_MAX;
    const std::uint64_t left = m_endTick - std::min(m_endTick, TickClock::Now());
    return static_cast<std::int32_t>(std::min<std::uint64_t>(left, INT32_MAX));
}

void DepositFavorModel::OnPlayerFavorDetailData(const PlayerFavorDetailData& offer) {
    if (IsAllow() || offer.remainSeconds <= 0) return;
    const std::uint64_t left = static_cast<std::uint64_t>(offer.remainSeconds) * 1000;
    const Made made{m_userClient->GetAccountId(), offer.productId, m_askedTick + left, TickClock::Now() + left};
    if (IsPaid(made)) return;  // until the platform knows of the purchase, it may still make the offer; the player must not pay twice
    m_last = made;
    m_offer = offer;
    m_hadOffer = true;
    m_endTick = made.latestEnd;
    CheckDepositeFavor();
}

void DepositFavorModel::CheckDepositeFavor() {
    if (!std::exchange(m_isAnnounced, true)) m_listener.Tell(&DepositFavorModelCallbacks::FavorTimeStart);
}

// True if the player has paid for this offer. The next one may have the same product, but it ends later.
bool DepositFavorModel::IsPaid(const Made& made) const {
    constexpr std::uint64_t kInexact = 10000;  // tolerance in ms, because the platform sends whole seconds, by its own clock
    return std::ranges::any_of(m_paid, [&](const Made& paid) {
        return paid.accountId == made.accountId && paid.productId == made.productId && made.earliestEnd < paid.latestEnd + kInexact;
    });
}

void DepositFavorModel::CheckDepositFavorNoAct() {
    if (m_isAnnounced && IsAllow()) m_listener.Tell(&DepositFavorModelCallbacks::FavorTimeNoAct);
}

void DepositFavorModel::CheckFavorTimer() {
    if (!IsAllow() && m_offer.remainSeconds > 0) OnFavorTimeUp();
}

void DepositFavorModel::OnFavorTimeUp() {
    EndOffer();
    m_listener.Tell(&DepositFavorModelCallbacks::FavorTimeEnd);
}

// Buying

LoginCode DepositFavorModel::ReqPurchase(engine::Callback<void()> onNoCode) {
    m_loginCode.End();  // otherwise another product might be bought as well
    if (!IsAllow()) return {};
    const auto openStore = [this] {
        if (RequestGooglePlayPurchase(m_offer.productId)) m_ordered = m_last;
    };
    return AskToBuy(openStore, std::move(onNoCode));
}

void DepositFavorModel::ReqProduct(const std::string& productId) {
    WriteInfo("DepositFavorModel::ReqProduct %s", productId);
    if (!m_userClient) return Velkor::Trace::WriteWarning("DepositFavorModel::ReqProduct : not in the lobby, nothing is bought");
    if (!productId.empty()) m_loginCode = AskToBuy([productId] { sendRequestPurchase(productId); });
}

bool DepositFavorModel::RequestGooglePlayPurchase(const std::string& productId) const {
    return IsAllow() && sendRequestPurchase(productId);
}

// The result may arrive at a table, after another account has signed in, or during the next offer. It may also arrive twice.
void DepositFavorModel::OnGooglePlayResult(int code, const std::string&, const GoogleRequestPurchase& purchase) {
    if (code != GOOGLE_PURCHASE_SUCCESS) return;
    if (m_ordered.productId != purchase.productId) {
        if (m_last.productId != purchase.productId) return;
        m_ordered = m_last;  // the player may have bought it before the app was restarted
    }
    m_paid.push_back(m_ordered);
    if (IsAllow() && IsPaid(m_last)) OnResultOK();
}

void DepositFavorModel::OnResultOK() {
    SendCommand(Command(DEPOSIT_FAVOR_BOUGHT, m_offer.productId));
    EndOffer();
    m_listener.Tell(&DepositFavorModelCallbacks::FavorResultOK);
}

}
