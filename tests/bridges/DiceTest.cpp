/*
 * Plays two dice games through the lobby's screens against a practice platform, whose rooms,
 * delays and faults the tests control. `SitDown` brings the player to a table that takes bets; the
 * tests then tap nodes by name and compare the texts shown with the money and letters that the
 * platform holds. Tests of `DiceRow` run once for each game. Lag is mostly set after sitting down,
 * so that it delays the step under test and not the way there. Leaving has two stages, the change
 * of page and the room's confirmation, and `AwaitLeft` waits for both.
 */
#include <gmock/gmock.h>
#include <fstream>

#include "app/SoundController.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/games/dice/Judge.h"
#include "practice/services/Mail.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "tests/support/Memory.h"
#include "tests/support/Runs.h"
#include "tests/support/Script.h"
#include "ui/Sounds.h"
#include "ui/layers/SwitchLayer.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::HasSubstr;

namespace {

// The number appears again as "cell60", the name of the node that opens this page from the
// amusement page.
constexpr auto kHall = static_cast<LOBBY_LAYER_TYPE>(60);
// Some scripts below contain these ids as plain numbers, so they have to change together.
constexpr GameClientId kDiceId{6}, kHallId{7};

// The rooms that ana enters have short rounds. The first round rolls a small sum, the second a big one.
constexpr char kQuickRooms[] = R"({"games": [
    {"name": "Dice", "themes": [{"name": "Dice2", "own": {"betSeconds": 3, "laid": [{"dice": [1, 2, 3]}, {"dice": [4, 5, 6]}]}}]},
    {"name": "DiceHall", "themes": [{"name": "DiceHall2", "own": {"betSeconds": 3, "laid": [{"dice": [1, 2, 3]}, {"dice": [4, 5, 6]}]}}]}]})";

// Only sends the request and waits for nothing, which suits tests where the game is expected not
// to open. `SitDown` is for those where it must.
void AskFor(GameClientId id) { engine::Events::Send(LobbyEvent::kCreateCrossGame, id); }

// `hallRoom` matters only for the hall, where the player picks a room; the other game seats the
// player without a choice. A failed ASSERT in here returns to the test, which then carries on.
void SitDown(InLobby& player, GameClientId id, const char* hallRoom = "DiceHall2") {
    player.Open(id == kHallId ? kHall : LOBBY_LAYER_SIC_BO);
    if (id == kHallId) player.Tap(hallRoom);
    ASSERT_TRUE(player.AwaitText("請下注"));
}

// Waits until the script layer knows of missions for this game before it taps the button, since
// they may arrive after the table has opened.
void OpenMissions(InLobby& player, GameClientId id) {
    const std::string hasThem =
        "PvMobile.LuaMissionLayer.GetInstance():GetIsHavePrizeActivity(" + std::to_string(static_cast<int>(id)) + ")";
    ASSERT_TRUE(player.Await([&] { return AskLua(hasThem).ToBool(); }));
    player.Tap("missions");
    ASSERT_TRUE(player.AwaitText("本廳玩12局"));
}

// The page alone isn't enough: it can change while the room hasn't confirmed the exit yet.
bool AwaitLeft(InLobby& player, GameClientId id) {
    return player.AwaitPage(LOBBY_LAYER_MAIN) && player.Await([&] { return player.user.IsLeft(id); });
}

// The text is copied out within `Run`, where the hub is accessible. Expects that ana has a letter,
// because the result is dereferenced at once.
std::string LatestLetter(InLobby& player) {
    std::string text;
    player.platform.Run([&](practice::Hub& hub) { text = hub.Find<practice::Mail>()->LatestOf(hub.GetPlayer("ana"))->text; });
    return text;
}

// The folders are created first because a file stream doesn't create them. The temporary stream
// closes at the end of its statement, so the script is complete on disk when this returns.
void WriteScript(const std::string& path, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::ofstream(path) << text;
}

class DiceRow : public testing::TestWithParam<GameClientId> {};
INSTANTIATE_TEST_SUITE_P(Both, DiceRow, testing::Values(kDiceId, kHallId));

}

