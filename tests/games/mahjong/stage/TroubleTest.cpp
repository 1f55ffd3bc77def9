/*
 * Plays hands of mahjong against a practice platform and disturbs them with idle or sleeping
 * players, late commands, kicks and senseless data, then checks that play goes on. A test scripts
 * the deal as text through Begin, or through Lay followed by Sit, then steps the app with Until,
 * Pass or Run until the state in question is reached. Commands reach the table by three routes:
 * from the room, by OnCommand directly, or altered by faults set in the platform beforehand.
 * Checks read the shared globals gp and Player as well as the views, so they hold only after
 * enough frames have run.
 */
#include "app/settings/Database.h"
#include "engine/input/Keys.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/system/Files.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/LookItem.h"
#include "games/mahjong/stage/roles/MotionObject.h"
#include "games/mahjong/stage/table/Events.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/results/ResultLayer.h"
#include "models/StarAgent.h"
#include "models/mail/MailModel.h"
#include "practice/Hub.h"
#include "practice/games/mahjong/MahjongDealer.h"
#include "tests/games/mahjong/stage/AtTable.h"
#include "tests/support/TraceLines.h"
#include "ui/layers/Patience.h"
#include "ui/layers/SystemMessage.h"

// Whatever goes wrong, the game at the table must go on. The last tests are about the players' figures.
namespace {

using namespace LumoMJ;
using namespace test;
using engine::Files, PvMobile::StarAgent;
using Move = MjGamePacket::Move;
namespace Code = Mj::ServerCode;

// Sixteen tiles without a pair, and no two of a suit closer than three ranks. The dealt hand can
// therefore claim no discard, so no offer interrupts a test that only wants turns.
const std::string kHopeless = "me: 147m 258p 369s 1234567z";
// Four runs, a pair of 5z and 23s wait for 1s or 4s. The scripted draw 1s completes the hand in
// the banker's first turn.
const std::string kWinsAtOnce = "me: 123m 456m 789m 123p 55z 23s; draws: 1s";
const std::string kFullRound =
    R"("botArrival": 300, "servers!": [{"serverTitle": "金牌廳", "coinLimit": 1000, "dei": 1000, "tai": 10, "rounds": 1,
    "time": [8], "isJoinable": true}])";

TEST(MahjongTrouble, AutomaticPlayTakesOverForAnIdlePlayerUntilTheyTap) {
    AtTable ana;
    ana.Begin("banker: me; " + kHopeless + "; draws: ?64");
    // The first time-out only discards a tile for the player. The next one in a row switches
    // automatic play on, so the flag must still be false here.
    ana.Until("the first time-out", [] { return Player[GetSelfIndex()].seaCount == 1; });
    EXPECT_FALSE(gp->autoPlay);
    ana.Until("automatic play", [] { return gp->autoPlay; });
    ana.Pass(1s);
    ana.Picture("automatic play");
    // Automatic play can be ended in two places: by this button of the game item and by the
    // table's own button, which is tapped further down.
    ASSERT_TRUE(ana.TapButton(ana.Table()->getGameItem(), GameItem::CancelAutoPlay));
    EXPECT_FALSE(gp->autoPlay);
    ana.UntilTurn();

    ana.Tap("autoPlay");
    ana.Pass(300ms);
    ana.Tap("noAutoPlay");
    EXPECT_FALSE(gp->autoPlay);
    ana.Pass(300ms);
    ana.Tap("autoPlay");
    // Automatic play has to empty nearly the whole wall, hence the long limit of 600 seconds.
    ana.Until("the last tiles", [] { return gp->cntGet <= 1; }, 600s);
    ana.Picture("late table");
    ana.UntilResult();
    ana.Pass(400ms);
    ana.Picture("drawn hand");
    // A marker of -1 means that nobody has won, as it must be when the wall runs out.
    EXPECT_EQ(gp->winnerMarker, -1);
    ana.Until("the final result", [&] { return ana.ShowsFinalResult(); });
}

