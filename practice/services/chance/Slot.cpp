/*
 * Runs each spin of the slot machine from the bet to the report of the round. OnBet settles the
 * player's previous spin, takes the stake, turns the reels and sends the result, but keeps the win
 * in `m_turning`. PayOut credits it when the timer fires, or sooner if the player bets again or
 * goes. After a further delay it reports the round and sends the jackpots again. Players share
 * each mode's jackpot, while diamonds are counted per player and mode. The timers hold references
 * to players, so a Player must outlive them.
 */
#include "practice/services/chance/Slot.h"

#include "practice/Hub.h"
#include "practice/services/Broadcasts.h"
#include "practice/services/Mail.h"
#include "practice/services/contests/Rankings.h"

namespace practice {
namespace {

namespace Code = Pv2::SlotCode;

enum BetResult : Pv2::SlotBetResult { kTaken = 0, kTooLittleMoney = -1, kNotOnOffer = -3 };

// Milliseconds from the payment until a win, or a jackpot, counts as seen.
constexpr std::uint64_t kLateReel = 2500, kLateJackPot = 4200;
constexpr const char* kHands[] = {"", "win", "diamond", "jackpot"};  // by SlotVerdict::Kind

const Module::Kind s_kind = Module::Kind::Of<Slot>("slot");

}

// clang-format off
const Pv2::CommandTable<Slot, Player&> Slot::kCommands = {
    {Code::AskRunning,  &Slot::OnAskRunning},
    {Code::AskSettings, &Slot::OnAskSettings},
    {Code::Bet,         &Slot::OnBet},
    {Code::AskRanking,  &Slot::OnRanking},
};
// clang-format on

void Slot::Mode::Fields(Velkor::FieldVisitor& v) {
    // `grown` and `diamonds` aren't fields here: they start empty and change with play.
    v.U32("mode", mode);
    v.U32("bet", bet);
    v.U32("boxPrize", boxPrize);
    v.U32("jackPot", jackPot);
}

void Slot::Settings::Fields(Velkor::FieldVisitor& v) {
    v.Bool("isRunning", isRunning);
    v.Bool("isOld", isOld);
    v.U32("payAfter", payAfter);
    v.U32("reelsStop", reelsStop);
    v.U32("jackPotShow", jackPotShow);
    v.U32("boxShow", boxShow);
    v.U32("jackPotShare", jackPotShare);
    v.List16("modes", modes);
}

Slot::Slot(Hub& hub) : ServicePart(hub, kAddress) { hub.world.Read("slot", m_settings); }

void Slot::StopAt(const SlotStop& stop) {
    // Checking the highest symbol covers all reels. It happens before the push, so a bad stop
    // leaves the queue as it was.
    if (std::ranges::max(stop) >= Pv2::kSlotSymbols) throw std::out_of_range("the slot's symbols are 0 to 8");
    m_stops.push_back(stop);
}

void Slot::OnAskRunning(Player& player) { Send(player, Message::Of(Code::Running, m_settings.isRunning)); }

void Slot::OnAskSettings(Player& player) {
    Pv2::PokerSlotPlayerSlotSetting old;
    std::vector<Pv2::PokerSlotNewSetting> settings;
    std::vector<Pv2::PokerSlotPrizeSetting> payTables;
    Pv2::PokerSlotJPFlag flags;
    for (Mode& mode : m_settings.modes) {
        // For a player without diamonds, the lookup adds a count of 0, so `mode` can't be const in
        // this loop.
        old.push_back({mode.mode, mode.bet, mode.JackPot(), mode.diamonds[&player]});
        settings.push_back({mode.mode, mode.bet, mode.JackPot(), mode.diamonds[&player], mode.boxPrize, 1});
        payTables.push_back({mode.mode, SlotPayTable()});
        // By default a big bet adds 250 coins, so the flag needs 4000 bets without a jackpot to
        // reach 1000000.
        flags.push_back({mode.mode, mode.grown >= mode.jackPot});  // true once the jackpot has doubled since the start or the last win
    }
    if (m_settings.isOld) {
        Send(player, Message::Of(Code::OldSettings, old));
    } else {
        Send(player, Message::Of(Code::Settings, settings));
        Send(player, Message::Of(Code::PayTable, payTables));
    }
    SendJackPots(player);
    Send(player, Message::Of(Code::JackPotFlags, flags));
}

void Slot::OnRanking(Player& player, const Message& command) { m_hub.Find<Rankings>()->OnSlotCommand(player, command); }

void Slot::OnBet(Player& player, const Pv2::PokerSlotPlayerBetData& bet) {
    // The previous win must be credited before the money is checked below, and the new spin would
    // overwrite its entry in `m_turning`. So a player with no coins left but a pending win of
    // 25000 can bet again at once.
    PayOut(player);
    const auto mode = std::ranges::find(m_settings.modes, bet.mode, &Mode::mode);
    Pv2::SlotBetResult result = kTaken;
    if (const auto refusal = Refusal(player, Code::BetResult))
        result = static_cast<Pv2::SlotBetResult>(*refusal);
    else if (!m_settings.isRunning || mode == m_settings.modes.end() || bet.bet != mode->bet)
        result = kNotOnOffer;
    else if (player.Money() < mode->bet)
        result = kTooLittleMoney;
    Send(player, Message::Of(Code::BetResult, Pv2::PokerSlotPlayerBetDataResult{bet.mode, 0, result}));
    // A refusal skips the check of the mode, so the iterator is tested again before the code below
    // dereferences it.
    if (result != kTaken || mode == m_settings.modes.end()) return;

    // The bet is unsigned. Without widening it to a signed type first, the minus would wrap it to
    // a huge positive amount.
    player.Pay(-std::int64_t{mode->bet});
    SendChange(player, *mode, false, mode->bet);
    // This precedes the spin, so a jackpot includes the share of the winning bet: the first big
    // bet, 5000 at 5 percent, raises it to 1000250.
    mode->grown += mode->bet * m_settings.jackPotShare / 100;
    const SlotStop stop = Turn();
    const std::uint32_t win = ShowResult(player, *mode, stop);
    // The entry points into `m_settings.modes`, so that vector mustn't be resized while reels
    // turn.
    m_turning[&player] = {&*mode, JudgeSlot(stop).kind, win, m_hub.loop.After(m_settings.payAfter, [this, &player] { PayOut(player); })};
}

SlotStop Slot::Turn() {
    SlotStop stop;
    for (Pv2::SlotSymbol& symbol : stop) symbol = m_hub.random.NextUint(0, Pv2::kSlotSymbols - 1);
    // Symbols are drawn even if a stop is preset, so both kinds of spin use up the same number of
    // random values.
    if (!m_stops.empty()) {
        stop = m_stops.front();
        m_stops.pop_front();
    }
    return stop;
}

std::uint32_t Slot::ShowResult(Player& player, Mode& mode, const SlotStop& stop) {
    const SlotVerdict verdict = JudgeSlot(stop);
    if (verdict.kind == SlotVerdict::Diamond) {
        std::uint32_t& diamonds = mode.diamonds[&player];
        // The client gets the count before the reset. The third diamond in the big mode is sent as
        // 3 and then wins 3 * 20000 = 60000 coins; the first two win 0.
        const bool opens = ++diamonds == Pv2::kSlotDiamonds;
        Send(player, Message::Of(Code::Box, Pv2::PokerSlotPlayerGotBox{mode.mode, 0, opens, 0, diamonds}));
        return opens ? std::exchange(diamonds, 0) * mode.boxPrize : 0;
    }
    if (verdict.kind == SlotVerdict::JackPot) {
        // Must be read before `grown` is reset, or the winner would get just the starting amount.
        const std::uint32_t win = mode.JackPot();
        mode.grown = 0;
        Send(player, Message::Of(Code::JackPot, Pv2::PokerSlotPlayerGotJP{mode.mode, 0, win}));
        const Pv2::PokerSlotJPNotify notice{mode.mode, player.account.id, player.account.nickname, win, 0};
        for (Player* hearer : m_hub.Online()) Send(*hearer, Message::Of(Code::JackPotNotice, notice));
        return win;
    }
    const auto win = static_cast<std::uint32_t>(std::uint64_t{mode.bet} * verdict.percent / 100);
    Send(player, Message::Of(Code::Prize, Pv2::PokerSlotPlayerBetPrize{mode.mode, mode.bet, kTaken, stop, win}));
    return win;
}

void Slot::PayOut(Player& player) {
    // Removing the entry first makes a second call for the same spin do nothing. MailUnseenResult
    // also needs it gone, because it takes an entry for a newer spin.
    auto turning = m_turning.extract(&player);
    if (!turning) return;
    auto& [mode, kind, win, timer] = turning.mapped();
    m_hub.loop.Cancel(timer);
    if (win) player.Pay(win);
    SendChange(player, *mode, true, win);
    const bool isJackPot = kind == SlotVerdict::JackPot, isBox = kind == SlotVerdict::Diamond && win;
    // The money is net of the stake: a big bet that wins 20 percent gives 1000 - 5000 = -4000.
    const Round round{player, kThemeId, mode->bet, std::int64_t{win} - mode->bet, kHands[kind]};
    const std::uint32_t showTime = isBox ? m_settings.boxShow : isJackPot ? m_settings.jackPotShow : m_settings.reelsStop;
    // Without a win the time is 0, so a letter is sent only if the player is already gone now.
    MailUnseenResult(player, round.money, isBox ? showTime : isJackPot ? kLateJackPot : win ? kLateReel : 0);
    m_hub.loop.After(showTime, [this, round, isJackPot, win = win] {
        for (Player* player : m_hub.Online()) {
            // While a player's reels turn, the new jackpot could reveal how they will stop.
            if (player == &round.player || !m_turning.contains(player)) SendJackPots(*player);
        }
        m_hub.ReportRound(round);
        if (isJackPot) m_hub.Find<Broadcasts>()->AnnounceJackPot(round.player, L"拉霸機", win);
    });
}

/// Sends a letter if the player leaves before they have seen the result. This is checked often, because they may soon be at another table.
void Slot::MailUnseenResult(Player& player, std::int64_t money, std::uint64_t showTime) {
    constexpr std::uint64_t kPause = 200;
    const bool isGone = !player.IsOnline() || player.Seats().empty();  // players of the slot machine are in a room
    if (isGone) return m_hub.Find<Mail>()->TellOfTable(player, L"拉霸機", money);
    // A time of 2500 is checked 13 times, the last with 100 left. Stopping below one pause also
    // keeps the unsigned subtraction from wrapping. A newer spin means that the player has moved
    // on from this result.
    const bool hasSeenIt = showTime < kPause || m_turning.contains(&player);
    if (!hasSeenIt) m_hub.loop.After(kPause, [=, this, &player] { MailUnseenResult(player, money, showTime - kPause); });
}

void Slot::SendChange(Player& player, const Mode& mode, bool isWin, std::uint32_t amount) const {
    // The balance is read here, so callers must change the player's money first.
    if (m_settings.isOld) return Send(player, Message::Of(isWin ? Code::OldIncrease : Code::OldDecrease, amount, player.Money()));
    Send(player, Message::Of(isWin ? Code::Increase : Code::Decrease, Pv2::PokerSlotMoneyChange{mode.mode, 0, amount, player.Money(), 0}));
}

void Slot::SendJackPots(Player& player) const {
    Pv2::PokerSlotJP amounts;
    for (const Mode& mode : m_settings.modes) amounts.push_back({mode.mode, mode.JackPot()});
    Send(player, Message::Of(Code::JackPots, amounts));
}

}
