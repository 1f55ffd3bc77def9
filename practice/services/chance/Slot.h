#pragma once
#include <deque>

#include "practice/Module.h"
#include "practice/services/chance/SlotJudge.h"

namespace practice {

/// The lobby's slot machine: three fair reels, and for each mode a jackpot and every player's diamonds.
class Slot : public ServicePart {
public:
    static constexpr Address kAddress{Pv2::ServiceType::Poker, 54};
    static constexpr std::uint32_t kThemeId = 25001111;  // of the rounds that it reports

    explicit Slot(Hub& hub);

    void StopAt(const SlotStop& stop);  // the next spin that has none yet; throws for a symbol that there isn't
    void SpeakOld(bool isOld) { m_settings.isOld = isOld; }

    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnGone(Player& player) override { PayOut(player); }

private:
    struct Mode {
        Pv2::PokerSlotMode mode = Pv2::PokerSlotMode::None;
        std::uint32_t bet = 0;
        std::uint32_t boxPrize = 0;  // for each diamond
        std::uint32_t jackPot = 0;   // to begin with, and after each win

        std::uint32_t grown = 0;
        ByPlayer<std::uint32_t> diamonds = {};

        std::uint32_t JackPot() const { return jackPot + grown; }
        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        bool isRunning = true;
        bool isOld = false;  // speaks the older servers' commands
        // Milliseconds. Whoever hears of a spin tells the player, who must have seen it himself by then.
        std::uint32_t payAfter = 3500;     // sooner, the money would show while the reels turn
        std::uint32_t reelsStop = 4000;    // more, until the slowest stands
        std::uint32_t jackPotShow = 9000;  // the same for a jackpot, until it has been shown
        std::uint32_t boxShow = 10400;     // the same for a box that opens
        std::uint32_t jackPotShare = 5;    // percent of each bet
        std::vector<Mode> modes = {{Pv2::PokerSlotMode::Big, 5000, 20000, 1000000}, {Pv2::PokerSlotMode::Small, 1000, 4000, 200000}};

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Spin {
        const Mode* mode;
        SlotVerdict::Kind kind;
        std::uint32_t win;
        Loop::Timer timer;
    };
    static const Pv2::CommandTable<Slot, Player&> kCommands;

    void OnAskRunning(Player& player);
    void OnAskSettings(Player& player);
    void OnBet(Player& player, const Pv2::PokerSlotPlayerBetData& bet);
    void OnRanking(Player& player, const Message& command);

    SlotStop Turn();
    std::uint32_t ShowResult(Player& player, Mode& mode, const SlotStop& stop);  // what it wins
    void PayOut(Player& player);
    void TellWhoGoes(Player& player, std::int64_t money, std::uint64_t showTime);
    void SendChange(Player& player, const Mode& mode, bool isWin, std::uint32_t amount) const;
    void SendJackPots(Player& player) const;

    Settings m_settings;
    std::deque<SlotStop> m_stops;
    ByPlayer<Spin> m_turning;
};

}
