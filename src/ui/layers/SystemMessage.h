#pragma once
#include <string>

#include "net/PlatformEnums.h"

namespace PvMobile {

/// What the player reads about the platform's codes, in his language. Codes without a text of their own share one of their family.
class SystemMessage {
public:
    static std::string GetAccessDenyReason(Pv2::AccessDenyReason reason);
    static std::string GetJoinResult(Pv2::UserJoinGameResult result);
    static std::string GetLeaveReason(Pv2::LeaveGameReason reason);
    static std::string GetDisconnectReason(Pv2::UserDisconnectReason reason);
};

}
