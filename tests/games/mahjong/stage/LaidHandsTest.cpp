/*
 * Plays rounds with preset tiles through touches and buttons, and checks claims, exchanges,
 * automatic play, results and the order of commands. A test lays its hands before it sits down,
 * because the deal takes them from there. It then waits for an offer or a turn, acts, and compares
 * the client's player data, the nodes on the screen or the texts of the result. The tile strings
 * decide who draws what, so changing one tile can shift the draws that follow.
 */
#include "core/text/Format.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/TextWidget.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "tests/games/mahjong/stage/AtTable.h"
#include "ui/layout/DisplayFix.h"

// `AtTable` already compares the tiles on the screen with the dealer's. These tests check the rest.
namespace {

using namespace LumoMJ;
using namespace test;

// 16 tiles with four sets, the pair 55z and an open 23s, which 1s or 4s completes.
const std::string kWaitsFor14s = "123m 456m 789m 123p 55z 23s";

/// Returns the settings for a game of a whole wind round at the gold table. `rules` has further settings.
std::string GoldTable(const std::string& rules) {
    // The rules land inside the server's entry, right after a member, so they must start with a
    // comma. Text appended to the returned string belongs to the room instead.
    return R"("botArrival": 300, "servers!": [{"serverTitle": "金牌廳", "serverType": 2, "coinLimit": 1000, "dei": 1000, "tai": 100, "rounds": 1,
        "time": [8], "isJoinable": true)" +
           rules + "}]";
}

// Looks at the client's data, not the screen. A kong added to a pung doesn't change the count, so
// it can't be awaited this way.
void UntilMelds(AtTable& ana, std::size_t count) {
    ana.Until("the meld", [=] { return Filled(OwnPlayer().melds).size() == count; });
}

TEST(MahjongLaidByTouch, ChowsAreChosenOnPanelAndHandAndAClaimedKindIsRefused) {
    AtTable ana;
    // The opponents discard what they draw, in the order right, across, left. So 5m, 5p and 5s all
    // come from the left, the only neighbour from whom a chow may be taken.
    ana.Begin("banker: left; me: 3467m 3467p 555s 1234z 9s; draws: 5m 7z 7z 5p 6z 6z 5s");
    ana.UntilOffered(MENU_EAT);
    ana.Picture("claim buttons");
    ana.Press(MENU_EAT);
    ana.Picture("three chows");
    // With 3467m the discarded 5m makes 345, 456 or 567. Index 2 is the last of them.
    ASSERT_TRUE(ana.TapButton(ana.Table()->Find("EatNode"), ChoicePanel::Chow, 2));
    ana.Throw("1z");
    EXPECT_EQ(ana.OwnMelds(), "(5萬6萬7萬)");

    ana.Choose(MENU_EAT);
    // Among the chows with 5p, only 345 uses the 3p, so tapping that tile is enough to name the
    // chow.
    for (int taps = 0; taps < 2; ++taps) ana.TapSlot(ana.SlotOf("3p"));
    ana.Throw("2z");
    EXPECT_EQ(ana.OwnMelds(), "(5萬6萬7萬)(3筒4筒5筒)");

    // The pung takes two of the three 5s. The one left in the hand is of the claimed kind, so
    // neither the throw nor the drag may discard it, and the turn must stay open until 9s goes.
    ana.Choose(MENU_PON);
    ana.Throw("5s");
    ana.DragOut(ana.SlotOf("5s"));
    ana.Pass(1s);
    ana.Picture("the claimed kind");
    EXPECT_TRUE(ana.MayDiscard());
    ana.DragOut(ana.SlotOf("9s"));
    ana.Until("the player's discard", [] { return OwnPlayer().seaCount == 3; });
    EXPECT_EQ(TilesText(Filled(OwnPlayer().sea)), "東南9條");
}

