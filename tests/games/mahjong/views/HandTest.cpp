/*
 * Plays the player's own hand, the claim menu and the exchange of tiles by touch, mouse and clock,
 * with no game server behind them. A test lays tiles, opens a turn or an offer and then steps the
 * app, since moves of tiles and time-outs happen only in frames. What the views would send is
 * collected as short texts, and TakeSent hands them over and empties the list, so each check
 * covers only what happened since the last one. Tests change the shared gp and Own() directly
 * where the server's answer would do so.
 */
#include "games/mahjong/stage/table/TableTouches.h"
#include "games/mahjong/views/ViewsAlone.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/tiles/SeaCard.h"

namespace {

using namespace LumoMJ;
using namespace std::chrono_literals;
using engine::Events;
using engine::Vec2;
using testing::ElementsAre;
namespace Claim = Mj::Claim;

// In the expected texts, the number is the command and the tile follows: 103 is a discard, 104 a
// discard that declares a ready hand, 105 a pung, 107 an own kong, 108 a chow, 110 a win and 111 a
// pass.
class MahjongHand : public ViewsAlone {
protected:
    // Sixteen tiles without a pair or a run. In slots, 0 to 4 are characters, 5 to 9 dots, 10 to
    // 13 bamboos, and 14 and 15 winds; the drawn tile has a slot of its own.
    static constexpr char kUnready[] = "13579m 13579p 1357s 12z";
    // Against a discarded 4m, this hand has three chows, with 23, 35 and 56, and a pair for a
    // pung. Against 8m it has only the chow with 67.
    static constexpr char kRuns[] = "2344567m 11p 456s 1155z";

    // The chow options are worked out from the hand and the discard, so both must be set first,
    // and all of it before the menu opens.
    void Offer(Mj::ClaimFlags flags, std::string_view discard) {
        table.LayHand(0, kRuns);
        gp->currentTile = TileOf(discard);
        Own().chowOptions = YesNoEAT(Own().hand, gp->currentTile);
        menu.MenuSetup(flags, false, false);
    }

