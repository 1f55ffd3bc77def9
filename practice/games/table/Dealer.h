#pragma once
#include "practice/games/table/Agenda.h"
#include "practice/games/table/Chair.h"
#include "practice/games/table/Chance.h"

namespace practice {

class TableRoom;

/// How a table is manned.
struct TableForm {
    int chairs = 4;              // one to five
    int filledTo = 4;            // bots come, one by one, until so many chairs are taken
    int startsWith = 4;          // taken chairs
    bool admitsMidGame = false;  // whether one may sit down while it plays
    bool botsPlayOn = true;      // for who leaves a game; otherwise his chair is free at once
    std::uint32_t botMoney = 0;  // that a bot brings at least
};

/// What a table waits for. Commands that are short, repeated or from other chairs change nothing.
struct Waiting {
    Chairs chairs = kAllChairs;  // free ones don't count
    std::vector<std::uint8_t> commands;
    std::size_t size = 0;        // bytes that such a command has at least
    std::uint64_t time = 15000;  // for each player

    /// A player's command; reads all of it before it changes anything. False, or an exception: he is still waited for. Empty: any will do.
    std::function<bool(Chair&, const Message&)> take = {};
    /// The table's decision: for a bot after its pause, for a player who is late. Empty: it is an acknowledgement, which bots give at
    /// once; who misses it is removed.
    std::function<void(Chair&)> decide = {};
    bool removesLate = true;                  // false: an acknowledgement may stay out
    bool asksWatchers = false;                // for the acknowledgement too; they are never removed
    std::pair<int, int> pause = {600, 1800};  // of a bot

    std::function<void(Chair&)> each = {};  // a chair is done, in whichever way
    std::function<void()> then = {};        // all are
};

/// A chair's part of a round.
struct Outcome {
    std::int64_t amount = 0;  // won, or lost when negative; beside what `Take` has taken
    std::uint32_t stake = 0;
    std::string hand = {};  // a word for its kind, for missions and jackpots
    int extraPoints = 0;    // in a contest
    bool hasPlayed = true;  // false: the chair sat this round out
};

/// How long a player may be in another app, beside the time that he has anyway.
constexpr std::uint64_t kAbsence = 60000;

/// An amount as the records carry it: cut off where it doesn't fit.
std::int32_t OnWire(std::int64_t amount);

/// One table. A game's dealer adds its rules, its commands and its bots' choices. Its room ends it when the last player has gone; what
/// bots finish is then played out at once.
///
/// Who resigns pays what his client's question has named. Whoever goes without having been asked pays no fine: the hand that he holds is
/// played to its end for him, for the room's least fine at most. A letter tells what that has brought; see also `Seat::unshown`. Whoever
/// goes in whichever way, the others can win as much as before.
class Dealer {
public:
    Dealer(TableRoom& room, const TableForm& form);
    virtual ~Dealer();

    // Coming and going
    bool HasRoom() const;
    Chair& Sit(Seat& seat, int index = -1);                                      // -1: any free chair. A watcher stops watching.
    Chair& SitBot(int index = -1, Player* bot = nullptr, std::uint32_t id = 0);  // null: one is hired
    void Watch(Seat& seat);    // without a chair: he hears what all hear. From a chair: he leaves it.
    void Resign(Seat& seat);   // by his own wish: his client has asked him
    void Leave(Seat& seat);    // in any other way
    void Stand(Chair& chair);  // frees it, without a word

    // For its room and for tests
    bool IsPlaying() const { return m_isPlaying; }
    bool IsDeserted() const;  // by all clients
    bool Holds(const Seat& seat) const;
    Chair* FindChair(const Seat& seat);  // null: he has none here
    std::span<Chair> AllChairs() { return m_chairs; }
    std::span<const Chair> AllChairs() const { return m_chairs; }
    int NumTaken() const;
    void Hear(Seat& seat, const Message& command);
    bool RunNext() { return m_agenda.RunNext() || m_arrivals.RunNext(); }  // now, whenever it is due; false: there is nothing
    void PlayOut();
    bool DropBot();                           // as if he had lost his link; false: there is none
    void CallOff() { m_isCalledOff = true; }  // the game ends as soon as it can

protected:
    virtual void Start() = 0;                          // enough chairs are taken
    virtual void OnCommand(Chair&, const Message&) {}  // that no wait took
    virtual void OnWatcherCommand(Seat&, const Message&) {}
    virtual void OnSat(Chair&) {}
    virtual void OnLeft(Chair&) {}                             // `hasLeft` is set where a bot plays on; otherwise the chair is freed next
    virtual void OnStood(int) {}                               // this chair is free now
    virtual void Remove(Chair& chair, const Waiting& missed);  // with `GameTimeout`; a game with a command for it sends that, then `Leave`

