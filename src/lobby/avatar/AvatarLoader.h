#pragma once
#include <string>

#include "core/Singleton.h"
#include "engine/Events.h"

namespace PvMobile {

/// A picture has been looked for: the tag of the request, whether there is one, and its file.
using AvatarLoadedEvent = engine::Event<int, bool, std::string>;
inline constexpr AvatarLoadedEvent kAvatarLoadedForTopBar{"AVATAR_LOADER_LOBBY_USERINFO"};

/// The pictures that players have chosen for themselves, by account.
class AvatarLoader {
public:
    static AvatarLoader* GetInstance() { return Velkor::Singleton<AvatarLoader>::Instance(); }

    void OnStart() {}
    void LoadAvatar(int /*accountId*/, int /*tag*/, const std::string& /*name of an `AvatarLoadedEvent`*/) {}
    void OnReplyLcEncode(const std::string&) {}
    void SendGAEvent(const std::string& /*action*/, const std::string& /*label*/) const {}

    bool m_isRestartNeeded = true;  // after a login
};

}
