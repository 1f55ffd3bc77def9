#pragma once
#include "practice/games/table/Agenda.h"
#include "practice/games/table/Chair.h"
#include "practice/games/table/Chance.h"

namespace practice {

class TableRoom;

/// How many players and bots a table has, and when they may join or leave.
struct TableForm {
    int chairs = 4;              // one to five
    int filledTo = 4;            // bots join, one by one, until this many chairs are taken
    int startsWith = 4;          // the game starts when this many chairs are taken
    bool admitsMidGame = false;  // true if players may sit down during a game
    bool botsPlayOn = true;      // true if bots replace players who leave during a game; otherwise, their chairs become free
    std::uint32_t botMoney = 0;  // least money of a bot
};

/// What a table waits for: a command from each of some players, such as a move or an acknowledgement. Commands that are too short, repeated
/// or from other chairs don't count.
struct Waiting {
    Chairs chairs = kAllChairs;  // free chairs are ignored
    std::vector<std::uint8_t> commands;
    std::size_t size = 0;        // least length of the command's content in bytes
    std::uint64_t time = 15000;  // milliseconds that each player has

    /// Handles a player's command. It must read the whole command before it changes anything. If it returns false or throws, the table goes
    /// on waiting for this player. Without this function, any command is accepted.
    std::function<bool(Chair&, const Message&)> take = {};
    /// Decides for a bot after its pause, and for a player who is late. Without this function, the table only waits for an acknowledgement:
    /// bots give it at once, and players who are late are removed.
    std::function<void(Chair&)> decide = {};
    bool removesLate = true;                  // if false, players who are late with an acknowledgement aren't removed
    bool asksWatchers = false;                // if true, spectators must send the acknowledgement, too; they are never removed
    std::pair<int, int> pause = {600, 1800};  // shortest and longest time that a bot takes for a decision, in milliseconds

    // `each` and `then` aren't called after `StopWaiting`.
    std::function<void(Chair&)> each = {};  // called for each taken chair as soon as the table no longer waits for it
    std::function<void()> then = {};        // called when the table no longer waits for anybody
};

/// The result of a round for one chair.
struct Outcome {
    std::int64_t amount = 0;  // coins won; negative if lost. What `Take` has taken before isn't part of it.
    std::uint32_t stake = 0;
    std::string hand = {};  // a word for the kind of hand, which missions and jackpots in practice/world can require
    int extraPoints = 0;    // added to the points in a contest
    bool hasPlayed = true;  // false: the chair sat this round out
};

/// How many milliseconds longer a table waits for an answer if it allows for players who are in another app.
constexpr std::uint64_t kAbsence = 60000;

/// Converts an amount to the 32 bits that it has in a command. An amount that doesn't fit becomes the largest or smallest that does.
std::int32_t OnWire(std::int64_t amount);

/// One table. Each game derives its own class, which adds the rules, the commands and the choices of the bots. The room closes a table when
/// the last player has gone. Before that, it calls `PlayOut`.
///
/// What it costs to leave a running game depends on how the player leaves:
/// - `Resign`: the client has asked the player to confirm. They pay the penalty that this question has named, if there is one.
/// - `Leave`: the player hasn't been asked, for example because the connection was lost. They pay no penalty. If they hold a hand, it is
///   played to its end for them, and a letter reports the result. From then on, they can lose at most the room's least penalty. If the
///   room has no penalties, there is no such limit.
/// In both cases, the others can win as much as before. If the player leaves before the client has shown the last result, they get a
/// letter about it.
class Dealer {
public:
    Dealer(TableRoom& room, const TableForm& form);
    virtual ~Dealer();

    // Players and bots who come and go
    bool HasRoom() const;
    Chair& Sit(Seat& seat, int index = -1);  // -1 means any free chair; if the player was a spectator, they no longer are
    Chair& SitBot(int index = -1, Player* bot = nullptr, std::uint32_t id = 0);  // null means any free bot, and 0 a new id
    void Watch(Seat& seat);    // makes the player a spectator, who gets the commands for everybody; if they had a chair, they leave it
    void Resign(Seat& seat);   // the player leaves after the client has asked them to confirm
    void Leave(Seat& seat);    // the player leaves in any other way
    void Stand(Chair& chair);  // frees a chair at once, without any penalty

