#pragma once
#include <cstdint>
#include <string>

#include "core/Singleton.h"

namespace PvMobile {

class WebSprite;

struct AvatarChangerSetting {
    std::int32_t avatarGroup = 0, themeGroup = 0;
    std::uint32_t avatarId = 0;
    std::string avatarTitle, avatarFileName, avatarSmallFileName;
    std::int32_t avatarBgType = 0;
};

/// The platform's catalogue of ready-made avatars.
class AvatarChangerController {
public:
    static AvatarChangerController* Instance() { return Velkor::Singleton<AvatarChangerController>::Instance(); }

    bool IsAnswered() const { return true; }  // its request has ended, well or not
    bool GetAvatarChangerSettiing(std::uint32_t /*avatarId*/, AvatarChangerSetting& /*out*/) const { return false; }
    bool LoadFbAvatar(WebSprite* /*into*/, const std::string& /*socialId*/) const { return true; }
};

}
