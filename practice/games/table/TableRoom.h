#pragma once
#include <deque>

#include "practice/Room.h"
#include "practice/games/table/Dealer.h"

namespace practice {

/// Settings that all rooms with tables have, from their member "own" in practice/world. Each game adds more.
struct TableSettings {
    std::uint32_t botArrival = 500;  // milliseconds, roughly, from an arrival at a table until the next bot arrives
    std::uint32_t firstBot = 0;      // milliseconds until the first bot arrives, so that players can come before it; 0 means `botArrival`
    std::vector<std::string> laid;   // preset cards of the first deals

    void Fields(Velkor::FieldVisitor& v);
};

/// A game's check of preset cards: a function that throws if they can't be dealt. Each game registers one with a static object, under the
/// key of its `Room::Kind`:
///     const LaidCheck s_check("Ruv2", [](std::string cards, Chance& chance) { ... });
struct LaidCheck {
    using Function = void (*)(std::string cards, Chance& chance);

    LaidCheck(const char* kind, Function check) { All()[kind] = check; }

    static std::map<std::string, Function>& All();
};

/// A room with tables. Each game derives its own class, which decides how a player gets to a table. The commands that the player sends
/// there go to the table's `Dealer`.
class TableRoom : public Room {
public:
    TableRoom(Hub& hub, const Game& game, const Theme& theme);

    // Functions for tests and developers
    static TableRoom& Of(Hub& hub, const std::string& theme);  // throws if there is no such room, or if it has no tables
    void DropBots();                                           // at each table, one bot loses its connection
    void EndGames();
    void Lay(const std::string& cards);  // presets the cards of the next deal that has none yet; throws if they can't be dealt
    const std::vector<std::unique_ptr<Dealer>>& Dealers() const { return m_dealers; }
    Dealer* FindDealer(const Seat& seat) const;  // null if the player is at no table

    // Functions for the room's tables
    Hub& GetHub() const { return m_hub; }
    const TableSettings& Settings() const { return m_settings; }
    std::uint32_t IdOf(const Seat& seat);  // the player's number, which stays the same until they leave the room
    std::uint32_t NewId() { return ++m_lastId; }
    std::uint32_t NewSeed() { return m_seeds.Next(); }
    std::string TakeLaid();
    void Report(Player& player, const Outcome& outcome);
    void Complain(const std::string& what) const;  // prints a message with the room's name
    void Tidy();                                   // closes deserted tables, but not before the current function has returned

    void OnCommand(Seat& seat, const Message& command) final;  // prints exceptions, such as those about unreadable commands
    void OnHeard(Seat& seat) final;
    void OnLeft(Seat& seat) override;
    std::vector<Seat*> TableOf(const Seat& seat) const override;

protected:
    /// Handles a command for the room. Returns false if it is for the player's table.
    virtual bool OnRoomCommand(Seat& seat, const Message& command) = 0;
    virtual void OnClosed(Dealer&) {}  // the table is destroyed afterwards
    /// True if the client sends this command when the player has seen the last result.
    virtual bool EndsShow(const Message&) const { return false; }
    /// How long a client shows a result, in milliseconds. After this time, the result counts as seen, unless the player is in another app.
    /// By default, there is no such time: a result only counts as seen when the client sends a command for which `EndsShow` is true.
    virtual std::uint64_t ShowTime() const { return INT64_MAX; }

    /// The same as `Admit`, for a room that has further limits for the player's money. If `most` is 0, there is no further upper limit.
    Pv2::UserJoinGameResult AdmitBetween(const Player& player, std::uint32_t least, std::uint32_t most) const;

    /// Opens a table. The caller must seat a player there at once, because deserted tables are closed.
    template <class Kind, class... Arguments>
    Kind& Open(Arguments&&... arguments) {
        return static_cast<Kind&>(Add(std::make_unique<Kind>(std::forward<Arguments>(arguments)...)));
    }
    Dealer& Add(std::unique_ptr<Dealer> dealer) { return *m_dealers.emplace_back(std::move(dealer)); }
    /// The same as `FindDealer`, for a room where all tables have the class `Kind`.
    template <class Kind>
    Kind* DealerOf(const Seat& seat) const {
        return static_cast<Kind*>(FindDealer(seat));
    }
    // `Unseat` and `Resign` make the player leave their table, if they are at one. Call `Resign` if the client has asked the player to
    // confirm, which may cost them a penalty, and `Unseat` in all other cases.
    void Unseat(Seat& seat);
    void Resign(Seat& seat);
    /// Returns a table where a player is, and where another one can sit down now; null if there is none.
    Dealer* FindOpenTable(const std::function<bool(Dealer&)>& fits = {}) const;
    /// If a fault refuses this request, returns the fault's value.
    std::optional<std::uint32_t> TakeRefusal(const Seat& seat, std::uint8_t request) const;

    Agenda m_agenda;

private:
    void CloseDeserted();

    TableSettings m_settings;
    std::deque<std::string> m_laid;
    Chance m_seeds;
    std::map<const Seat*, std::uint32_t> m_ids;
    std::uint32_t m_lastId = 5000;
    std::vector<std::unique_ptr<Dealer>> m_dealers;
    Agenda::Entry m_tidying = 0;
};

}