// Goes through all 6 * 6 * 6 = 216 rolls. Six of them are triples, on which small and big both
// lose, and the other 210 split evenly. The returns include the stake, so 105 wins give 105 * 2,
// and a triple gives 31 for 1.
TEST(Dice, JudgePaysTheRightTotalOverAllRolls) {
    using namespace practice::dice;
    std::map<Field, std::int64_t> paid;
    for (int roll = 0; roll < 216; ++roll) {
        // Reads `roll` as three digits in base 6. For example, 37 gives 37 % 6 + 1 = 2, 37 / 6 % 6
        // + 1 = 1 and 37 / 36 + 1 = 2.
        const Dice dice{std::uint8_t(roll % 6 + 1), std::uint8_t(roll / 6 % 6 + 1), std::uint8_t(roll / 36 + 1)};
        for (const Field field : {kSmall, kBig, kTriple}) paid[field] += ReturnOf(field, 1, dice);
    }
    EXPECT_EQ(paid, (std::map<Field, std::int64_t>{{kSmall, 105 * 2}, {kBig, 105 * 2}, {kTriple, 6 * 31}}));
}

// The rolls are fixed, so the amounts can be followed: 5,000 on small wins with 1 + 2 + 3 = 6,
// then 500 on small loses with 4 + 5 + 6 = 15. That makes 100,000 + 5,000 - 500 = 104,500. The pig
// holds a hundredth of the 5,500 staked, 55, which leads to 104,555.
TEST_P(DiceRow, BetsAreWonAndLostAndFillTheGoldenPig) {
    InLobby player({.changes = kQuickRooms});
    TraceLines warnings(Velkor::Trace::Warning);
    SitDown(player, GetParam());
    EXPECT_THAT(player.Texts(), testing::Contains("100000")) << "the player's money, without leading zeros";
    player.Tap("chip3");
    player.Tap("betSmall");
    ASSERT_TRUE(player.AwaitText("我 5,000"));
    ASSERT_TRUE(player.AwaitText("其他玩家"));
    player.Picture("dice-bet");
    const char* const finishedMission = "淨贏5000";
    bool isGivenAway = false;
    // The notice is looked for in each poll before the result, and a sighting is kept, so one that
    // appears briefly and vanishes again still counts.
    ASSERT_TRUE(player.Await([&] {
        isGivenAway |= player.Shows(finishedMission);
        return player.Shows("6 點・贏得 5,000");
    }));
    EXPECT_FALSE(isGivenAway) << "the notice must not reveal the win while the dice are still rolling";
    EXPECT_TRUE(player.Shows("："));  // the chat shows what an opponent says
    player.Run(1300ms);
    player.Picture("dice-won");
    EXPECT_TRUE(player.AwaitText(finishedMission));

    ASSERT_TRUE(player.AwaitText("第 2 局"));
    player.Tap("chip1");
    player.Tap("betSmall");
    ASSERT_TRUE(player.AwaitText("15 點・輸了 500"));
    player.Tap("missions");
    EXPECT_TRUE(player.AwaitText("2/12")) << "the room's task has counted both rounds";
    player.Run(1s);
    player.Tap("missionClose");
    player.Run(1s);
    player.Tap("leave");
    ASSERT_TRUE(AwaitLeft(player, GetParam()));
    EXPECT_TRUE(player.AwaitText("104,500", 1s)) << "the top bar must show the new amount at once";
    EXPECT_EQ(player.platform.Money("ana"), 104500u);
    EXPECT_THAT(LatestLetter(player), testing::Not(HasSubstr("牌局已經結算"))) << "the player has seen all results, so they get no letter";

    player.Open(LOBBY_LAYER_GOLDEN_PIG);
    ASSERT_TRUE(player.AwaitText("55 ｉ幣"));
    player.Picture("pig");
    player.Tap("break");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("恭喜獲得 55"));
    EXPECT_TRUE(player.AwaitText("今天已經敲過"));
    EXPECT_EQ(player.Money(), 104555u);
    // A script error that the app survives shows up only as a warning naming a Lua file, so the
    // whole visit is searched for one.
    EXPECT_FALSE(warnings.Has(".lua:")) << testing::PrintToString(warnings.All());
}