    // Functions for the room and for tests
    bool IsPlaying() const { return m_isPlaying; }
    bool IsDeserted() const;  // true if only bots are left at the table
    bool Holds(const Seat& seat) const;
    Chair* FindChair(const Seat& seat);  // null if the player has no chair here
    std::span<Chair> AllChairs() { return m_chairs; }
    std::span<const Chair> AllChairs() const { return m_chairs; }
    int NumTaken() const;
    void Hear(Seat& seat, const Message& command);
    // Runs what the game has planned next, without waiting for its time; if that is nothing, the next arrival of a bot. Returns false if
    // nothing is planned.
    bool RunNext() { return m_agenda.RunNext() || m_arrivals.RunNext(); }
    // Finishes the running game at once, without any pauses. If `botsPlayOn` is false, only finishes the hands of players who have left.
    void PlayOut();
    bool DropBot();                           // a bot leaves as if it had lost the connection; false if none can
    void CallOff() { m_isCalledOff = true; }  // the game ends as soon as it can

protected:
    virtual void Start() = 0;                          // called when a game begins
    virtual void OnCommand(Chair&, const Message&) {}  // called for commands that no `Wait` is waiting for
    virtual void OnWatcherCommand(Seat&, const Message&) {}
    virtual void OnSat(Chair&) {}
    virtual void OnLeft(Chair&) {}  // `hasLeft` is set if the game goes on without the player; otherwise, the chair is freed next
    virtual void OnStood(int) {}    // the chair with this index is free now
    /// Removes a player who hasn't answered in time. By default, they have to leave the room, with the reason `GameTimeout`. A game that
    /// has a command of its own for this sends it instead, and calls `Leave`.
    virtual void Remove(Chair& chair, const Waiting& missed);

    // What leaving costs in this game
    virtual bool HoldsHand(const Chair&) const { return false; }                     // true if the player's hand is played on after `Leave`
    virtual std::optional<std::uint32_t> LeastFine() const { return std::nullopt; }  // the room's least penalty; empty if it has none
    /// Takes the penalty from a player who resigns, as the client's question has named it. Returns true if their hand is nevertheless
    /// played to its end for them.
    virtual bool Fine(Chair& chair) { return HoldsHand(chair); }

    void Begin();    // starts a game with the players who sit here; calls `Start`
    void End();      // ends the game with its waits and timers, and frees the chairs of players who have left
    void Dismiss();  // ends the game, and frees all chairs
    bool IsCalledOff() const { return m_isCalledOff; }
    bool HasAnyoneLeft() const;
    bool IsAnyoneBankrupt() const;
    int FirstComer() const;  // chair of the player with the lowest `Chair::id`, who usually came first; all chairs must be taken
    Chairs ChairsThat(const std::function<bool(const Chair&)>& fits) const;

    // Spectators get the command, too, if `chairs` is `kAllChairs` or made with `AllBut`.
    void Send(const Message& command, Chairs chairs = kAllChairs) const;

    /// Starts to wait for something. Several waits can run at the same time.
    void Wait(Waiting waiting);
    bool IsWaitedFor(const Chair& chair, std::uint8_t command) const;
    void Extend(const Chair& chair, std::uint8_t command, std::uint64_t time);
    void Renew(Chair& chair);                    // restarts the player's time in all waits
    void SetAutomatic(Chair& chair, bool isOn);  // switches automatic play, and restarts the player's time for a decision
    void StopWaiting();                          // ends all waits without calling `each` or `then`
    Agenda::Entry After(std::uint64_t delay, Loop::Work work) { return m_agenda.After(delay, std::move(work)); }

    enum Bank { BetweenPlayers, WithHouse };
    /// Pays the results of a round, which are by chair, and reports them to the platform. Nobody loses more than they have. With
    /// `BetweenPlayers`, the winners share what the others could pay. Returns what each chair has really won or lost.
    std::vector<std::int64_t> Pay(const std::vector<Outcome>& outcomes, Bank bank = BetweenPlayers);
    // Takes a stake, fee or penalty. Returns the amount that was taken, which is less if the player doesn't have enough.
    std::uint32_t Take(Chair& chair, std::uint32_t amount);
    /// Pays an amount to a chair, or takes it if it is negative. Returns the part that the player pays or gets themselves: if they have
    /// left, the house pays for losses beyond `Chair::OwnMoney`.
    std::int64_t Move(Chair& chair, std::int64_t amount);
    void Return(Chair& chair) { Move(chair, std::exchange(chair.staked, 0)); }  // pays back what `Take` took in this round
    // Takes an amount from a player who leaves. They can't lose more than this, and get back what is left when the game is over.
    void HoldBack(Chair& chair, std::uint32_t amount);

    /// Returns the preset cards for the next deal, which are used up with this call. Empty if there are none. Most games pass them on to
    /// `Stacked`.
    std::string TakeLaid();
    std::vector<int> Shuffled(std::vector<int> deck, const CardReader& read) { return Stacked(std::move(deck), TakeLaid(), read); }
    /// The same as `Stack`, but if the preset cards are wrong, it prints why and only shuffles the deck.
    std::vector<int> Stacked(std::vector<int> deck, const std::string& laid, const CardReader& read);
    Chance& ChanceOf(const Chair& chair) { return m_choices[chair.index]; }  // random numbers for the choices of this chair's bot

    TableRoom& m_room;
    const TableForm m_form;
    std::vector<Chair> m_chairs;
    Agenda m_agenda;
    const std::uint32_t m_seed;
    Chance m_cards;  // decides cards, dice and everything else that the rules leave to chance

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
    // The table no longer waits for a `command` from this spectator. If `command` is empty, it no longer waits for anything from them.
    void Excuse(const Seat& watcher, std::optional<std::uint8_t> command = {});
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
