#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "core/records/Fields.h"
#include "games/mahjong/wire/Patterns.h"
#include "games/mahjong/wire/Tile.h"

// Records about a table, and about the start and the end of its rounds. Arrays with one entry for each player are in the order of the
// server seats, unless a comment says otherwise.
namespace Mj {

template <class T>
using BySeat = std::array<T, kSeats>;
using Dice = std::array<std::uint8_t, 3>;

/// The players' figures.
struct RoleSelectEnd {
    BySeat<std::uint32_t> userIds{};
    BySeat<std::uint32_t> roles{};  // outfit numbers; 0 means that the client chooses one

    void Fields(Velkor::FieldVisitor& v);
};

/// The result of the seat draw, which decides the order of turns.
struct MJ_GAME_REPLACEMENT {
    Dice dice{1, 1, 1};
    BySeat<std::uint32_t> userIds{};  // east, south, west, north

    void Fields(Velkor::FieldVisitor& v);
};

/// A player is ready for the first draw, or their time for watching the deal is over.
struct Arrive {
    std::uint32_t userId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// From the client: the tiles that the player gives away in the exchange. From the server: the tiles that they get for them.
struct MjChangeCardData {
    std::uint8_t count = 0;  // 0: no exchange
    std::array<Tile, 6> tiles;

    void Fields(Velkor::FieldVisitor& v);
};

struct GameFinish {
    BySeat<std::int32_t> money{};
    BySeat<std::int32_t> contestScore{};
    BySeat<std::int32_t> extraContestScore{};
    std::uint8_t endKind = 0;      // Mj::EndKind
    std::uint16_t experience = 0;  // points that the receiver has gained

    void Fields(Velkor::FieldVisitor& v);
};

struct StayResponse {
    std::uint32_t userId = 0;
    std::uint8_t stays = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct LostLink {
    std::uint32_t userId = 0;
    std::uint8_t state = 0;  // 0: the player has lost the connection or left; otherwise they are back

    void Fields(Velkor::FieldVisitor& v);
};

struct MoneyUpdate {
    static constexpr std::uint32_t kMoney = 1;

    std::uint32_t userId = 0;
    std::uint32_t kind = kMoney;
    std::uint32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct Emote {
    std::uint32_t userId = 0;
    std::uint8_t emote = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// In this round, a winner whose hand meets `condition` gets a prize.
struct BounceNotice {
    std::wstring condition;
    std::wstring prize;
    std::uint32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// Says at the end of the round whether somebody has won the prize of the `BounceNotice`.
struct BounceGain {
    bool gained = false;
    bool isRealPrize = false;
    std::uint32_t winner = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}

namespace Tw16 {

/// The stakes and rules of a table.
struct MjClientTableCreate {
    std::string serial;
    std::uint32_t base = 0;
    std::uint32_t tai = 0;  // coins for each tai
    std::uint8_t turnSeconds = 0;
    std::uint8_t rounds = 0;       // wind rounds; 0 means a single deal (1/4圈)
    std::uint8_t ruleOptions = 0;  // Mj::RuleOption
    std::uint8_t settingB = 0;
    std::uint8_t changeCount = 0;  // tiles that each player may exchange before the first draw
    std::uint32_t tableNumber = 0;
    std::uint8_t settingC = 0;
    std::uint8_t settingD = 0;
    std::wstring serverTitle;

    void Fields(Velkor::FieldVisitor& v);
};

/// The players and the table, at the start of a game.
struct MjServerFirstData {
    struct Entry {
        std::uint32_t userId = 0;
        std::string text;
        std::wstring nickname;
        std::uint32_t secondId = 0;
        std::uint32_t money = 0;
        std::uint8_t attributeA = 0;
        std::uint8_t level = 0;
        std::uint8_t title = 0;

        void Fields(Velkor::FieldVisitor& v);
    };

    Mj::BySeat<Entry> players;
    MjClientTableCreate table;

    void Fields(Velkor::FieldVisitor& v);
};

/// The deal, which starts a round.
struct MjServerPlayBase {
    Mj::Dice dice{1, 1, 1};
    std::uint8_t roundWind = 0;       // 0 east, 1 south, 2 west, 3 north
    std::uint8_t handWind = 0;        // how often the dealer has changed in this wind round, 0 to 3; also shown as a wind
    std::uint32_t dealer = 0;         // user id
    std::uint8_t tripleDoubling = 0;  // multiplier of the win if all three dice are equal, else 0
    std::array<Mj::Tile, 16> hand;    // the receiver's tiles, including flowers
    Mj::BySeat<std::array<Mj::Tile, 8>> flowers;
    std::array<Mj::Tile, 8> replacements;  // tiles that replace the flowers in `hand`

    void Fields(Velkor::FieldVisitor& v);
};

/// The gold cards with which a round begins. Kongs add others.
struct MjGoldMjCard {
    static constexpr std::uint16_t kEmpty = 0xFFFF;

    std::array<std::uint16_t, 5> pictures{kEmpty, kEmpty, kEmpty, kEmpty, kEmpty};  // picture numbers, not tile codes
    std::uint32_t tai = 0;                                                          // tai that each gold card adds to a hand
    std::uint32_t valueB = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The props that the players use at the table.
struct TableItemStatus {
    struct Item {
        std::uint32_t userId = 0;
        std::uint32_t itemNumber = 0;

        void Fields(Velkor::FieldVisitor& v);
    };

    std::uint32_t endTime = 0;  // when the receiver's timed prop expires, in seconds since 1970 by the server's clock
    Mj::BySeat<Item> items;

    void Fields(Velkor::FieldVisitor& v);
};

/// The end of a round.
struct MjServerPlayWin {
    std::uint32_t winner = 0;   // user id; 0 if nobody has won
    std::uint32_t shooter = 0;  // user id of the player from whom the winning tile came; 0 if the winner drew it
    Mj::Tile tile;              // the winning tile
    std::uint16_t value = 0;
    Mj::PatternHits patterns{};
    Mj::BySeat<std::array<Mj::Tile, 16>> hands;  // right-aligned, without the winning tile
    Mj::BySeat<std::array<Mj::Meld, 5>> melds;
    Mj::BySeat<std::int32_t> coins{};   // won or lost in this round; in the order of the seat draw
    Mj::BySeat<std::int32_t> totals{};  // the players' money; in the order of the seat draw
    std::uint32_t valueA = 0;
    std::uint32_t valueB = 0;
    bool toFinalResult = false;  // true if this was the game's last round

    void Fields(Velkor::FieldVisitor& v);
};

}
