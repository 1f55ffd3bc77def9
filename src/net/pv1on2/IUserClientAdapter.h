#pragma once
#include <memory>
#include <string>

#include "net/PlatformEnums.h"

namespace Pv2 {
class IUserClient;
struct ConnectParameters;
}

namespace Pv1on2 {

class FinanceCommandTranslator;
class IGameClientAdapter;

/// The interface through which `Transmitter` uses the platform's user client. A game that uses `Transmitter` must implement it; the app has
/// no such game.
class IUserClientAdapter {
public:
    virtual ~IUserClientAdapter() = default;

    virtual void Connect(const Pv2::ConnectParameters& parameters) = 0;
    virtual void Disconnect() = 0;
    virtual bool IsConnected() = 0;
    virtual bool IsDisconnected() = 0;
    virtual bool IsAccessDenied() = 0;
    virtual Pv2::AccessDenyReason GetAccessDenyReason() = 0;
    virtual std::uint32_t GetDisconnectReason() = 0;  // 4: timed out
    virtual std::shared_ptr<Pv2::IUserClient> GetUserClient() = 0;
    virtual std::shared_ptr<IGameClientAdapter> CreateGameClientAdapter() = 0;

    // The transfer to a game.
    virtual void RequestTransfer(const std::string& gameName) = 0;
    virtual bool IsTransferAnswered() = 0;
    virtual bool IsTransferAllowed() = 0;
    virtual std::string GetJoinTarget() = 0;
    virtual bool IsTransferDone() = 0;

    virtual FinanceCommandTranslator* GetFinanceCommandTranslator() = 0;  // lives as long as the adapter
};

}
