#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "net/PlatformEnums.h"

namespace Pv2 {

class ChatroomModel;
class Command;
class IChatClient;
class IUserClient;
class RouletteModel;
struct ExchangeReply;
struct ReleaseVersion;

/// Callbacks about one game room. They come on the user client's worker thread. Only OnLeft and OnJoinFailed may also come on a thread that
/// calls Join or IUserClient::Disconnect, or that ends the process.
class IGameClientCallbacks {
public:
    virtual ~IGameClientCallbacks() = default;

    virtual void OnJoined() = 0;
    virtual void OnJoinFailed() = 0;  // GetJoinResult says why
    virtual void OnLeft() = 0;        // GetLeaveReason says why
    virtual void OnCurrencyExchanged(const ExchangeReply& reply) = 0;
    virtual void OnCommand(const Command& command) = 0;
};

/// A client for one game room. It joins the room once and leaves it for good. Any thread may call it.
class IGameClient {
public:
    virtual ~IGameClient() = default;

    virtual std::shared_ptr<IUserClient> GetParent() const = 0;
    virtual std::uint16_t GetGameId() const = 0;
    virtual std::uint32_t GetThemeId() const = 0;
    virtual std::string GetThemeName() const = 0;
    virtual std::wstring GetThemeTitle() const = 0;
    virtual bool IsJoined() const = 0;
    virtual bool IsLeft() const = 0;
    virtual std::uint32_t GetGameIndex() const = 0;
    virtual UserJoinGameResult GetJoinResult() const = 0;
    virtual LeaveGameReason GetLeaveReason() const = 0;

    virtual void Join(const std::string& themeName, const ReleaseVersion& version) = 0;  // throws on a second call
    virtual void Leave() = 0;

    // Objects for the room's chat and roulette. Each is created at the first call.
    virtual std::shared_ptr<IChatClient> RequireChatClient() = 0;
    virtual std::shared_ptr<ChatroomModel> RequireChatroomModel() = 0;
    virtual std::shared_ptr<RouletteModel> RequireRouletteModel() = 0;

    /// Throws if `amount` is more than the user has of `source`.
    virtual void ExchangeCurrency(CurrencyType source, CurrencyType target, std::int32_t amount) = 0;
    virtual void ExchangeCurrencyAll(CurrencyType source, CurrencyType target) = 0;

    virtual void SendCommand(const Command& command) = 0;  // dropped unless joined; throws above 2048 bytes of content

    /// Call this, or release the game client, before the callbacks are destroyed. Afterwards no callback comes.
    /// Waits for a callback in progress, unless it is called from inside that callback.
    virtual void DetachCallbacks() = 0;
};

/// Other functions of a game client. The app doesn't use them.
class IGameClientConcealed {
public:
    virtual ~IGameClientConcealed() = default;
    virtual void QuietTrace(std::uint32_t level) = 0;
    virtual void SetDiagnosticHandler(std::function<void(const std::vector<std::uint64_t>&)> handler) = 0;
    virtual void SendDiagnostic(std::vector<std::uint64_t>& values) = 0;
    virtual void OnReceiveDiagnostic(const std::vector<std::uint64_t>& values) = 0;
};

}
