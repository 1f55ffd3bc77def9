/*
 * Runs the clock of one limited offer and takes purchases through two steps: a login code, then
 * the store. Process drives both: a call handles at most one command, ends an offer whose time is
 * up, gives up on an overdue code and starts the purchase whose code has come. OnReplyLcEncode
 * therefore only keeps the code, and the purchase begins in the next Process. An empty
 * m_pendingProduct stands for the offer, which is bought only while it still runs.
 */
#include "lobby/store/DepositFavorModel.h"

#include "app/store/StoreBridge.h"
#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"

namespace Pv2 {

using Velkor::TickClock;
using Velkor::Trace::WriteInfo;

namespace {

// The platform doesn't answer a request that it refuses. Left open, that one would take the next code that anybody asks for.
constexpr std::uint64_t kLoginCodePatience = 10000;

}

// A received DEPOSIT_FAVOR_BOUGHT asks for the offer again, because OnResultOK has already emptied
// the old one.
const CommandTable<DepositFavorModel> DepositFavorModel::kCommands = {
    {DEPOSIT_FAVOR_INFO, &DepositFavorModel::OnPlayerFavorDetailData},
    {DEPOSIT_FAVOR_BOUGHT, &DepositFavorModel::ReqFavorInfo},
};

void DepositFavorModel::Init(std::shared_ptr<IUserClient> userClient, std::int16_t gameKind) {
    if (m_userClient || !userClient) return;
    m_userClient = std::move(userClient);
    m_gameKind = static_cast<std::uint8_t>(gameKind);
    m_service.Open(*m_userClient);
    ResetCallback();
}

void DepositFavorModel::End() {
    if (!m_userClient) return;
    ResetCallback();
    m_service.Close();
    // Commands still in the queue are dropped, so a later Init doesn't begin with them.
    for (Command stale; m_service.TryPop(stale);) continue;
    m_userClient = nullptr;
    EndRequest(LoginCode::Idle);
}

void DepositFavorModel::Process() {
    if (!m_userClient) return;
    // The service's other models hear their own commands.
    if (Command command; m_service.TryPop(command)) kCommands.TryDispatch(*this, command.Type(), command.Content());
    CheckFavorTimer();
    CheckLoginCodeTimer();
    if (m_loginCodeState == LoginCode::Received) StartPurchase();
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
    if (m_userClient) SendCommand(Command(DEPOSIT_FAVOR_INFO));
}

void DepositFavorModel::ClearFavorData() {
    m_isAnnounced = false;
    EndOffer();
}

void DepositFavorModel::EndOffer() {
    m_offer = {};
    // IsAllow needs an end later than the present tick, so this makes it false at once.
    m_endTick = TickClock::Now();
}

bool DepositFavorModel::IsAllow() const { return m_userClient && TickClock::Now() < m_endTick; }

std::int32_t DepositFavorModel::GetRemainTime() const {
    if (!m_hadOffer) return INT32_MAX;
    // The smaller value keeps the unsigned difference from wrapping: with an end of 5000 and a
    // present tick of 7000, 5000 - 5000 gives 0.
    const std::uint64_t left = m_endTick - std::min(m_endTick, TickClock::Now());
    return static_cast<std::int32_t>(std::min<std::uint64_t>(left, INT32_MAX));
}

void DepositFavorModel::OnPlayerFavorDetailData(const PlayerFavorDetailData& offer) {
    // While an offer runs, another answer neither replaces nor prolongs it.
    if (IsAllow() || offer.remainSeconds <= 0) return;
    m_offer = offer;
    m_hadOffer = true;
    m_endTick = TickClock::Now() + static_cast<std::uint64_t>(offer.remainSeconds) * 1000;
    CheckDepositeFavor();
}

void DepositFavorModel::CheckDepositeFavor() {
    // The flag outlives the offer and is reset by ClearFavorData, so FavorTimeStart is told once
    // until then.
    if (!std::exchange(m_isAnnounced, true)) m_listener.Tell(&DepositFavorModelCallbacks::FavorTimeStart);
}

void DepositFavorModel::CheckDepositFavorNoAct() {
    if (m_isAnnounced && IsAllow()) m_listener.Tell(&DepositFavorModelCallbacks::FavorTimeNoAct);
}

void DepositFavorModel::CheckFavorTimer() {
    // A positive remainSeconds marks an offer whose end hasn't been handled yet. EndOffer empties
    // the record, so FavorTimeEnd isn't told again in the next frame.
    if (!IsAllow() && m_offer.remainSeconds > 0) OnFavorTimeUp();
}

void DepositFavorModel::OnFavorTimeUp() {
    EndOffer();
    m_listener.Tell(&DepositFavorModelCallbacks::FavorTimeEnd);
}

// Buying

bool DepositFavorModel::ReqPurchase() {
    m_pendingProduct.clear();
    if (!IsAllow()) return false;
    QueryLcEncode();
    return true;
}

void DepositFavorModel::ForgoPurchase() {
    if (m_pendingProduct.empty()) EndRequest(LoginCode::Idle);
}

void DepositFavorModel::ReqProduct(const std::string& productId) {
    WriteInfo("DepositFavorModel::ReqProduct %s", productId);
    if (!m_userClient) return Velkor::Trace::WriteWarning("DepositFavorModel::ReqProduct : not in the lobby, nothing is bought");
    if (productId.empty()) return;  // it would stand for the offer
    m_pendingProduct = productId;
    QueryLcEncode();
}

// Callers must make sure that m_userClient is set. A second call while a code is awaited restarts
// the ten seconds.
void DepositFavorModel::QueryLcEncode() {
    m_userClient->QueryLcEncode(m_gameKind, false);
    m_loginCodeState = LoginCode::Asked;
    m_askedAt = TickClock::Now();
}

void DepositFavorModel::CheckLoginCodeTimer() {
    if (m_loginCodeState == LoginCode::Asked && TickClock::Now() - m_askedAt >= kLoginCodePatience) EndRequest(LoginCode::Failed);
}

void DepositFavorModel::OnReplyLcEncode(const std::string& loginCode) {
    CheckLoginCodeTimer();  // no frames run in the background
    // A reply that comes after ForgoPurchase, End or the time limit finds another state and is
    // dropped.
    if (m_loginCodeState != LoginCode::Asked) return;
    if (loginCode.empty()) return EndRequest(LoginCode::Failed);
    m_loginCode = loginCode;
    m_loginCodeState = LoginCode::Received;
}

void DepositFavorModel::EndRequest(LoginCode state) {
    m_loginCodeState = state;
    m_loginCode.clear();
    m_pendingProduct.clear();
}

void DepositFavorModel::StartPurchase() {
    setUserLC(m_loginCode);
    if (m_pendingProduct.empty())
        RequestGooglePlayPurchase(m_offer.productId);
    else
        sendRequestPurchase(m_pendingProduct);
    // Whatever the store call returned, the request ends here; in the state Received, the next
    // Process would start the purchase again.
    EndRequest(LoginCode::Idle);
}

bool DepositFavorModel::RequestGooglePlayPurchase(const std::string& productId) const {
    return IsAllow() && sendRequestPurchase(productId);
}

void DepositFavorModel::OnGooglePlayResult(int code, const std::string&, const GoogleRequestPurchase& purchase) {
    if (IsAllow() && code == GOOGLE_PURCHASE_SUCCESS && purchase.productId == m_offer.productId) OnResultOK();
}

void DepositFavorModel::OnResultOK() {
    // The command needs the product id, so it goes out before EndOffer empties the record.
    SendCommand(Command(DEPOSIT_FAVOR_BOUGHT, m_offer.productId));
    EndOffer();
    m_listener.Tell(&DepositFavorModelCallbacks::FavorResultOK);
}

}
