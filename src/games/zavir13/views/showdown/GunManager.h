#pragma once
#include "engine/tree/Node.h"

namespace Zavir13 {

/// Makes the guns of the showdown, and sounds their shots.
class GunManager : public engine::Node {
public:
    static GunManager* Create() { return engine::Make<GunManager>(); }

    /// A new node for the whole screen: a gun at one seat, which fires twice, and the holes at the other.
    engine::Node* PlayGun(int shooter, int target);
    void PlaySoundProcess();  // every frame while guns show

    engine::Node* TestGuns();  // the three kinds side by side

private:
    struct Gun;
    static const Gun kLeftGun, kRightGun, kMiddleGun;

    engine::Node* MakeGun(const Gun& gun);
    void GunSound() { m_playSound = true; }

    bool m_playSound = false;
};

}