// Both reported rounds stake 5,500, which fills the pig with 55 each time. The final 100,110 is
// 100,000 + 2 * 55, so neither a double tap nor a repeated request may pay twice.
TEST(GoldenPig, ADoubleTapBreaksItOnceAndALostAnswerIsAskedForAgain) {
    InLobby player;
    player.platform.ReportRound("ana", "Dice1", 5500, 0);
    player.Open(LOBBY_LAYER_GOLDEN_PIG);
    // The second tap follows after 100 ms, which is sooner than the delayed answer to the first.
    practice::Lag::Set(300, 300);
    const auto tapTwice = [&] {
        ASSERT_TRUE(player.AwaitText("55 ｉ幣"));
        for (int half = 0; half < 2; ++half) {
            player.Tap("break");
            player.Run(100ms);
        }
    };
    tapTwice();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("恭喜獲得 55"));
    player.Run(1s);
    EXPECT_FALSE(player.HasBox());

    // The pig can be broken once a day, so the clock has to move on before the second attempt. Two
    // calls then fail, and the app has to get through without another tap.
    player.platform.Forward(std::chrono::days(1));
    player.platform.ReportRound("ana", "Dice1", 5500, 0);
    player.platform.FaultService({.address = {Pv2::ServiceType::ZynMechanics, 74}, .times = 2});
    tapTwice();
    EXPECT_TRUE(player.AwaitText("今天已經敲過", 10s));
    EXPECT_EQ(player.platform.Money("ana"), 100110u);
}

// The lag leaves the first tap on the button unanswered when the second one comes. If both
// counted, the stake would be 1,000 instead of 500. The second pass repeats a bet that was itself
// a repetition.
TEST_P(DiceRow, TheLastBetsAreRepeatedOnceARound) {
    InLobby player({.changes = kQuickRooms});
    SitDown(player, GetParam());
    practice::Lag::Set(300, 300);
    player.Tap("betSmall");
    for (const char* round : {"第 2 局", "第 3 局"}) {
        ASSERT_TRUE(player.AwaitText("我 500"));
        ASSERT_TRUE(player.AwaitText(round));
        player.Tap("again");
        player.Run(100ms);
        if (const engine::Node* again = player.Find("again")) player.Tap(*again);
        player.Run(1s);
        EXPECT_TRUE(player.Shows("我 500")) << round;
    }
}

TEST_P(DiceRow, ButtonUnderAFingerStaysWhenBetsArrive) {
    InLobby player({.changes = kQuickRooms});
    SitDown(player, GetParam());
    practice::Lag::Set(100, 100);
    // Holds a finger on the button until the text appears and then lifts it at the same spot. The
    // position is worked out before the press, because the arriving bets may change the layout.
    // The tap must still count.
    const auto pressUntil = [&](const char* button, const char* text) {
        const engine::Node& node = *player.Find(button);
        const engine::Vec2 finger = node.NodeToWorld(node.ContentSize().At(0.5f, 0.5f));
        player.app.Press(finger);
        EXPECT_TRUE(player.AwaitText(text));
        player.app.Release(finger);
    };
    player.Tap("betSmall");
    pressUntil("betSmall", "我 500");
    EXPECT_TRUE(player.AwaitText("我 1,000", 1s));

    ASSERT_TRUE(player.AwaitText("第 2 局"));
    // The bets of other players arrive while the finger is down. The first round's stake was 500 +
    // 500, so the repetition has to show 1,000.
    pressUntil("again", "其他玩家");
    EXPECT_TRUE(player.AwaitText("我 1,000", 1s));
}

TEST_P(DiceRow, BetThatComesTooLateDoesNotRevealTheResult) {
    InLobby player({.changes = kQuickRooms});
    SitDown(player, GetParam());
    practice::Lag::Set(1500, 1500);
    ASSERT_TRUE(player.AwaitText("第 2 局"));
    // Keeps betting until the field disappears. With this lag the last bets reach the room after
    // it has stopped taking any.
    while (const engine::Node* field = player.Find("betBig")) {
        player.Tap(*field);
        player.Run(300ms);
    }
    // From here on the amount must stay as it is until the result is shown, since a change or a
    // message box would tell the player how the round ends.
    const std::string purse = dynamic_cast<engine::Label&>(*player.Find("purse")).Text();
    bool isTold = false;
    ASSERT_TRUE(player.Await([&] {
        if (!isTold && (isTold = player.Shows("這一局已經停止下注"))) player.Picture("dice-too-late");
        EXPECT_TRUE(player.Shows("點・") || (player.Shows(purse) && !player.HasBox())) << testing::PrintToString(player.Texts());
        // A failed check also ends the wait, so the same failure isn't reported in every further
        // poll.
        return player.Shows("點・") || testing::Test::HasFailure();
    }));
    EXPECT_TRUE(isTold);
}

