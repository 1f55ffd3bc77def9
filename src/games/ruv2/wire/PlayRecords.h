#pragma once
#include <array>
#include <string>

#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

constexpr std::size_t kMostExchanged = 3;

struct RoundOpenInfo {
    std::uint8_t openByte1 = 0, openByte2 = 0;
    Cards cards = {};                  // the local player's thirteen cards
    std::uint32_t firstAccountId = 0;  // the player who leads
    std::uint32_t magnification = 0;   // the round's multiplier

    void Fields(Velkor::FieldVisitor& v);
};

struct ChangeThreeInfo {
    Cards cards;
    void Fields(Velkor::FieldVisitor& v);
};

struct ChangeThreeResult {
    Cards givenCards, receivedCards;
    std::uint32_t firstAccountId = 0;  // the player who leads; the exchange may have changed this

    void Fields(Velkor::FieldVisitor& v);
};

/// A player has played a combination, or passed.
struct PlayActionInfo {
    std::uint32_t continueFlag = 0;  // 1 if the next player must beat the combination on the table; 0 if they lead
    std::uint32_t nextAccountId = 0;
    std::uint32_t accountId = 0;
    PokerHand hand;

    void Fields(Velkor::FieldVisitor& v);
};

struct RoundResultUserInfo {
    std::uint32_t accountId = 0;
    std::wstring nickname = {};
    Cards cards = {};  // the remaining cards, ascending
    std::uint32_t resultValue1 = 0;
    std::int32_t resultValue2 = 0;  // money won or lost in this round
    std::int32_t roundScore = 0;    // money won or lost at this table so far
    std::int32_t resultValue3 = 0;
    std::int32_t money = 0;  // 0 if the player is bankrupt

    void Fields(Velkor::FieldVisitor& v);
};

struct RoundResultInfo {
    std::uint32_t winnerAccountId = 0;
    PokerHandType handType = HAND_NONE;
    Cards cards = {};          // the winning combination
    bool signetFlag1 = false;  // true for a home run
    bool signetFlag2 = false;  // true if the winner played the lowest 3 last, in a room that rewards this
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
    std::uint32_t linkValue1 = 0;  // the player's account id
    std::uint32_t linkValue2 = 0;
    std::uint8_t linkByte = 0;

    bool MarksSeat() const { return linkByte < 5 || linkByte > 7; }  // the codes 5 to 7 add no mark to the player's seat
    void Fields(Velkor::FieldVisitor& v);
};

struct AgentInfo {
    std::uint32_t accountId = 0;
    bool isAgent = false;  // true if automatic play is on

    void Fields(Velkor::FieldVisitor& v);
};

}