    // What leaving means here
    virtual bool HoldsHand(const Chair&) const { return false; }                     // with cards whose result is still to come
    virtual std::optional<std::uint32_t> LeastFine() const { return std::nullopt; }  // of the room; none: no fines
    /// Takes from who resigns what the question has named. True: his hand is played on all the same.
    virtual bool Fine(Chair& chair) { return HoldsHand(chair); }

    void Begin();    // another game with the same chairs: calls `Start`
    void End();      // the game is over, with its waits and timers; the chairs of those who left are free
    void Dismiss();  // and everybody gets up
    bool IsCalledOff() const { return m_isCalledOff; }
    bool HasAnyoneLeft() const;
    bool IsAnyoneBankrupt() const;
    int FirstComer() const;  // the chair of the player who came first, at a full table
    Chairs ChairsThat(const std::function<bool(const Chair&)>& fits) const;

    void Send(const Message& command, Chairs chairs = kAllChairs) const;  // watchers count as all but some

    /// Several may run side by side.
    void Wait(Waiting waiting);
    bool IsWaitedFor(const Chair& chair, std::uint8_t command) const;
    void Extend(const Chair& chair, std::uint8_t command, std::uint64_t time);
    void Renew(Chair& chair);                    // all that he is waited for: his time begins anew
    void SetAutomatic(Chair& chair, bool isOn);  // the wait for the decision at hand begins anew
    void StopWaiting();                          // for everything, and without `then`
    Agenda::Entry After(std::uint64_t delay, Loop::Work work) { return m_agenda.After(delay, std::move(work)); }

    /// Pays a round, by chair, and reports it. Nobody loses more than he has; unless the house takes part, the winners share what the
    /// others lost. Gives what was really paid.
    enum Bank { BetweenPlayers, WithHouse };
    std::vector<std::int64_t> Pay(const std::vector<Outcome>& outcomes, Bank bank = BetweenPlayers);
    std::uint32_t Take(Chair& chair, std::uint32_t amount);  // a stake, fee or fine, for the house; gives what he had of it
    /// To it, or from it when negative, beside what a round pays. Gives the player's own part: see `Chair::OwnMoney`.
    std::int64_t Move(Chair& chair, std::int64_t amount);
    void Return(Chair& chair) { Move(chair, std::exchange(chair.staked, 0)); }  // what was taken in this round
    void HoldBack(Chair& chair, std::uint32_t amount);  // from who leaves: he can lose no more, and gets back what is left

    /// For the next deal: what a test or the world's file has laid, else nothing. See `Stack`.
    std::string TakeLaid();
    std::vector<int> Shuffled(std::vector<int> deck, const CardReader& read) { return Stacked(std::move(deck), TakeLaid(), read); }
    /// Of words that are no cards the room complains, and the deck is only shuffled.
    std::vector<int> Stacked(std::vector<int> deck, const std::string& laid, const CardReader& read);
    Chance& ChanceOf(const Chair& chair) { return m_choices[chair.index]; }  // for its bot's choices

    TableRoom& m_room;
    const TableForm m_form;
    std::vector<Chair> m_chairs;
    Agenda m_agenda;
    const std::uint32_t m_seed;
    Chance m_cards;  // and dice, and all else that the rules leave to chance

private:
    struct Running;

    Player& HireBot();
    Chair& Occupy(int index, Player& player, Seat* seat, std::uint32_t id);
    void Go(Seat& seat, bool byWish);
    void Vacate(Chair& chair, bool byWish);
    void HandOver(Chair& chair);
    void TellHowItEnded(Chair& chair);
    void TellLoss(const Chair& chair, const Chair::LastHand& hand) const;
    void Free(Chair& chair);
    void InviteBot();
    void Arm(const std::shared_ptr<Running>& wait, Chair& chair);
    void OnLate(const std::shared_ptr<Running>& wait, Chair& chair);
    void Settle(const std::shared_ptr<Running>& wait, Chair& chair);
    void Excuse(const Seat& watcher, std::optional<std::uint8_t> command = {});  // from the waits for that, or from all
    void Conclude(const std::shared_ptr<Running>& wait);

    std::vector<Seat*> m_watchers;
    std::vector<std::shared_ptr<Running>> m_waits;
    std::vector<Chance> m_choices;
    Chance m_seating, m_pauses;
    Agenda m_arrivals;
    bool m_isPlaying = false;
    bool m_hasStarted = false;
    bool m_isCalledOff = false;
};

}
