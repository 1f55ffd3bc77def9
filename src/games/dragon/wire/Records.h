#pragma once
#include "games/dragon/wire/Codes.h"
#include "net/records/PokerCards.h"
#include "net/records/PokerThemes.h"

namespace DragonShoot {

using Pv2::Poker::CardData, Pv2::Poker::CardRank, Pv2::Poker::CardSuit;

inline constexpr CardData kFaceDown{CardSuit::FaceDown, CardRank::FaceDown};

/// The settings of a room. They come with the list of rooms.
struct DSCustomStatus {
    std::uint8_t roomKind = 0;
    std::uint32_t minMoney = 0;
    std::uint32_t maxMoney = 0;  // 0 means no limit
    std::uint32_t order = 0;     // the client joins the room with the highest value among those that fit the player's money
    std::uint32_t grade = 0;
    Pv2::Poker::ExServerInfo server;

    void Fields(Velkor::FieldVisitor& v);
};

// Records of the table's settings, and of a round

struct RegionRate {
    std::uint8_t region = 0;
    std::uint32_t rate = 0;  // percent of the stake

    void Fields(Velkor::FieldVisitor& v);
};

struct ArcadeSetting {
    std::uint8_t baseIndex = 0;
    std::uint32_t betCountLimit = 0;  // highest stake, as a multiple of `UnitBet`; 0xFFFFFFFF means no limit
    std::uint32_t doubleMultiple = 0;
    std::uint32_t crashRate = 0;
    std::vector<RegionRate> regionRates;
    std::vector<std::uint32_t> bets;

    std::uint32_t UnitBet() const { return bets.empty() ? 0 : bets[baseIndex]; }
    void Fields(Velkor::FieldVisitor& v);
};

struct ArcadeBetResult {
    BetResult result = BetResult::Refused;
    std::uint32_t bet = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ArcadeDealResult {
    DealResult result = DealResult::Failed;
    std::vector<CardData> cards;  // at least two, unless the deal has failed

    void Fields(Velkor::FieldVisitor& v);
};

struct ArcadeGameResult {
    GameResult result = GameResult::None;
    std::int32_t moneyChange = 0;  // the win according to the pay table, including the stake
    std::int32_t refund = 0;       // the post amount that is returned
    CardData lastCard = kFaceDown;
    FlushType flushType = FlushType::None;

    bool IsLost() const { return result == GameResult::Lost || result == GameResult::GuessLost; }
    bool IsCrash() const { return result == GameResult::Crash || result == GameResult::GuessCrash; }
    bool IsPaid() const { return result == GameResult::Won || result == GameResult::GuessWon || result == GameResult::Skipped; }
    void Fields(Velkor::FieldVisitor& v);
};

// Records of the free games

struct FlushFeverSetting {
    bool enabled = false;
    std::uint32_t maxBet = 0;
    std::uint32_t minBet = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct FlushFeverStart {
    std::uint32_t bet = 0;
    std::uint32_t rounds = 0;
    CardSuit suit = CardSuit::FaceDown;

    void Fields(Velkor::FieldVisitor& v);
};

struct FlushFeverEnd {
    std::uint32_t entryMoney = 0;
    std::uint32_t playWin = 0;
    std::uint32_t suitBonus = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct FlushFeverBonus {
    std::uint32_t suitCount = 0;
    std::uint32_t suitBonus = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct FlushFeverAdd {
    std::uint32_t rounds = 0;
    CardSuit suit = CardSuit::Club;

    void Fields(Velkor::FieldVisitor& v);
};

// The bonus box, which collects the cards that have hit a post

inline constexpr std::size_t kBoxSlots = 5;
inline constexpr std::uint8_t kNoHandType = 10;

struct BonusRate {
    std::uint8_t cardType = kNoHandType;  // a `PokerHandType`
    std::uint32_t multiple = 0;           // in hundredths

    void Fields(Velkor::FieldVisitor& v);
};

struct CrashBonusSetting {
    bool enabled = false;
    std::uint8_t initialCardCount = 0;
    std::uint32_t maxBet = 0;
    std::uint32_t minBet = 0;
    std::vector<BonusRate> rates;

    void Fields(Velkor::FieldVisitor& v);
};

struct BonusCard {
    std::uint8_t slot = 0;
    CardData card = kFaceDown;

    void Fields(Velkor::FieldVisitor& v);
};

struct BonusPlayerData {
    std::uint32_t money = 0;
    std::vector<BonusCard> cards;

    void Fields(Velkor::FieldVisitor& v);
};

struct BonusAward {
    std::uint8_t cardType = kNoHandType;
    std::uint32_t value = 0;  // the app doesn't use it
    std::uint32_t award = 0;
    std::vector<BonusCard> cards;

    void Fields(Velkor::FieldVisitor& v);
};

// Records that the client sends

struct GameMode {
    std::uint8_t mode = 1;

    void Fields(Velkor::FieldVisitor& v);
};

struct ArcadeBetRequest {
    std::uint8_t kind = 5;
    std::uint32_t amount = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ArcadeShootRequest {
    Choice choice = Choice::Shoot;

    void Fields(Velkor::FieldVisitor& v);
};

}