TEST_P(DiceRow, TheRoomRefusesBadBets) {
    InLobby player({.changes = R"({"accounts": [{"name": "ana", "money": 25000}]})"});
    SitDown(player, GetParam());
    RunLua(std::string("model = ") + (GetParam() == kHallId ? "DiceHallModel" : "DiceModel"));
    // Replaces the script's own handler, so the room's raw verdict arrives here and no screen
    // reacts to it.
    RunLua("function model:OnAnswer(answer) verdict = answer.result end");
    // Clears the last verdict before sending, or `Await` would take the old one for the new
    // answer. Returns -1 if no answer comes.
    const auto bet = [&](const std::string& bets) {
        RunLua("verdict = nil; model:Send('Bet', {bets = {" + bets + "}})");
        return player.Await([] { return !AskLua("verdict").IsNil(); }) ? AskLua("verdict").ToInt() : -1;
    };
    // 20,000 on one field is within its limit, but 20,500 is not, although the player could pay
    // it. 500 + 4294967000 exceeds 2^32 by 204, so a sum in 32 bits would look small. In the last
    // case the bets come to 25,001, one more than the player owns, and the verdict changes to 3.
    EXPECT_EQ(bet("{field = 0, amount = 499}"), 2);
    EXPECT_EQ(bet("{field = 0, amount = 20000}, {field = 0, amount = 500}"), 2);
    EXPECT_EQ(bet("{field = 0, amount = 500}, {field = 0, amount = 4294967000}"), 2);
    EXPECT_EQ(bet("{field = 0, amount = 20000}, {field = 1, amount = 5001}"), 3);
    ASSERT_TRUE(player.AwaitText("停止下注"));
    // An amount that is valid in itself, so the verdict 1 comes from the closed betting. The money
    // at the end shows that no refused bet was charged.
    EXPECT_EQ(bet("{field = 0, amount = 500}"), 1);
    EXPECT_EQ(player.platform.Money("ana"), 25000u);
}

// Waits for a whole round first, so that the room has sent each type of command at least once. The
// check for five types makes sure that none is left out of the spoiling.
TEST_P(DiceRow, SpoiledCommandsDoNotEndTheGame) {
    InLobby player({.changes = kQuickRooms, .checksArt = false});
    SitDown(player, GetParam());
    player.Tap("betBig");
    ASSERT_TRUE(player.AwaitText("輸了"));

    // The first command of each type that the room has sent. The base server wraps each of them in a command of its own.
    std::map<std::uint8_t, practice::Message> commands;
    RunLua(std::string("model = ") + (GetParam() == kHallId ? "DiceHallModel" : "DiceModel"));
    for (const practice::Heard& heard : player.platform.TakeHeard()) {
        if (heard.way != practice::Heard::Sent || heard.message.type != Pv2::B2U_GAME_COMMAND) continue;
        auto reader = heard.message.Read();
        reader.ReadUint32();  // the game's index
        const auto command = reader.ReadObject<practice::Message>();
        commands.try_emplace(command.type, command);
    }
    ASSERT_EQ(commands.size(), 5u);

    // The fixed seed gives the same damage in every run, so a failure can be repeated.
    Velkor::Random random(7);
    for (const auto& [code, command] : commands) {
        for (int i = 0; i < test::Runs(12, 300); ++i) {
            practice::Message spoiled = command;
            // A command must have content here, since the position is drawn from 0 to size - 1.
            const std::uint32_t at = random.NextUint(0, static_cast<std::uint32_t>(command.content.size() - 1));
            // Of every four copies, one is cut to `at` bytes, one gets `at` extra bytes of 0xFF,
            // and two have a single byte changed. The XOR value is at least 1, so that byte really
            // differs.
            if (i % 4 == 0) spoiled.content.resize(at);
            if (i % 4 == 1) spoiled.content.resize(command.content.size() + at, 0xFF);
            if (i % 4 >= 2) spoiled.content[at] ^= static_cast<std::uint8_t>(random.NextUint(1, 255));
            // Goes through the player's real seat, so the spoiled command takes the same way to
            // the app as a good one.
            player.platform.Run([&](practice::Hub& hub) { hub.GetPlayer("ana").Seats().at(0)->Send(spoiled); });
            player.Run(30ms);
        }
    }
    player.Run(1s);
    // Damaged commands may have opened several boxes, which would cover the table. After them a
    // regular result must still arrive, which shows that the game goes on.
    for (; player.HasBox(); player.Run(500ms)) player.AnswerBox(false);
    RunLua("function model:OnResult() rolled = true end");
    EXPECT_TRUE(player.Await([] { return AskLua("rolled").ToBool(); }));
    player.Tap("leave");
    EXPECT_TRUE(AwaitLeft(player, GetParam()));
}

