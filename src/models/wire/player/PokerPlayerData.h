#pragma once
#include "core/records/Fields.h"

namespace Pv2 {

/// A player's career in Big Two. The names in `Fields` are those that scripts know.
struct PokerPlayerData {
    struct Results {
        std::uint32_t wins = 0, losses = 0, draws = 0, winningStreaks = 0;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Count {
        std::uint8_t type = 0;
        std::uint32_t value = 0;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct LevelUpInfo {
        std::wstring conditionDesc;
        std::uint32_t value = 0;

        void Fields(Velkor::FieldVisitor& v);
    };

    std::uint8_t level = 0;
    std::uint32_t exp = 0, totalRound = 0, disconnect = 0, totalPlayTime = 0;
    Results record;
    std::vector<Count> career;
    LevelUpInfo levelUpInfo;

    void Fields(Velkor::FieldVisitor& v);
};

}