// Discards 1 and 3 are made by the clock, 2 by a tap and 4 by a drag. The tap clears the count, so
// the late third turn is again a first one. The drag doesn't clear it, so the next late turn is
// the second and starts automatic play.
TEST(MahjongTrouble, OnlyATapOnATileEndsTheCountOfLateTurns) {
    AtTable ana;
    ana.Begin("banker: me; " + kHopeless);
    const auto awaitLateTurn = [&](int discards) {
        ana.Until("a late turn", [=] { return OwnPlayer().seaCount == discards; });
        EXPECT_FALSE(gp->autoPlay);
    };
    awaitLateTurn(1);
    ana.UntilTurn();
    ana.TapOut(kDrawnSlot);
    awaitLateTurn(3);
    ana.UntilTurn();
    ana.DragOut(kDrawnSlot);
    ana.Until("automatic play", [] { return gp->autoPlay; });
    // Automatic play begins when the time of the fifth turn runs out, before a fifth tile lies
    // among the discards.
    EXPECT_EQ(OwnPlayer().seaCount, 4);
}

// While the button for automatic play is grey, a tap on it does nothing.
TEST(MahjongTrouble, AutomaticPlayIsGreyUntilThereIsSomethingToPlay) {
    AtTable ana;
    ana.Begin("banker: me; " + kHopeless);
    ana.UntilShown("autoPlay");
    const auto& button = dynamic_cast<engine::LookItem&>(*ana.Find("autoPlay"));
    ana.Until("the player's turn", [&] {
        // This is checked each time the condition is polled, not just at the end: the grey picture
        // must be visible exactly while the button is disabled.
        EXPECT_NE(button.IsEnabled(), button.Disabled() && button.Disabled()->IsVisible());
        return ana.MayDiscard();
    });
    EXPECT_TRUE(button.IsEnabled());
}

TEST(MahjongTrouble, ARuleNoticeStaysUntilThePlayersNextChoice) {
    AtTable ana;
    // The player draws 8m and the next player 6z. Once that 6z is discarded, the pair 66z brings
    // the offer of a pung that the test needs.
    ana.Begin("banker: me; me: 147m 258p 369s 1234566z; draws: 8m 6z");
    ana.UntilTurn();
    ana.SendFromRoom(practice::Message::Of(Code::RuleNotify, PvMobile::tagRequest{2}));
    const auto isShown = [&] { return ana.Shows("過水不可胡牌。"); };
    ana.Until("the notice", isShown, 1s);
    // A discard alone must leave the notice standing. Only the answer to the offer below takes it
    // away.
    ana.TapOut(kDrawnSlot);
    ana.UntilOffered(MENU_PON);
    EXPECT_TRUE(isShown());
    ana.Press(MENU_PASS);
    EXPECT_FALSE(isShown());
}

TEST(MahjongTrouble, AnAppThatHasSleptCatchesUp) {
    AtTable ana("MJ_Gold", kFullRound);
    ana.Lay("dice: 123; banker: me; " + kWinsAtOnce);
    // This second deal must be laid before the player sits down, because the platform deals it
    // while the app is asleep.
    ana.Lay("dice: 123; idle: right across left; draws: ?40; " + kHopeless);
    ana.Sit();

    // The app sleeps after the win. Meanwhile, the platform sends the next deal, and commands of the next round.
    ana.Choose(MENU_HU);
    ana.Until("the win", [] { return gp->handEnded; });
    ana.Sleep(110s);
    ana.Until("the lag notice", [&] { return ana.Table()->getGameItem()->getLagErrorNode()->IsVisible(); });
    ana.Picture("lag");
    // The count is taken while the lag notice is up, so at least three more comparisons must
    // happen after this point before the table counts as being at rest.
    const int comparisons = ana.comparisons;
    ana.Until("a table at rest", [&] { return ana.comparisons > comparisons + 2; });
    EXPECT_FALSE(ana.Table()->getGameItem()->getLagErrorNode()->IsVisible());
    // The win was made before the sleep, so its money must have survived the catching up, although
    // the next deal has arrived since.
    EXPECT_GT(OwnPlayer().tableMoneyChange, 0);
    EXPECT_EQ(gp->cycleCounter, 1);
    ana.UntilTurn();
}

