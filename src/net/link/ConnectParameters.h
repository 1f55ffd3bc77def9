#pragma once
#include "core/IpEndpoint.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

class JsonValue;

/// The game and the kind of app that a user connects with.
struct UserClientKey {
    std::uint16_t gameKind = 0xFFFD;
    UserClientType userClientType = UserClientType::None;
    std::uint8_t variation = 0;

    JsonValue ToJson() const;
    bool operator==(const UserClientKey&) const = default;
};

struct ConnectParameters {
    std::string userName;
    std::string password;
    Velkor::IpEndpoint server;  // the next server to connect to
    std::string gameName;
    UserClientKey userClientKey;
    std::uint32_t loginValue = 0;      // a number that the server checks, such as a key from the previous server
    std::uint32_t reconnectDelay = 0;  // milliseconds
    std::uint32_t maxRetries = 0;
    /// 1 if the player signs in with their account. Otherwise the kind of their login code, with 99 in place of kind 1.
    std::uint32_t loginFlag = 1;
};

}