    // Runs a few frames first, so that a tile on its way up or down has arrived. Any tile away
    // from its resting place counts, and empty slots are skipped.
    std::vector<int> RaisedSlots() {
        app.Run(100ms);
        std::vector<int> slots;
        for (int slot = 0; slot < TouchMj::kSlots; ++slot) {
            if (hand.SpriteAt(slot) && hand.SpriteAt(slot)->Position() != PlaceOf(slot)) slots.push_back(slot);
        }
        return slots;
    }
};

TEST_F(MahjongHand, EveryTileIsRaisedByOneTapAndGoesByTheSecond) {
    for (int slot = 0; slot < TouchMj::kSlots; ++slot) {
        BeginTurn(kUnready, "7z");
        // The sprite's current position is asked for before each tap, because the first tap has
        // moved it.
        app.Tap(hand.SpriteAt(slot)->Position());
        EXPECT_THAT(RaisedSlots(), ElementsAre(slot));
        EXPECT_EQ(TakeSent(), Sent{});
        app.Tap(hand.SpriteAt(slot)->Position());
        app.Tap(PlaceOf(slot));  // a third tap must do nothing
        // The tile can still be read from the hand here, since sending a discard doesn't remove it
        // from the data.
        EXPECT_EQ(TakeSent(), Sent{"103 " + Own().hand[slot].Text()});
    }
}

TEST_F(MahjongHand, ADragDiscardsOnlyWhatLeavesTheHand) {
    // Tiles lie 62 apart, so a sideways move of 124 goes from slot 2 to slot 4 and picks up 9m
    // instead of 5m. Only the place of release decides: 90 up and back to 20 leaves the tile
    // raised, while a release at 90 or 100 discards it.
    const struct {
        std::vector<Vec2> path;  // as offsets from the third tile
        Sent sent;
        std::vector<int> raised;
    } kDrags[] = {
        {{{0, 30}, {10, 90}}, {"103 5萬"}, {}},
        {{{0, 40}}, {}, {2}},
        {{{0, 90}, {0, 20}}, {}, {2}},
        {{{62, 0}, {124, 3}}, {}, {4}},
        {{{62, 0}, {124, 3}, {124, 100}}, {"103 9萬"}, {}},
    };
    for (const auto& drag : kDrags) {
        BeginTurn(kUnready, "7z");
        app.Press(PlaceOf(2));
        for (const Vec2 step : drag.path) app.Move(PlaceOf(2) + step);
        app.Release(PlaceOf(2) + drag.path.back());
        EXPECT_EQ(TakeSent(), drag.sent);
        // Raised tiles are compared only if nothing was sent, because a discarded tile is in
        // flight and would count as out of place.
        if (drag.sent.empty()) EXPECT_EQ(RaisedSlots(), drag.raised);
    }
}

TEST_F(MahjongHand, ADiscardFliesToItsPlaceAndTheGapCloses) {
    BeginTurn(kUnready, "2p");
    app.Drag(PlaceOf(1), PlaceOf(1) + Vec2{0, 120});
    table.LaySea(0, "3m");  // the server's answer comes while the tile still flies
    // Stands for the server's answer: the tile leaves the data, and the two calls below then bring
    // the views into line with it.
    Own().hand[1] = {};
    PlayerShowMjCard(table, Own(), 1);
    PlayerSelfShowMJCardAction(table, Own());
    app.Run(1.2s);

    // The drawn 2p has moved into its sorted place between 1p and 3p, so sixteen tiles remain and
    // the slot for the draw is empty.
    EXPECT_TRUE(std::ranges::equal(Filled(Own().hand), table.Tiles("1579m 123579p 1357s 12z")));
    EXPECT_THAT(RaisedSlots(), ElementsAre());
    EXPECT_EQ(hand.SpriteAt(kDrawnSlot), nullptr);
    EXPECT_TRUE(gp->seaDone);
    EXPECT_TRUE(table.getSeaCard()->GetMJSprite(0, 0)->IsVisible());
    // The discard was both dragged by the player and reported by the server. A second tile here
    // would mean that it had been laid down twice.
    EXPECT_FALSE(table.getSeaCard()->GetMJSprite(0, 1)->IsVisible());
    EXPECT_FALSE(table.Discard(0).frame->IsVisible());
}

// The limit lies between 7.9 and 8.1 seconds. The first time-out gives away the drawn tile and
// leaves the player in charge; the second one in a row hands over to automatic play.
TEST_F(MahjongHand, ATimeoutDiscardsATileAndASecondOneStartsAutomaticPlay) {
    int handedOver = 0;
    const auto listening = Events::Listen(PlayEvent::kAutoPlay, [&] { ++handedOver; });
    BeginTurn(kUnready, "7z");
    app.Run(7.9s);
    EXPECT_EQ(TakeSent(), Sent{});
    app.Run(0.2s);
    EXPECT_EQ(TakeSent(), Sent{"103 中"});
    EXPECT_EQ(handedOver, 0);

    BeginTurn(kUnready, "2z");
    // Both the drawn tile and the one in slot 15 are 2z, so the clock has to go back to slot 14
    // and discards 1z.
    hand.PonLock(TileOf("2z"));  // neither the player nor a timeout may discard tiles of this kind
    hand.SetMjHyaline();
    app.Tap(PlaceOf(kDrawnSlot));
    app.Tap(PlaceOf(kDrawnSlot));
    app.Run(8.1s);
    EXPECT_EQ(TakeSent(), Sent{"103 東"});
    EXPECT_EQ(handedOver, 1);
}

TEST_F(MahjongHand, ThePlayersClockFollowsTheServersOnAPhoneThatHangs) {
    const struct {
        const char* what;
        float frame, stands, away;  // seconds: length of each frame, least length of the first one, time in another app
    } kPhones[] = {
        {"slow", 0.2f, 0, 0},
        {"hanging for each second", 1, 0, 0},
        {"hanging as the player's turn comes", 0.1f, 2, 0},
        {"in another app for a while", 0.1f, 0, 300},
    };
    for (const auto& phone : kPhones) {
        // The turn is posted to the loop, so it begins inside the next step. A long first step
        // thus stands for a phone that hangs just as the turn comes.
        engine::Loop::Post([&] { BeginTurn(kUnready, "7z"); });
        app.Step(std::max(phone.frame, phone.stands));
        float passed = 0;
        if (phone.away > 0) {
            engine::Loop::StopFrames();
            app.Step(phone.away);
            engine::Loop::StartFrames();
        }
        // Counts only the frames after the first step and after the return, not the 300 seconds
        // away. The player must therefore have the full time left in each case.
        for (Sent sent; (sent = TakeSent()).empty(); passed += phone.frame) app.Step(phone.frame);
        EXPECT_NEAR(passed, gp->turnSeconds + 2, 0.2f) << phone.what;
    }
}

TEST_F(MahjongHand, EachClaimIsAnsweredOnce) {
    const struct {
        const char* discard;
        std::vector<const char*> clicks;
        Sent sent;
    } kClaims[] = {
        {"8m", {"Btn_EAT"}, {"108 8萬 type 1"}},
        {"4m", {"Btn_EAT", "EatChoice1"}, {"108 4萬 type 2"}},
        {"4m", {"Btn_EAT", "Btn_PASS"}, {"111"}},
        {"4m", {"Btn_EAT"}, {"108 4萬 type 1"}},  // chosen by the timeout
        {"4m", {"Btn_PON"}, {"105"}},
        {"4m", {"Btn_GON", "Btn_HU"}, {"110"}},  // the kong isn't offered
        {"4m", {}, {"111"}},
    };
    for (const auto& claim : kClaims) {
        Offer(Claim::Chow | Claim::Pon | Claim::Win, claim.discard);
        for (const char* button : claim.clicks) Click(button);
        // Runs past the time limit in each case. An unanswered offer gets its answer from the
        // clock, and an answered one must not get a second.
        app.Run(9s);
        EXPECT_EQ(TakeSent(), claim.sent);
        EXPECT_FALSE(table.Need("Btn_PASS")->IsWholeChainVisible());
        EXPECT_EQ(hand.SpriteAt(15)->Opacity(), kOpaque);
    }
}

TEST_F(MahjongHand, AChowIsChosenOnTheHand) {
    Offer(Claim::Chow, "4m");
    Click("Btn_EAT");
    app.Run(450ms);
    // Moves the mouse without pressing it, to see which tiles a choice on the panel would use.
    const auto hover = [this](Vec2 place) {
        engine::Input::InjectMouse({.location = place, .wheel = {}});
        app.Step();
        return RaisedSlots();
    };
    EXPECT_THAT(hover(table.Need("EatChoice2")->ToWorld().Apply(Vec2{100, 48})), ElementsAre(4, 5));
    EXPECT_THAT(hover({568, 500}), ElementsAre());
    // No chow of 4m uses a dot, so this tap must raise nothing. The 2m fits only the chow with 23
    // and so raises slots 0 and 1.
    app.Tap(PlaceOf("1p"));
    EXPECT_THAT(RaisedSlots(), ElementsAre());
    app.Tap(PlaceOf("2m"));
    EXPECT_THAT(RaisedSlots(), ElementsAre(0, 1));
    // In the first pass, the system takes the touch over and the choice must be lowered again.
    // Otherwise the tap in the second pass would count as the confirmation and send the chow.
    for (const bool isTakenOver : {true, false}) {
        app.Tap(PlaceOf("6m"));
        EXPECT_THAT(RaisedSlots(), ElementsAre(4, 5));
        if (isTakenOver) app.SwipeHome(PlaceOf("6m"));
        EXPECT_EQ(TakeSent(), Sent{});
    }
    app.Tap(PlaceOf("6m"));
    EXPECT_EQ(TakeSent(), Sent{"108 4萬 type 4"});
    app.Tap(*table.Need("Btn_PASS"));
    EXPECT_EQ(TakeSent(), Sent{});
}

// The hand offers three kongs: 2p in slots 1 to 4, 4s in slots 5 to 8, and 7z with the drawn tile.
TEST_F(MahjongHand, AKongIsChosenOnPanelOrHandOrByTheClock) {
    const auto offer = [this] {
        BeginTurn("1m 2222p 4444s 1235777z", "7z");
        menu.MenuSetup(Claim::OwnKong, false, false);
        Click("Btn_GON");
    };
    offer();
    Click("GonChoice2");
    EXPECT_EQ(TakeSent(), Sent{"107 中"});

    offer();
    // The second tap is on another kind, so it changes the choice instead of confirming it. After
    // the interrupted touch, slot 1 has to be tapped anew, and slot 3 then confirms, as any tile
    // of the same four will do.
    for (const int slot : {5, 1}) app.Tap(PlaceOf(slot));
    app.SwipeHome(PlaceOf(3));
    app.Tap(PlaceOf(1));
    EXPECT_EQ(TakeSent(), Sent{});
    app.Tap(PlaceOf(3));
    EXPECT_EQ(TakeSent(), Sent{"107 2筒"});
    app.Tap(*table.Need("Btn_PASS"));
    EXPECT_EQ(TakeSent(), Sent{});

    offer();
    // Raising the dots isn't a decision: when the time runs out, the clock takes its own first
    // choice.
    app.Tap(PlaceOf(1));
    app.Run(9s);
    EXPECT_EQ(TakeSent(), Sent{"107 4條"});  // bamboos come before dots
}

TEST_F(MahjongHand, TheMenuChoosesForAPlayerWhoIsReadyOrOnAutomaticPlay) {
    // A ready player's own kong is made at once and a kong from a discard is passed, but a win is
    // left to the player. Automatic play takes a win and passes a pung.
    const struct {
        Mj::ClaimFlags flags;
        bool declared, away;
        Sent sent;
    } kOffers[] = {
        {Claim::Kong | Claim::Pon, false, false, {}},  // waits for the player; mustn't affect the next offer
        {Claim::OwnKong, true, false, {"107 2筒"}},      {Claim::Kong, true, false, {"111"}}, {Claim::Win | Claim::Kong, true, false, {}},
        {Claim::Win | Claim::Pon, false, true, {"110"}}, {Claim::Pon, false, true, {"111"}},
    };
    table.LayHand(0, "123456789m 2222p 123s");
    for (const auto& offer : kOffers) {
        gp->autoPlay = offer.away;
        menu.MenuSetup(offer.flags, offer.declared, false);
        EXPECT_EQ(TakeSent(), offer.sent);
        // The menu must stay open exactly when it has sent nothing, since only then does the
        // player still have to choose.
        EXPECT_EQ(menu.MenuIsActive(), offer.sent.empty());
    }
}

TEST_F(MahjongHand, AReadyHandShowsItsWaitsAndIsDeclaredByTheDiscard) {
    // Without 9s, the hand waits for 1m, 4m and 7m. All four 1m are on the table, one 4m is in the
    // hand and one 7m is on the table, which leaves 0 + 3 + 3 = 6 tiles.
    table.LaySea(2, "1111m 7m");
    gp->cntGet = 20;
    BeginTurn("23456m 123456789p 55z", "9s");
    table.RefreshTinCard();
    hand.ShowCornerMarks();
    for (int slot = 0; slot < TouchMj::kSlots; ++slot) EXPECT_EQ(HasCornerMark(hand.SpriteAt(slot)), slot == kDrawnSlot) << slot;
    EXPECT_EQ(TextOf(*hand.SpriteAt(kDrawnSlot), "huNum"), "6");

    menu.MenuSetup(Claim::Ready, false, false);
    app.Tap(PlaceOf(0));
    Click("Btn_TIN");
    for (int taps = 0; taps < 2; ++taps) app.Tap(PlaceOf(0));  // ignored: without this tile, the hand would not be ready
    EXPECT_EQ(TakeSent(), Sent{});
    app.Tap(PlaceOf(kDrawnSlot));
    MjNotify& tips = *table.getMjNotify();
    ASSERT_TRUE(tips.isReadyToTin());
    std::vector<std::string> left;
    for (int index = 0; tips.GetEntry(index); ++index) left.push_back(TextOf(*tips.GetEntry(index), "cardNum"));
    EXPECT_THAT(left, ElementsAre("0", "3", "3"));
    EXPECT_EQ(TextOf(*tips.GetEntry(1), "fanNum"), "4");  // 莊家 and 門清自摸
    // No 1m is left to draw, so its entry is tinted, unlike a plain white one.
    EXPECT_NE(tips.GetEntry(0)->Need("cardBg")->Colour(), engine::kWhite);

    app.Tap(PlaceOf(kDrawnSlot));
    EXPECT_EQ(TakeSent(), Sent{"104 9條"});
    EXPECT_FALSE(tips.isReadyToTin());
}

TEST_F(MahjongHand, ADeclarationGoesWithItsDiscardAndEndsWithItsOffer) {
    table.AddChild(TableTouches::Create(&table));
    const auto tapDrawn = [this] { app.Tap(PlaceOf(kDrawnSlot)); };
    const auto dragDrawn = [this] { app.Drag(PlaceOf(kDrawnSlot), PlaceOf(kDrawnSlot) + Vec2{0, 120}); };
    const auto rightClick = [this] {
        engine::Input::InjectMouse({.kind = engine::MouseEvent::Down, .button = 1, .wheel = {}});
        app.Step();
    };
    // Automatic play is on only during this call, so the following turn belongs to the player
    // again. It declines the declaration first and then makes a plain discard.
    const auto playByItself = [this] {
        gp->autoPlay = true;
        menu.MenuOutput(MENU_PASS);
        gp->autoPlay = false;
    };
    // Whatever discards during the declaration sends 104 in place of 103. A pass sends 111 and
    // leaves the discard to the player, and a discard made by the server sends nothing.
    const struct {
        const char* what;
        std::function<void()> end;
        bool raises;  // true if the drawn tile is raised first
        Sent sent;
    } kEnds[] = {
        {"a second tap", tapDrawn, true, {"104 9條"}},
        {"a drag", dragDrawn, false, {"104 9條"}},
        {"the clock", [this] { app.Run(9s); }, false, {"104 9條"}},
        {"the clock, with a raised tile", [this] { app.Run(9s); }, true, {"104 9條"}},
        {"the pass button", [this] { Click("Btn_PASS"); }, true, {"111"}},
        {"a right click", rightClick, true, {"111"}},
        {"automatic play", playByItself, true, {"111", "103 9條"}},
        {"the server's discard for the player", [this] { menu.MenuClose(true); }, false, {}},
    };
    for (const auto& offer : kEnds) {
        SCOPED_TRACE(offer.what);
        BeginTurn("23456m 123456789p 55z", "9s");
        menu.MenuSetup(Claim::Ready, false, false);
        // The tap raises a tile without which the hand would not be ready. The ready button must lower it again.
        app.Tap(PlaceOf(0));
        Click("Btn_TIN");
        if (offer.raises) tapDrawn();
        offer.end();
        EXPECT_EQ(TakeSent(), offer.sent);
        tapDrawn();  // if it is still the player's turn, this raises the tile again
        // If a pass had left the tile raised, the tap above would have been its second one and
        // would have discarded it.
        EXPECT_EQ(TakeSent(), Sent{});

        // A new turn with a hand that is not ready must give a plain 103, which shows that nothing
        // of the declaration is left over.
        BeginTurn(kUnready, "7z");
        for (int taps = 0; taps < 2; ++taps) tapDrawn();
        EXPECT_EQ(TakeSent(), Sent{"103 中"});
    }
}

TEST_F(MahjongHand, TheExchangeGivesTheLatestPicks) {
    std::string given;
    const auto listening = Events::Listen(PlayEvent::kChangeCardEnd, [&](const Mj::MjChangeCardData& data) {
        given = std::to_string(data.count) + ":";
        for (const Tile tile : data.tiles) given += tile.Text();
    });
    // At most three tiles can be picked, so a fourth pick drops the first: 1m, 1p, 1s and 2z give
    // the last three. A second tap on a tile takes it back, so 0, 5, 0 leaves only 1p.
    const struct {
        std::vector<int> taps;
        const char *button, *given;
    } kExchanges[] = {
        {{0, 5, 10, 15}, "ChangeCardChoice", "3:1筒1條南"},
        {{0, 5, 0}, "ChangeCardChoice", "1:1筒"},
        {{0, 5}, "ChangeCardNoChoice", "0:"},
        {{3}, nullptr, "1:7萬"},
        {{3, 3}, "ChangeCardChoice", "0:"},  // the button is disabled, so the time runs out
    };
    PlayDataMgr::Instance()->setUserChangeCard(3);
    for (const auto& exchange : kExchanges) {
        given.clear();
        table.LayHand(0, kUnready);
        hand.StartBloodyChangeThreeCard();
        hand.OpenTouch(true, false);
        table.getChangeThreeCard()->ShowText();
        table.getAlarmControl()->SetAlarm(15, AlarmControl::Exchange, 1, 0);
        for (const int slot : exchange.taps) app.Tap(PlaceOf(slot));
        if (exchange.button) Click(exchange.button);
        app.RunUntil([&] { return !given.empty(); });
        EXPECT_EQ(given, exchange.given);
        // The slot for the drawn tile is empty from the start, and each tile given away empties
        // one more. The first character of the text is the count, so three tiles make four empty
        // slots.
        EXPECT_EQ(std::ranges::count(Own().hand, Tile{}), 1 + given[0] - '0');
    }
}

TEST_F(MahjongHand, TheThirteenTileHandHasItsOwnPlacesExchangeAndCodes) {
    // The hand for sixteen tiles has to go first, or two hands would lie on the same table.
    hand.RemoveFromParent();
    MJInit(MJKIND_13);
    table.setGameType(1);
    TouchMj& small = *engine::Make<TouchMj>(&table);
    table.AddChild(&small);
    small.InitTouchModeMenu(&menu);
    small.InitData(&table, table.getAlarmControl());
    // The tiles begin at slot 3: characters in 3 and 4, dots in 5 to 7, and bamboos from 8 on.
    table.LayHand(0, "12m 345p 12345678s", "9s");
    EXPECT_EQ(small.SlotAt(small.SpriteAt(3)->Position()), 3);

    const auto picks = [&](int slot) {
        small.ChangeCardControl(slot, false);
        std::vector<int> slots;
        for (const BloodyCTC& pick : small.Exchange().Selection()) slots.push_back(pick.slot);
        return slots;
    };
    EXPECT_THAT(picks(3), ElementsAre());  // only two of that suit
    // A suit with exactly three tiles is picked as a whole. Among the eight bamboos, only the
    // tapped one is picked, and it replaces the dots.
    EXPECT_THAT(picks(6), ElementsAre(5, 6, 7));
    EXPECT_THAT(picks(9), ElementsAre(9));
    ChangeThreeCard& layer = *engine::Make<ChangeThreeCard>(GameID, &small);
    Tile given;
    const auto listening = Events::Listen(PlayEvent::kBloodChange, [&](const PlayEvent::BloodChange& change) { given = change.tiles[0]; });
    layer.ShowText();
    layer.SendSelectMjCard();
    EXPECT_EQ(given, TileOf("2s"));

    // The clock must prefer the suit that the player gives up, so it discards 3p, the first of the
    // dots, and not the drawn 9s. This kind of game sends a discard as 21.
    Own().lackSuit = Mj::Dots;
    table.getAlarmControl()->SetIsGetMj(true);
    small.TimeOutFun();
    EXPECT_EQ(TakeSent(), Sent{"21 3筒"});
}

}