TEST(MahjongLaidByTouch, AllThreeKongsEachTurnAGoldCard) {
    AtTable ana("MJ_Gold", GoldTable(R"(, "enableGoldCard": true)"));
    ana.Begin("banker: me; gold: 1m 2m 3m 4m 5m; me: 9999p 111z 333s 66m 234z 8s; draws: 1z 3s 6m 5z 5z 5z 6m; tail: 7z 7z 7z 6z");
    // The first draw, 1z, completes a second set of four beside 9999p. Both kongs are offered
    // together, and index 1 is the one of 1z.
    ana.Choose(MENU_GON);
    ana.Picture("two kongs");
    ASSERT_TRUE(ana.TapButton(ana.Table()->Find("GonNode"), ChoicePanel::Kong, 1));
    UntilMelds(ana, 1);
    EXPECT_EQ(ana.OwnMelds(), "(東東東東)");
    ana.UntilOffered(MENU_GON);  // the other kong, which the player doesn't make
    ana.Throw("2z");

    ana.Choose(MENU_GON);  // a kong with the discard
    UntilMelds(ana, 2);
    ana.UntilOffered(MENU_GON);
    // Breaks up the four 9p, so the next offer of a kong can only come from the 6m that is added
    // to the pung.
    ana.Throw("9p");
    ana.Choose(MENU_PON);
    ana.Throw("3z");
    ana.Choose(MENU_GON);  // a kong that is added to the pung
    ana.Until("the third kong", [] { return OwnPlayer().melds[2].IsKong(); });
    ana.UntilTurn();
    EXPECT_EQ(ana.OwnMelds(), "(東東東東)(3條3條3條3條)(6萬6萬6萬6萬)");
    // Two cards are open from the start and each of the three kongs turns one more: 2 + 3 = 5.
    EXPECT_EQ(TilesText(ana.Table()->getGameItem()->GoldCards()), "1萬2萬3萬4萬5萬");
    ana.Pass(2s);
    ana.Picture("three kongs");
}

TEST(MahjongLaidByTouch, AnOpponentRobsTheLocalPlayersAddedKong) {
    AtTable ana;
    // The opponent on the right robs the kong. Their hand becomes ready only after the player's pung.
    ana.Lay(
        "dice: 123; idle: across left; banker: left; me: 11s 147m 258p 369p 12367z; right: 123m 456m 789m 123p 5z 23s 4z;"
        "draws: 1s 5z 8s 8s 1s");
    ana.Sit();
    // Ana claims the 1s from the left. The player on the right then draws 5z, which pairs their
    // single 5z, and discards 4z. Now they wait for 1s or 4s, and ana's next draw is the fourth
    // 1s.
    ana.Choose(MENU_PON);
    ana.Throw("1z");
    ana.Choose(MENU_GON);
    ana.UntilResult();
    ana.Picture("robbed kong");
    EXPECT_TRUE(ana.ResultSays("搶槓"));
    EXPECT_LT(OwnPlayer().tableMoneyChange, 0);
}

TEST(MahjongLaidByTouch, AReadyHandShowsItsWaitsAndPlaysItselfThroughTwoFlowers) {
    AtTable ana;
    ana.Begin("banker: me; me: " + kWaitsFor14s + "; draws: 9p 7z 7z 7z 1f 6z 6z 6z 4s; tail: 2f 9s");
    ana.UntilOffered(MENU_TIN);
    const TouchMj& hand = *ana.Table()->getTouchMj();
    // Only the drawn 9p may carry the mark, since the other 16 tiles are the waiting hand.
    for (int slot = 0; slot <= kDrawnSlot; ++slot) EXPECT_EQ(HasCornerMark(hand.SpriteAt(slot)), slot == kDrawnSlot) << slot;
    ana.Press(MENU_TIN);
    // The first tap selects the tile and brings up the tips, here for 1s and 4s. The second tap on
    // the same slot discards it.
    ana.TapSlot(kDrawnSlot);
    ana.Pass(600ms);
    ana.Picture("tips");
    const MjNotify& tips = *ana.Table()->getMjNotify();
    EXPECT_TRUE(tips.isReadyToTin());
    EXPECT_EQ(tips.getShowCardNum(), 2);
    ana.TapSlot(kDrawnSlot);

    // Ana draws 1f, gets 2f from the tail for it, and then 9s. That tile doesn't win, so the
    // declared hand discards it by itself, and the next draw, 4s, completes the hand.
    ana.UntilOffered(MENU_HU);
    ana.Picture("declared");
    EXPECT_EQ(Filled(OwnPlayer().flowers).size(), 2u);
    EXPECT_EQ(TilesText(Filled(OwnPlayer().sea)), "9筒9條");
    ana.Press(MENU_HU);
    ana.UntilResult();
    EXPECT_TRUE(ana.ResultSays("自摸"));
}

