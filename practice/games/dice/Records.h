#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"
#include "practice/games/dice/Judge.h"

// The dice game's commands, as bytes or as JSON. The client's side is practice/packages/Lua/DiceModel/DiceModel.lua.
namespace practice::dice {

using Velkor::FieldVisitor;

enum Code : std::uint8_t { kTable = 1, kRound, kBets, kAnswer, kNews, kResult, kShown };  // kShown: the player has seen the result
enum NewsCode : std::uint8_t { kOtherBet = 1, kSeatChange };
enum Verdict : std::uint8_t { kAccepted, kLate, kOutsideLimits, kBeyondPurse };

/// The limits of a room, which the room list sends as its custom status. `maxBet` is the most for one field in one round.
struct Limits {
    std::uint32_t minMoney = 0, minBet = 1, maxBet = 1;

    void Fields(FieldVisitor& v) {
        v.U32("minMoney", minMoney);
        v.U32("minBet", minBet);
        v.U32("maxBet", maxBet);
    }
};

struct SeatInfo {
    std::uint8_t seat = 0;
    std::wstring nickname;  // empty if the seat is free

    void Fields(FieldVisitor& v) {
        v.U8("seat", seat);
        v.WideText("nickname", nickname);
    }
};

struct Roll {
    Dice dice{};

    void Fields(FieldVisitor& v) { v.Array("dice", dice); }
};

/// Describes the table. It is sent in several commands, and `items` is one part of the list of the last rolls.
struct TablePart {
    struct Header {
        std::uint32_t serialNumber = 0;
        bool ended = false;

        void Fields(FieldVisitor& v) {
            v.U32("serialNumber", serialNumber);
            v.Bool("ended", ended);
        }
    };

    std::uint32_t minBet = 0, maxBet = 0;
    std::uint8_t betSeconds = 0, ownSeat = 0;
    std::vector<SeatInfo> seats;
    Header header;
    std::vector<Roll> items;

    void Fields(FieldVisitor& v) {
        v.U32("minBet", minBet);
        v.U32("maxBet", maxBet);
        v.U8("betSeconds", betSeconds);
        v.U8("ownSeat", ownSeat);
        v.List16("seats", seats);
        v.Record("header", header);
        v.List16("items", items);
    }
};

struct Opening {
    std::uint32_t round = 0;
    Velkor::DateTime endTime;

    void Fields(FieldVisitor& v) {
        v.U32("round", round);
        v.Date("endTime", endTime);
    }
};

struct Bet {
    Field field = kSmall;
    std::uint32_t amount = 0;

    void Fields(FieldVisitor& v) {
        v.U8("field", field).Below(kFields);
        v.U32("amount", amount);
    }
};

struct Bets {
    std::vector<Bet> bets;

    void Fields(FieldVisitor& v) { v.List16("bets", bets); }
};

struct Answer {
    Verdict result = kAccepted;
    std::uint32_t money = 0;
    std::vector<Bet> bets;

    void Fields(FieldVisitor& v) {
        v.U8("result", result);
        v.U32("money", money);
        v.List16("bets", bets);
    }
};

struct OtherBet {
    std::uint8_t seat = 0;
    Bet bet;

    void Fields(FieldVisitor& v) {
        v.U8("seat", seat);
        v.Record("bet", bet);
    }
};

struct Result {
    Dice dice{};
    std::vector<std::int32_t> wins;  // by seat; negative if the player has lost
    std::uint32_t money = 0;

    void Fields(FieldVisitor& v) {
        v.Array("dice", dice);
        v.List16("wins", wins);
        v.U32("money", money);
    }
};

}