// When the player returns, the table still shows old discards. Automatic play passes them, which mustn't decline the win.
TEST(MahjongTrouble, AutomaticPlayTakesAWinThatIsOfferedWhileThePlayerIsInAnotherApp) {
    AtTable ana;
    // The five draws go round the table: 9p to the player, three tiles to the others, and 1s to
    // the player again. The 5z matches the pair in the hand, so there is a discard that automatic
    // play has to pass.
    ana.Begin("banker: me; me: 123m 456m 789m 123p 55z 23s; draws: 9p 5z 7z 7z 1s");
    ana.UntilTurn();
    ana.Tap("autoPlay");
    const auto holdsWinningTile = [&] {
        Tile drawn;
        // The tile is read from the dealer and not from the app, since the app is away and its
        // table is out of date. The closure writes to a local variable by reference, so
        // AwaitPlatform must come before that variable is read or goes out of scope.
        ana.platform.Run([&](practice::Hub& hub) {
            const practice::Dealer& dealer = *practice::TableRoom::Of(hub, "MJ_303").Dealers().front();
            drawn = static_cast<const practice::mahjong::MahjongDealer&>(dealer).HandOf(GetSelfIndex()).drawn;
        });
        ana.AwaitPlatform();
        return drawn == TileOf("1s");
    };
    // The player stays away in steps of one second, up to 60 times, so that the return comes soon
    // after the dealer has dealt 1s and while older discards are still waiting to be shown.
    for (int seconds = 0; !holdsWinningTile(); ++seconds) {
        ASSERT_LT(seconds, 60) << "the dealer should deal the winning tile";
        ana.GoAway(1s);
    }
    ana.UntilResult();
    EXPECT_TRUE(ana.ResultSays("自摸"));
}

TEST(MahjongTrouble, AMoveIsSentEvenIfNoticesAreStillToBeShown) {
    AtTable ana;
    ana.Begin("banker: me; " + kHopeless);
    ana.UntilTurn();
    Tw16MJ& table = *ana.Table();
    // Forty commands are put in at once, far more than the table can show before the player's next
    // move.
    for (int i = 0; i < 20; ++i) {
        table.OnCommand({Code::RuleNotify, PvMobile::tagRequest{8}});
        table.OnCommand({Code::Water, PvMobile::tagRequest{Mj::Water::Lifted}});
    }
    table.OnCommand({Code::Notify, PvMobile::tagMjPlayNotify{Mj::Claim::Ready}});
    // Empties the list of requests, so that the count at the end covers only what the drag sends.
    ana.TakeRequests();
    ana.DragOut(kDrawnSlot);
    // Shows that the test has met its case: notices must still be waiting when the discard goes
    // out. Without this check, a table that had already caught up would pass too.
    EXPECT_GT(table.WaitingPackets(), 0u);
    EXPECT_EQ(std::ranges::count(ana.TakeRequests(), Mj::ClientCode::Throw, &practice::Message::type), 1);
}

TEST(MahjongTrouble, PlayerWhoEndsAutomaticPlayInTheirTurnGetsTheFullTime) {
    AtTable ana;
    // With the player to the left as banker, somebody else draws first. Automatic play can thus be
    // switched on before the player's own turn begins.
    ana.Begin("banker: left; " + kHopeless);
    ana.Until("the first draw", [] { return gp->drawCount > 0; });
    ana.Tap("autoPlay");
    ana.Until("the player's draw", [&] { return ana.Table()->getAlarmControl()->GetIsGetMj(); });
    ana.Tap("noAutoPlay");
    // After six seconds the turn must still be open, so the clock may not keep a shorter time from
    // automatic play.
    ana.Pass(6s);
    EXPECT_TRUE(ana.MayDiscard());
}

