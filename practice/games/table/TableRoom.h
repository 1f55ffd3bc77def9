#pragma once
#include <deque>

#include "practice/Room.h"
#include "practice/games/table/Dealer.h"

namespace practice {

/// What every table room reads from its theme's own block.
struct TableSettings {
    std::uint32_t botArrival = 500;  // milliseconds from one who sits down to the next bot, about
    std::uint32_t firstBot = 0;      // the same for the first one, where players wait for each other; 0: as the others
    std::vector<std::string> laid;   // the first deals, as the game reads them

    void Fields(Velkor::FieldVisitor& v);
};

/// A room whose players sit at tables. A game's room says how they come to one; what they send from there goes to its dealer.
class TableRoom : public Room {
public:
    TableRoom(Hub& hub, const Game& game, const Theme& theme);

    // For tests and for whoever plays
    static TableRoom& Of(Hub& hub, const std::string& theme);  // throws
    void DropBots();                                           // one at each table
    void EndGames();
    void Lay(std::string cards) { m_laid.push_back(std::move(cards)); }  // for the next deal that has none yet
    const std::vector<std::unique_ptr<Dealer>>& Dealers() const { return m_dealers; }
    Dealer* FindDealer(const Seat& seat) const;  // null: he is at no table

    // For its dealers
    Hub& GetHub() const { return m_hub; }
    const TableSettings& Settings() const { return m_settings; }
    std::uint32_t IdOf(const Seat& seat);  // while he is in the room
    std::uint32_t NewId() { return ++m_lastId; }
    std::uint32_t NewSeed() { return m_seeds.Next(); }
    std::string TakeLaid();
    void Report(Player& player, const Outcome& outcome);
    void Complain(const std::string& what) const;  // in its theme's name
    void Tidy();                                   // ends the deserted tables, after what runs now

    void OnCommand(Seat& seat, const Message& command) final;  // one that can't be read changes nothing
    void OnHeard(Seat& seat) final;
    void OnLeft(Seat& seat) override;
    std::vector<Seat*> TableOf(const Seat& seat) const override;

protected:
    /// False: it is for his table.
    virtual bool OnRoomCommand(Seat& seat, const Message& command) = 0;
    virtual void OnClosed(Dealer&) {}  // it is destroyed next
    /// His client says this when it has shown him the last result.
    virtual bool EndsShow(const Message&) const { return false; }
    /// Where it says nothing then: the milliseconds that a result usually shows.
    virtual std::uint64_t ShowTime() const { return INT64_MAX; }

    /// `Admit`, for a room with limits of its own beside its theme's. 0 is no upper limit.
    Pv2::UserJoinGameResult AdmitBetween(const Player& player, std::uint32_t least, std::uint32_t most) const;

    /// Somebody has to sit down at it or watch it before the loop goes on.
    template <class Kind, class... Arguments>
    Kind& Open(Arguments&&... arguments) {
        return static_cast<Kind&>(Add(std::make_unique<Kind>(std::forward<Arguments>(arguments)...)));
    }
    Dealer& Add(std::unique_ptr<Dealer> dealer) { return *m_dealers.emplace_back(std::move(dealer)); }
    /// `FindDealer`, in a room with one kind of table.
    template <class Kind>
    Kind* DealerOf(const Seat& seat) const {
        return static_cast<Kind*>(FindDealer(seat));
    }
    // From his table, if he is at one
    void Unseat(Seat& seat);
    void Resign(Seat& seat);
    /// One with a player and a free chair that may be taken now; null: none.
    Dealer* FindOpenTable(const std::function<bool(Dealer&)>& fits = {}) const;
    /// The value of a fault that refuses this request for a seat.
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
