#pragma once

namespace PvMobile {

/// The host's menu in which players choose a picture of their own as their avatar.
class AvatarChangerCross {
public:
    static AvatarChangerCross* Instance();
    void OpenContextMenu() const;
};

}
