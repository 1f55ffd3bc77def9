/*
 * Passes the social ids of arriving and departing players to the command manager and traces each
 * of them.
 */
#include "games/table/room/UserList.h"

#include "core/text/Unicode.h"
#include "core/trace/Trace.h"

namespace Table {

void UserList::OnAllPlayerInfo(const AllPlayerInfo& list) {
    for (const PlayerData& player : list.players) {
        // Entries that hold no player are skipped.
        if (IsPlayer(player.id)) Add(player, "INFO_USER");
    }
}

void UserList::OnPlayerInfoRemove(const UpdatePlayer& update) {
    // Unlike `Add`, this doesn't look at the login kind, so it runs for every player removed.
    m_commandMgr->UpdateFacebookId(false, update.player.nickname, update.player.socialId);
    TracePlayer(update.player, "UPDATE_USER_REMOVE");
}

void UserList::Add(const PlayerData& player, const char* command) {
    if (player.loginKind == PlayerData::kSocialLogin) m_commandMgr->UpdateFacebookId(true, player.nickname, player.socialId);
    TracePlayer(player, command);
}

void UserList::TracePlayer(const PlayerData& player, const char* command) const {
    Velkor::Trace::WriteInfo("%s_SERVER_GAME_%s : user nickname : %s", m_game, command, Velkor::NarrowString(player.nickname));
}

}
