#pragma once
#include "games/fantan/wire/Cards.h"
#include "games/table/wire/Records.h"

namespace Fantan {

using tagFT_GAME_REPLACEMENT = Table::Replacement;
using tagFT_ID_WITH_VALUE = Table::IdWithValue;
using tagFT_PLAYER_LOST_LINK = Table::PlayerLostLink;
using taFT_GAME_FINISH = Table::GameFinish;
using taFT_GAME_FORCE_FINISH = Table::GameForceFinish;

/// The deal.
struct tagFT_SERVER_PLAY_BASE {
    Card doorCard = 0;  // the seven of its suit opens the hand
    Hand cards{};
    Table::PlayerId firstId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// What a play has achieved.
enum Feat : std::uint8_t {
    FEAT_ROW = 0x01,
    FEAT_CLEAR = 0x02,  // these three come with a player's last card
    FEAT_ALL_COVERED = 0x04,
    FEAT_SEVEN_CLEAR = 0x08,
};

/// A card is played or covered. Only its owner learns the value of a covered one.
struct tagFT_SERVER_THROW_CARDS {
    Table::PlayerId nextId = 0;
    Table::PlayerId id = 0;
    Card card = 0;
    std::uint8_t feats = 0;

    void Fields(Velkor::FieldVisitor& v);
};

enum ResultFlag : std::uint8_t {
    RESULT_DEVILS = 0x01,
    RESULT_CLEAR = 0x02,
    RESULT_BLOW_OUT = 0x04,  // a total of -50 or less
    RESULT_ALL_COVERED = 0x08,
    RESULT_SEVEN_CLEAR = 0x10,
};

struct Points {
    std::int32_t cardPoints = 0;
    std::int32_t devilPoints = 0;
    std::int32_t bonusPoints = 0;
    std::uint8_t flags = 0;

    std::int64_t Total() const { return std::int64_t{cardPoints} + devilPoints + bonusPoints; }
    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerResult {
    Table::PlayerId id = 0;
    std::int32_t settlement = 0;  // money of this hand
    std::int32_t cumulative = 0;  // and of the game so far
    std::int32_t money = 0;
    Slots cards{};

    void Fields(Velkor::FieldVisitor& v);
};

struct tagFT_SERVER_GAME_RESULT {
    std::array<PlayerResult, Table::kSeats> players{};
    std::array<Points, Table::kSeats> points{};  // in the same order
    Table::PlayerId winnerId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