// The room plays on without the player. The first round rolls 6, so big loses 500, and the return
// falls into the second, where 15 wins 500. Both times the player is gone before the result, so a
// letter has to report it.
TEST_P(DiceRow, LetterReportsABetWhosePlayerHasLeft) {
    InLobby player({.changes = kQuickRooms});
    SitDown(player, GetParam());
    player.Tap("betBig");
    player.platform.Kick("ana");
    EXPECT_FALSE(player.AnswerBox().empty());
    EXPECT_TRUE(AwaitLeft(player, GetParam()));
    EXPECT_TRUE(player.Await([&] { return LatestLetter(player).find("：-500 ｉ幣") != std::string::npos; }, 5s)) << LatestLetter(player);

    SitDown(player, GetParam());
    player.Tap("betBig");
    ASSERT_TRUE(player.AwaitText("停止下注"));
    player.Tap("leave");  // while the dice are still rolling
    EXPECT_TRUE(AwaitLeft(player, GetParam()));
    EXPECT_THAT(LatestLetter(player), HasSubstr("：+500 ｉ幣"));
}

TEST_P(DiceRow, LetterReportsABetThatEndedWhileThePlayerWasInAnotherApp) {
    InLobby player({.changes = kQuickRooms});
    SitDown(player, GetParam());
    player.Tap("betBig");
    ASSERT_TRUE(player.AwaitText("我 500"));
    // 15 seconds are enough for the round with its 3 seconds of betting to end unseen. It rolls 6,
    // so the bet on big is lost.
    player.GoAway(15s);
    EXPECT_THAT(LatestLetter(player), HasSubstr("：-500 ｉ幣"));
}

TEST_P(DiceRow, MusicAndMissionsOfTheTableEndBeforeASlowRoomConfirmsTheExit) {
    InLobby player({.user = "bob", .checksArt = false});
    // Noted before the table opens, as this is the music that has to be back afterwards. The test
    // then plays a piece that isn't the table's own, which must end as well.
    const std::string before = SoundController::Instance()->GetBackGroundMusic();
    SitDown(player, GetParam(), "DiceHall1");
    PlayMusic("a script's own");
    OpenMissions(player, GetParam());
    practice::Lag::Set(1500, 1500);
    player.Run(1s);
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.Run(200ms);
    // The exit must still be unconfirmed at this point, or the next two checks wouldn't show that
    // the lobby acts before the answer.
    EXPECT_FALSE(player.user.IsLeft(GetParam()));
    EXPECT_EQ(SoundController::Instance()->GetBackGroundMusic(), before);
    EXPECT_FALSE(player.Find("missionWindow"));
}

// Leaves the same room in two ways. After the refill button the player lands in the store, but the
// seat has to be given up all the same.
TEST_P(DiceRow, TheBackKeyLeavesTheGameAndTheRefillButtonEndsInTheStore) {
    InLobby player({.user = "bob"});
    SitDown(player, GetParam(), "DiceHall1");
    OpenMissions(player, GetParam());
    player.Run(500ms);
    player.Picture("dice-missions");
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(AwaitLeft(player, GetParam()));
    EXPECT_TRUE(player.Await([&] { return !player.Find("missionWindow"); }, 2s)) << "the mission panel closes with its table";

    SitDown(player, GetParam(), "DiceHall1");
    player.Tap("refill");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_DEPOSIT));
    EXPECT_TRUE(player.Await([&] { return player.user.IsLeft(GetParam()); }));
}

