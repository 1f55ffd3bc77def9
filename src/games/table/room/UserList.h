#pragma once
#include "games/table/room/RoomListManager.h"
#include "games/table/wire/Records.h"

namespace Table {

/// Updates the command manager's list of the players' ids in a social network when players enter or leave the room.
class UserList {
public:
    /// `game`, such as "PK13", is the prefix of the commands' names in the trace.
    UserList(std::string game, engine::Strong<RoomListManager> manager) : m_game(std::move(game)), m_commandMgr(std::move(manager)) {}

    void OnAllPlayerInfo(const AllPlayerInfo& list);
    void OnPlayerInfoAdd(const UpdatePlayer& update) { Add(update.player, "UPDATE_USER_ADD"); }
    void OnPlayerInfoRemove(const UpdatePlayer& update);

private:
    void Add(const PlayerData& player, const char* command);
    void TracePlayer(const PlayerData& player, const char* command) const;

    const std::string m_game;
    const engine::Strong<RoomListManager> m_commandMgr;
};

}
