#pragma once
#include "games/mahjong/wire/Career.h"
#include "practice/Module.h"

namespace practice::mahjong {

/// The mahjong careers of all players, which all mahjong rooms share.
class Members : public Module {
public:
    struct Tally {
        std::uint32_t games = 0, gamesLeft = 0, seconds = 0;
        std::uint32_t selfDraws = 0, winsOnDiscard = 0, shots = 0;
    };

    using Module::Module;

    Tally& TallyOf(const Player& player) { return m_tallies[player.account.id]; }
    Mj::UserGameCareer CareerOf(const Player& player);

private:
    std::map<std::uint32_t, Tally> m_tallies;
};

}
