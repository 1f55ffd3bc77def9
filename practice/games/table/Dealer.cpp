/*
 * Runs a table: seats players and bots, waits for their answers, and moves their money. A game
 * calls `Wait`, and each chair in it is settled by a command in `Hear`, by a timer in `OnLate`, or
 * by its release in `Stand`. The last one settled leads to `Conclude`, which calls `then` and so
 * moves the game on. Callbacks can start or stop waits themselves, so loops that may run them go
 * over a copy of `m_waits`. Someone who leaves goes through `Vacate`, which decides who plays on
 * and whose money is at stake.
 */
#include "practice/games/table/Dealer.h"

#include "core/time/TickClock.h"
#include "practice/Hub.h"
#include "practice/games/table/Bots.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/Mail.h"

namespace practice {
namespace {

// Second part of the seed, so that each generator has its own sequence. `kChoices` must stay last,
// because the chair's index is added to it: chair 0 uses 3, chair 1 uses 4.
enum Row : std::uint32_t { kCards, kSeating, kPauses, kChoices };

constexpr std::uint64_t kAutomaticTime = 4000;

}

std::int32_t OnWire(std::int64_t amount) { return static_cast<std::int32_t>(std::clamp<std::int64_t>(amount, INT32_MIN, INT32_MAX)); }

// The state of one call of `Wait`. It is shared, because timers and callers still use it after it
// has been removed from `m_waits`.
struct Dealer::Running {
    bool Wants(const Chair& chair, std::uint8_t command) const {
        return (pending & Only(chair)) && std::ranges::find(waiting.commands, command) != waiting.commands.end();
    }

