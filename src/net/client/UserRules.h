#pragma once
#include <string>

#include "net/PlatformEnums.h"

namespace Pv2 {

/// What a client type says about the device.
struct UserClientTypeRule {
    static bool IsIos(UserClientType type) { return (static_cast<std::uint32_t>(type) & 0x410) == 0x410; }
    static bool IsMobile(UserClientType type) { return static_cast<std::uint32_t>(type) & 0x400; }
    static bool IsWeb(UserClientType type) { return static_cast<std::uint32_t>(type) & 0x200; }
};

/// What the beginning of a user name says about the user, in any letter case.
struct UserNameRule {
    static bool IsMaster(const std::string& userName);
    static bool IsRobot(const std::string& userName);
    static bool IsPuppet(const std::string& userName);
};

}
