#pragma once

namespace PvMobile {

/// The host's menu for choosing a picture of one's own.
class AvatarChangerCross {
public:
    static AvatarChangerCross* Instance();
    void OpenContextMenu() const;
};

}
