#include <gmock/gmock.h>

#include "app/device/AppCross.h"
#include "practice/Hub.h"
#include "tests/games/ruv2/AtTable.h"
#include "tests/support/Shown.h"
#include "ui/layers/Patience.h"

// Most of these tests are about what it costs to leave a table, and about answers that are late or never come.
namespace Ruv2 {
namespace {

using practice::GameFault;
using PvMobile::LOBBY_LAYER_BIG_2, PvMobile::Patience;
using testing::HasSubstr;

constexpr char kDragon[] = "3C 4D 5H 6S 7C 8D 9H TS JC QD KH AS 2C";

/// The states of the table when the player presses the back key, and when they answer the question whether to leave.
struct Question {
    const char* name;
    PlayStage::GameState asked, answered;
    bool isThere;  // true if the question is still open in the second state
};
void PrintTo(const Question& question, std::ostream* out) { *out << question.name; }

// clang-format off
const Question kQuestions[] = {
    {"InPlay",            PlayStage::GAME_STATE_PLAYING,          PlayStage::GAME_STATE_PLAYING,          true},
    {"InPlayUntilResult", PlayStage::GAME_STATE_PLAYING,          PlayStage::GAME_STATE_ROUND_RESULT,     true},
    {"InResult",          PlayStage::GAME_STATE_ROUND_RESULT,     PlayStage::GAME_STATE_CHECK_NEXT_ROUND, true},
    {"BeforeNextRound",   PlayStage::GAME_STATE_CHECK_NEXT_ROUND, PlayStage::GAME_STATE_CHECK_NEXT_ROUND, true},
    {"IntoNextRound",     PlayStage::GAME_STATE_ROUND_RESULT,     PlayStage::GAME_STATE_ROUND_START,      false},
};
// clang-format on

class BigTwoQuestion : public testing::TestWithParam<Question> {};

TEST_P(BigTwoQuestion, NeverNamesLessThanLeavingCosts) {
    const Question& question = GetParam();
    AtTable player;
    player.platform.Pay("ana", 1000000);
    player.Enter("Ruv2_3", "");
    player.UntilShown("autoOn");
    player.Tap("autoOn");
    if (question.answered == PlayStage::GAME_STATE_CHECK_NEXT_ROUND)
        player.platform.FaultGame({.kind = GameFault::Delay, .game = "Ruv2", .command = G2U_ROUND_OPEN_INFO, .value = 30000});
    player.Until(question.asked);
    player.Back();
    player.Until(question.answered);
    ASSERT_EQ(player.HasBox(), question.isThere);
    if (!question.isThere) player.Back();

    const std::uint32_t before = player.platform.Money("ana");
    const std::string text = player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
    const int told = std::stoi(text.substr(text.find_first_of("0123456789")));
    EXPECT_GE(told, static_cast<int>(before - player.platform.Money("ana"))) << text;
}

INSTANTIATE_TEST_SUITE_P(, BigTwoQuestion, testing::ValuesIn(kQuestions), [](const auto& info) { return info.param.name; });

// The table opens late if another player is slow. The server decides how long everybody waits.
TEST(BigTwoSeat, ATableThatOpensLateShowsItselfAndCostsNothingUnasked) {
    AtTable player;
    player.platform.FaultGame({.kind = GameFault::Delay, .game = "Ruv2", .command = G2U_ROUND_OPEN_INFO, .value = 18000, .times = 2});
    player.Enter("Ruv2_1", "");
    player.Until("the table", [&] { return player.Table(); });
    player.Until("the end of the loading view", [&] { return !player.IsLoading(); });
    player.Picture("late");
    player.Until(PlayStage::GAME_STATE_PLAYING);
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));

    player.Enter("Ruv2_1", "");
    player.Until("the table", [&] { return player.Table(); });
    player.Until("the end of the loading view", [&] { return !player.IsLoading(); });
    player.Back();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("罰金"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
}

// The practice platform answers a request for a seat before the game begins. Another platform may answer later.
TEST(BigTwoSeat, AnAnswerThatArrivesDuringTheGameIsIgnored) {
    AtTable player;
    player.Enter("Ruv2_1", kDragon);
    player.UntilOwnTurn();
    for (const RoomAllocatePermission answer : {ALLOCATE_OK, ALLOCATE_FAILED}) {
        player.Tell(G2U_PERMIT_OPEN_ROOM_AUTO, answer);
        EXPECT_FALSE(player.Find("WaitJoinLayer"));
        EXPECT_FALSE(player.HasBox());
    }
}

TEST(BigTwoSeat, TheFinalChoiceNeedsNoAnswer) {
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "setting": {"roundCount": 1}}]}])");
    for (const char* const choice : {"leaveGame", "continue"}) {
        player.Enter("Ruv2_1", kDragon);
        player.UntilOwnTurn();
        player.app.Drag(player.Corner("3C"), player.Corner("2C"), 1s);
        player.platform.FaultGame({.game = "Ruv2", .command = G2U_LEAVE_ROOM});
        player.Tap("discard");
        player.Tap(choice);
        if (choice == std::string("continue")) EXPECT_EQ(player.AnswerBox(), Patience::Reason());
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2)) << choice;
        EXPECT_FALSE(player.HasBox());
    }
}

/// Plays a game of one round up to the choice between another game and leaving.
void PlayToFinalChoice(AtTable& player) {
    player.Enter("Ruv2_1", kDragon);
    player.UntilOwnTurn();
    player.PlayDragon();
    player.UntilShown("continue");
    player.Run(1s);
}

TEST(BigTwoSeat, AQuestionAboutTheLastTableDoesNotStayForTheNext) {
    AtTable player("ana", R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "setting": {"roundCount": 1}}]}])");
    PlayToFinalChoice(player);
    const engine::Vec2 button = test::Middle(*player.Find("continue"));
    player.app.Press(button);
    PvMobile::AppCross::Instance()->ClickBackBtn();  // while the finger is still on the button
    player.app.Release(button);
    player.Until(PlayStage::GAME_STATE_REALLOCATE);
    EXPECT_FALSE(player.HasBox());
}

// The app gives up waiting for an answer, first at the table and then on the game's page. In the first case, the next
// game has already begun on the platform.
TEST(BigTwoSeat, PlayerWhoGetsNoAnswerPaysNothing) {
    AtTable player(
        "ana",
        R"(, "games": [{"name": "Ruv2", "themes": [{"name": "Ruv2_1", "setting": {"roundCount": 1}, "own": {"botArrival": 100}}]}])");
    const auto isSilent = [&] { player.platform.FaultGame({.game = "Ruv2", .times = 1000000}); };
    PlayToFinalChoice(player);
    const std::uint32_t money = player.platform.Money("ana");
    isSilent();
    player.Tap("continue");
    EXPECT_EQ(player.AnswerBox(), Patience::Reason());
    player.platform.ClearFaults();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_BIG_2));
    EXPECT_EQ(player.platform.Money("ana"), money);

    isSilent();
    player.Tap("room0");
    player.AnswerBox();
    ASSERT_TRUE(player.Await([&] { return player.user.IsLeft(PvMobile::GameClient::BigTwo); }));
    EXPECT_EQ(player.platform.Money("ana"), money);
}

}
}
