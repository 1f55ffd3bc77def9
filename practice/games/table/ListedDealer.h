#pragma once
#include "practice/games/table/ListedRoom.h"

namespace practice {

/// A table of four in a `ListedRoom`, with the opening and the two ends that its games share.
class ListedDealer : public Dealer {
public:
    ListedDealer(ListedRoom& room, const Table::TableData& table);

    const Table::TableData& GetTable() const { return m_table; }
    Table::SeatIds Ids() const;
    static std::uint32_t BotMoney(const Table::TableData& table);

protected:
    virtual Message Players() const = 0;  // the game's record of the four
    virtual void OnOpened() = 0;          // all have asked for the table and its players
    void OnSat(Chair& chair) override;
    void OnStood(int index) override;

    Table::PlayerData Describe(const Chair& chair) const;
    /// A record with `players` and `accountIds`, by chair.
    template <class Record>
    Record DescribeAll() const {
        Record record;
        for (const Chair& chair : m_chairs) {
            record.players[chair.index] = Describe(chair);
            record.accountIds[chair.index] = chair.player->account.id;
        }
        return record;
    }
    /// Tells the others that his seat plays on under a new id.
    void Replace(Chair& chair, std::uint8_t command, Table::PlayerLostLink::Kind kind = Table::PlayerLostLink::LostLink);

    /// The result of a round. Who reads it says so with `receipt`. Unless it was the last, he asks for the next when he has shown it.
    void EndRound(const Message& result, std::uint8_t receipt, std::uint64_t show, bool isLast, Loop::Work then);

    std::vector<int> DealingOrder() const;  // the chair of the player who came first, then the others by number

    // Each sends its record, with the chairs by what they won, and dismisses the table.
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