TEST_P(DiceRow, MissingRoomsOrAFailingScriptAreReportedAndLeadBack) {
    InLobby player({.changes = R"({"games": [{"name": "Dice", "themes!": []}, {"name": "DiceHall", "themes!": []}]})"});
    AskFor(GetParam());
    EXPECT_THAT(player.AnswerBox(), HasSubstr("目前維修中"));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    if (GetParam() != kHallId) return;  // the script of the other game only runs after the player has joined a room

    // A script in the writable folder takes precedence over the one that comes with the app, which
    // lets a test replace it.
    WriteScript(engine::Files::WritablePath() + "Lua/Dice/DiceHallLayer.lua", "error('on purpose')");
    AskFor(kHallId);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("骰寶廳 啟動失敗"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(Dice, LostRoomListIsRequestedAgain) {
    InLobby player;
    // This request gets no answer, so the text can only appear after another one.
    player.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_FIND_THEMES});
    player.Open(kHall);
    EXPECT_TRUE(player.AwaitText("入場 20,000", 10s));
}

TEST(Dice, AGameThatCantOpenItsScreenLeadsOutOfTheRoom) {
    InLobby player;
    // Three ways to fail: the script raises an error while loading, loads without leaving a layer,
    // or has a layer whose `Open` fails. The player has already joined by then, so the seat must
    // be given back each time. The file is overwritten in each pass, so every visit has to load it
    // afresh.
    for (const char* script : {"error('on purpose')", "DiceLayer = nil", "DiceLayer = {Open = function() error('on purpose') end}"}) {
        WriteScript(engine::Files::WritablePath() + "Lua/Dice/DiceLayer.lua", script);
        AskFor(kDiceId);
        EXPECT_THAT(player.AnswerBox(), HasSubstr("骰寶 啟動失敗")) << script;
        EXPECT_TRUE(AwaitLeft(player, kDiceId)) << script;
        EXPECT_FALSE(player.HasBox()) << script;
    }
}

// Errors in these three handlers must not keep the player from sitting down or leaving.
TEST(Dice, ErrorInTheScriptsModelEndsOnlyItsOwnCall) {
    InLobby player;
    RunLua("local model = _G[LuaModel:GetGameModelName(6)]; model.OnFoundThemes, model.OnJoined, model.OnLeft = error, error, error");
    SitDown(player, kDiceId);
    player.Tap("leave");
    ASSERT_TRUE(AwaitLeft(player, kDiceId));

    // One function raises an error and the other returns a table where a number is needed. The
    // failure is logged, and the player returns to the lobby without having joined.
    RunLua("DiceModel.GetOptimalTheme, DiceModel.GetLowerGate = error, function() return {} end");
    TraceLines lines;
    AskFor(kDiceId);
    EXPECT_TRUE(player.Await([&] { return lines.Has("Can't GetLowerGate"); }));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_FALSE(player.user.IsJoined(kDiceId));
}

TEST(Dice, APoorPlayerIsOfferedMoney) {
    InLobby player({.user = "poor"});
    AskFor(kDiceId);
    ASSERT_TRUE(player.Await([&] { return player.Find("buyRecharge"); }));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.Picture("dice-poor");
    EXPECT_FALSE(player.user.IsJoined(kDiceId));
}

TEST(Dice, WaitForATableCanBeCancelledAndAJoinWithoutAPageIsUndone) {
    InLobby player;
    player.Open(kHall);
    ASSERT_TRUE(player.AwaitText("入場 20,000"));
    player.Picture("dice-hall");
    player.Tap("DiceHall1");
    ASSERT_TRUE(player.Await([&] { return player.Find("cancel"); }));
    player.Run(700ms);
    player.Picture("dice-wait");
    player.Tap("cancel");
    ASSERT_TRUE(player.Await([&] { return player.user.IsLeft(kHallId) && !player.Find("cancel"); }));
    player.Run(500ms);
    ASSERT_TRUE(player.Shows("入場 20,000"));

    // Asks for a seat and closes the page in one chunk, so no page is left when the seat is
    // granted. The player must be taken out of the room again.
    RunLua(R"(Connecter:OnLuaFunction("DiceHallLayer::JoinGame", {themeName = "DiceHall1", GameClientId = 7})
              Connecter:OnLuaEvent("DiceHallLayer::OnClickHideLayer", nil))");
    EXPECT_TRUE(player.Await([&] { return player.user.IsLeft(kHallId); }));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.Open(LOBBY_LAYER_AMUSEMENT);
}

