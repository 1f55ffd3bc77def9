/*
 * Defines the slot machine's messages: command codes, limits and the records that go with them. A
 * bet goes out as PokerSlotPlayerBetData; one answer tells whether it was accepted, and others
 * bring the symbols, a jackpot or a box. Apart from PokerSlotSymbolData, the records start with
 * the mode to which they belong.
 */
#pragma once
#include <array>

#include "core/records/Fields.h"

namespace Pv2 {

namespace SlotCode {
// A number has a meaning only together with its direction: 16 asks for the settings as a request,
// but is Decrease as an answer. The settings arrive as 18 or, in the older form, as 6.
enum Request : std::uint8_t { Bet = 1, AskRunning = 11, AskSettings = 16, AskRanking = 101 };
enum Answer : std::uint8_t {
    BetResult = 1,
    Prize = 2,
    JackPot = 3,
    Box = 4,
    OldSettings = 6,
    OldDecrease = 7,
    OldIncrease = 8,
    JackPots = 9,
    Running = 11,
    JackPotFlags = 15,
    Decrease = 16,
    Increase = 17,
    Settings = 18,
    PayTable = 19,
    JackPotNotice = 20,
    Ranking = 101,
};
}

// None is 0 and the default in the records; Translate treats it as unknown.
enum class PokerSlotMode : std::uint32_t { None, Big, Small };
std::string Translate(PokerSlotMode mode);

using SlotSymbol = std::uint32_t;  // 0 and 1 are special; of the others, 2 pays most
// kSlotSymbols is a count, so valid symbols are 0 to 8, and the ordinary ones are 2 to 8.
inline constexpr SlotSymbol kSlotJackPotSymbol = 0, kSlotBoxSymbol = 1, kSlotSymbols = 9;
inline constexpr std::uint32_t kSlotReels = 3, kSlotDiamonds = 3;

using SlotBetResult = std::int32_t;  // 0 if the bet was accepted; -1 and -2 mean too little money, any other number another reason

struct PokerSlotPlayerBetData {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t bet = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PokerSlotPlayerBetDataResult {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t extra = 0;
    // Starts as a refusal, so a record that was never filled can't pass for an accepted bet.
    SlotBetResult result = -1;

    void Fields(Velkor::FieldVisitor& v);
};

struct PokerSlotPlayerBetPrize {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t money = 0;  // the stake
    std::int32_t result = -1;
    // The initial zeros equal kSlotJackPotSymbol, so three jackpot symbols alone don't prove that
    // the record was filled.
    std::array<SlotSymbol, kSlotReels> symbols = {};
    std::uint32_t win = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PokerSlotPlayerGotJP {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t extra = 0;
    std::uint32_t win = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// Three box symbols bring the player a diamond. The third diamond opens the box, which contains coins.
struct PokerSlotPlayerGotBox {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t extra = 0;
    bool opened = false;
    std::uint32_t extra2 = 0;
    std::uint32_t diamonds = 0;

    void Fields(Velkor::FieldVisitor& v);
};

// The two names below mean the same type, so overloads can't tell a decrease from an increase; the
// command code has to.
struct PokerSlotMoneyChange {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint8_t kind = 0;
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::uint32_t value3 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

using PokerSlotDecreaseMoney = PokerSlotMoneyChange;
using PokerSlotIncreaseMoney = PokerSlotMoneyChange;

/// The form in which older servers send the settings.
struct PokerSlotSetting {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t bet = 0;
    std::uint32_t jpAmount = 0;
    std::uint32_t diamonds = 0;

    void Fields(Velkor::FieldVisitor& v);
};

using PokerSlotPlayerSlotSetting = std::vector<PokerSlotSetting>;

struct PokerSlotNewSetting {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t bet = 0;
    std::uint32_t jpAmount = 0;
    std::uint32_t diamonds = 0;
    std::uint32_t boxPrize = 0;  // coins for each of the three diamonds that open a box
    std::uint32_t flag = 0;

    void Fields(Velkor::FieldVisitor& v);
};

// One line of the pay table: the prize depends on the symbol and on how many reels show it.
struct PokerSlotSymbolData {
    SlotSymbol symbol = 0;
    std::uint32_t count = 0;  // how many reels show the symbol
    // For example, 250 makes a bet of 40 win 100.
    std::uint32_t prize = 0;  // percent of the bet
    std::uint32_t flag = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PokerSlotPrizeSetting {
    PokerSlotMode mode = PokerSlotMode::None;
    std::vector<PokerSlotSymbolData> symbols;

    void Fields(Velkor::FieldVisitor& v);
};

// PokerSlotJP lists these; the mode says to which jackpot an amount belongs.
struct PokerSlotJPAmount {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t amount = 0;

    void Fields(Velkor::FieldVisitor& v);
};

using PokerSlotJP = std::vector<PokerSlotJPAmount>;

struct PokerSlotJPBroadcastFlag {
    PokerSlotMode mode = PokerSlotMode::None;
    bool flag = false;

    void Fields(Velkor::FieldVisitor& v);
};

using PokerSlotJPFlag = std::vector<PokerSlotJPBroadcastFlag>;

struct PokerSlotJPNotify {
    PokerSlotMode mode = PokerSlotMode::None;
    std::uint32_t value1 = 0;
    std::wstring name;
    std::uint32_t value2 = 0;
    std::uint32_t value3 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