TEST(MahjongTrouble, AGameReachesItsFinalResultDespiteLostOrLateCommands) {
    AtTable ana;
    using practice::GameFault;
    const GameFault lateEnd{.kind = GameFault::Delay, .game = "LumoMJ", .command = Code::Finish, .value = 15000};
    // The win record is built once only to learn its length. Its last byte, at size - 1, is the
    // one that the fourth case overwrites.
    const auto lastByte = static_cast<std::uint32_t>(practice::Message::Of(Code::Win, Tw16::MjServerPlayWin()).content.size() - 1);
    const std::vector<GameFault> cases[] = {
        {{.game = "LumoMJ", .command = Code::Replacement}},
        {{.game = "LumoMJ", .command = Code::Win}},
        {lateEnd},
        {lateEnd, {.kind = GameFault::SetByte, .game = "LumoMJ", .command = Code::Win, .offset = lastByte}},  // announces another round
    };
    for (const std::vector<GameFault>& faults : cases) {
        // The faults must be in place before the game begins, as the winning hand ends it within
        // the first turn.
        for (const GameFault& fault : faults) ana.platform.FaultGame(fault);
        ana.Begin("banker: me; " + kWinsAtOnce);
        ana.PlayToFinalResult();
        // The loop variable is a reference into the array, so subtracting the array's start gives
        // the case number, 0 to 3. With a copy, this subtraction would be meaningless.
        ana.Picture("final result, case " + std::to_string(&faults - cases));
        ana.Leave();
    }
}

TEST(MahjongTrouble, PlayerWhoHesitatesAtTheFinalResultIsAskedAboutAnotherGame) {
    AtTable ana("MJ_Gold", kFullRound);
    ana.Begin("banker: me; " + kWinsAtOnce);
    ana.UntilTurn();
    // The room is closed to further games while this hand is still being played, so the current
    // game must nevertheless reach its result.
    ana.platform.EndGames("MJ_Gold");
    ana.PlayToFinalResult();
    ana.Until("the question", [&] { return ana.HasBox(); });
    // The question quotes the room's setting of one round, which comes from kFullRound.
    EXPECT_NE(ana.AnswerBox(false).find("圈數:1圈"), std::string::npos);
}

// If the app waited for the answer, the wait would time out and take the player away from the table, which could cost up to five base
// stakes.
TEST(MahjongTrouble, TheNextGameNeedsNoAnswerToTheRequestForIt) {
    AtTable ana;
    ana.Sit();
    ana.PlayToFinalResult();
    // The fault and the next deal are both prepared before the tap on Continue, since that tap
    // sends the request for the next game.
    ana.platform.FaultGame({.game = "LumoMJ", .command = Mj::ServerCode::AssignAck, .times = 3});
    ana.Lay("dice: 123; banker: me; " + kWinsAtOnce);
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    ana.UntilTurn();
    EXPECT_FALSE(ana.IsLoading());

    ana.PlayToFinalResult();
    ana.platform.FaultGame({.game = "LumoMJ", .times = 100});  // but if the room sends nothing at all, the player gets out
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    EXPECT_EQ(ana.AnswerBox(), PvMobile::Patience::Reason());
    EXPECT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN));
}

