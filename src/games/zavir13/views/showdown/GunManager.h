#pragma once
#include "engine/tree/Node.h"

namespace Zavir13 {

/// Creates the guns of the showdown, and plays the sounds of their shots.
class GunManager : public engine::Node {
public:
    static GunManager* Create() { return engine::Make<GunManager>(); }

    /// Returns a new node for the whole screen: a gun at the shooter's seat, which fires twice, and the bullet holes at the target's.
    engine::Node* PlayGun(int shooter, int target);
    void PlaySoundProcess();  // call it every frame while guns are visible

    engine::Node* TestGuns();  // the three kinds of guns side by side, to try them out; nothing uses it

private:
    struct Gun;
    static const Gun kLeftGun, kRightGun, kMiddleGun;

    engine::Node* MakeGun(const Gun& gun);
    void GunSound() { m_playSound = true; }

    bool m_playSound = false;
};

}
