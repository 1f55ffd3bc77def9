#pragma once
#include "games/fantan/wire/Cards.h"
#include "games/table/wire/Records.h"

namespace Fantan {

using tagFT_GAME_REPLACEMENT = Table::Replacement;
using tagFT_ID_WITH_VALUE = Table::IdWithValue;
using tagFT_PLAYER_LOST_LINK = Table::PlayerLostLink;
using taFT_GAME_FINISH = Table::GameFinish;
using taFT_GAME_FORCE_FINISH = Table::GameForceFinish;

/// The deal of a round.
struct tagFT_SERVER_PLAY_BASE {
    Card doorCard = 0;  // only its suit matters: this suit's seven is played first
    Hand cards{};
    Table::PlayerId firstId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// Feats, which the table celebrates with an effect. All except `FEAT_ROW` come with a player's last card.
enum Feat : std::uint8_t {
    FEAT_ROW = 0x01,
    FEAT_CLEAR = 0x02,  // the player hasn't covered a card
    FEAT_ALL_COVERED = 0x04,
    FEAT_SEVEN_CLEAR = 0x08,  // the player hasn't covered a card, and the last one played is a seven
};

/// A player has played or covered a card. The opponents don't learn which card was covered.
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
    RESULT_BLOW_OUT = 0x04,  // the player's points add up to -50 or less
    RESULT_ALL_COVERED = 0x08,
    RESULT_SEVEN_CLEAR = 0x10,
};

struct Points {
    std::int32_t cardPoints = 0;
    std::int32_t devilPoints = 0;  // points for finished rows, despite the name
    std::int32_t bonusPoints = 0;
    std::uint8_t flags = 0;

    std::int64_t Total() const { return std::int64_t{cardPoints} + devilPoints + bonusPoints; }
    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerResult {
    Table::PlayerId id = 0;
    std::int32_t settlement = 0;  // money won or lost in this round
    std::int32_t cumulative = 0;  // money won or lost in the game so far
    std::int32_t money = 0;
    Slots cards{};

    void Fields(Velkor::FieldVisitor& v);
};

struct tagFT_SERVER_GAME_RESULT {
    std::array<PlayerResult, Table::kSeats> players{};
    std::array<Points, Table::kSeats> points{};  // in the order of `players`
    Table::PlayerId winnerId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
