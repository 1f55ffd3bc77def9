#pragma once
#include <string>

#include "core/IpEndpoint.h"
#include "net/PlatformEnums.h"
#include "net/link/Frame.h"
#include "net/settings/ReleaseVersion.h"

namespace Pv2 {
class Command;
}

namespace Pv1on2 {

/// The interface through which `Transmitter` uses a game client of the platform. A game that uses `Transmitter` must implement it; the app
/// has no such game.
class IGameClientAdapter {
public:
    virtual ~IGameClientAdapter() = default;

    virtual bool IsJoined() = 0;
    virtual bool IsJoinFailed() = 0;
    virtual bool IsLeft() = 0;
    virtual Pv2::UserJoinGameResult GetJoinResult() = 0;
    virtual std::uint32_t GetLeaveReason() = 0;  // 61: timed out
    virtual void Join(const std::string& target, const Pv2::ReleaseVersion& version, std::int32_t number) = 0;
    virtual void Join(const Velkor::IpEndpoint& server, const Pv2::ReleaseVersion& version, std::int32_t number) = 0;
    virtual void Leave() = 0;
    virtual void SendData(std::uint8_t type, PvMobile::Payload payload) = 0;
    virtual bool TakeCommand(Pv2::Command& command) = 0;  // takes the oldest received command; false if there is none
    virtual std::string GetName() = 0;
};

}
