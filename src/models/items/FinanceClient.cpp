/*
 * Sorts the prizes that the finance service lists into three maps: coins and diamonds to claim
 * automatically, items that wait for the player, and prizes already claimed. Process handles the
 * queued commands and then sends what is due, with the first request ahead of the list and the
 * money claims. OnPrizePart fills the maps from a complete list, and OnResults moves successfully
 * claimed prizes to m_claimed. Money is claimed by one request at a time, tracked by m_claim,
 * while m_claims tracks the player's own claims by prize id.
 */
#include "models/items/FinanceClient.h"

#include "app/names/SharedNames.h"
#include "core/trace/Trace.h"
#include "models/items/InventoryClient.h"
#include "models/items/VitemManager.h"
#include "net/IUserClient.h"
#include "net/records/PrizeCode.h"

namespace PvMobile {

using namespace Pv2;
using Velkor::DateTime;

namespace {

constexpr std::chrono::seconds kListedFor{604800};
enum MoneyKind : unsigned { kCoins, kDiamonds };

// Indexed by the result code. OnResults prints a code beyond the table as a number, so 7 is logged
// as "7".
constexpr const char* kReasons[] = {
    "",
    "GET_PRIZE_ITEM_CHEST_IS_FULL",
    "GET_PRIZE_ITEM_MAIL_DB_FAILED",
    "GET_PRIZE_ITEM_INVALID_INDEX",
    "GET_PRIZE_ITEM_BILL_DB_FAILED",
    "GET_PRIZE_ITEM_ITEM_DB_FAILED",
    "GET_PRIZE_ITEM_ALREADY_GOTTEN",
};

PrizeCode CodeOf(const PrizeItemContent& prize) {
    PrizeCode code;
    code.TryParse(prize.code);
    return code;
}

bool HasExpired(const PrizeItemContent& prize, const DateTime& now) { return prize.expires && prize.expireTime < now; }

}

const CommandTable<FinanceClient> FinanceClient::kCommands = {
    {FINANCE_S2U_WAITING_TYPE, &FinanceClient::OnWaitingType},
    {FINANCE_S2U_PRIZE_LIST, &FinanceClient::OnPrizePart},
    {FINANCE_S2U_ICOIN_ATTAINED, &FinanceClient::OnIcoinAttained},
    {FINANCE_S2U_GET_RESULTS, &FinanceClient::OnResults},
    {15, nullptr},
    {16, nullptr},
    {17, nullptr},
    {FINANCE_S2U_MONEY_SYNCHRONISED, &FinanceClient::OnMoneySynchronised},
    {FINANCE_S2U_MONEY_ATTAINED, &FinanceClient::OnMoneyAttained},
};

FinanceClient::FinanceClient(std::shared_ptr<IUserClient> userClient, std::shared_ptr<InventoryClient> inventory, std::uint32_t autoGetFlag)
    : m_userClient(std::move(userClient)), m_inventory(std::move(inventory)) {
    // Larger values leave the flag at 0, so SendFirstRequest asks for the waiting type instead of
    // an automatic claim.
    if (autoGetFlag <= 31)
        m_autoGetFlag = static_cast<std::uint8_t>(autoGetFlag);
    else
        Velkor::Trace::WriteWarning("WARNING: %s - %s", "FinanceClient", "Invalid AutoGetFlag");
}

void FinanceClient::Start() {
    UpdateUnclaimedFlag();  // the flag may still be that of the previous player
    m_service.Open(*m_userClient);
}

void FinanceClient::Stop() {
    m_callbacks = nullptr;
    m_service.Close();
}

void FinanceClient::Process() {
    // Commands come first, so that an answer already in the queue closes its request before the
    // checks below judge it overdue or lost.
    for (Command command; m_service.TryPop(command);) CommandProcess(command);
    // IsListReady keeps this from firing again while the new list is awaited; otherwise each call
    // would replace m_list and restart its wait.
    if (IsListReady() && m_claims.IsOverdue()) AskAnew();
    if (!m_service.IsAvailable()) return;
    if (!m_firstRequestSent) return SendFirstRequest();
    SendReqPacket();
    ClaimPending();
}

void FinanceClient::CommandProcess(const Command& command) { kCommands.Dispatch(*this, command); }

void FinanceClient::SendFirstRequest() {
    constexpr std::uint8_t kClaimsMoney = 0b1100;
    m_service.TakeReturn();
    // A flag of 4 has a bit in common with 0b1100 and sends the automatic claim; a flag of 3 has
    // none and asks for the waiting type. If Send fails, the next Process tries again.
    m_firstRequestSent =
        m_service.Send(m_autoGetFlag & kClaimsMoney ? Command(FINANCE_U2S_AUTO_GET, HAS_NOT_GOTTON_PRIZEITEM_TYPE{m_autoGetFlag})
                                                    : Command(FINANCE_U2S_WAITING_TYPE));
}

void FinanceClient::SendReqPacket() {
    if (IsListReady() || (m_list.IsOpen() && !m_list.IsLost())) return;
    // IsListReady was false, so m_listWanted has a value here.
    m_service.Send(Command(FINANCE_U2S_PRIZE_LIST, *m_listWanted));
    m_list.Sent();
}

void FinanceClient::ClaimPending() {
    // One request at a time: the next prizes are claimed after an answer, or after the last
    // request counts as lost.
    if (m_pending.empty() || (m_claim.IsOpen() && !m_claim.IsLost())) return;
    const std::uint64_t now = Velkor::TickClock::Now();
    std::vector<std::pair<std::uint64_t, std::uint32_t>> due;  // after sorting, prizes whose claim was refused come last
    for (const auto& [id, pending] : m_pending) {
        if (pending.notBefore <= now) due.emplace_back(pending.notBefore, id);
    }
    if (due.empty()) return;
    std::sort(due.begin(), due.end());
    ReqPrizeIds request;
    for (std::size_t i = 0; i < std::min(due.size(), request.ids.size()); ++i) request.ids[i] = due[i].second;
    m_claim.Sent();
    m_service.Send(Command(FINANCE_U2S_GET_PRIZES, request));
}

void FinanceClient::Renew() {
    if (m_firstRequestSent && m_service.TakeReturn()) AskForList();
}

void FinanceClient::AskForList() {
    if (!m_listWanted) m_listWanted.emplace();  // the service hasn't reported any waiting prizes
    // The fresh object has no answer yet, so IsListReady turns false and SendReqPacket sends the
    // request even if an older one was open.
    m_list = Outstanding(kListPatience);
}

/// Requests the waiting prizes and the player's items again.
void FinanceClient::AskAnew() {
    AskForList();
    m_inventory->RequestPlayerItemData();
}

bool FinanceClient::GetPrizeItem(const ReqPrizeIds& ids) {
    // All ids are checked before sending, so one open claim rejects the whole request. Zeros are
    // unused places and are never recorded as claims.
    if (std::ranges::any_of(ids.ids, [this](std::uint32_t id) { return IsClaimOpen(id); })) return false;
    if (!m_service.Send(Command(FINANCE_U2S_GET_PRIZES, ids))) return false;
    for (const std::uint32_t id : ids.ids) {
        if (id != 0) m_claims.Sent(id);
    }
    return true;
}

bool FinanceClient::GetVItemList(std::vector<PrizeItemContent>& list) {
    if (!m_service.IsAvailable()) return false;
    const DateTime now = DateTime::Now();
    std::erase_if(m_unclaimed, [&](const auto& entry) { return HasExpired(entry.second, now); });
    UpdateUnclaimedFlag();
    list.clear();
    for (const auto& [id, prize] : m_unclaimed) list.push_back(prize);
    return true;
}

bool FinanceClient::GetAlreadyGotVitemList(std::vector<PrizeItemContent>& list) {
    if (!m_service.IsAvailable()) return false;
    const DateTime cutoff = DateTime::Now() - kListedFor;
    list.clear();
    for (const auto& [id, prize] : m_claimed) {
        if (prize.gotTime > cutoff) list.push_back(prize);
    }
    // Prizes with the same gotTime stay in the order of their ids, which is the order of the map.
    std::stable_sort(list.begin(), list.end(), [](const PrizeItemContent& a, const PrizeItemContent& b) { return a.gotTime > b.gotTime; });
    return true;
}

void FinanceClient::DetachCallbacks() {
    m_getItem = nullptr;
    m_notify = nullptr;
}

void FinanceClient::OnWaitingType(const HAS_NOT_GOTTON_PRIZEITEM_TYPE& waiting) {
    if (waiting.type <= HAS_NOT_GOTTON_PRIZEITEM_TYPE::kLastWithList) m_listWanted = waiting;
}

void FinanceClient::OnPrizePart(Velkor::MemoryReader& part) {
    if (!m_prizeParts.Receive(part)) return;
    if (m_list.IsOpen()) m_list.Answered();  // otherwise the service has sent new prizes by itself
    const DateTime now = DateTime::Now();
    std::vector<std::uint32_t> itemIds;
    bool hasOtherItems = false;
    for (PrizeItemContent& prize : m_prizeParts.Take()) {
        const PrizeCode code = CodeOf(prize);
        if (prize.gotten) {
            hasOtherItems |= m_unclaimed.erase(prize.id) > 0;
            if (prize.gotTime <= now - kListedFor) continue;
            m_claimed[prize.id] = prize;
            if (code.IsVitem()) itemIds.push_back(code.GetVitemId());
        } else if (code.IsVitem() && !HasExpired(prize, now)) {
            m_unclaimed[prize.id] = prize;
            itemIds.push_back(code.GetVitemId());
            hasOtherItems = true;
        } else if ((code.IsMoney() || code.IsDiamond()) && prize.amount != 0) {
            prize.awardTime = now;
            // try_emplace keeps an existing entry, so a repeated list doesn't cancel the waiting
            // time that a refusal has set in notBefore.
            m_pending.try_emplace(prize.id, EXCHANGE_ITEM_DATA{prize});
        }
    }
    UpdateUnclaimedFlag();
    // Claimed items need their names, too, for the list of past prizes.
    m_inventory->RequestVitemAttributes(itemIds);
    if (const NotifyCallback notify = m_notify; hasOtherItems && notify) notify();  // a copy: the callback may replace `m_notify`
    // TableCame has to run for every complete list, even without a callback, so it stands before
    // the check of getItem. The id 0 names no single prize.
    if (const GetItemCallback getItem = m_getItem; m_claims.TableCame() && getItem) getItem(kNoAnswer, 0);
}

void FinanceClient::OnResults(const PrizeResults& results) {
    Totals totals;
    for (const PrizeResult& result : results.results) {
        if (result.prizeId == 0) continue;
        if (result.result != GET_PRIZE_ITEM_SUCCESS)
            Velkor::Trace::WriteWarning("GetVitemFailed: %s",
                                        result.result < std::size(kReasons) ? kReasons[result.result] : std::to_string(result.result));
        const bool isInTime = m_claims.Answered(result.prizeId);
        if (m_pending.contains(result.prizeId))
            OnMoneyResult(result, totals);
        else if (m_unclaimed.contains(result.prizeId))
            OnItemResult(result, isInTime);
    }
    m_claim.Answered();
    // Reported after the loop, so that there is one total per currency. m_callbacks is tested each
    // time because a callback may clear it.
    for (const MoneyKind kind : {kCoins, kDiamonds}) {
        if (m_callbacks && totals[kind].amount != 0)
            m_callbacks->OnAttainTotalMoney(kind, static_cast<int>(std::min<std::int64_t>(totals[kind].amount, INT32_MAX)),
                                            totals[kind].text);
    }
}

void FinanceClient::OnMoneyResult(const PrizeResult& result, Totals& totals) {
    EXCHANGE_ITEM_DATA& pending = m_pending.at(result.prizeId);
    if (result.result == GET_PRIZE_ITEM_SUCCESS) {
        Total& total = totals[CodeOf(pending.prize).IsMoney() ? kCoins : kDiamonds];
        // One prize is reported under its own name, several under the common label: 100 and 50
        // coins give 150 with AUTO_CLAIM_LABEL.
        total.text = total.amount == 0 ? Velkor::NarrowString(pending.prize.name) : AUTO_CLAIM_LABEL;
        total.amount += pending.prize.amount;
        KeepClaimed(pending.prize);
    } else if (result.result != GET_PRIZE_ITEM_INVALID_INDEX && result.result != GET_PRIZE_ITEM_ALREADY_GOTTEN) {
        // The prize stays pending, and ClaimPending passes over it for 30000 ticks: refused at
        // 100000, it is due again at 130000.
        pending.notBefore = Velkor::TickClock::Now() + kPatience;
        return;
    }
    // Erased last because `pending` refers to this entry. The two final refusals also end here,
    // without any credit.
    m_pending.erase(result.prizeId);
}

void FinanceClient::OnItemResult(const PrizeResult& result, bool isInTime) {
    if (result.result == GET_PRIZE_ITEM_SUCCESS) {
        const PrizeItemContent prize = std::move(m_unclaimed.extract(result.prizeId).mapped());
        // After a late answer, the items are requested as a whole instead of being counted up
        // locally, since a table that arrived meanwhile may already include the prize.
        isInTime ? m_inventory->AddPlayerVitem(CodeOf(prize).GetVitemId(), prize.amount) : m_inventory->RequestPlayerItemData();
        KeepClaimed(prize);
        UpdateUnclaimedFlag();
    } else if (result.result == GET_PRIZE_ITEM_ALREADY_GOTTEN) {
        // The prize stays in m_unclaimed until the new list reports it as gotten.
        AskAnew();
    }
    if (const GetItemCallback getItem = m_getItem) getItem(result.result, result.prizeId);
}

void FinanceClient::OnIcoinAttained(const AttainIcoin& attained) {
    m_attained = attained;
    if (m_callbacks) m_callbacks->OnAttainTotalIcoin(static_cast<int>(attained.amount), "");
}

void FinanceClient::OnMoneyAttained(const AttainMoney& attained) {
    m_attained = {attained.coins, attained.coinFlag};
    if (m_callbacks && attained.coinFlag) m_callbacks->OnAttainTotalMoney(kCoins, static_cast<int>(attained.coins), AUTO_CLAIM_LABEL);
    if (m_callbacks && attained.diamondFlag)
        m_callbacks->OnAttainTotalMoney(kDiamonds, static_cast<int>(attained.diamonds), AUTO_CLAIM_LABEL);
}

void FinanceClient::OnMoneySynchronised() {
    // The balance now includes the credit: 1500 coins after attaining 200 give 1300 before it.
    if (m_attained && m_attained->flag) m_moneyBeforeAttain = std::int64_t{m_userClient->GetMoney(CurrencyType::Coin)} - m_attained->amount;
    m_attained.reset();
}

void FinanceClient::KeepClaimed(PrizeItemContent prize) {
    prize.gotten = true;
    prize.gotTime = DateTime::Now();
    m_claimed[prize.id] = prize;
}

void FinanceClient::UpdateUnclaimedFlag() const { VitemManager::Instance()->m_hasUnclaimedPrize = !m_unclaimed.empty(); }

}
