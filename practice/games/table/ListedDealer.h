#pragma once
#include "practice/games/table/ListedRoom.h"

namespace practice {

/// A table for four players in a `ListedRoom`. It has what thirteen-card poker and Fantan share: the opening of a game, and its end.
class ListedDealer : public Dealer {
public:
    ListedDealer(ListedRoom& room, const Table::TableData& table);

    const Table::TableData& GetTable() const { return m_table; }
    Table::SeatIds Ids() const;
    static std::uint32_t BotMoney(const Table::TableData& table);

protected:
    virtual Message Players() const = 0;  // the game's command that describes the four players
    virtual void OnOpened() = 0;          // called when all clients have the descriptions of the table and its players
    void OnSat(Chair& chair) override;
    void OnStood(int index) override;

    Table::PlayerData Describe(const Chair& chair) const;
    /// Returns a record that describes the players in its members `players` and `accountIds`, by chair.
    template <class Record>
    Record DescribeAll() const {
        Record record;
        for (const Chair& chair : m_chairs) {
            record.players[chair.index] = Describe(chair);
            record.accountIds[chair.index] = chair.player->account.id;
        }
        return record;
    }
    /// Gives a new id to the chair of a player who has left, and sends it to the others with `command`.
    void Replace(Chair& chair, std::uint8_t command, Table::PlayerLostLink::Kind kind = Table::PlayerLostLink::LostLink);

    /// Sends the result of a round, and calls `then` when the table can go on. Each client confirms the result with the command `receipt`,
    /// shows it for up to `show` milliseconds, and requests the next round. After the last round, the table only awaits the confirmation.
    void EndRound(const Message& result, std::uint8_t receipt, std::uint64_t show, bool isLast, Loop::Work then);

    std::vector<int> DealingOrder() const;  // the chair that `FirstComer` returns, then the others by number

    // `Finish` and `ForceFinish` send the final result, in which the player who has won most comes first, and free the table. `ForceFinish`
    // is for a game that is broken off. `command` is the number of the game's command for the result.
    void Finish(std::uint8_t command);
    void ForceFinish(std::uint8_t command);

    const Table::TableData m_table;

private:
    void Start() final;
    void TellResult(const Message& result, std::uint8_t receipt, std::uint64_t show, Chairs chairs);
    Table::GameFinish Standing() const;
    void Close(const Message& last);

    ListedRoom& m_listedRoom;
    Agenda::Entry m_nextCall = 0;
};

}
