#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "net/PlatformEnums.h"

namespace Pv2 {

class Command;
class IGameClient;
class IGameClientCallbacks;
class IServiceClientForUser;
class ServiceEvent;
struct CareerStats;
struct ConnectParameters;
struct ContestRecharge;
struct Currency;
struct DailyRefillResult;
struct ThemeInfo;
struct UserProfile;
struct UserStatus;

/// The callbacks of a user client. They are called on its socket thread or its worker thread, and must not block either for long.
/// No callback comes after the last reference to the user client is gone.
class IUserClientCallbacks {
public:
    virtual ~IUserClientCallbacks() = default;

    /// Called on the socket thread. The arguments hold what the client is about to do: whether to try again, and after what delay. The
    /// callback may change them.
    virtual void OnConnectFailed(bool& reconnect, std::uint32_t& delayMs) = 0;
    virtual void OnAccessDenied() = 0;                                     // called on the worker thread; GetAccessDenyReason says why
    virtual void OnConnected() = 0;                                        // called on the socket thread
    virtual void OnDisconnected() = 0;                                     // called on the worker thread; GetDisconnectReason says why
    virtual void OnServiceEvent(std::shared_ptr<ServiceEvent> event) = 0;  // called on the worker thread
    virtual void OnFoundThemes(const std::string& gameName, const std::vector<ThemeInfo>& themes) = 0;  // called on the socket thread
    virtual void OnReplyCareerStats(const CareerStats& stats) = 0;                                      // called on the worker thread
    virtual void OnReplyLcEncode(const std::string& text, std::uint8_t kind, bool isWebFrame) = 0;      // called on the socket thread
    virtual void OnReceiveDepositValue(std::uint32_t value) = 0;                                        // called on the socket thread
    virtual void OnReceiveLoginCount(std::uint32_t count) = 0;                                          // called on the socket thread
    virtual void OnMoneyChange() = 0;                                                                   // called on the socket thread
};

/// Where the platform's own lobby program is installed on a Windows computer. This client never finds one.
struct Installation {
    std::string registryKey;
    std::string path;
};

/// One session of a user on the platform, from Connect to the logout or the loss of the connection. Any thread may call it.
/// Releasing the last reference logs out and stops the client; this is allowed inside a callback.
/// The game and service clients that it has created count as references.
class IUserClient {
public:
    static std::shared_ptr<IUserClient> Create(IUserClientCallbacks* callbacks, bool usePool);
    static bool IsLobbyInstalled();
    static Installation GetInstallation();  // throws when there is none

    virtual ~IUserClient() = default;

    virtual void Connect(const ConnectParameters& parameters) = 0;  // throws on a second call or without a user name
    virtual void Disconnect() = 0;

    virtual bool IsUnconnected() const = 0;
    virtual bool IsConnecting() const = 0;
    virtual bool IsConnected() const = 0;
    virtual bool IsDisconnecting() const = 0;
    virtual bool IsDisconnected() const = 0;
    virtual bool IsActive() const = 0;
    virtual bool CanDelete() const = 0;

    virtual ConnectParameters GetConnectParameters() const = 0;
    virtual AccessDenyReason GetAccessDenyReason() const = 0;
    virtual UserDisconnectReason GetDisconnectReason() const = 0;

    virtual UserProfile GetUserProfile() const = 0;
    virtual UserStatus GetUserStatus() const = 0;
    virtual ContestRecharge GetContestRecharge() const = 0;
    virtual std::vector<Currency> GetUserCurrenciesCredit() const = 0;
    virtual bool GetIsAlias() = 0;
    virtual std::uint32_t GetAccountId() const = 0;
    virtual std::string GetUserName() const = 0;  // UTF-8
    virtual std::wstring GetNickname() const = 0;
    virtual std::uint32_t GetCurrencyMode() const = 0;
    virtual std::int32_t GetMoney(CurrencyType type) const = 0;  // 0 for a currency that the user doesn't have
    virtual std::int32_t GetDiamond() const = 0;
    virtual bool IsCurrency(const std::string& code) const = 0;

    // Questions to the platform. The answers come as callbacks, but there is none for QueryDepositRelativeStats, nor if the
    // platform refuses QueryLcEncode.
    virtual void FindThemes(const std::string& gameName) = 0;
    virtual void QueryCareerStats(const std::string& gameName) = 0;
    virtual void QueryLcEncode(std::uint8_t kind, bool isWebFrame) = 0;
    virtual void QueryDepositValue() = 0;
    virtual void QueryLoginCount() = 0;
    virtual void QueryDepositRelativeStats(const std::string& text) = 0;

    virtual std::shared_ptr<IGameClient> CreateGameClient(IGameClientCallbacks* callbacks) = 0;
    /// Returns the existing client if the type has one.
    virtual std::shared_ptr<IServiceClientForUser> CreateServiceClient(ServiceType type) = 0;
    virtual void ReleaseAllServiceClients() = 0;

    virtual std::uint32_t GetNetworkQuality() const = 0;  // 0 (best) to 4 (worst); 2 without a base server
    /// Copies the newest result of the daily refill, in which the platform may give the user coins. Returns true if there was a refill, and
    /// this is the first call since its result came.
    virtual bool TakeDailyRefillResult(DailyRefillResult& result) = 0;

    /// After this has returned no callback comes any more, even if the client is still in use.
    virtual void DetachCallbacks() = 0;
};

/// Other functions of a user client. The app doesn't use them.
class IUserClientConcealed {
public:
    virtual ~IUserClientConcealed() = default;
    virtual void QuietTrace(std::uint32_t level) = 0;
};

}
