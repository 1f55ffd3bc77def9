#pragma once

namespace PvMobile {

/// A menu of the host for choosing a picture as the player's avatar. The app doesn't open it: it uses the host's picture picker
/// (`PictureCross`).
class AvatarChangerCross {
public:
    static AvatarChangerCross* Instance();
    void OpenContextMenu() const;
};

}
