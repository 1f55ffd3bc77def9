#pragma once
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "games/mahjong/data/TableInfo.h"
#include "net/PlatformEnums.h"

// A value with its `getName` and `setName`.
#define MJ_VALUE(Type, Name, ...)                               \
public:                                                         \
    Type get##Name() const { return m_##Name; }                 \
    void set##Name(Type value) { m_##Name = std::move(value); } \
                                                                \
private:                                                        \
    Type m_##Name { __VA_ARGS__ }

namespace LumoMJ {

/// Flags and values of the game as the server described it. Main thread only.
class PlayDataMgr {
public:
    static PlayDataMgr* Instance() { return Velkor::Singleton<PlayDataMgr>::Instance(); }

    /// Keeps the owner, the identity, the free coins, `IsCycle` and `IsLiveAssignOK`.
    void clearData();

    // The table.
    MJ_VALUE(bool, IsGetFirstData);
    MJ_VALUE(int, GameType, 1);     // 0 sixteen tiles, 1 bloody mode
    MJ_VALUE(int, UserChangeCard);  // tiles exchanged before play
    MJ_VALUE(TableInfo, TableInfo);
    MJ_VALUE(std::string, owner);    // of a friends' table
    MJ_VALUE(bool, IsLiveAssignOK);  // a table was granted, and its answers are still to be played
    MJ_VALUE(bool, IsPKGame);
    MJ_VALUE(bool, IsCycle);  // the tips count the streak

    // The hand.
    MJ_VALUE(bool, IsGetPlayBase);        // a deal waits to be shown
    MJ_VALUE(bool, IsGetTableInfo);       // and so do its texts
    MJ_VALUE(std::uint32_t, PlayMaster);  // user id of 莊家
    MJ_VALUE(int, GoldCardTai);
    MJ_VALUE(bool, GoldCardOpen);
    MJ_VALUE(bool, isChangeCardEnd);  // the own exchange is sent

    // What views tell each other.
    MJ_VALUE(float, Hue, 1.0f);  // of the wall's tail
    MJ_VALUE(float, HueAlpha, 255.0f);
    MJ_VALUE(bool, IsShowFakeCard);
    MJ_VALUE(bool, IsMoveShowCard);
    MJ_VALUE(bool, IsNeedAlongsideCard);

    // Set, but nobody here asks for them.
    MJ_VALUE(std::string, RoundNumber);  // the game's serial
    MJ_VALUE(bool, IsReconnection);
    MJ_VALUE(bool, GoldCardPlayEnd);
    MJ_VALUE(bool, IsTouchPlayer);  // the other seats' panels show
    MJ_VALUE(bool, IsClickPlayer);
    MJ_VALUE(bool, IsResultLayer);
    MJ_VALUE(bool, IsTouchMjOpen);

    // Neither set nor asked for here.
    MJ_VALUE(int, TailGet);
    MJ_VALUE(int, CurrentTake);
    MJ_VALUE(bool, IsReconnectionStart);
    MJ_VALUE(std::string, BoardNum);
    MJ_VALUE(bool, isContinueGame);
    MJ_VALUE(int, TimesInARound);
    MJ_VALUE(Pv2::PlayerType, UserIdentity);
    MJ_VALUE(bool, IsLiveGame);
    MJ_VALUE(int, totalCharm);
    MJ_VALUE(bool, IsFreeGame);
    MJ_VALUE(int, FreeCoin);
    MJ_VALUE(bool, IsStarRobotGame);
    MJ_VALUE(bool, IsGetBoss);
    MJ_VALUE(bool, IsImmediatelyLack);
    MJ_VALUE(std::vector<int>, VcBrokenGameId);
};

}

#undef MJ_VALUE