TEST(MahjongLaidByTouch, PlayerWhoDoesNotDeclareAReadyHandIsPromisedNoTaiForIt) {
    AtTable ana;
    ana.Begin("banker: me; me: " + kWaitsFor14s + "; draws: 9p");
    // The discard leaves the same waiting hand as MENU_TIN would, but without the declaration.
    ana.Throw("9p");
    ana.UntilShown("BtnHuTips");
    ana.Tap("BtnHuTips");
    engine::Node& tip = *ana.Table()->getMjNotify()->GetEntry(0);
    EXPECT_EQ(tip.FindOf<engine::TextWidget>("fanNum")->Text(), "4");  // 莊家 and 門清自摸, but not 天聽, which only a declared hand gets
}

TEST(MahjongLaidByTouch, TheDealerStaysDealerAfterWinsOfAllKinds) {
    AtTable ana("MJ_Gold", GoldTable(""));
    // Ana throws 9p, and the 1s that the right player draws and discards gives her the win. The
    // three equal dice are what TipsDiceFrame announces.
    ana.Lay("dice: 444; idle: right across left; banker: me; me: " + kWaitsFor14s + "; draws: 9p 1s");
    // The four flowers in the hand are replaced by 5678f and those by 1234m, so ana holds all
    // eight and wins without a move.
    ana.Lay("dice: 123; me: 1234f; tail: 5678f 1234m");
    // The right player isn't idle here. They draw 1s after ana's 9p and win, which ends her run as
    // dealer and sets the counter from 2 back to 0.
    ana.Lay("dice: 123; idle: across left; me: 147m 258p 369s 1234567z; right: " + kWaitsFor14s + "; draws: 9p 1s");
    ana.Sit();
    ana.UntilOffered(MENU_TIN);
    EXPECT_TRUE(ana.Find("TipsDiceFrame"));
    ana.Throw("9p");
    ana.Choose(MENU_HU);
    ana.UntilResult();
    ana.Pass(1s);
    ana.Picture("won on a discard");
    // The prize is already in the platform's account but not in the money at the table, so it is
    // subtracted when it is announced.
    EXPECT_EQ(OwnPlayer().money, ana.platform.Money("ana") - (ana.Shows("恭喜獲得") ? 888 : 0));

    ana.PlayUntil("the next deal", [] { return !gp->handEnded; });
    ana.UntilResult();
    EXPECT_TRUE(ana.ResultSays("八仙過海") && ana.ResultSays("連一拉一"));
    EXPECT_TRUE(ana.Shows("恭喜獲得"));  // the room's prize for a win of six tai or more
    ana.Picture("eight flowers");

    ana.UntilTurn();
    EXPECT_EQ(gp->cycleCounter, 2);
    ana.Throw("9p");
    ana.UntilResult();
    ana.PlayUntil("the next deal", [] { return !gp->handEnded; });
    EXPECT_EQ(gp->cycleCounter, 0);
}

