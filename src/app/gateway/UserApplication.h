#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "app/gateway/GameClientConnector.h"
#include "app/gateway/GameClientId.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/guarded/ConcurrentSequence.h"
#include "net/Command.h"
#include "net/IUserClient.h"
#include "net/link/ConnectParameters.h"

namespace Pv2 {

/// A login code. A web page that is opened with it knows the player without asking for a password.
struct LcEncodeResult {
    std::uint8_t kind = 255;
    bool isWebFrame = false;
    std::string text;
};

}

namespace PvMobile {

struct NetNotify;

/// The gateway between screens and platform. The callbacks of its user client put notifications and commands into queues, and the main
/// thread takes them out. Only the main thread makes requests.
class UserApplication final : public Pv2::IUserClientCallbacks, public GameClientConnectorCallbacks {
public:
    static UserApplication* sharedUserApplication();
    UserApplication();
    ~UserApplication() override;
    UserApplication(const UserApplication&) = delete;
    UserApplication& operator=(const UserApplication&) = delete;

    // Signing in and out
    void ResetUserClient();  // a user client can sign in only once; this makes a new one, without the old one's games and notifications
    void SetConnectParams(const Pv2::ConnectParameters& parameters) { m_connectParameters = parameters; }
    /// Signs in with the parameters from `SetConnectParams`, in which these arguments replace four values.
    void Connect(const std::string& gameName, Pv2::UserClientKey key, std::uint32_t maxRetries, std::uint32_t reconnectDelayMs);
    void Disconnect() { m_userClient->Disconnect(); }
    const std::shared_ptr<Pv2::IUserClient>& GetUserClient() const { return m_userClient; }  // never null
    Pv2::AccessDenyReason GetAccessDenyReason() const { return m_userClient->GetAccessDenyReason(); }
    Pv2::UserDisconnectReason GetDisconnectReason() const { return m_userClient->GetDisconnectReason(); }

    // Data of the signed-in player
    std::uint32_t GetAccountId() const { return m_userClient->GetAccountId(); }
    std::string GetUserName() const { return m_userClient->GetUserName(); }
    std::wstring GetNickname() const { return m_userClient->GetNickname(); }
    Pv2::UserProfile GetUserProfile() const;
    Pv2::UserStatus GetUserStatus() const;
    bool GetIsAlias() const { return m_userClient->GetIsAlias(); }
    std::uint32_t GetMoney() const;  // coins

    // Requests to the platform; the answers arrive as notifications.
    void FindThemes(const std::string& gameName) { m_userClient->FindThemes(gameName); }
    void QueryCareerStats(const std::string& gameName) { m_userClient->QueryCareerStats(gameName); }
    void QueryLcEncode(std::uint8_t kind, bool isWebFrame) { m_userClient->QueryLcEncode(kind, isWebFrame); }
    void QueryDepositValue() { m_userClient->QueryDepositValue(); }
    void QueryLoginCount() { m_userClient->QueryLoginCount(); }
    void GetLcEncodeResult(Pv2::LcEncodeResult& out) const;  // the last login code that has arrived

    // Games. `Join` creates one. If there is no game with that id, the other requests do nothing.
    void Join(GameClientId id, const std::string& themeName, const Pv2::ReleaseVersion& version);
    void Leave(GameClientId id);                                     // works even before the join has been answered
    void GiveUpJoining();                                            // leaves the games whose join hasn't been answered yet
    void SendCommand(GameClientId id, const Pv2::Command& command);  // dropped if not joined, or if longer than 2048 bytes
    bool IsJoined(GameClientId id) const;                            // false if there is no such game
    bool IsLeft(GameClientId id) const;                              // false if there is no such game
    Pv2::UserJoinGameResult GetJoinResult(GameClientId id) const;    // 255 if there is no such game
    Pv2::LeaveGameReason GetLeaveReason(GameClientId id) const;      // 255 if there is no such game
    std::uint16_t GetGameId(GameClientId id) const;                  // 0xFFFF if there is no such game
    std::int32_t GetThemeId(GameClientId id) const;                  // -1 if there is no such game
    std::string GetThemeName(GameClientId id) const;                 // empty if there is no such game
    std::wstring GetThemeTitle(GameClientId id) const;               // empty if there is no such game
    std::shared_ptr<Pv2::IGameClient> GetGameClient(GameClientId id) const;
    std::shared_ptr<GameClientConnector> GetGameClientConnector(GameClientId id) const;
    std::shared_ptr<GameClientConnector> CreateGameClient(GameClientId id);  // replaces an earlier game client with the same id
    void ClearGameClient();                                                  // leaves and removes all games

    // Queues of notifications and commands. `…Process` takes the oldest entry, or returns false if there is none.
    bool NetNotifyProcess(std::shared_ptr<NetNotify>& out);
    void ClearNotify() { m_notifications.Clear(); }
    bool CommandProcess(GameClientId id, Pv2::Command& out);
    void ClearCommand(GameClientId id);

    // Where the player is. `Join` sets `m_joinedGameClientId`. The lobby and the games set `m_gameId` and `m_lobbyLayerType`.
    std::uint16_t m_gameId = 0;                            // the platform's id of the game that the player has opened; 0 on the main page
    GameClientId m_joinedGameClientId = GameClient::None;  // the last game that the player wanted to join, even if they have left it
    std::int32_t m_lobbyLayerType = 0;

private:
    using CommandQueue = Velkor::ConcurrentDeque<Pv2::Command>;

    // IUserClientCallbacks
    void OnConnectFailed(bool& reconnect, std::uint32_t& delayMs) override;
    void OnAccessDenied() override;
    void OnConnected() override;
    void OnDisconnected() override;
    void OnServiceEvent(std::shared_ptr<Pv2::ServiceEvent> event) override;
    void OnFoundThemes(const std::string& gameName, const std::vector<Pv2::ThemeInfo>& themes) override;
    void OnReplyCareerStats(const Pv2::CareerStats& stats) override;
    void OnReplyLcEncode(const std::string& text, std::uint8_t kind, bool isWebFrame) override;
    void OnReceiveDepositValue(std::uint32_t value) override;
    void OnReceiveLoginCount(std::uint32_t count) override;
    void OnMoneyChange() override;

    // GameClientConnectorCallbacks
    void OnJoined(GameClientId id) override;
    void OnJoinFailed(GameClientId id) override;
    void OnLeft(GameClientId id) override;
    void OnCommand(GameClientId id, const Pv2::Command& command) override;

    void EndUserClient();
    void DropGameClient(GameClientId id);
    template <class Notification>
    void Notify(Notification notification);

    Pv2::ConnectParameters m_connectParameters;
    Velkor::ConcurrentMap<GameClientId, std::shared_ptr<CommandQueue>> m_commands;
    Velkor::ConcurrentDeque<std::shared_ptr<NetNotify>> m_notifications;
    mutable Velkor::Mutex m_mutex;  // guards `m_lcEncodeResult`
    Pv2::LcEncodeResult m_lcEncodeResult;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    Velkor::ConcurrentMap<GameClientId, std::shared_ptr<GameClientConnector>> m_games;
};

inline UserApplication& User() { return *UserApplication::sharedUserApplication(); }

}
