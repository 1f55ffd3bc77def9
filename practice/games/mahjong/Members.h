#pragma once
#include "games/mahjong/wire/Career.h"
#include "practice/Module.h"

namespace practice::mahjong {

/// Something that a player brings to a game, and that adds tai to his wins.
struct Prop {
    std::uint32_t item = 0;  // its number in the mall; 0: none
    int tai = 0;
    std::uint32_t endTime = 0;  // of a timed one, in seconds since 1970; 0: it lasts this game
};

/// What all mahjong rooms know of a player.
class Members : public Module {
public:
    struct Tally {
        std::uint32_t games = 0, gamesLeft = 0, seconds = 0;
        std::uint32_t selfDraws = 0, winsOnDiscard = 0, shots = 0;
    };

    using Module::Module;

    Tally& TallyOf(const Player& player) { return m_tallies[player.account.id]; }
    Mj::UserGameCareer CareerOf(const Player& player);

    // Asked once for each player at the start of a game. Set by whoever keeps props and stars.
    std::function<Prop(Player&)> takeProp = [](Player&) { return Prop(); };
    std::function<std::uint32_t(const Player&)> roleOf = [](const Player&) { return 0; };  // 0: his client picks one

private:
    std::map<std::uint32_t, Tally> m_tallies;
};

}
