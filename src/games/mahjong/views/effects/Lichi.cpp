/*
 * Loads one ready-hand circle per seat and puts each through End at once, so that none shows until
 * PlayAndPause starts it.
 */
#include "games/mahjong/views/effects/Lichi.h"

#include "core/text/Format.h"
#include "games/mahjong/views/Assets.h"

namespace LumoMJ {

bool Lichi::Init() {
    Node& scene = AddCentredScene(*this, GameFile("Csd/Play/LichiLayer.csb"));
    for (int view = 0; view < std::ssize(m_circles); ++view) {
        m_circles[view] = Animated(scene, Velkor::Sprintf("lichi%d", view), GameFile("Csd/Play/Effect/Ting_Circle.csb"));
        End(view);
    }
    return true;
}

}
