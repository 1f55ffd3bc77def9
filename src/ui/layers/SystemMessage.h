#pragma once
#include <string>

#include "net/PlatformEnums.h"

namespace PvMobile {

/// Texts for the platform's codes, in the player's language. Codes without a text of their own get a general one.
class SystemMessage {
public:
    static std::string GetAccessDenyReason(Pv2::AccessDenyReason reason);
    static std::string GetJoinResult(Pv2::UserJoinGameResult result);
    static std::string GetLeaveReason(Pv2::LeaveGameReason reason);
    static std::string GetDisconnectReason(Pv2::UserDisconnectReason reason);
};

}
