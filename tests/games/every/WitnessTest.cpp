// The other tests in this folder rely on `Witness`. These tests make sure that it notices what it should.
#include <gmock/gmock.h>

#include "net/settings/ReleaseVersion.h"
#include "practice/Hub.h"
#include "practice/services/Mail.h"
#include "tests/games/every/Visits.h"

namespace {

using testing::HasSubstr, testing::IsEmpty;

constexpr char kRoom[] = "Ruv2_4";

// Runs a real visit and lets the witness's complaint come out as the exception that `Visits::Pass`
// throws.
class Watched : public testing::Test {
protected:
    std::string ComplaintWithin(int seconds) {
        try {
            // Each pass is half a second, so 5 seconds take 10 passes.
            for (int halves = 0; halves < 2 * seconds; ++halves) visits.Pass();
        } catch (const std::runtime_error& complaint) {
            return complaint.what();
        }
        return {};
    }
    /// Reports that the player has lost coins by leaving a table. `isTold` adds a letter about it. The room's least penalty is 1000.
    void Lose(std::int64_t coins, bool isTold = false) {
        player.platform.Run([&](practice::Hub& hub) {
            practice::Player& ana = hub.GetPlayer("ana");
            // The letter goes first, because the witness searches the latest letter at the moment
            // it hears of the forfeit.
            if (isTold) hub.Find<practice::Mail>()->TellOfTable(ana, L"競賽廳", -coins, {});
            hub.Tell([&](practice::Module& module) { module.OnForfeit({ana, hub.GetRoom(kRoom), coins, 0, 1000}); });
        });
    }

    // The order of these fields matters: `visits` keeps a reference to `row`, and `player` refers
    // into `visits`.
    const GameRow& row = *std::ranges::find(GameRow::All(), "BigTwo", &GameRow::name);
    Visits visits{row};
    InLobby& player = visits.player;
};

TEST_F(Watched, TheWitnessNoticesARoomThatNoPageShows) {
    // Joins without opening the game's page, so the seat stays unseen until its deadline passes.
    player.user.Join(PvMobile::GameClient::BigTwo, kRoom, {1, 3, 0});
    EXPECT_THAT(ComplaintWithin(5), HasSubstr("but the app doesn't show it"));
}

TEST_F(Watched, TheWitnessNoticesAPenaltyThatNoQuestionNamed) {
    Lose(500);
    EXPECT_THAT(ComplaintWithin(1), HasSubstr("has cost the player 500, but neither a question nor a letter named this amount"));
    Lose(500, true);
    EXPECT_THAT(ComplaintWithin(1), IsEmpty());
    // One coin above the least penalty: the letter alone no longer excuses it.
    Lose(1001, true);
    EXPECT_THAT(ComplaintWithin(1), HasSubstr("has cost the player 1001, but no question warned of more than the least penalty of 1000"));

    visits.Enter();
    ASSERT_TRUE(visits.PlayUntil([this] { return player.Find("clock"); }));
    player.Back();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("2080"));
    EXPECT_THAT(ComplaintWithin(5), IsEmpty());
    // No new table has been entered since the answer, so the question that named 2080 still
    // applies, and one coin more must be noticed.
    Lose(2081);
    EXPECT_THAT(ComplaintWithin(1), HasSubstr("has cost the player 2081, but the question said 2080"));
}

}