TEST(MahjongTrouble, AnAnswerThatArrivesAfterTheTableIsFoundIsIgnored) {
    AtTable ana("MJ_303", R"("botArrival": 100)");
    practice::GameFault late{.kind = practice::GameFault::Behind, .game = "LumoMJ", .command = Code::AssignAck};
    ana.platform.FaultGame(late);  // the answer "still looking" arrives after "found"
    ana.Begin("banker: me; " + kWinsAtOnce);
    // None of these answers fits a table that is already playing. Each pass first waits for the
    // player's turn, which proves that the answer before it did no harm; the game played out below
    // proves it for the last one.
    for (const auto reason : {Mj::AAR_VALIDATE_FAIL, Mj::AAR_ALLOCATING, Mj::AAR_SUCCESS}) {
        ana.UntilTurn();
        ana.SendFromRoom(practice::Message::Of(Code::AssignAck, Mj::AssignAck{reason}));
        ana.Pass(1s);
    }
    ana.PlayToFinalResult();
    late.times = 2;  // both "still looking" and "found" arrive after the table's first data
    ana.platform.FaultGame(late);
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    ana.UntilTurn();
}

TEST(MahjongTrouble, PlayerWhoseTableIsCancelledAfterAllReturnsToTheRooms) {
    // The bots are put off so long that no table fills by itself. The waiting page stays open for
    // the two answers sent by the test.
    AtTable ana("MJ_303", R"("botArrival": 600000)");
    ana.Open(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN);
    ana.Tap("room1");
    ana.UntilShown("WaitJoinLayer");
    for (const auto reason : {Mj::AAR_SUCCESS, Mj::AAR_ALLOCATE_FAIL})
        ana.SendFromRoom(practice::Message::Of(Code::AssignAck, Mj::AssignAck{reason}));
    ana.Pass(2s);
    EXPECT_EQ(ana.PageType(), PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN);
    // The user must not stay marked as joined to a table that doesn't exist.
    EXPECT_FALSE(ana.user.IsJoined(PvMobile::GameClient::Mahjong));
}

TEST(MahjongTrouble, ADiscardThatCantBeShownYetWaits) {
    AtTable ana;
    ana.Begin("banker: me; " + kHopeless);
    ana.UntilTurn();
    Tw16MJ& table = *ana.Table();
    tagPLAYER_ori& other = *GetPlayerByView(1);
    // The command names the thrower by user ID, so it can be taken in, but with 255 as view there
    // is no side of the table at which to show the tile.
    other.view = 255;
    table.OnCommand({Code::Throw, Mj::PlayThrow{.thrower = other.userId, .tile = TileOf("1m"), .secondTile = {}}});
    while (table.IsAtIntake()) ana.app.Step();
    gp->playing = false;
    ana.Run(1s);
    // The process for the discard must still exist after a second. If it had given up, the tile
    // would not appear once the view and the playing flag are restored.
    EXPECT_TRUE(table.Child("PROCESS_THROW_MJ"));
    gp->playing = true;
    other.view = 1;
    ana.Until("the discard", [&] { return table.Discard(1).frame->IsVisible(); }, 1s);
}