TEST(Dice, ChangedPackageIsUsedAtTheNextVisit) {
    const std::string folder = std::filesystem::current_path() / "newer";
    LUA_DYNAMIC_LOADING = 1;
    InLobby player({.changes = R"({"packages": {"folders": [")" + folder + R"("]}})", .allGames = false});
    // The player may still be on the amusement page from the last visit, in which case it isn't
    // opened again.
    const auto visit = [&] {
        if (player.PageType() != LOBBY_LAYER_AMUSEMENT) player.Open(LOBBY_LAYER_AMUSEMENT);
        player.Tap("cell60");
    };
    visit();
    ASSERT_TRUE(player.AwaitText("入場 20,000"));
    ASSERT_TRUE(player.AwaitPage(kHall));
    player.Tap("close");
    // The file is written only once the first visit is completely over, so only a fresh load can
    // set `isNewer`.
    ASSERT_TRUE(player.Await([&] { return player.PageType() != kHall && player.Page()->IsAtRest(); }));

    WriteScript(folder + "/Lua/Dice/Recharge.lua", "isNewer = true; return print");
    visit();
    EXPECT_TRUE(player.Await([] { return AskLua("isNewer").ToBool(); }));
}

TEST(Dice, GameThatIsStillBeingLeftDoesNotDisturbTheNextOne) {
    struct {
        GameClientId from, to;
        bool isAnswered;
    } const visits[] = {{kHallId, kDiceId, true}, {kDiceId, kHallId, true}, {kDiceId, kDiceId, true}, {kHallId, kDiceId, false}};
    InLobby player;
    for (const auto& [from, to, isAnswered] : visits) {
        SCOPED_TRACE(testing::Message() << static_cast<int>(from) << " to " << static_cast<int>(to) << ", answered: " << isAnswered);
        // The last pass left a long lag behind, which would slow down sitting down. It is raised
        // again only for the exit.
        practice::Lag::Set(0, 0);
        SitDown(player, from);
        practice::Lag::Set(1500, 1500);
        if (!isAnswered) player.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_REQUEST_LEAVE_GAME});
        player.Tap("leave");
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
        SitDown(player, to);
        // Long enough for a late answer to the first exit to arrive. It must not end the second
        // game, not even when both are the same one.
        player.Run(20s);
        EXPECT_TRUE(player.user.IsJoined(to) && player.Find("leave") && !player.HasBox());
        player.Tap("leave");
        ASSERT_TRUE(AwaitLeft(player, to));
    }
}

TEST(Dice, LateRemovalFromTheLastRoomDoesNotEndTheNextGame) {
    InLobby player;
    SitDown(player, kHallId);
    player.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_REQUEST_LEAVE_GAME});
    player.Tap("leave");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    SitDown(player, kDiceId);
    // The platform never handled the exit, so the older seat is still first in the list, and it is
    // this one that gets removed. A box about it may or may not appear, but the current game has
    // to stay.
    player.platform.Run(
        [](practice::Hub& hub) { hub.GetPlayer("ana").Seats().at(0)->Remove(Pv2::LeaveGameReason::GameServerDisconnected); });
    if (player.Await([&] { return player.HasBox(); }, 2s)) player.AnswerBox();
    player.Run(2s);
    EXPECT_TRUE(player.user.IsJoined(kDiceId) && player.Find("leave"));
}

TEST(Dice, RepeatedVisitsLeakNoMemory) {
    InLobby player;
    const auto visit = [&](int times) {
        for (int i = 0; i < times; ++i) {
            player.Open(LOBBY_LAYER_SIC_BO);
            player.Await([&] { return player.Find("chip1"); });
            player.Tap("leave");
            EXPECT_TRUE(AwaitLeft(player, kDiceId));
        }
        player.Run(1s);
        // Drops the compiled traces, which would otherwise count as memory in use.
        RunLua("jit.flush()");
        player.Forget();
        return std::pair(AskLua("collectgarbage('count')").ToNumber(), test::MemoryInUse());
    };
    // The first visits fill caches and load scripts, so only growth after them counts. The limits
    // apply to the whole second batch: with 45 visits, a leak of 1,500 bytes each makes 67,500,
    // more than the 65,536 allowed.
    const auto [kilobytes, bytes] = visit(test::Runs(2, 5));
    const auto [laterKilobytes, laterBytes] = visit(test::Runs(3, 45));
    EXPECT_LT(laterKilobytes, kilobytes + 32) << "the scripts' own tables may still grow by so much";
    EXPECT_LT(laterBytes, bytes + 64 * 1024);
}
