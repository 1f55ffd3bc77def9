// The part of UserClient that keeps the user's data and sends requests to the base server.
#include "core/trace/Trace.h"
#include "net/client/GameClientImpl.h"
#include "net/client/UserClientImpl.h"

namespace Pv2 {
namespace {

/// Returns the user's entry for a currency. If there is none, traces a warning and returns null.
Currency* FindOwn(std::vector<Currency>& currencies, CurrencyType type) {
    // The result points into the vector, so it stays usable only while the caller holds the lock
    // that guards the list and adds nothing to it; a `push_back` may move the entries.
    const auto found = Currency::FindIterator(currencies, type);
    if (found != currencies.end()) return &*found;
    Velkor::Trace::Report("WARNING", "FindOwn", "CurrencyType does not exist").Info("  CurrencyType: %d", type);
    return nullptr;
}

}

// The lock lasts until the return value has been built, so callers get a copy of their own that
// later server messages can't change under them.
template <class T>
T UserClient::Copy(T UserData::* member) const {
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    return m_data.*member;
}

UserProfile UserClient::GetUserProfile() const { return Copy(&UserData::profile); }
UserStatus UserClient::GetUserStatus() const { return Copy(&UserData::status); }
ContestRecharge UserClient::GetContestRecharge() const { return Copy(&UserData::recharge); }
std::vector<Currency> UserClient::GetUserCurrenciesCredit() const { return Copy(&UserData::currencies); }
bool UserClient::GetIsAlias() { return Copy(&UserData::isAlias); }
// This and the next two getters copy the whole profile to return one field. Two calls in a row may
// straddle an `OnUserInfo`; take one `GetUserProfile()` if the fields must belong together.
std::uint32_t UserClient::GetAccountId() const { return GetUserProfile().accountId; }
std::string UserClient::GetUserName() const { return GetUserProfile().userName; }
std::wstring UserClient::GetNickname() const { return GetUserProfile().nickname; }
std::uint32_t UserClient::GetCurrencyMode() const { return Copy(&UserData::currencyMode); }

// Coin is kept apart in `m_data.money`, so an entry for it in the list is ignored. A currency that
// the user doesn't have gives 0.
std::int32_t UserClient::GetMoney(CurrencyType type) const {
    std::uint32_t amount = 0;
    {
        Velkor::Mutex::UniqueLock lock(m_dataMutex);
        const auto found = Currency::FindIterator(m_data.currencies, type);
        if (type == CurrencyType::Coin) {
            amount = m_data.money;
        } else if (found != m_data.currencies.end()) {
            amount = found->amount;
        }
    }
    // Amounts are unsigned but the result is signed: 3,000,000,000 comes back as 2,147,483,647
    // instead of turning negative.
    return static_cast<std::int32_t>(std::min<std::uint32_t>(amount, std::numeric_limits<std::int32_t>::max()));
}

bool UserClient::IsCurrency(const std::string& code) const {
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    return Currency::IsCurrency(m_data.currencies, code);
}

// Returns true once for each stored result, since the call clears the flag. `result` is
// overwritten even when the return value is false.
bool UserClient::TakeDailyRefillResult(DailyRefillResult& result) {
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    result = m_data.refill;
    return std::exchange(m_data.refillPending, false);
}

// The reads must follow the order of the fields in the message, because each one starts where the
// previous one ended. The lock spans them all, so that no getter sees a mixture of old and new
// data.
void UserClient::OnUserInfo(const Command& command) {
    Velkor::MemoryReader reader(command.Content());
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    m_data.profile = reader.ReadObject<UserProfile>();
    m_data.currencyMode = reader.ReadUint8();
    m_data.money = reader.ReadUint32();
    m_data.status = reader.ReadObject<UserStatus>();
    // Kept in a local because `StoreRefill` must still see the old pending flag to notice a result
    // that nobody took.
    const auto refill = reader.ReadObject<DailyRefillResult>();
    m_data.recharge = reader.ReadObject<ContestRecharge>();
    m_data.currencies = reader.ReadObject<std::vector<Currency>>();
    m_data.refillItems = reader.ReadObject<std::vector<CurrencyRefillResult::Item>>();
    if (reader.Left() == 0) Velkor::Trace::WriteInfo("no Alias!!");
    // The alias byte may be absent at the end of the message. Checking `Left()` first avoids
    // reading past the end, and absence counts as false.
    m_data.isAlias = reader.Left() != 0 && reader.ReadUint8() != 0;
    StoreRefill(refill, {"OnCommand B2U_USER_INFO ", "refill info does not take!!!!"});
}

// An amount of -1 means "no result". If that arrives while an earlier result is still waiting, the
// `lost` lines are traced and the earlier one is dropped. `OnUserInfo` calls this with
// `m_dataMutex` already held, so the mutex must let the same thread lock it again.
void UserClient::StoreRefill(const DailyRefillResult& refill, std::initializer_list<const char*> lost) {
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    const bool hasResult = refill.amount != -1;
    if (!hasResult && m_data.refillPending) {
        for (const char* line : lost) Velkor::Trace::WriteInfo(line);
    }
    m_data.refillPending = hasResult;
    m_data.refill = refill;
}

void UserClient::OnMoney(const Command& command) {
    const auto money = command.ReadContent<std::uint32_t>();
    const auto received = command.ReadContent<std::vector<Currency>>();
    {
        Velkor::Mutex::UniqueLock lock(m_dataMutex);
        // Merges instead of replacing: currencies missing from the message keep their amounts, and
        // known ones keep their name, code and rate. The search is repeated for each entry because
        // `push_back` may invalidate iterators.
        for (const Currency& currency : received) {
            const auto own = Currency::FindIterator(m_data.currencies, currency.type);
            if (own == m_data.currencies.end())
                m_data.currencies.push_back(currency);  // a currency that the user didn't have before
            else
                own->amount = currency.amount;
        }
        m_data.money = money;
    }
    // Called after the lock is released, so the application's callback doesn't run while other
    // threads are kept waiting for the data.
    Tell(&IUserClientCallbacks::OnMoneyChange);
}

// Fills in the descriptive fields of currencies already in the list and leaves amounts alone. A
// detail for any other currency is skipped with a warning, never added.
void UserClient::UpdateCurrencySetting(const CurrencySetting& setting) {
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    for (const CurrencyDetail& detail : setting.details) {
        Currency* own = FindOwn(m_data.currencies, detail.type);
        if (!own) continue;
        own->name = detail.name;
        own->code = detail.code;
        own->value = detail.value;
        own->rate = detail.rate;
    }
}

void UserClient::UpdateUserStatus(const UserStatus& status) {
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    m_data.status = status;
}

void UserClient::UpdateContestRecharge(const ContestRecharge& recharge) {
    Velkor::Mutex::UniqueLock lock(m_dataMutex);
    m_data.recharge = recharge;
}

// Questions and requests.

void UserClient::FindThemes(const std::string& gameName) { SendCommandToBase(Command(U2B_FIND_THEMES, gameName)); }
void UserClient::QueryCareerStats(const std::string& gameName) { SendCommandToBase(Command(U2B_QUERY_CAREER_STATS, gameName)); }
void UserClient::QueryDepositValue() { SendCommandToBase(Command(U2B_QUERY_DEPOSIT_VALUE)); }
void UserClient::QueryLoginCount() { SendCommandToBase(Command(U2B_QUERY_LOGIN_COUNT)); }
void UserClient::QueryDepositRelativeStats(const std::string& text) { SendCommandToBase(Command(U2B_QUERY_DEPOSIT_RELATIVE_STATS, text)); }

void UserClient::QueryLcEncode(std::uint8_t kind, bool isWebFrame) {
    Velkor::Trace::WriteInfo(" Send U2B_QUERY_LC_ENCODE : kind: %d, isWebFrame: %d", kind, isWebFrame);
    SendCommandToBase(Command(U2B_QUERY_LC_ENCODE, LcEncodeRequest{1, kind, isWebFrame}));
}

void UserClient::JoinGame(std::shared_ptr<GameClient> game, const ReleaseVersion& version) {
    // The name and the command are prepared first, because `game` is moved from below.
    const std::string name = game->GetRemoteName();
    const bool byAddress = game->IsJoinedByAddress();
    const Command command =
        byAddress ? Command(U2B_REQUEST_JOIN_GAME_BY_IP, RequestJoinGameByIp{name, version.region, version.kind, version.number})
                  : Command(U2B_REQUEST_JOIN_GAME, RequestJoinGame{name, version.region, version.kind, version.number});
    {
        // Registered before the request is sent, so that the game is already listed when an answer
        // arrives.
        std::lock_guard lock(m_gamesMutex);
        m_pendingJoins.push_back(std::move(game));
    }
    // A command queued after the disconnection would be dropped and the game would wait for an
    // answer in vain. The predicate accepts every game, so all pending joins fail here, not just
    // this one.
    if (IsDisconnected()) return FailPendingJoins([](const GameClient&) { return true; });
    SendCommandToBase(command);
}

void UserClient::LeaveGame(std::uint32_t gameIndex, std::uint32_t reason) {
    SendCommandToBase(Command(U2B_REQUEST_LEAVE_GAME, RequestLeaveGame{gameIndex, static_cast<UserDisconnectReason>(reason)}));
}

}
