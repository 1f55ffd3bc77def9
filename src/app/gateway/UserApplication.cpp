/*
 * Carries requests from the main thread to the user client and brings the answers back. Requests
 * go straight to the client or, by id, to a connector in `m_games`. Answers come in as callbacks
 * and wait in one queue of notifications and in one queue of commands per game, until
 * `NetNotifyProcess` and `CommandProcess` take them out. Before another sign-in, `ResetUserClient`
 * silences the old client and then empties the notifications it left behind.
 */
#include "app/gateway/UserApplication.h"

#include "app/gateway/NetNotify.h"
#include "app/gateway/ServerTime.h"
#include "app/settings/UserPreferences.h"
#include "core/Singleton.h"
#include "core/trace/Trace.h"
#include "net/records/UserRecords.h"
#include "net/settings/ReleaseVersion.h"

namespace PvMobile {
namespace {

// At exit, `UserApplication` is destroyed after the screens and models that use it, and before `UserClientManager`, which user clients
// need.
constexpr std::uint32_t kLongevity = 50;
constexpr std::uint32_t kLongestCommand = 2048;

/// Returns what `query` returns for the game, or `otherwise` if `game` is null.
template <class T, class Query>
T Ask(const std::shared_ptr<GameClientConnector>& game, Query query, T otherwise) {
    // `T` is deduced from `otherwise` unless the caller names it, and the result of `query` is
    // cast to it.
    return game ? static_cast<T>((game.get()->*query)()) : otherwise;
}

}

UserApplication* UserApplication::sharedUserApplication() { return Velkor::Singleton<UserApplication, kLongevity>::Instance(); }

UserApplication::UserApplication() : m_userClient(Pv2::IUserClient::Create(this, false)) {}

UserApplication::~UserApplication() { EndUserClient(); }

/// Games, rankings and service clients keep their user client alive, so they go first. `Disconnect` logs out even if something else still
/// holds a reference.
void UserApplication::EndUserClient() {
    ClearGameClient();
    if (UserPreferences* const preferences = UserPreferences::g_userPreferences) preferences->ClearMultipleRankingModels();
    m_userClient->ReleaseAllServiceClients();
    // Comes before `Disconnect`, so that this logout isn't queued as a lost connection.
    // `ResetUserClient` relies on it too: a client that could still call back might refill the
    // queue after `ClearNotify`.
    m_userClient->DetachCallbacks();
    if (m_userClient->IsActive()) m_userClient->Disconnect();
    m_userClient.reset();
}

void UserApplication::ResetUserClient() {
    EndUserClient();
    // The next player must not get notifications that were meant for the last one.
    ClearNotify();
    m_lcEncodeResult = {};
    ServerTime::Instance()->Renew();
    // Comes last, because the new client can call back as soon as it exists, and the clearing
    // above would wipe out what it reports.
    m_userClient = Pv2::IUserClient::Create(this, false);
}

void UserApplication::Connect(const std::string& gameName, Pv2::UserClientKey key, std::uint32_t maxRetries,
                              std::uint32_t reconnectDelayMs) {
    m_connectParameters.gameName = gameName;
    m_connectParameters.userClientKey = key;
    m_connectParameters.maxRetries = maxRetries;
    m_connectParameters.reconnectDelay = reconnectDelayMs;
    // `ResetUserClient` doesn't touch `m_connectParameters`, so the values from `SetConnectParams`
    // also apply to the next sign-in.
    m_userClient->Connect(m_connectParameters);
}

Pv2::UserProfile UserApplication::GetUserProfile() const { return m_userClient->GetUserProfile(); }
Pv2::UserStatus UserApplication::GetUserStatus() const { return m_userClient->GetUserStatus(); }
std::uint32_t UserApplication::GetMoney() const { return static_cast<std::uint32_t>(m_userClient->GetMoney(Pv2::CurrencyType::Coin)); }

// Copies under the lock, since a callback may be replacing the code at this moment. Until a first
// code arrives, `kind` is 255 and the text is empty.
void UserApplication::GetLcEncodeResult(Pv2::LcEncodeResult& out) const {
    std::lock_guard lock(m_mutex);
    out = m_lcEncodeResult;
}

// Games

void UserApplication::Join(GameClientId id, const std::string& themeName, const Pv2::ReleaseVersion& version) {
    m_joinedGameClientId = id;
    // Joining again with the same id drops the earlier game and starts with an empty command
    // queue.
    CreateGameClient(id)->Join(themeName, version);
}

void UserApplication::GiveUpJoining() {
    // Loops over a snapshot, so callbacks can look up games in `m_games` meanwhile.
    for (const auto& [id, game] : m_games.GetPairsSnapshot()) {
        if (!game->IsJoined() && !game->IsLeft()) game->Leave();
    }
}

void UserApplication::Leave(GameClientId id) {
    if (const auto game = GetGameClientConnector(id)) game->Leave();
}

void UserApplication::SendCommand(GameClientId id, const Pv2::Command& command) {
    // A command with 2048 bytes still passes; one with 2049 is dropped. The caller isn't told,
    // only the trace is.
    if (command.ContentLength() > kLongestCommand) {
        Velkor::Trace::WriteWarning("UserApplication::SendCommand: dropped command %d of game %d with %u bytes", command.Type(), id,
                                    command.ContentLength());
        return;
    }
    if (const auto game = GetGameClientConnector(id)) game->SendCommand(command);
}

bool UserApplication::IsJoined(GameClientId id) const { return Ask(GetGameClientConnector(id), &GameClientConnector::IsJoined, false); }
bool UserApplication::IsLeft(GameClientId id) const { return Ask(GetGameClientConnector(id), &GameClientConnector::IsLeft, false); }
Pv2::UserJoinGameResult UserApplication::GetJoinResult(GameClientId id) const {
    return Ask(GetGameClientConnector(id), &GameClientConnector::GetJoinResult, Pv2::USER_JOIN_GAME_UNDEF);
}
Pv2::LeaveGameReason UserApplication::GetLeaveReason(GameClientId id) const {
    return Ask(GetGameClientConnector(id), &GameClientConnector::GetLeaveReason, Pv2::LeaveGameReason::None);
}
std::uint16_t UserApplication::GetGameId(GameClientId id) const {
    return Ask<std::uint16_t>(GetGameClientConnector(id), &GameClientConnector::GetGameId, 0xFFFF);
}
std::int32_t UserApplication::GetThemeId(GameClientId id) const {
    return Ask<std::int32_t>(GetGameClientConnector(id), &GameClientConnector::GetThemeId, -1);
}
std::string UserApplication::GetThemeName(GameClientId id) const {
    // `{}` gives the compiler nothing to deduce `T` from, so the type must be named.
    return Ask<std::string>(GetGameClientConnector(id), &GameClientConnector::GetThemeName, {});
}
std::wstring UserApplication::GetThemeTitle(GameClientId id) const {
    return Ask<std::wstring>(GetGameClientConnector(id), &GameClientConnector::GetThemeTitle, {});
}

// The caller shares ownership, so the game client can outlive its entry in `m_games`; by then its
// callbacks are detached.
std::shared_ptr<Pv2::IGameClient> UserApplication::GetGameClient(GameClientId id) const {
    const auto game = GetGameClientConnector(id);
    return game ? game->GetGameClient() : nullptr;
}

std::shared_ptr<GameClientConnector> UserApplication::GetGameClientConnector(GameClientId id) const {
    std::shared_ptr<GameClientConnector> game;
    // The copied pointer keeps the connector alive for the caller, even if the game is dropped
    // from the map in the meantime.
    m_games.Find(id, game);
    return game;
}

std::shared_ptr<GameClientConnector> UserApplication::CreateGameClient(GameClientId id) {
    DropGameClient(id);  // before the queue is cleared, or the old game client could still put commands into it
    ClearCommand(id);

    auto game = std::make_shared<GameClientConnector>(m_userClient, id, this);
    // The game must be in the map before `Join` sends its request: `OnJoinFailed` looks up the
    // result there by id, and without an entry it would report `USER_JOIN_GAME_UNDEF`.
    m_games.Insert(id, game);
    return game;
}

void UserApplication::ClearGameClient() {
    // `DropGameClient` erases from `m_games`, which is why the loop needs a snapshot.
    for (const auto& [id, game] : m_games.GetPairsSnapshot()) DropGameClient(id);
}

/// `DetachCallbacks` waits for a callback that is running. The callback may need the lock of `m_games`, so the game leaves the map first.
void UserApplication::DropGameClient(GameClientId id) {
    std::shared_ptr<GameClientConnector> old;
    // `old` may be the last reference to the connector, which then lives until its callbacks are
    // detached and is destroyed outside the map's lock.
    if (m_games.FindAndErase(id, old)) old->GetGameClient()->DetachCallbacks();
}

// Queues

bool UserApplication::NetNotifyProcess(std::shared_ptr<NetNotify>& out) { return m_notifications.TryPopFront(out); }

bool UserApplication::CommandProcess(GameClientId id, Pv2::Command& out) {
    std::shared_ptr<CommandQueue> queue;
    // Returns false both for an empty queue and for a game that has never received a command.
    return m_commands.Find(id, queue) && queue->TryPopFront(out);
}

void UserApplication::ClearCommand(GameClientId id) {
    std::shared_ptr<CommandQueue> queue;
    // The queue is emptied but stays in the map. `OnCommand` may have just looked it up, and if it
    // were erased here, that command would land in a queue that nobody reads.
    if (m_commands.Find(id, queue)) queue->Clear();
}

// Callbacks, most of them on the user client's threads

template <class Notification>
void UserApplication::Notify(Notification notification) {
    // `Notification` is the exact struct, so its extra data survives behind the base pointer;
    // `type` tells which struct it is.
    m_notifications.PushBack(std::make_shared<Notification>(std::move(notification)));
}

// As long as the client tries again by itself, the failure is only traced. Both arguments stay
// unchanged, so the client's own choice and delay hold.
void UserApplication::OnConnectFailed(bool& reconnect, std::uint32_t&) {
    if (reconnect) {
        Velkor::Trace::WriteVerbose("LobbyStage::OnConnectFailed...Reconnect！！！");
    } else {
        Notify(NetNotify(NET_NOTIFY_CONNECT_FAILED));
    }
}
void UserApplication::OnAccessDenied() { Notify(NetNotify(NET_NOTIFY_ACCESS_DENIED)); }
void UserApplication::OnConnected() { Notify(NetNotify(NET_NOTIFY_CONNECTED)); }
void UserApplication::OnDisconnected() { Notify(NetNotify(NET_NOTIFY_DISCONNECTED)); }
// Only the fact that something happened is passed on; the event itself is dropped.
void UserApplication::OnServiceEvent(std::shared_ptr<Pv2::ServiceEvent>) { Notify(NetNotify(NET_NOTIFY_SERVICE_EVENT)); }
void UserApplication::OnFoundThemes(const std::string& gameName, const std::vector<Pv2::ThemeInfo>& themes) {
    Notify(NetOnFoundThemeNotify(gameName, themes));
}
void UserApplication::OnReplyCareerStats(const Pv2::CareerStats& stats) { Notify(NetOnReplyCareerStatsNotify(stats)); }
void UserApplication::OnReplyLcEncode(const std::string& text, std::uint8_t kind, bool isWebFrame) {
    {
        // The code is stored before the notification is queued, so whoever takes the notification
        // finds this code or a newer one.
        std::lock_guard lock(m_mutex);
        m_lcEncodeResult = {kind, isWebFrame, text};
    }
    Notify(NetNotify(NET_NOTIFY_LC_ENCODE));
}
void UserApplication::OnReceiveDepositValue(std::uint32_t value) { Notify(NetUintValueNotify(NET_NOTIFY_DEPOSIT_VALUE, value)); }
void UserApplication::OnReceiveLoginCount(std::uint32_t count) { Notify(NetUintValueNotify(NET_NOTIFY_LOGIN_COUNT, count)); }
void UserApplication::OnMoneyChange() { Notify(NetNotify(NET_NOTIFY_MONEY_CHANGE)); }

void UserApplication::OnJoined(GameClientId id) { Notify(NetNotify(NET_NOTIFY_JOINED, id)); }
// The result is read now and travels with the notification, because the game may be dropped or
// replaced before the main thread gets to it.
void UserApplication::OnJoinFailed(GameClientId id) { Notify(NetOnJoinFailedNotify(id, GetJoinResult(id))); }
void UserApplication::OnLeft(GameClientId id) {
    // Commands that haven't been taken yet are discarded. They wait in a different queue from the
    // notification, so they could otherwise still turn up after the game has been left.
    ClearCommand(id);
    Notify(NetOnLeftNotify(id, GetLeaveReason(id)));
}
void UserApplication::OnCommand(GameClientId id, const Pv2::Command& command) {
    std::shared_ptr<CommandQueue> queue;
    // The first command for an id creates its queue, which later games with the same id use again.
    if (!m_commands.Find(id, queue)) {
        m_commands.Insert(id, std::make_shared<CommandQueue>());
        m_commands.Find(id, queue);  // another thread may have inserted its queue first: then use that one
    }
    queue->PushBack(command);
}

}
