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

/// The table's settings, and flags that the table and its views share. Main thread only.
class PlayDataMgr {
public:
    static PlayDataMgr* Instance() { return Velkor::Singleton<PlayDataMgr>::Instance(); }

    /// Resets everything but `owner`, `UserIdentity`, `FreeCoin`, `IsCycle` and `IsLiveAssignOK`.
    void clearData();

    // The table
    MJ_VALUE(bool, IsGetFirstData);  // the server has sent the players and the settings
    MJ_VALUE(int, GameType, 1);      // 0 sixteen tiles, 1 bloody mode; every table sets 0, despite the default
    MJ_VALUE(int, UserChangeCard);   // tiles that each player may exchange before the first draw
    MJ_VALUE(TableInfo, TableInfo);
    MJ_VALUE(std::string, owner);    // at a friends' table: the local player's nickname if they own it, else empty
    MJ_VALUE(bool, IsLiveAssignOK);  // always false; true would mean that the next table is assigned already
    MJ_VALUE(bool, IsPKGame);
    MJ_VALUE(bool, IsCycle);  // the tips include the tai for the dealer's streak; nothing sets it

    // The round
    MJ_VALUE(bool, IsGetPlayBase);        // a deal has arrived and isn't shown yet
    MJ_VALUE(bool, IsGetTableInfo);       // `TableInfo` is filled for a deal that isn't shown yet
    MJ_VALUE(std::uint32_t, PlayMaster);  // user id of the dealer
    MJ_VALUE(int, GoldCardTai);           // tai for each gold card in a hand
    MJ_VALUE(bool, GoldCardOpen);         // the round has gold cards
    MJ_VALUE(bool, isChangeCardEnd);      // the local player's choice for the exchange has been sent

    // Used by the views
    MJ_VALUE(float, Hue, 1.0f);           // above 0: draws the tiles at the wall's tail darker
    MJ_VALUE(float, HueAlpha, 255.0f);    // opacity that counts as 100 % for darker tiles at the wall's tail; nothing changes it
    MJ_VALUE(bool, IsShowFakeCard);       // the local player's discard is shown before the server has confirmed it
    MJ_VALUE(bool, IsMoveShowCard);       // the local player has dragged their discard, not tapped it
    MJ_VALUE(bool, IsNeedAlongsideCard);  // the local player has made a chow or pung since the last draw

    // Set, but never read
    MJ_VALUE(std::string, RoundNumber);  // the game's serial number
    MJ_VALUE(bool, IsReconnection);
    MJ_VALUE(bool, GoldCardPlayEnd);
    MJ_VALUE(bool, IsTouchPlayer);
    MJ_VALUE(bool, IsClickPlayer);
    MJ_VALUE(bool, IsResultLayer);
    MJ_VALUE(bool, IsTouchMjOpen);

    // Neither set nor read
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