TEST(MahjongLaidByTouch, TheExchangeIsChosenDeclinedOrTimedOut) {
    AtTable ana("MJ_Gold", GoldTable(R"(, "enableChangeCard": true)"));
    const std::string rest = "dice: 123; idle: right across left; draws: 1s; ";
    // Swapping 123z for 123p turns this hand into kWaitsFor14s, so the drawn 1s wins only if the
    // chosen tiles really went.
    ana.Lay(rest + "banker: me; me: 123m 456m 789m 55z 23s 123z; exchange: 123p");
    for (int hand = 0; hand < 2; ++hand) ana.Lay(rest + "me: " + kWaitsFor14s);
    ana.Sit();
    const auto awaitExchange = [&] {
        // The hand's node may not exist yet while the table is being built, so it is tested before
        // its exchange is asked for.
        ana.PlayUntil("the exchange", [&] { return ana.Table()->getTouchMj() && ana.Table()->getTouchMj()->Exchange().IsActive(); });
        ana.Pass(600ms);
    };

    awaitExchange();
    EXPECT_TRUE(ana.Shows("胡牌6台以上"));  // announces the room's prize for such a win
    for (const char* tile : {"1z", "2z", "3z"}) ana.TapSlot(ana.SlotOf(tile));
    ana.Pass(400ms);
    ana.Picture("exchange");
    ASSERT_TRUE(ana.TapButton(ana.Table()->getChangeThreeCard(), ChangeThreeCard::Choose));
    ana.Choose(MENU_HU);

    awaitExchange();
    // A tile is selected before declining. Were it exchanged all the same, the ready hand would be
    // broken and the win not offered.
    ana.TapSlot(0);
    ASSERT_TRUE(ana.TapButton(ana.Table()->getChangeThreeCard(), ChangeThreeCard::NoChoice));
    ana.Choose(MENU_HU);

    // Nothing is touched this time, so the exchange has to end when its time runs out. The win
    // that follows is the dealer's third in a row.
    awaitExchange();
    ana.Choose(MENU_HU);
    ana.UntilResult();
    EXPECT_TRUE(ana.ResultSays("連二拉二"));
}

TEST(MahjongLaidByTouch, CommandsThatBelongTogetherMayArriveInAnyOrder) {
    AtTable ana("MJ_Gold", GoldTable(R"(, "enableGoldCard": true)") + R"(, "prize": {"amount": 0})");
    // Holds the given command back until the one after it has been sent. It must be called before
    // the event that sends the command.
    const auto sendBehindTheNext = [&](int command) {
        ana.platform.FaultGame({.kind = practice::GameFault::Behind, .game = "LumoMJ", .command = command});
    };
    const std::string hand = "dice: 123; banker: me; gold: 1m 2m; draws: 1s; me: " + kWaitsFor14s;
    for (int hands = 0; hands < 2; ++hands) ana.Lay(hand);
    sendBehindTheNext(Mj::ServerCode::Replacement);
    ana.Sit();
    ana.UntilOffered(MENU_HU);
    for (int view = 0; view < kSeats; ++view)
        EXPECT_EQ(ana.Table()->Roles().ByView()[view].getSuitId(), GetPlayerByView(view)->roleNumber) << view;

    // Set before the win, so that it meets the next deal. The gold cards must be right there
    // although their neighbours come in another order.
    sendBehindTheNext(Mj::ServerCode::PlayBase);
    ana.Press(MENU_HU);
    ana.PlayUntil("the next deal", [] { return gp->cycleCounter == 1 && !gp->handEnded; });
    ana.UntilOffered(MENU_HU);
    EXPECT_EQ(TilesText(ana.Table()->getGameItem()->GoldCards()), "1萬2萬");

    sendBehindTheNext(Mj::ServerCode::Win);
    ana.platform.EndGames("MJ_Gold");
    ana.Press(MENU_HU);
    ana.UntilResult();
    ana.PlayToFinalResult();
}