    Waiting waiting;
    Chairs pending = 0;
    std::vector<const Seat*> watchers = {};  // spectators for whom the table still waits
    std::vector<Agenda::Entry> timers = {};  // by chair; if the table waits for spectators, their common timer is the last one
};

Dealer::Dealer(TableRoom& room, const TableForm& form)
    : m_room(room),
      m_form(form),
      m_chairs(form.chairs),
      m_agenda(room.GetHub().loop),
      m_seed(room.NewSeed()),
      m_cards({m_seed, kCards}),
      m_seating({m_seed, kSeating}),
      m_pauses({m_seed, kPauses}),
      m_arrivals(room.GetHub().loop) {
    for (int i = 0; i < form.chairs; ++i) {
        m_chairs[i].index = i;
        m_choices.push_back(Chance({m_seed, kChoices + i}));
    }
}

Dealer::~Dealer() {
    for (Chair& chair : m_chairs) Free(chair);
}

bool Dealer::HasRoom() const { return NumTaken() < m_form.chairs && (!m_hasStarted || !m_isPlaying || m_form.admitsMidGame); }

Chair& Dealer::Sit(Seat& seat, int index) {
    std::erase(m_watchers, &seat);
    Chair& chair = Occupy(index, seat.player, &seat, m_room.IdOf(seat));
    Excuse(seat);  // only after `Occupy`, because this can end a wait, and the player must get the commands that follow
    return chair;
}

Chair& Dealer::SitBot(int index, Player* bot, std::uint32_t id) {
    if (!bot) bot = &HireBot();
    return Occupy(index, *bot, nullptr, id ? id : m_room.NewId());
}

Player& Dealer::HireBot() {
    std::vector<Player*> company;
    for (const Chair& chair : m_chairs) company.push_back(chair.player);
    return m_room.GetHub().Find<Bots>()->Hire(m_seating.Next(), m_form.botMoney, company);
}

Chair& Dealer::Occupy(int index, Player& player, Seat* seat, std::uint32_t id) {
    if (index < 0) {
        std::vector<int> free;
        for (const Chair& chair : m_chairs) {
            if (!chair.IsTaken()) free.push_back(chair.index);
        }
        // If no chair is free, the range is 0 to 0, and `at` throws.
        index = free.at(m_seating.Between(0, std::max<int>(free.size(), 1) - 1));
    }
    Chair& chair = m_chairs.at(index);
    if (chair.IsTaken()) throw std::logic_error("this chair is taken");
    chair = {.index = index, .player = &player, .seat = seat, .id = id, .accountId = player.account.id};
    OnSat(chair);
    InviteBot();
    // Only the table's first game starts by itself here. It comes after `OnSat`, so the game knows
    // the new player before `Start` runs.
    if (!m_hasStarted && NumTaken() >= m_form.startsWith) Begin();
    return chair;
}

void Dealer::InviteBot() {
    // At most one arrival is planned. Everyone who sits down or stands up restarts it, and so does
    // the bot itself, which brings the next one. A `pause` of 3000 means 2000 to 4000
    // milliseconds. Whether a bot is still needed is decided when the time is up.
    m_arrivals.Clear();
    const TableSettings& settings = m_room.Settings();
    const bool isFirst = std::ranges::none_of(m_chairs, &Chair::IsPlayedByBot);
    const int pause = static_cast<int>(isFirst && settings.firstBot ? settings.firstBot : settings.botArrival);
    m_arrivals.After(m_pauses.Between(pause * 2 / 3, pause * 4 / 3), [this] {
        if (NumTaken() < m_form.filledTo && HasRoom() && !IsDeserted()) SitBot();
    });
}

void Dealer::Watch(Seat& seat) {
    if (std::ranges::find(m_watchers, &seat) == m_watchers.end()) m_watchers.push_back(&seat);
    if (Chair* const chair = FindChair(seat)) Vacate(*chair, false);
}

void Dealer::Resign(Seat& seat) { Go(seat, true); }
void Dealer::Leave(Seat& seat) { Go(seat, false); }

void Dealer::Go(Seat& seat, bool byWish) {
    std::erase(m_watchers, &seat);
    Excuse(seat);
    if (Chair* const chair = FindChair(seat)) Vacate(*chair, byWish);
    // Sends a letter about results that the client hasn't shown. This can't wait, because the player's next table may reset `unshown`.
    m_room.TellUnshown(seat);
    m_room.Tidy();
}

// The order matters. `lastHand` must be set before `Fine`, because `HoldBack` writes to it. The
// stake goes back before `purse` is measured, and `purse` is measured before the penalty, so that
// the penalty doesn't reduce what the others can win.
void Dealer::Vacate(Chair& chair, bool byWish) {
    chair.seat = nullptr;
    chair.lastHand = {chair.total, chair.staked};
    const bool holdsHand = m_isPlaying && HoldsHand(chair);
    if (!holdsHand) Return(chair);
    const std::uint32_t purse = chair.Money();  // before the penalty
    const bool handGoesOn = byWish && m_isPlaying ? Fine(chair) : holdsHand;
    const bool playsOn = m_isPlaying && (m_form.botsPlayOn || handGoesOn);
    chair.hasLeft = playsOn;
    if (playsOn) chair.purse = purse;
    if (!handGoesOn) {
        TellLoss(chair, *std::exchange(chair.lastHand, {}));
        if (playsOn) HandOver(chair);
    } else if (!byWish && !Bots::IsBot(*chair.player)) {
        chair.lastHand->limit = LeastFine();
    }
    OnLeft(chair);
    // Without a seat, the chair now counts as a bot's in all waits, so its timers must be set
    // again.
    playsOn ? Renew(chair) : Stand(chair);
}

/// Called when a player who has left can't win or lose any more. Pays back what is left of the held money, and sends a letter.
void Dealer::TellHowItEnded(Chair& chair) {
    const Chair::LastHand hand = *std::exchange(chair.lastHand, {});
    if (hand.isHeld && *hand.limit > 0) chair.player->Pay(*hand.limit);
    if (Bots::IsBot(*chair.player)) return;
    // The stake was subtracted from `total` before the player left, so it is taken off again to
    // count the whole round. With a total of -100, a stake of 100 and a limit of 300, a loss of
    // 500 makes the chair's total -600 and the hand's -300. The letter reports -600 + 300 - 100 =
    // -400: the stake and the limit.
    m_room.GetHub().Find<Mail>()->TellOfTable(*chair.player, m_room.GetTheme().title, chair.total - hand.total - hand.staked,
                                              hand.isHeld ? hand.limit : std::nullopt);
    TellLoss(chair, hand);
}

void Dealer::TellLoss(const Chair& chair, const Chair::LastHand& hand) const {
    // `total` plus `staked` is the result before this round. With -200 and 100, the returned stake
    // brings the chair to -100, and a penalty of 500 to -600, so `coins` is 500.
    const std::int64_t coins = hand.total + hand.staked - chair.total;
    if (coins <= 0 || Bots::IsBot(*chair.player)) return;
    m_room.GetHub().Tell([&](Module& module) { module.OnForfeit({*chair.player, m_room, coins, hand.staked, LeastFine()}); });
}

/// Puts a bot in the place of a player who has left. The chair keeps its money, so that the others can win as much as before. It also keeps
/// its total, so that the results of a game still add up.
void Dealer::HandOver(Chair& chair) {
    if (Bots::IsBot(*chair.player)) return;
    chair.player = &HireBot();
    chair.total += std::exchange(chair.staked, 0);  // the penalty isn't part of the game's result
}

void Dealer::Stand(Chair& chair) {
    if (!chair.IsTaken()) return;
    Free(chair);
    OnStood(chair.index);
    InviteBot();
    m_room.Tidy();
    // The chair is already free, so `Settle` doesn't call `each` for it, but the waits can go on
    // without it.
    for (const auto& wait : std::vector(m_waits)) Settle(wait, chair);
}

void Dealer::Free(Chair& chair) {
    // Must come first, because the letter needs the player and the total, which are cleared below.
    if (chair.lastHand) TellHowItEnded(chair);
    if (chair.player && Bots::IsBot(*chair.player)) m_room.GetHub().Find<Bots>()->Release(*chair.player);
    chair = {.index = chair.index};
}

bool Dealer::IsDeserted() const { return m_watchers.empty() && std::ranges::none_of(m_chairs, &Chair::seat); }

bool Dealer::Holds(const Seat& seat) const {
    return std::ranges::count(m_chairs, &seat, &Chair::seat) + std::ranges::count(m_watchers, &seat) > 0;
}

Chair* Dealer::FindChair(const Seat& seat) {
    const auto found = std::ranges::find(m_chairs, &seat, &Chair::seat);
    return found == m_chairs.end() ? nullptr : &*found;
}

int Dealer::NumTaken() const { return static_cast<int>(std::ranges::count_if(m_chairs, &Chair::IsTaken)); }

bool Dealer::HasAnyoneLeft() const { return std::ranges::any_of(m_chairs, &Chair::hasLeft); }

bool Dealer::IsAnyoneBankrupt() const {
    return std::ranges::any_of(m_chairs, [](const Chair& chair) { return chair.IsTaken() && chair.Money() == 0; });
}

int Dealer::FirstComer() const {
    // False sorts before true, so a player with the id 105 comes before a bot with 101.
    return std::ranges::min_element(m_chairs, {}, [](const Chair& chair) { return std::pair(!chair.seat, chair.id); })->index;
}

Chairs Dealer::ChairsThat(const std::function<bool(const Chair&)>& fits) const {
    Chairs chairs = 0;
    for (const Chair& chair : m_chairs) {
        if (fits(chair)) chairs |= Only(chair);
    }
    return chairs;
}

void Dealer::Hear(Seat& seat, const Message& command) {
    Chair* const chair = FindChair(seat);
    if (!chair) {
        Excuse(seat, command.type);
        return OnWatcherCommand(seat, command);
    }
    const auto found = std::ranges::find_if(m_waits, [&](const auto& wait) { return wait->Wants(*chair, command.type); });
    if (found == m_waits.end()) return OnCommand(*chair, command);

    // Keeps the wait alive, because `take` may change `m_waits` and make `found` invalid.
    const std::shared_ptr<Running> wait = *found;
    if (command.content.size() < wait->waiting.size) return;
    if (!wait->waiting.take || wait->waiting.take(*chair, command)) Settle(wait, *chair);
}

void Dealer::PlayOut() {
    constexpr int kMostSteps = 100000;
    const auto goesOn = [this] { return m_form.botsPlayOn ? m_isPlaying : HasAnyoneLeft(); };
    // Also ends when nothing is planned any more. The limit on steps stops a game that keeps
    // planning new ones.
    for (int steps = 0; goesOn() && m_agenda.RunNext(); ++steps) {
        if (steps == kMostSteps) return m_room.Complain("a game of bots doesn't end");
    }
}

bool Dealer::DropBot() {
    // A chair that somebody has left has no seat either, but must be played to its end.
    const auto bot = std::ranges::find_if(m_chairs, [](const Chair& chair) { return chair.IsPlayedByBot() && !chair.hasLeft; });
    if (bot == m_chairs.end()) return false;
    Vacate(*bot, false);
    return true;
}

void Dealer::Remove(Chair& chair, const Waiting&) { chair.seat->Remove(Pv2::LeaveGameReason::GameTimeout); }

void Dealer::Begin() {
    m_isPlaying = m_hasStarted = true;
    m_isCalledOff = false;
    for (Chair& chair : m_chairs) chair.total = 0;
    Start();
}

void Dealer::End() {
    // Waits must end before the chairs are freed. Otherwise, `Stand` would settle them, and their
    // `then` would continue the finished game.
    StopWaiting();
    m_agenda.Clear();
    m_isPlaying = false;
    for (Chair& chair : m_chairs) {
        if (chair.hasLeft) Stand(chair);
    }
}

void Dealer::Dismiss() {
    StopWaiting();
    m_agenda.Clear();
    m_isPlaying = false;
    m_watchers.clear();
    for (Chair& chair : m_chairs) Free(chair);
    m_room.Tidy();
}

void Dealer::Send(const Message& command, Chairs chairs) const {
    for (const Chair& chair : m_chairs) {
        if (chairs & Only(chair)) chair.Send(command);
    }
    // The bit above the last chair stands for the spectators. With 4 chairs it is 16, which is set
    // in `kAllChairs` and `AllBut`, but not in `Only` of a chair.
    if (!(chairs & Only(m_form.chairs))) return;
    for (Seat* const watcher : m_watchers) watcher->Send(command);
}

void Dealer::Wait(Waiting waiting) {
    const auto wait = std::make_shared<Running>(Running{std::move(waiting)});
    wait->timers.resize(m_chairs.size());
    for (const Chair& chair : m_chairs) {
        if (chair.IsTaken()) wait->pending |= wait->waiting.chairs & Only(chair);
    }
    // Must come before anything that can conclude the wait, because `Conclude` only calls `then`
    // for waits in this list.
    m_waits.push_back(wait);
    if (wait->waiting.asksWatchers && !m_watchers.empty()) {
        wait->watchers.assign(m_watchers.begin(), m_watchers.end());
        wait->timers.push_back(After(wait->waiting.time, [this, wait] {
            wait->watchers.clear();
            Conclude(wait);
        }));
    }
    if (!wait->pending) return Conclude(wait);
    // All chairs are pending before the first is armed, so a bot that answers at once can't end
    // the wait too early. `Arm` may settle chairs, so each one is checked again.
    for (Chair& chair : m_chairs) {
        if (wait->pending & Only(chair)) Arm(wait, chair);
    }
}

void Dealer::Arm(const std::shared_ptr<Running>& wait, Chair& chair) {
    const Waiting& waiting = wait->waiting;
    // Nobody is there to acknowledge, so this counts as done. It also means that `Remove` is only
    // reached for a chair with a seat.
    if (!chair.seat && !waiting.decide) return Settle(wait, chair);
    // With the default of 15000, a player on automatic play has 4000 milliseconds, and one who is
    // away has 75000. Automatic play comes first if both apply.
    std::uint64_t time = waiting.time;
    if (!chair.seat)
        time = m_pauses.Between(waiting.pause.first, waiting.pause.second);
    else if (chair.isAutomatic && waiting.decide)
        time = std::min(time, kAutomaticTime);
    else if (chair.isAway && waiting.removesLate)
        time += kAbsence;
    m_agenda.Cancel(wait->timers[chair.index]);
    // The timer keeps a reference to the chair, so `m_chairs` must not be resized.
    wait->timers[chair.index] = After(time, [this, wait, &chair] { OnLate(wait, chair); });
}

void Dealer::OnLate(const std::shared_ptr<Running>& wait, Chair& chair) {
    if (wait->waiting.decide) {
        wait->waiting.decide(chair);
    } else if (wait->waiting.removesLate) {
        Remove(chair, wait->waiting);
    }
    // Does nothing if the removal has already settled this chair.
    Settle(wait, chair);
}

void Dealer::Settle(const std::shared_ptr<Running>& wait, Chair& chair) {
    if (!(wait->pending & Only(chair))) return;
    // Cleared before `each` runs, so that nothing can settle the same chair twice.
    wait->pending &= ~Only(chair);
    m_agenda.Cancel(wait->timers[chair.index]);
    if (wait->waiting.each && chair.IsTaken()) wait->waiting.each(chair);
    if (!wait->pending) Conclude(wait);
}

void Dealer::Excuse(const Seat& watcher, std::optional<std::uint8_t> command) {
    for (const auto& wait : std::vector(m_waits)) {
        if (command && std::ranges::count(wait->waiting.commands, *command) == 0) continue;
        if (std::erase(wait->watchers, &watcher) > 0) Conclude(wait);
    }
}

void Dealer::Conclude(const std::shared_ptr<Running>& wait) {
    if (wait->pending || !wait->watchers.empty()) return;
    for (const Agenda::Entry timer : wait->timers) m_agenda.Cancel(timer);
    // `then` runs once at most: a wait that has concluded or was stopped is no longer in the list.
    const bool wasRunning = std::erase(m_waits, wait) > 0;
    if (wasRunning && wait->waiting.then) wait->waiting.then();
}

bool Dealer::IsWaitedFor(const Chair& chair, std::uint8_t command) const {
    return std::ranges::any_of(m_waits, [&](const auto& wait) { return wait->Wants(chair, command); });
}

void Dealer::Extend(const Chair& chair, std::uint8_t command, std::uint64_t time) {
    for (const auto& wait : m_waits) {
        if (wait->Wants(chair, command)) m_agenda.Postpone(wait->timers[chair.index], time);
    }
}

void Dealer::Renew(Chair& chair) {
    for (const auto& wait : std::vector(m_waits)) {
        if (wait->pending & Only(chair)) Arm(wait, chair);
    }
}

void Dealer::SetAutomatic(Chair& chair, bool isOn) {
    if (std::exchange(chair.isAutomatic, isOn) == isOn) return;
    for (const auto& wait : m_waits) {
        // A wait with `decide` only gets a new timer here and is never settled at once, so this
        // loop needs no copy.
        if ((wait->pending & Only(chair)) && wait->waiting.decide) Arm(wait, chair);
    }
}

void Dealer::StopWaiting() {
    for (const auto& wait : std::exchange(m_waits, {})) {
        // A caller that is still handling a command or a timer of this wait then finds nothing to
        // settle.
        wait->pending = 0;
        for (const Agenda::Entry timer : wait->timers) m_agenda.Cancel(timer);
    }
}

// First limits each loss to the chair's money, then fits the wins to the losses, and only then
// moves coins, because `Move` changes what `Money` returns. `outcomes` needs an entry for each
// taken chair.
std::vector<std::int64_t> Dealer::Pay(const std::vector<Outcome>& outcomes, Bank bank) {
    for (Chair& chair : m_chairs) {
        if (chair.hasLeft && !chair.lastHand) HandOver(chair);  // the player's own hand was over before this round
    }
    std::vector<std::int64_t> paid(m_chairs.size());
    std::int64_t lost = 0, claimed = 0;
    for (const Chair& chair : m_chairs) {
        if (!chair.IsTaken()) continue;
        const std::int64_t amount = paid[chair.index] = std::max(outcomes.at(chair.index).amount, -std::int64_t{chair.Money()});
        (amount < 0 ? lost : claimed) += std::abs(amount);
    }
    if (bank == BetweenPlayers && claimed > lost) {
        std::int64_t& most = *std::ranges::max_element(paid);
        std::int64_t left = lost;
        for (std::int64_t& amount : paid) {
            // Rounds down, and the rest goes to the largest winner. If 100 was lost and the claims
            // are 200 and 100, they get 66 and 33, and the last coin makes it 67.
            if (amount > 0) left -= amount = static_cast<std::int64_t>(static_cast<long double>(amount) * lost / claimed);
        }
        most += left;
    }
    for (Chair& chair : m_chairs) {
        if (!chair.IsTaken() || !outcomes[chair.index].hasPlayed) continue;
        const std::int64_t own = Move(chair, paid[chair.index]);
        Outcome whole = outcomes[chair.index];
        // The report covers the whole round: after a stake of 50, a win of 120 counts as 70.
        // Clearing `staked` prepares the next round.
        whole.amount = own - std::exchange(chair.staked, 0);
        if (chair.seat) {
            chair.seat->unshown += whole.amount;
            chair.seat->paidAt = Velkor::TickClock::Now();
        }
        m_room.Report(*chair.player, whole);
        // The hand of the player who left ends with this round, and the next call of `Pay` puts a
        // bot here. If money is held, this waits until the chair is freed.
        if (chair.lastHand && !chair.lastHand->isHeld && m_form.botsPlayOn) TellHowItEnded(chair);
    }
    return paid;
}

std::uint32_t Dealer::Take(Chair& chair, std::uint32_t amount) {
    amount = std::min(amount, chair.Money());
    chair.staked += amount;
    Move(chair, -std::int64_t{amount});
    return amount;
}

// Splits a loss between the player and the house. With a limit of 300, an amount of -500 takes 300
// from the player and leaves a limit of 0, while `purse` and `total` fall by the full 500. Wins
// raise the limit again.
std::int64_t Dealer::Move(Chair& chair, std::int64_t amount) {
    const std::int64_t own = std::max(amount, -std::int64_t{chair.OwnMoney()});
    chair.total += amount;
    if (chair.purse) *chair.purse += amount;
    auto& hand = chair.lastHand;
    if (hand) hand->total += amount - own;
    if (hand && hand->limit) *hand->limit += own;
    // Held money has already left the account, so only `limit` changes until `TellHowItEnded` pays
    // out the rest.
    if (!(hand && hand->isHeld) && own != 0) chair.player->Pay(own);
    return own;
}

// Needs `lastHand`, so it can only be used once the player is leaving, as in `Fine`. It doesn't go
// through `Move`, so the chair's total stays the same.
void Dealer::HoldBack(Chair& chair, std::uint32_t amount) {
    amount = std::min(amount, chair.player->Money());
    chair.player->Pay(-std::int64_t{amount});
    chair.lastHand->limit = amount;
    chair.lastHand->isHeld = true;
}

std::string Dealer::TakeLaid() { return m_room.TakeLaid(); }

std::vector<int> Dealer::Stacked(std::vector<int> deck, const std::string& laid, const CardReader& read) {
    try {
        // `Stack` gets a copy, so after an error the deck is still complete. It throws before it
        // uses `m_cards`, so the shuffle below gives the same order as a deal without preset
        // cards.
        return Stack(deck, m_cards, laid, read);
    } catch (const std::exception& error) {
        m_room.Complain(error.what());
        m_cards.Shuffle(deck);
        return deck;
    }
}

}
