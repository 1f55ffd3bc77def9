#pragma once
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "net/CommandTable.h"
#include "practice/Prize.h"
#include "practice/games/table/TableRoom.h"

namespace practice::mahjong {

class FriendsDealer;

/// Who wins a hand of so many tai finds something among his prizes. Coins would be claimed at once.
struct PrizeEvent {
    std::uint32_t leastTai = 0;
    Prize prize;  // without an amount: there is none

    void Fields(Velkor::FieldVisitor& v);
};

/// What a mahjong room reads from its theme's own block.
struct RoomSettings {
    std::vector<Mj::MobileGameServerInfo> servers;
    bool windByWind = false;
    PrizeEvent prize;

    void Fields(Velkor::FieldVisitor& v);
};

/// Gives a table at one of its servers on request. The friends' room has tables with numbers instead, which players open and enter.
class MahjongRoom : public TableRoom {
public:
    MahjongRoom(Hub& hub, const Game& game, const Theme& theme);

    const RoomSettings& Own() const { return m_own; }
    bool HasContest() const;  // one that runs now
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