TEST(MahjongLaidByTouch, PlayerWhoIsBankruptIsMarkedAndCannotPlayOn) {
    AtTable ana("MJ_Gold", GoldTable(""));
    // Pay takes a difference. From a balance of 100000 this leaves 1100, enough to enter with a
    // coinLimit of 1000, but a loss costs 1000 plus 100 for each tai, so two tai already make
    // 1200.
    ana.platform.Pay("ana", 1100 - 100000);
    ana.Lay("banker: right; dice: 123; right: " + kWaitsFor14s + "; draws: 1s");
    ana.Sit();
    ana.PlayToFinalResult();
    ana.Picture("bankrupt");
    // View 0 is the local player, who alone may be marked.
    for (const tagPLAYER_ori& player : Player) EXPECT_EQ(player.bankrupt, player.view == 0);
    EXPECT_FALSE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Leave));
    EXPECT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN));
}

TEST(MahjongLaidByTouch, TheSeatDrawShowsThePlayersWindInFrontOfThem) {
    AtTable ana;
    ana.Begin("banker: me");
    const auto faces = [&] {
        // The node exists only while the draw is shown. An empty list lets the wait below go on.
        const engine::Node* draw = ana.Table()->Child("PROCESS_REPLACEMENT");
        return draw ? ana.All<engine::Sprite>(draw) : std::vector<engine::Sprite*>();
    };
    ana.Until("the winds", [&] { return faces().size() == 2 * kSeats; });
    ana.Picture("seat draw");
    std::map<std::string, engine::Vec2> places;
    // The map is keyed by picture. The four blank tiles share one name and the four winds have
    // their own, which makes 1 + 4 entries from eight sprites. The positions are copied now
    // because the sprites are gone by the player's turn.
    for (const engine::Sprite* face : faces()) places[face->Frame()->Name()] = face->Position() - PvMobile::DisplayFix::Center();
    ana.UntilTurn();
    EXPECT_EQ(places.size(), 1 + kSeats) << "the draw must show four different winds, all on the same tile";
    // The faces of the winds start at 27, in the order of the seats drawn.
    const engine::Vec2 place = places.at(Velkor::Sprintf(Res::TILE_FACE, 27 + ReplacementPlayerIndex(GameID)));
    EXPECT_TRUE(place.y < 0 && std::abs(place.x) < 100);
}

TEST(MahjongLaidByTouch, AReadyHandAfterAPungIsDeclaredWhenTheTimeRunsOut) {
    AtTable ana;
    ana.Begin("banker: left; me: 55m 123p 456p 789p 11z 23s 9m; draws: 5m");
    ana.Choose(MENU_PON);
    // No tile is chosen afterwards. When the time runs out, 9m has to go and the hand must still
    // count as declared, waiting for 1s or 4s.
    ana.Choose(MENU_TIN);
    ana.Until("the player's discard", [] { return OwnPlayer().seaCount == 1; });
    EXPECT_TRUE(OwnPlayer().declaredReady);
}

TEST(MahjongLaidByTouch, AutomaticPlayKeepsTheKindThatWasJustClaimed) {
    AtTable ana;
    // The pung uses two of the 777z and leaves one, which can't be discarded in this turn. If
    // automatic play tried it, no discard would follow within the three seconds.
    ana.Begin("banker: left; me: 147m 258p 369s 1234z 777z; draws: 7z");
    ana.Choose(MENU_PON);
    ana.UntilTurn();
    ana.Tap("autoPlay");
    ana.Until("the player's discard", [] { return OwnPlayer().seaCount == 1; }, 3s);
}

