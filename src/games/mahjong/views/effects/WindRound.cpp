/*
 * Shows the round wind and the seat wind on one banner, plays it with the matching sound and calls
 * back at its last frame.
 */
#include "games/mahjong/views/effects/WindRound.h"

#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Players.h"

namespace LumoMJ {

bool WindRound::Init() {
    const std::string file = GameFile("Csd/Play/BigWind.csb");
    m_banner = Animated(AddCentredScene(*this, file), file);
    return true;
}

void WindRound::show(int roundWind, int seatWind, engine::Callback<void()> done) {
    NodeIn<engine::Sprite>(*m_banner, "BigWind0")->SetPicture(WindPicture(roundWind));
    NodeIn<engine::Sprite>(*m_banner, "BigWind1")->SetPicture(WindPicture(seatWind));
    m_banner.OnLastFrame(std::move(done));
    m_banner.Play();
    // The sounds are grouped by round wind. With four seats, round wind 1 and seat wind 2 give
    // entry 6.
    PlaySound(Res::COUNTED_SOUNDS[roundWind % kSeats * kSeats + seatWind % kSeats]);
}

}
