#pragma once
#include "games/table/wire/Seating.h"
#include "net/CommandTable.h"
#include "practice/games/table/TableRoom.h"

namespace practice {

class ListedDealer;

/// Settings of a room, from its member "own" in practice/world. The room's member "setting" has the base stakes, the number of rounds and
/// the least money.
struct ListedSettings {
    std::uint8_t special = 0;     // flags for special rules; each game has its own
    std::uint8_t seconds = 15;    // time for a move
    std::uint32_t botTables = 4;  // number of tables where only bots sit, in rooms where the client chooses a table

    void Fields(Velkor::FieldVisitor& v);
};

/// A room that sends its clients a list of its tables. Depending on `isAutoAllocate` in the theme's setting, the client chooses a table or
/// opens a new one, or the room assigns one. Players don't see the list.
class ListedRoom : public TableRoom {
public:
    ListedRoom(Hub& hub, const Game& game, const Theme& theme, const Table::SeatingFormat& format);

    // Functions for the room's tables
    const Table::SeatingFormat& Format() const { return m_format; }
    Table::PlayerData Describe(const Player& player, Table::PlayerId id) const;
    void OnChairsChanged(const ListedDealer& dealer);
    void OnGameOver(Seat& seat);  // lets the client leave the finished table: its next `CLIENT_LEAVE_TABLE` gets an answer

    void OnLeft(Seat& seat) override;

protected:
    virtual std::unique_ptr<ListedDealer> MakeDealer(const Table::TableData& table) = 0;
    virtual void SendLeft(Seat& seat, std::uint16_t number);  // answers a request to quit, or to leave a finished game
    bool OnRoomCommand(Seat& seat, const Message& command) override;
    void OnClosed(Dealer& dealer) override;
    bool EndsShow(const Message& command) const override { return command.type == Table::CLIENT_RESULT_OK; }
    // True if the player has received the lists of tables and players.
    bool IsInformed(const Seat& seat) { return m_guests[&seat].isInformed; }

private:
    /// A table in the room's list.
    struct Listing {
        Table::TableData table;
        ListedDealer* dealer = nullptr;             // null as long as only bots sit here, which don't play
        std::array<Player*, Table::kSeats> bots{};  // by seat, as long as there is no `dealer`
    };

    /// A player in the room.
    struct Guest {
        bool isValidated = false;
        bool isInformed = false;  // true if the player has received the lists of tables and players, and gets all changes
        bool mayLeaveGame = false;
        std::uint16_t promised = 0;  // number of the table that the player may open; 0 if there is none
        std::uint16_t lastNumber = 0;
        std::int32_t lastBase = 0;
    };

    static const Pv2::CommandTable<ListedRoom, Seat&> kCommands;

    void OnValidate(Seat& seat, std::uint16_t);
    void OnFirstData(Seat& seat, std::uint8_t);
    void OnEmptyTable(Seat& seat, const Table::EmptyTableRequest&);
    void OnCreate(Seat& seat, Velkor::MemoryReader& content);
    void OnJoin(Seat& seat, const Table::TableRequest& request);
    void OnCancel(Seat& seat, const Table::TableRequest&);
    void OnQuit(Seat& seat, const Table::Quit&);
    void OnLeaveTable(Seat& seat, std::uint8_t);
    void OnAssign(Seat& seat);
    void OnAssignCancel(Seat& seat);

    void SendLists(Seat& seat);
    bool MayAskForTable(const Seat& seat);
    bool CanAfford(const Seat& seat, const Table::TableData& table) const;
    std::vector<std::int32_t> Bases() const;
    Table::TableData NewTable(std::uint16_t number, std::int32_t base) const;
    std::uint16_t FreeNumber() const;
    Listing& List(const Table::TableData& table);
    void Unlist(std::uint16_t number);
    void Place(Seat& seat, Listing& listing);
    void Tell(const Message& command) const;
    void TellChairs(const Listing& listing) const;

    void MoveBots();
    void OpenBotTable();
    void AddBot(Listing& listing);
    void RemoveBot(Listing& listing, int index);

    const Table::SeatingFormat& m_format;
    ListedSettings m_listed;
    std::map<std::uint16_t, Listing> m_listings;
    std::map<const Seat*, Guest> m_guests;
    Chance m_bustle;
    Agenda::Entry m_nextMove = 0;
};

}