TEST(MahjongLaidByTouch, AutomaticPlayKeepsAWinningTileUntilTheWinIsOffered) {
    using practice::GameFault;
    // Each case switches to automatic play at another moment around the winning draw. In all of
    // them the 1s must be kept and end in a win by ana's own draw.
    const struct {
        const char* moment;
        bool isDeclared, isDrawShown;
        std::optional<GameFault::Kind> offer = {};  // what happens to the server's offer
        std::chrono::seconds inAnotherApp = 0s;
    } cases[] = {
        {"during the draw", false, false},
        {"during the draw of a declared hand", true, false},
        {"between the draw and the offer", false, true},
        {"before a late offer", false, true, GameFault::Delay},
        {"before a late offer to a declared hand", true, true, GameFault::Delay},
        {"before an offer that is lost, so that the server decides", false, true, GameFault::Lose},
        {"before a minute in another app", false, false, {}, 60s},
    };
    for (const auto& [moment, isDeclared, isDrawShown, offer, inAnotherApp] : cases) {
        SCOPED_TRACE(moment);
        AtTable ana;
        ana.Begin("banker: me; me: " + kWaitsFor14s + "; draws: 9p 7z 7z 7z 1s");
        if (isDeclared) ana.Choose(MENU_TIN);
        ana.Throw("9p");
        // Ana's first turn has to be over before the fault is set, so that it meets the offer for
        // the 1s.
        ana.Until("the opponents' turns", [] { return gp->currentSeat != GetSelfIndex(); });
        if (offer) ana.platform.FaultGame({.kind = *offer, .game = "LumoMJ", .command = Mj::ServerCode::Notify, .value = 2000});
        const auto isDue = [&] {
            // The child PROCESS_GET_MJ exists while the draw is being shown. So the tap comes
            // either during it or after it, as the case demands.
            return ana.Table()->getAlarmControl()->GetIsGetMj() && isDrawShown == !ana.Table()->Child("PROCESS_GET_MJ");
        };
        ASSERT_TRUE(ana.app.RunUntil(isDue, 60s));
        ana.Tap("autoPlay");
        if (inAnotherApp > 0s) ana.Sleep(inAnotherApp);
        ana.UntilResult();
        EXPECT_TRUE(ana.ResultSays("自摸"));
    }
}

TEST(MahjongLaidByTouch, AutomaticPlayDiscardsAWinningTileThatThePlayerHasPassed) {
    AtTable ana;
    ana.Begin("banker: me; me: " + kWaitsFor14s + "; draws: 9p 7z 7z 7z 1s");
    ana.Throw("9p");
    // The offer comes with the drawn 1s. Once it is passed, automatic play must throw that tile,
    // which makes the second discard after 9p.
    ana.Choose(MENU_PASS);
    ana.Tap("autoPlay");
    ana.Until("the player's discard", [] { return OwnPlayer().seaCount == 2; }, 5s);
}

TEST(MahjongLaidByTouch, PlayerWhoPassesWhileChoosingAChowCannotDiscard) {
    AtTable ana;
    ana.Begin("banker: left; me: 3467m 147p 258s 123456z; draws: 5m");
    ana.Choose(MENU_EAT);
    ana.Pass(400ms);
    // The chow was offered on another player's discard, so giving it up doesn't make it ana's turn
    // and the hand must stay locked.
    ana.Press(MENU_PASS);
    EXPECT_FALSE(ana.Table()->getTouchMj()->isTouchEnabled());
}

TEST(MahjongLaidByTouch, ADeclaredHandStaysLockedWhenAutomaticPlayEnds) {
    AtTable ana;
    ana.Begin("banker: me; me: " + kWaitsFor14s + "; draws: 9p 7z 7z 7z 1s");
    ana.Choose(MENU_TIN);
    for (int taps = 0; taps < 2; ++taps) ana.TapSlot(kDrawnSlot);
    ana.Until("the next turn", [] { return OwnPlayer().declaredReady && gp->currentSeat != GetSelfIndex(); });
    ana.Tap("autoPlay");
    ana.Until("the player's draw", [&] { return ana.Table()->getAlarmControl()->GetIsGetMj(); });
    // Comes right after ana's draw, when an undeclared hand would open for a discard. A declared
    // one must not, yet the win has to be offered.
    ana.Tap("noAutoPlay");
    EXPECT_FALSE(ana.Table()->getTouchMj()->isTouchEnabled());
    ana.Choose(MENU_HU);
    ana.UntilResult();
}

}
