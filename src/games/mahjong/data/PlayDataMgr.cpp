/*
 * Swaps in a default-built object, so a newly added member is reset unless `clearData` copies it
 * back.
 */
#include "games/mahjong/data/PlayDataMgr.h"

#include <utility>

namespace LumoMJ {

void PlayDataMgr::clearData() {
    const PlayDataMgr old = std::exchange(*this, {});
    m_UserIdentity = old.m_UserIdentity;
    m_IsLiveAssignOK = old.m_IsLiveAssignOK;
    m_FreeCoin = old.m_FreeCoin;
    m_IsCycle = old.m_IsCycle;
    m_owner = old.m_owner;
}

}
