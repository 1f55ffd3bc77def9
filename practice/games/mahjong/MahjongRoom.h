#pragma once
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "net/CommandTable.h"
#include "practice/Prize.h"
#include "practice/games/table/TableRoom.h"

namespace practice::mahjong {

class FriendsDealer;

/// A prize for winning a round with at least `leastTai`. It should be an item, which waits in the player's list of prizes. Coins and
/// diamonds don't wait there, because the client claims them automatically.
struct PrizeEvent {
    std::uint32_t leastTai = 0;
    Prize prize;  // an amount of 0 means that there is no such prize

    void Fields(Velkor::FieldVisitor& v);
};

/// Settings of a room, from its member "own" in practice/world.
struct RoomSettings {
    std::vector<Mj::MobileGameServerInfo> servers;  // the stakes and rules from which players can choose
    bool windByWind = false;                        // triplets of all winds earn tai, not only of the round's and the player's own
    PrizeEvent prize;

    void Fields(Velkor::FieldVisitor& v);
};

/// Seats a player at a table with the stakes that the client requests. In the room for friends, players open friends' tables instead, or
/// enter them by their number.
class MahjongRoom : public TableRoom {
public:
    MahjongRoom(Hub& hub, const Game& game, const Theme& theme);

    const RoomSettings& Own() const { return m_own; }
    bool HasContest() const;  // true while a contest is running in this room
    std::uint32_t NewTableNumber() { return ++m_lastTable; }

    Velkor::SharedBuffer CustomStatus() const override;
    Bytes CareerReply(const Player& player) const override;

private:
    static const Pv2::CommandTable<MahjongRoom, Seat&> kCommands;

    bool EndsShow(const Message& command) const override { return command.type == Mj::ClientCode::PlayReady; }
    std::uint64_t ShowTime() const override { return 5000; }
    bool OnRoomCommand(Seat& seat, const Message& command) override;
    void OnAssign(Seat& seat, const Mj::AssignRequest& request);
    void OnCancel(Seat& seat, const Mj::CancelAssign& request);
    void OnQuit(Seat& seat, const Mj::MjGameQuitReq&);
    void OnOpen(Seat& seat, const Mj::FriendStakes& stakes);
    void OnEnter(Seat& seat, const Mj::RoomKey& key);

    bool IsForFriends() const { return m_theme.title == Mj::kFriendsRoomTitle; }
    FriendsDealer* FindFriends(std::uint32_t key) const;

    RoomSettings m_own;
    Chance m_keys;
    std::uint32_t m_lastTable = 0;
};

}
