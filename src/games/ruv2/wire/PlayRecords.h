#pragma once
#include <array>
#include <string>

#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

constexpr std::size_t kMostExchanged = 3;

struct RoundOpenInfo {
    std::uint8_t openByte1 = 0, openByte2 = 0;
    Cards cards = {};  // the own thirteen
    std::uint32_t firstAccountId = 0;
    std::uint32_t magnification = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ChangeThreeInfo {
    Cards cards;
    void Fields(Velkor::FieldVisitor& v);
};

struct ChangeThreeResult {
    Cards givenCards, receivedCards;
    std::uint32_t firstAccountId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// Somebody has played or passed.
struct PlayActionInfo {
    std::uint32_t continueFlag = 0;  // 1: the hand lies on the table; 0 after a pass: the next player leads
    std::uint32_t nextAccountId = 0;
    std::uint32_t accountId = 0;
    PokerHand hand;

    void Fields(Velkor::FieldVisitor& v);
};

struct RoundResultUserInfo {
    std::uint32_t accountId = 0;
    std::wstring nickname = {};
    Cards cards = {};  // that are left, ascending
    std::uint32_t resultValue1 = 0;
    std::int32_t resultValue2 = 0;  // won or lost in this round
    std::int32_t roundScore = 0;    // at this table so far
    std::int32_t resultValue3 = 0;
    std::int32_t money = 0;  // 0: bankrupt

    void Fields(Velkor::FieldVisitor& v);
};

struct RoundResultInfo {
    std::uint32_t winnerAccountId = 0;
    PokerHandType handType = HAND_NONE;
    Cards cards = {};          // that have won
    bool signetFlag1 = false;  // a home run
    bool signetFlag2 = false;  // the lowest 3 came last
    std::array<RoundResultUserInfo, kSeats> users = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct ResultUserInfo {
    std::uint32_t accountId = 0;
    std::wstring nickname = {};
    std::int32_t exp = 0;
    std::int32_t moneyChange = 0;
    std::int32_t gameInt3 = 0;
    std::uint8_t gameByte = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct GameResultInfo {
    std::uint32_t gameValue = 0;
    std::array<ResultUserInfo, kSeats> users = {};
    std::uint8_t gameFlag = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerLostLink {
    std::uint32_t linkValue1 = 0;  // his account
    std::uint32_t linkValue2 = 0;
    std::uint8_t linkByte = 0;

    bool MarksSeat() const { return linkByte < 5 || linkByte > 7; }
    void Fields(Velkor::FieldVisitor& v);
};

struct AgentInfo {
    std::uint32_t accountId = 0;
    bool isAgent = false;  // he doesn't play by hand

    void Fields(Velkor::FieldVisitor& v);
};

}
