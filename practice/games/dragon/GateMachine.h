#pragma once
#include <set>

#include "games/dragon/wire/Records.h"
#include "practice/games/table/Machine.h"

namespace practice::dragon {

using namespace DragonShoot;

/// Settings of a room, from its member "own" in practice/world. The room's member "setting" has the limits for a player's money.
struct GateSettings {
    std::uint8_t kind = RoomKind::SmallDragon;
    std::uint32_t order = 0;
    std::uint32_t unitBet = 10, betCountLimit = 10;

    // What a win pays, in percent of the stake
    std::vector<std::uint32_t> gapRates{1100, 550, 370, 190};  // payouts for one, two, three, and more ranks between the posts
    std::uint32_t pairRate = 160, straightFlushRate = 5000;

    // Free games ("fever"). Only stakes between the two limits win them, and a `feverMaxBet` of 0 means no upper limit. If `feverRounds` is
    // 0, there are no free games.
    std::uint32_t feverMinBet = 0, feverMaxBet = 0, feverRounds = 5, feverExtraRounds = 3;
    std::uint32_t suitBonus = 50;  // percent of the stake, for each card in a suit that has won free games

    // The bonus box, which collects the cards that have hit a post. Only stakes from `boxMinBet` to `boxMaxBet` fill it, and a
    // `boxMaxBet` of 0 means no upper limit.
    bool hasBox = true;
    std::uint32_t boxMinBet = 0, boxMaxBet = 0;
    std::uint32_t boxShare = 40;  // percent of a lost post amount that go into the box
    // What a full box pays, in percent of its money, by the type of poker hand that its cards form.
    std::vector<std::uint32_t> boxRates{100, 125, 150, 200, 300, 400, 500, 1000, 2000, 5000};

    void Fields(Velkor::FieldVisitor& v);
};

/// One player's dragon-gate machine. Preset cards are the two posts, in any order, and then the third card.
class GateMachine : public Machine {
public:
    GateMachine(TableRoom& room, const GateSettings& settings, BonusPlayerData& box);  // the room keeps `box` for the player's next visit

private:
    enum class Phase { Idle, Staked, Dealt };

    /// A series of free games.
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