TEST(MahjongTrouble, ASenselessCommandOnlyWritesATraceLine) {
    AtTable ana;
    ana.Begin("banker: me; " + kHopeless);
    ana.UntilTurn();
    Tw16MJ& table = *ana.Table();
    const std::uint32_t other = GetPlayerByView(1)->userId, stranger = 987654;
    const Tile tile = TileOf("1m");
    // Takes the action last, unlike the record itself, so that the cases that need no action can
    // leave it at 0.
    const auto move = [](std::uint32_t actor, std::uint32_t source, Tile tile, std::uint8_t action = 0) {
        return Move{actor, source, action, tile};
    };
    Tw16::MjServerPlayBase deal;
    deal.dealer = stranger;
    // Two bytes are too few for the record of a discard, so this case tests the check of the
    // length.
    const std::uint8_t shortRecord[] = {1, 2};
    const std::pair<Pv2::Command, const char*> kCases[] = {
        {{Code::Take, move(stranger, 0, tile)}, "playerIndex Error:-1"},
        {{Code::Take, move(GameID, 0, {})}, "the own draw has no tile"},
        {{Code::Flower, move(other, 0, tile)}, "tile Error"},
        {{Code::Pon, move(other, stranger, tile)}, "playerIndex Error:-1"},
        {{Code::Gon, move(other, GameID, {}, Mj::Action::KongOfDiscard)}, "tile Error"},
        {{Code::Gon, move(other, 0, tile, 9)}, "杠牌資料"},
        {{Code::Pass, Mj::PlayPass{other, {}}}, "m_mj.value == 0xffff closeMenu"},
        {{Code::Throw, Mj::PlayThrow{.thrower = other, .tile = {}, .secondTile = {}}}, "收到不合理的丢牌资料"},
        {{Code::Throw, shortRecord, sizeof shortRecord}, "Tw16MJ"},
        {{Code::PlayBase, deal}, "the deal doesn't fit"},
        {{Code::FirstData, Tw16::MjServerFirstData{}}, "has no seat"},
        {{Code::Replacement, Mj::MJ_GAME_REPLACEMENT{}}, "without a seat"},
        {{Code::ChangeCard, Mj::MjChangeCardData{}}, "收到換牌結果"},
    };
    for (const auto& [command, line] : kCases) {
        // A new collector for each case keeps a line of an earlier case from satisfying a later
        // one; two of the cases expect the very same text.
        TraceLines lines(Velkor::Trace::Verbose);
        table.OnCommand(command);
        ana.Run(150ms);
        EXPECT_TRUE(lines.Has(line)) << line;
        EXPECT_EQ(table.GetPlayState(), PS_PLAYING) << line;
    }
    // More than four draws mean that the turn has gone past all four seats after the senseless
    // commands, so they have not stopped the game.
    ana.Until("the next round of turns", [] { return gp->drawCount > 4; });
}

TEST(MahjongTrouble, TheNextGameWorksHoweverThePlayerLeftTheLastOne) {
    AtTable ana;
    const PvMobile::MailModel& mail = *PvMobile::MailModel::Instance();
    // Gives the key of the first letter with the title of a settlement, or 0 if there is none. It
    // can therefore serve both as a condition to wait for and as the key for reading the letter.
    const auto letter = [&] {
        const auto& mails = mail.GetMailList();
        const auto found = std::ranges::find(mails, "牌局結算", [](const auto& entry) { return entry.second.m_title; });
        return found == mails.end() ? 0 : found->first;
    };
    // An ASSERT inside a lambda ends only the lambda, so the test itself would go on after a
    // failure here.
    const auto leaveByMenu = [&] {
        ana.Tap("system");
        ana.Run(300ms);
        ana.Tap("leave");
        EXPECT_NE(ana.AnswerBox().find("確定扣留 500ｉ幣？"), std::string::npos);
        ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN));
    };
    ana.Begin("banker: me");
    ana.Until("the deal", [&] { return ana.Table()->GetPlayState() == PS_THROW_DICE; });
    ana.Back();
    EXPECT_FALSE(ana.HasBox());
    const std::uint32_t before = ana.Money();
    leaveByMenu();
    ASSERT_TRUE(ana.Await(letter)) << "the letter about the result, which the question has announced, must arrive";
    // The list of letters doesn't bring the text with it. The content must be requested and is
    // empty until the answer comes.
    PvMobile::MailModel::Instance()->GetMailContentREQ(letter());
    ASSERT_TRUE(ana.Await([&] { return !mail.GetMailContentWithIndex(letter()).m_content.empty(); }));
    // The platform withholds 500 and the letter names what came back. With 100000 before and 99800
    // afterwards, it must say 300. The leading space keeps 300 from matching the end of 1300.
    const std::string returned = " " + std::to_string(ana.platform.Money("ana") + 500 - before) + "ｉ幣";
    EXPECT_NE(mail.GetMailContentWithIndex(letter()).m_content.find(returned), std::string::npos) << returned;

    ana.Begin("banker: left; me: 111m; draws: 1m");
    ana.Choose(MENU_GON);
    // The kick has to come while the kong is still running, so that the table is torn down in the
    // middle of it.
    ASSERT_TRUE(ana.Await([&] { return ana.Table()->kongsRunning > 0; }));
    ana.platform.Kick("ana");
    ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN));
    EXPECT_EQ(ana.AnswerBox(), PvMobile::SystemMessage::GetLeaveReason(ana.user.GetLeaveReason(PvMobile::GameClient::Mahjong)));
    ana.Run(500ms);

    ana.Begin("banker: me; " + kWinsAtOnce);
    ana.PlayToFinalResult();
}

