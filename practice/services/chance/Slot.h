#pragma once
#include <deque>

#include "practice/Module.h"
#include "practice/services/chance/SlotJudge.h"

namespace practice {

/// The lobby's slot machine. All symbols of its three reels are equally likely. It has two modes, one with a big and one with a small bet.
/// Each mode has its own jackpot. When all reels show the box symbol, the player gets a diamond, which isn't the currency of that name.
/// The third diamond in a mode opens a box with coins.
class Slot : public ServicePart {
public:
    static constexpr Address kAddress{Pv2::ServiceType::Poker, 54};
    static constexpr std::uint32_t kThemeId = 25001111;  // the reported rounds have this id instead of a room's

    explicit Slot(Hub& hub);

    void StopAt(const SlotStop& stop);  // presets the next spin that isn't preset yet; throws if a symbol doesn't exist
    void SpeakOld(bool isOld) { m_settings.isOld = isOld; }

    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnGone(Player& player) override { PayOut(player); }

private:
    struct Mode {
        Pv2::PokerSlotMode mode = Pv2::PokerSlotMode::None;
        std::uint32_t bet = 0;
        std::uint32_t boxPrize = 0;  // coins for each of the three diamonds that open a box
        std::uint32_t jackPot = 0;   // coins at the start and after each win

        std::uint32_t grown = 0;
        ByPlayer<std::uint32_t> diamonds = {};

        std::uint32_t JackPot() const { return jackPot + grown; }
        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        bool isRunning = true;
        bool isOld = false;  // true if the slot machine uses the commands of older servers
        // Times in milliseconds. The result of a spin is reported to other modules after the client has shown it, because they may tell the
        // player about it.
        std::uint32_t payAfter = 3500;     // usual time from the bet to the payment
        std::uint32_t reelsStop = 4000;    // time from the payment until the result is reported, when even the slowest reels have stopped
        std::uint32_t jackPotShow = 9000;  // instead of `reelsStop` if the player wins the jackpot
        std::uint32_t boxShow = 10400;     // instead of `reelsStop` if the player opens a box
        std::uint32_t jackPotShare = 5;    // percent of each bet that go to the jackpot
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
    std::uint32_t ShowResult(Player& player, Mode& mode, const SlotStop& stop);  // returns the coins won
    void PayOut(Player& player);
    void MailUnseenResult(Player& player, std::int64_t money, std::uint64_t showTime);
    void SendChange(Player& player, const Mode& mode, bool isWin, std::uint32_t amount) const;
    void SendJackPots(Player& player) const;

    Settings m_settings;
    std::deque<SlotStop> m_stops;
    ByPlayer<Spin> m_turning;
};

}
