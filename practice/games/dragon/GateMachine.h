#pragma once
#include <set>

#include "games/dragon/wire/Records.h"
#include "practice/games/table/Machine.h"

namespace practice::dragon {

using namespace DragonShoot;

/// A room's own block. Who may enter stands in its "setting".
struct GateSettings {
    std::uint8_t kind = RoomKind::SmallDragon;
    std::uint32_t order = 0;
    std::uint32_t unitBet = 10, betCountLimit = 10;

    // Percent of the stake
    std::vector<std::uint32_t> gapRates{1100, 550, 370, 190};  // one, two, three, and more ranks between the posts
    std::uint32_t pairRate = 160, straightFlushRate = 5000;

    // Bets that take part. A maximum of 0 is none; no rounds, no fever.
    std::uint32_t feverMinBet = 0, feverMaxBet = 0, feverRounds = 5, feverExtraRounds = 3;
    std::uint32_t suitBonus = 50;  // percent of the stake, for each card of a fever's suit
    bool hasBox = true;
    std::uint32_t boxMinBet = 0, boxMaxBet = 0;
    std::uint32_t boxShare = 40;                                                               // percent of a lost post amount
    std::vector<std::uint32_t> boxRates{100, 125, 150, 200, 300, 400, 500, 1000, 2000, 5000};  // hundredths, by hand type

    void Fields(Velkor::FieldVisitor& v);
};

/// One player's dragon-gate machine. Laid cards are the two posts, in any order, and then the shot.
class GateMachine : public Machine {
public:
    GateMachine(TableRoom& room, const GateSettings& settings, BonusPlayerData& box);  // the box outlasts his visit

private:
    enum class Phase { Idle, Staked, Dealt };

    /// A series of free rounds.
    struct Fever {
        std::uint32_t stake = 0, roundsLeft = 0;
        std::set<CardSuit> suits;
        FlushFeverEnd won;
    };

    void OnCommand(Chair& chair, const Message& command) override;
    bool HoldsHand(const Chair&) const override { return m_phase == Phase::Dealt || m_fever; }
    void PlayOn() override;
    ArcadeSetting Setting() const;
    CrashBonusSetting BoxSetting() const;

    void Bet(std::uint32_t stake);
    void Deal();
    void Shoot(Choice choice);
    GameResult Judge(Choice choice) const;
    std::uint32_t RateOfWin() const;
    bool IsSuited() const;

    void Settle(GameResult result);
    void SettlePaidRound(ArcadeGameResult& game);
    void SettleFreeRound(ArcadeGameResult& game);
    FlushFeverEnd PayFever();
    void FillBox(std::uint32_t postAmount);

    const GateSettings& m_settings;
    BonusPlayerData& m_box;
    Phase m_phase = Phase::Idle;
    std::uint32_t m_stake = 0;
    bool m_isDoubled = false;
    CardData m_low, m_high, m_shot;
    std::optional<Fever> m_fever;
};

}