TEST(MahjongFigures, ThePreviewChangesOutfitsAndPoses) {
    AtTable ana;
    ana.Begin("banker: me; " + kHopeless);
    ana.UntilTurn();
    engine::Events::Send(PlayEvent::kGiveCard);
    // Each key gets 100 ms of frames, so that the presses are handled one after another.
    const auto press = [&](int key) {
        engine::Input::InjectKey(key, true);
        ana.Run(100ms);
    };
    for (int i = 0; i < 5; ++i) press(engine::Key::Up);
    press(engine::Key::Left);
    EXPECT_EQ(ana.All<engine::EditBox>().at(0)->Text(), "RoleID = 306 , RoleAction =  11 ");
    for (const MMJ::RoleInfo& role : ana.Table()->Roles().ByView()) {
        // The expected picture is looked up by the name that the role itself gives for its pose.
        // Comparing textures then shows that the sprite on the table has really changed, and not
        // just the number of its outfit.
        const engine::SpriteFrame* pose = engine::SpriteFrames::FrameOrFile(role.getPacketFileName(MMJ::SelfDraw));
        EXPECT_EQ(role.getSuitId(), 306u);
        EXPECT_EQ(role.getRoleSprite()->GetTexture(), pose->GetTexture());
    }
}

TEST(MahjongFigures, FiguresComeFromACatalogueThatWasDownloadedLater) {
    constexpr char kFile[] = "Lua/SqliteData/StarAgent.orvel";
    AtTable ana;
    // If the packaged catalogue already gave 5 for this role, the check at the end would prove
    // nothing.
    ASSERT_NE(StarAgent::Instance()->getRoleIndex(302), 5);
    const std::string packaged = Files::Read(kFile).value(), brought = Files::WritablePath() + kFile;
    ASSERT_TRUE(Files::MakeFolder(Files::WritablePath() + "Lua/SqliteData") && Files::Write(brought, packaged));
    PvMobile::Database catalogue;
    catalogue.Open(brought, PvMobile::Database::Access::ReadWrite);
    // Without a condition, this changes every row, so all four players must get picture 5
    // whichever outfit they wear.
    catalogue.Query("UPDATE RoleClothesPacketV1 SET Role = 5");
    ana.Begin("banker: me; " + kHopeless);
    ana.UntilTurn();
    for (const tagPLAYER_ori& player : Player) EXPECT_EQ(player.rolePicture, 5);
}

TEST(MahjongFigures, AWaitLocksUntilItsTimeHasRun) {
    using MMJ::MotionObject;
    auto* wait = new MMJ::WaitMotion(1);  // deleted by the list of running motions
    ASSERT_TRUE(wait->Active());
    EXPECT_FALSE(wait->Active());
    // The wait lasts one second: 0.6 leaves it running, the 5 during the pause don't count, 0.3
    // makes 0.9, and the last 0.3 makes 1.2 and ends it. The pointer must not be used after that.
    EXPECT_TRUE(MotionObject::MotionProcess(0.6f));
    wait->Pause();
    EXPECT_FALSE(MotionObject::MotionProcess(5));
    wait->Resume();
    EXPECT_TRUE(MotionObject::MotionProcess(0.3f));
    EXPECT_FALSE(MotionObject::MotionProcess(0.3f));
}

}
