// The witness of the other tests here must see what it is there for.
#include <gmock/gmock.h>

#include "net/settings/ReleaseVersion.h"
#include "practice/Hub.h"
#include "tests/games/every/Visits.h"

namespace {

using testing::HasSubstr, testing::IsEmpty;

constexpr char kRoom[] = "Ruv2_4";

class Watched : public testing::Test {
protected:
    std::string ComplaintWithin(int seconds) {
        try {
            for (int halves = 0; halves < 2 * seconds; ++halves) visits.Pass();
        } catch (const std::runtime_error& complaint) {
            return complaint.what();
        }
        return {};
    }
    void Lose(std::int64_t coins) {
        player.platform.Run([&](practice::Hub& hub) {
            hub.Tell([&](practice::Module& module) { module.OnForfeit(hub.GetPlayer("ana"), hub.GetRoom(kRoom), coins); });
        });
    }

    const GameRow& row = *std::ranges::find(GameRow::All(), "BigTwo", &GameRow::name);
    Visits visits{row};
    InLobby& player = visits.player;
};

TEST_F(Watched, ARoomThatNoPageShows) {
    player.user.Join(PvMobile::GameClient::BigTwo, kRoom, {1, 3, 0});
    EXPECT_THAT(ComplaintWithin(5), HasSubstr("sees nothing of it"));
}

TEST_F(Watched, AFineThatNoQuestionNamed) {
    Lose(500);
    EXPECT_THAT(ComplaintWithin(30), HasSubstr("has cost him 500, and nobody told him"));

    visits.Enter();
    ASSERT_TRUE(visits.PlayUntil([this] { return player.Find("clock"); }));
    player.Back();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("2080"));
    EXPECT_THAT(ComplaintWithin(30), IsEmpty());
    Lose(2081);
    EXPECT_THAT(ComplaintWithin(1), HasSubstr("has cost him 2081, and the question said 2080"));
}

}
