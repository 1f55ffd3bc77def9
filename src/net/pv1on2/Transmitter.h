#pragma once
#include <functional>

#include "core/FiniteState.h"
#include "net/Command.h"
#include "net/link/LinkLoginRecord.h"
#include "net/link/NetResult.h"
#include "net/link/Transmitter.h"
#include "net/memory/OrvelObject.h"
#include "net/settings/ReleaseVersion.h"

namespace Pv1on2 {

class FinanceCommandTranslator;
class IGameClientAdapter;
class IUserClientAdapter;

/// The link of an older game. It is used like a `PvMobile::Transmitter`, but sends everything through the platform's
/// user client. The game calls Connect and MainProcess on one thread. The hooks run inside these two.
class Transmitter : public PvMobile::OrvelObject {
public:
    using Payload = PvMobile::Payload;
    using NetResult = PvMobile::NetResult;
    using CommandCallback = std::function<void(std::uint8_t type, Payload payload)>;

    int Initialize(PvMobile::OrvelInitializer*) override { return PvMobile::NET_SUCCESS; }
    int Finalize() override { return PvMobile::NET_SUCCESS; }

    void Setup(std::shared_ptr<IUserClientAdapter> adapter);  // must be called before Connect
    NetResult Connect(bool transform, std::int16_t loginRequest, bool flag, std::int32_t bufferCount, std::int32_t connectTimeout);
    virtual void MainProcess();
    NetResult SendData(std::uint8_t type, Payload payload);  // fails unless the game has been joined
    NetResult Disconnect();
    PvMobile::TRANSMIT_STATUS GetStatus() const;

    virtual bool IsJoined() const;
    virtual bool IsJoinFailed() const;

protected:
    virtual void SetupConnection(bool transform, std::int16_t loginRequest, bool flag, std::int32_t bufferCount,
                                 std::int32_t connectTimeout) = 0;
    virtual void SetupLogin() = 0;
    virtual void JoinGame() = 0;         // begins to join
    virtual void JoinGameProcess() = 0;  // called in each MainProcess while the game is being joined
    virtual void OnConnect() = 0;
    virtual void OnReady() {}
    virtual std::int32_t OnCommand(std::uint8_t type, Payload payload) = 0;
    virtual void OnReplyLcEncode(const std::string&, std::uint8_t, bool) {}
    virtual void OnTimeout() {}
    virtual void OnAccessDenied(PvMobile::PERMISSION_TYPE permission) = 0;
    virtual void OnDisconnect() = 0;

    void CallAccessDenied(PvMobile::PERMISSION_TYPE permission);
    PvMobile::PERMISSION_TYPE TranslateToPermissionType() const;
    void ReplaceGameClient();
    static Pv2::ReleaseVersion JoinVersion() { return {1, 0, 0}; }

    // Members that the game sets before or during Connect
    PvMobile::LinkLoginRecord m_login;
    std::string m_host;
    std::uint16_t m_port = 0;
    CommandCallback m_commandCallback;
    std::uint32_t m_commandsPerStep = 1;

    std::shared_ptr<IUserClientAdapter> m_adapter;
    std::shared_ptr<IGameClientAdapter> m_game;

private:
    enum State : std::uint32_t { Initial, Joining, Joined, Leaving, Left };

    void DoStateInitial();
    void DoStateJoining();
    void DoStateJoined();
    void DoStateLeaving();
    void DoStateLeft();
    bool IsUserClientGone() const;
    bool TakeCommand(Pv2::Command& command);
    std::int32_t CallCommand(std::uint8_t type, Payload payload);
    void Call(void (Transmitter::*hook)(), const char* name);
    PvMobile::PERMISSION_TYPE TranslateAccessDeniedToPermissionType() const;
    PvMobile::PERMISSION_TYPE TranslateJoinFailedToPermissionType() const;
    std::string GameName() const;

    Velkor::FiniteState<State> m_state;
    bool m_connectRequested = false;
    bool m_leaveRequested = false;
    bool m_denied = false;
    FinanceCommandTranslator* m_finance = nullptr;
};

}
