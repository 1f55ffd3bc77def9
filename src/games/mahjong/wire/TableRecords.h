#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "core/records/Fields.h"
#include "games/mahjong/wire/Patterns.h"
#include "games/mahjong/wire/Tile.h"

// What the server tells of a table, and of the start and the end of its hands. Players stand in the server's seat order unless a
// field says otherwise.
namespace Mj {

template <class T>
using BySeat = std::array<T, kSeats>;
using Dice = std::array<std::uint8_t, 3>;

struct RoleSelectEnd {
    BySeat<std::uint32_t> userIds{};
    BySeat<std::uint32_t> roles{};  // 0: none chosen

    void Fields(Velkor::FieldVisitor& v);
};

/// The seat draw. Turns go in its order.
struct MJ_GAME_REPLACEMENT {
    Dice dice{1, 1, 1};
    BySeat<std::uint32_t> userIds{};  // east, south, west, north

    void Fields(Velkor::FieldVisitor& v);
};

struct Arrive {
    std::uint32_t userId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The tiles that a player gives away, and in the answer those that he gets.
struct MjChangeCardData {
    std::uint8_t count = 0;  // 0: no exchange
    std::array<Tile, 6> tiles;

    void Fields(Velkor::FieldVisitor& v);
};

struct GameFinish {
    BySeat<std::int32_t> money{};
    BySeat<std::int32_t> contestScore{};
    BySeat<std::int32_t> extraContestScore{};
    std::uint8_t endKind = 0;
    std::uint16_t experience = 0;  // of the receiver

    void Fields(Velkor::FieldVisitor& v);
};

struct StayResponse {
    std::uint32_t userId = 0;
    std::uint8_t stays = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct LostLink {
    std::uint32_t userId = 0;
    std::uint8_t state = 0;  // 0: lost; otherwise he is back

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

/// A prize event runs in this hand.
struct BounceNotice {
    std::wstring condition;
    std::wstring prize;
    std::uint32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct BounceGain {
    bool gained = false;
    bool isRealPrize = false;
    std::uint32_t winner = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}

namespace Tw16 {

struct MjClientTableCreate {
    std::string serial;
    std::uint32_t base = 0;
    std::uint32_t tai = 0;
    std::uint8_t turnSeconds = 0;
    std::uint8_t rounds = 0;       // 0: a quarter round
    std::uint8_t ruleOptions = 0;  // Mj::RuleOption
    std::uint8_t settingB = 0;
    std::uint8_t changeCount = 0;
    std::uint32_t tableNumber = 0;
    std::uint8_t settingC = 0;
    std::uint8_t settingD = 0;
    std::wstring serverTitle;

    void Fields(Velkor::FieldVisitor& v);
};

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

/// The deal.
struct MjServerPlayBase {
    Mj::Dice dice{1, 1, 1};
    std::uint8_t roundWind = 0;
    std::uint8_t handWind = 0;
    std::uint32_t dealer = 0;         // user id of 莊家
    std::uint8_t tripleDoubling = 0;  // the multiplier after three equal dice, else 0
    std::array<Mj::Tile, 16> hand;    // the receiver's, with its flowers
    Mj::BySeat<std::array<Mj::Tile, 8>> flowers;
    std::array<Mj::Tile, 8> replacements;  // of the receiver's flowers, in their order

    void Fields(Velkor::FieldVisitor& v);
};

struct MjGoldMjCard {
    static constexpr std::uint16_t kEmpty = 0xFFFF;

    std::array<std::uint16_t, 5> pictures{kEmpty, kEmpty, kEmpty, kEmpty, kEmpty};  // picture numbers, not tile codes
    std::uint32_t tai = 0;                                                          // of each
    std::uint32_t valueB = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct TableItemStatus {
    struct Item {
        std::uint32_t userId = 0;
        std::uint32_t itemNumber = 0;

        void Fields(Velkor::FieldVisitor& v);
    };

    std::uint32_t endTime = 0;  // of the receiver's timed prop, by the server's clock
    Mj::BySeat<Item> items;

    void Fields(Velkor::FieldVisitor& v);
};

/// The end of a hand.
struct MjServerPlayWin {
    std::uint32_t winner = 0;   // 0: a drawn hand
    std::uint32_t shooter = 0;  // 0: self-drawn
    Mj::Tile tile;
    std::uint16_t value = 0;
    Mj::PatternHits patterns{};
    Mj::BySeat<std::array<Mj::Tile, 16>> hands;  // right-aligned, without the winning tile
    Mj::BySeat<std::array<Mj::Meld, 5>> melds;
    Mj::BySeat<std::int32_t> coins{};   // in the order of the seat draw
    Mj::BySeat<std::int32_t> totals{};  // in the order of the seat draw
    std::uint32_t valueA = 0;
    std::uint32_t valueB = 0;
    bool toFinalResult = false;

    void Fields(Velkor::FieldVisitor& v);
};

}
