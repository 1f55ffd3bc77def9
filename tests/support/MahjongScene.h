/*
 * Builds a complete table scene whose state the test writes by hand. `Init` fills the game's
 * global records and then runs the table's build steps. After that, the `Lay…` functions for
 * hands, melds, flowers and the sea change the global record of one seat and have the table draw
 * it again, while `LayWall` touches only the views. A frame advances just the alarm.
 */
#pragma once
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/tiles/SquatCard.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "practice/games/mahjong/Layout.h"

/// A mahjong table with all its views, but without a server or a running game. Server seats and screen seats are the same, and the local
/// player has seat 0. The parameter `view` is a seat. Tiles are written as for the practice platform: "123m 55z 2f".
class MahjongScene : public LumoMJ::TableScene {
public:
    bool Init() override {
        using namespace LumoMJ;
        *gp = {};
        gp->turnSeconds = 6;
        MJInit(MJKIND_16);
        PlayDataMgr::Instance()->clearData();
        PlayDataMgr::Instance()->setGameType(0);
        const wchar_t* const kNames[] = {L"安娜", L"阿土伯", L"長長名字的玩家", L"Bob"};
        // The records are global, so each one is cleared of what an earlier scene left in it. Seat
        // 2, for example, gets user 102, 296295 in money, level 5 and role 303.
        for (int seat = 0; seat < kSeats; ++seat) {
            tagPLAYER_ori& player = Player[seat] = {};
            player.view = player.seatWind = seat;
            player.userId = 100 + seat;
            player.nickname = kNames[seat];
            player.money = 98765 * (seat + 1);
            player.level = 3 + seat;
            player.roleNumber = 301 + seat;
        }
        GameID = Player[0].userId;

        using Scene = TableScene;
        for (const auto build :
             {&Scene::BuildCloth, &Scene::BuildHud, &Scene::BuildEmotes, &Scene::RaiseHudParts, &Scene::BuildProperty, &Scene::BuildClock,
              &Scene::BuildStandCard, &Scene::BuildSea, &Scene::BuildOpenCard, &Scene::BuildBackCard, &Scene::BuildHand,
              &Scene::BuildEffects, &Scene::BuildWall, &Scene::BuildExchange, &Scene::BuildResult, &Scene::BuildFinalResult})
            (this->*build)();
        PlayerInfoUpdate();
        PlayerInfoWindUpdate();
        WantFrames();
        return true;
    }

    static std::vector<Mj::Tile> Tiles(std::string_view text) { return practice::mahjong::ReadTiles(text); }

    /// Shows a hand, sorted, with the drawn tile beside it.
    void LayHand(int view, std::string_view tiles, std::string_view drawn = {}) {
        LumoMJ::tagPLAYER_ori& player = LumoMJ::Player[view];
        player.hand = {};
        // The copy doesn't check the length: the text must not name more tiles than the hand has
        // slots.
        std::ranges::copy(Tiles(tiles), player.hand.begin());
        LumoMJ::PlayerResortMJ(player.hand);
        // Placed after the sorting, so that it stays apart from the other tiles. Only the first
        // tile of `drawn` counts.
        if (!drawn.empty()) player.hand[LumoMJ::kDrawnSlot] = Tiles(drawn).at(0);
        LumoMJ::PlayerShowAllMjCards(*this, player);
    }

    void LayMeld(int view, Mj::Meld::Kind kind, std::string_view lowest, int place = 0) {
        LumoMJ::PlayerSaveEatPonGun(LumoMJ::Player[view], kind, Tiles(lowest).at(0), place);
        LumoMJ::PlayerShowOpenCard(*this, LumoMJ::Player[view]);
    }

    // Adds to the flowers that the seat already has; a second call doesn't start afresh.
    void LayFlowers(int view, std::string_view flowers) {
        for (const Mj::Tile flower : Tiles(flowers)) LumoMJ::PlayerAddFlowerMJ(LumoMJ::Player[view].flowers, flower);
        LumoMJ::PlayerShowFMjCard(*this, LumoMJ::Player[view]);
    }

    void LaySea(int view, std::string_view tiles) {
        for (const Mj::Tile tile : Tiles(tiles)) LumoMJ::PlayerAddSeaMJ(LumoMJ::Player[view], tile);
        RefreshSeaMJ();
    }

    // Counts round the 144 places of the wall: with `first` 140 and `count` 8, it shows 140 to
    // 143, then 0 to 3. `first` must not be negative, or the remainder would be too.
    void LayWall(int first, int count) {
        for (int i = 0; i < count; ++i) getSquatCard()->ShowSquatMJ(LumoMJ::SquatCard::NameOf((first + i) % 144), true);
    }

protected:
    void OnFrame(float dt) override { getAlarmControl()->Process(dt); }
};
