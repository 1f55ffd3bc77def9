/*
 * Registers pages that each lay out a Mahjong table in one particular state. TablePage wraps a
 * function that receives a MahjongScene and runs it one frame after the scene is added;
 * LayEarlyTable and LayLateTable supply the common tiles. Much of the state lies outside the
 * scene, in gp, Player and PlayDataMgr, so it is shared between pages and has to be set before the
 * views that depend on it are called.
 */
#include "gallery/Page.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/effects/Effect.h"
#include "games/mahjong/views/effects/Lichi.h"
#include "games/mahjong/views/effects/SizeActions.h"
#include "games/mahjong/views/effects/SpareEffects.h"
#include "games/mahjong/views/effects/WindRound.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/Clock.h"
#include "games/mahjong/views/hud/EmotionIconGameLayer.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableInfoView.h"
#include "games/mahjong/views/hud/UserNotifiedMessage.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/results/ResultLayer.h"
#include "tests/support/MahjongScene.h"

using namespace engine;
using namespace LumoMJ;

namespace gallery {

namespace {

// Sixteen tiles, as many as a hand holds between turns: nine m, four p, two z and one s.
constexpr char kSixteen[] = "123456789m 1239p 55z 1s";

// Turns a function that lays a table into a page. It is copied into both lambdas, because it runs
// long after this call has returned; the table pointer is used in a callback that the table itself
// schedules.
Page TablePage(const std::string& name, float seconds, std::function<void(MahjongScene&)> lay) {
    const auto build = [lay](Node& page) {
        auto* table = Make<MahjongScene>();
        page.AddChild(table);
        page.Parent()->AddChild(&page, 1001);                  // in front of the page's title, which would cover a part of the table
        table->Once("lay", 0, [lay, table] { lay(*table); });  // in the next frame, because its views miss events before they have entered
    };
    return Page("Mahjong: " + name, build, seconds);
}

// Lays a table early in a hand: the given tiles for view 0, kSixteen for the others, and five
// discards for each. A drawn tile is optional and kept apart from the hand, so that it can take
// the drawn slot.
void LayEarlyTable(MahjongScene& table, std::string_view hand, std::string_view drawn = {}) {
    table.LayHand(0, hand, drawn);
    for (int view = 1; view < kSeats; ++view) table.LayHand(view, kSixteen);
    for (int view = 0; view < kSeats; ++view) table.LaySea(view, "1z 9s 7z 4p 2m");
    table.LayFlowers(0, "15f");
    table.LayWall(100, 60);
    // The head position repeats the 100 given to LayWall. Both counters are set before
    // PlaySetTailColor, which takes only the table and so has to find them elsewhere.
    gp->iHeadGet = 100;
    gp->cntGet = 44;
    PlaySetTailColor(table);
}

/// Fills the table with more tiles than a real game can have.
void LayLateTable(MahjongScene& table) {
    for (int view = 0; view < kSeats; ++view) {
        // Three melds stand for nine tiles, which leaves seven for the hand below; the 9m is the
        // drawn tile.
        table.LayMeld(view, Meld::Chow, "3m", 2);
        table.LayMeld(view, Meld::ExposedKong, "8s");
        table.LayMeld(view, Meld::ConcealedKong, "7z");
        table.LayHand(view, "1279p 16s 6z", "9m");
        table.LayFlowers(view, "12345678f");
        // Both forms have 24 tiles, 9 + 9 + 6 and 9 + 7 + 5 + 3, so the seas are equally full
        // although neighbouring views show different tiles.
        table.LaySea(view, view % 2 ? "123456789p 123456789s 123456z" : "123456789m 1234567z 13579s 258p");
    }
    table.LayWall(0, 144);
}

}

// TablePage returns by value straight into the array, so each Page is constructed in its final
// place and is neither copied nor moved.
static const Page pages[] = {
    TablePage("late table", 0.5f,
              [](MahjongScene& table) {
                  LayLateTable(table);
                  // This and the next call read the sea of Player[1], so they must follow
                  // LayLateTable; its 24 tiles cover the indexes 4 and 8.
                  ShowSea(table, Player[1], 8, Player[1].sea[8]);
                  table.CheckSeaCardTheSameHandCrad(Player[1].sea[4]);
                  for (int view = 0; view < kSeats; ++view) table.getLichi()->PlayAndPause(view, true);
                  // Starts at 1, so view 0 stays without the mark and can be compared with the
                  // others.
                  for (int view = 1; view < kSeats; ++view) table.getGameItem()->OpenBrokenInfo(view);
              }),
    TablePage("hands face up", 0.5f,
              [](MahjongScene& table) {
                  for (tagPLAYER_ori& player : Player) {
                      // The display is chosen before the hand is laid. The loop takes references,
                      // since a copy would leave the global Player unchanged.
                      player.display = HandDisplay::FaceUp;
                      table.LayHand(player.view, "13579m 2468p 1478s 156z", "7z");
                  }
                  table.getUserNotifiedMessage()->showTips(true, "您剛剛錯過了胡牌時機，現在不可以胡牌。");
                  Events::Send(PlayEvent::kOpenLagError);
              }),
    TablePage("claims", 4,
              [](MahjongScene& table) {
                  LayEarlyTable(table, "2344567m 11p 456s 1155z");
                  gp->currentTile = table.Tiles("4m")[0];
                  // The 4m fits this hand in several ways: with 2 and 3, with 3 and 5, or with 5
                  // and 6 as a chow, and with the two 4m as a pon. The options are stored before
                  // the menu is set up.
                  Player[0].chowOptions = YesNoEAT(Player[0].hand, gp->currentTile);
                  table.Discard(3).Show(3, gp->currentTile, 1, "");
                  table.getTouchModelMenu()->MenuSetup(Mj::Claim::Chow | Mj::Claim::Pon | Mj::Claim::Win, false, false);
                  table.getTouchMj()->SetMJXY(10, TouchMj::kPickLift);
              }),
    TablePage("choice of a chow", 1,
              [](MahjongScene& table) {
                  LayEarlyTable(table, "2344567m 11p 456s 1155z");
                  gp->currentTile = table.Tiles("4m")[0];
                  Player[0].chowOptions = YesNoEAT(Player[0].hand, gp->currentTile);
                  table.Discard(3).Show(3, gp->currentTile, 1, "");
                  table.getTouchModelMenu()->MenuSetup(Mj::Claim::Chow, false, false);
                  // Acts as if the chow button had been chosen, which opens the choice between the
                  // chows found above. MenuSetup has to offer the claim first.
                  table.getTouchModelMenu()->MenuOutput(MENU_EAT);
              }),
    TablePage("choice of a kong", 1,
              [](MahjongScene& table) {
                  // Three kinds are complete in the hand, and the drawn 7z completes the fourth,
                  // so there are four kongs to choose from.
                  LayEarlyTable(table, "2222m 1111p 4444s 1777z", "7z");
                  table.getTouchModelMenu()->MenuSetup(Mj::Claim::OwnKong, false, false);
                  table.getTouchModelMenu()->MenuOutput(MENU_GON);
              }),
    TablePage("ready hand", 3.5f,
              [](MahjongScene& table) {
                  // Without the drawn 9s this hand waits for 1m, 4m or 7m: 23456m becomes 123 456,
                  // 234 456 or 234 567, beside three runs of p and the pair of 5z.
                  LayEarlyTable(table, "23456m 123456789p 55z", "9s");
                  PlayDataMgr::Instance()->setGoldCardTai(1);
                  GameItem& hud = *table.getGameItem();
                  hud.openDiceAndGoldTips(true);
                  hud.ZoomInDice(3, 2);
                  hud.ZoomInGoldCards(table.Tiles("3m 5p 7z 1s 8s"));
                  hud.PlayerInfoSmallMark(0, "Img/Play/gameItem/Zuang.png");
                  hud.PlayerInfoSmallMarkLevel(0, 2);
                  hud.MJNotifyBtnUsedStatus();
                  table.RefreshTinCard();
                  table.getTouchMj()->ShowCornerMarks();
                  table.getTouchModelMenu()->MenuSetup(Mj::Claim::Ready, false, false);
                  table.getTouchModelMenu()->MenuOutput(MENU_TIN);
                  // Lifts the drawn tile and asks for the tips of the same slot, so they belong to
                  // throwing away the 9s.
                  table.getTouchMj()->SetMJXY(kDrawnSlot, TouchMj::kPickLift);
                  table.getTouchMj()->Tips().CheckNotify(kDrawnSlot);
              }),
    TablePage("exchange", 1,
              [](MahjongScene& table) {
                  LayEarlyTable(table, kSixteen);
                  PlayDataMgr::Instance()->setUserChangeCard(3);
                  table.getChangeThreeCard()->ShowText();
                  // Two separate slots are picked, so raised and resting tiles can be seen side by
                  // side.
                  for (const int slot : {2, 12}) table.getTouchMj()->ChangeCardControl(slot, false);
                  table.getClock()->PlayClock(14);
              }),
    TablePage("players and rules", 1,
              [](MahjongScene& table) {
                  LayEarlyTable(table, kSixteen);
                  TableInfo info;
                  info.serverTitle = L"金牌廳";
                  info.flags = 0x1D;
                  // The rules are stored in the shared data first; the view's setTableInfo takes
                  // no argument and depends on what is there.
                  PlayDataMgr::Instance()->setTableInfo(info);
                  PlayDataMgr::Instance()->setUserChangeCard(3);
                  table.getTableInfoView()->setTableInfo();
                  table.getTableInfoView()->switchTableInfo();
                  table.getGameItem()->PlayerInfoSmallMark(2, "Img/Play/gameItem/Zuang.png");
                  table.getGameItem()->PlayerInfoShow();
                  table.getGameItem()->getTouchRoleMask()->SetVisible(true);
              }),
    TablePage("emotes", 1,
              [](MahjongScene& table) {
                  table.ToggleEmotePanel();
                  // The array gives each view its own emote, 21 for view 0 and 2 for view 3, and
                  // needs at least kSeats entries.
                  for (int view = 0; view < kSeats; ++view) table.getEmoteLayer()->ShowEmote(view, std::array{21, 4, 13, 2}[view]);
                  table.getGameItem()->getBtnCancelAutoPlay()->SetVisible(true);
              }),
    TablePage("calls", 0.5f,
              [](MahjongScene& table) {
                  LayEarlyTable(table, kSixteen);
                  table.getPlayEffect()->showMaskBG(true);
                  int view = 0;
                  // The list has one effect for each of the four seats; view++ moves on after
                  // each, so view 0 gets the self-draw and view 3 the shot.
                  for (const int effect : {EFFECT_SELF_DRAW, EFFECT_WIN, EFFECT_PON, EFFECT_SHOT})
                      table.getPlayEffect()->Play(view++, effect);
              }),
    TablePage("spare effects", 0.5f,
              [](MahjongScene& table) {
                  table.getWindRound()->SetVisible(true);
                  table.getWindRound()->show(0, 1);
                  // The effects from here on are made and added by the page itself, while the wind
                  // round above belongs to the scene.
                  auto* weather = Show(table, Make<WindAndRain>(), {});
                  weather->PlayAndPause(0, WindAndRain::Wind, false);
                  weather->PlayAndPause(2, WindAndRain::Rain, false);
                  Show(table, Make<UpHuEffect>(), {})->PlayeHuEffect(0, {200, 150});
                  Show(table, Make<DownHuEffect>(), {})->PlayeHuEffect(0, {930, 150});
                  auto* calls = Show(table, Make<LumoMJ::Effect>(), {});
                  calls->Play(1, EFFECT_READY);

                  auto* bar = Show(table, ColourLayer::Create({255, 217, 102}, {40, 20}), {100, 480});
                  // Grows the bar from 40 to 200 units in width. The small square below is aligned
                  // to the bar while it grows, over 0.5 seconds against 0.4, so its target moves
                  // during most of the action.
                  bar->RunAction(ResizeBy::Create(0.4f, {160, 0}));
                  Show(table, ColourLayer::Create({240, 96, 112}, {20, 20}), {})->RunAction(AlignBy::Create(0.5f, bar));
              }),
    TablePage("result of a hand", 1,
              [](MahjongScene& table) {
                  LayLateTable(table);
                  gp->diceMultiplier = gp->cycleCounter = 2;
                  ResultLayer& result = *table.getResultLayer();
                  result.SetVisible(true);
                  // Names and values are paired by position, so both lists need the same length,
                  // here seven; the values add up to 20.
                  result.SetHuList({"莊家連二拉二", "門清自摸", "紅中", "花牌", "混一色", "三暗刻", "金牌"}, {5, 3, 1, 2, 4, 2, 3});
                  // The winner's gain equals the shooter's loss, and the other two seats have zero
                  // and a value-initialised state.
                  const std::pair<int, Result_State> outcomes[] = {{124000, RESULT_WINNER}, {0, {}}, {-124000, RESULT_SHOOTER}, {0, {}}};
                  for (int seat = 0; seat < kSeats; ++seat) result.SetResultPlayer(seat, outcomes[seat].first, outcomes[seat].second);
                  result.PlayerResultShowMJ();
                  result.ShowOkButton();
              }),
    TablePage("final result", 2.5f,
              [](MahjongScene& table) {
                  // Set before ShowExp, which takes no argument.
                  gp->experience = 12;
                  FinalResultLayer& result = *table.getFinalResultLayer();
                  // Both the large and the small amounts add up to zero: 124000 - 120000 - 4000
                  // and 30 - 28 - 2.
                  result.InitOrderData({{0, 124000, 30, 2, 0}, {1, 0, 0, 0, 1}, {2, -120000, -28, 0, 2}, {3, -4000, -2, 0, 3}});
                  result.SetVisible(true);
                  result.ShowExp();
                  result.FinalResultHandler();
                  // The states of seats 2 and 3 are set last, after the handler has run, so the
                  // handler cannot replace them during its call.
                  result.SetPlayerState(2, Res::FINAL_BANKRUPT);
                  result.SetPlayerState(3, Res::FINAL_LOST_LINK);
              }),
};

}
