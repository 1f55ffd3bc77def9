#include "app/settings/UserPreferences.h"
#include "models/contests/PassMessageModel.h"
#include "models/contests/RankingMultipleModel.h"
#include "net/link/LinkCommands.h"
#include "tests/support/SignedIn.h"

using namespace Pv2;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

constexpr practice::Address kContestService{ServiceType::Poker, 55};
constexpr unsigned short kEcho = 1;

// In the first two contests, the rivals keep their scores. In the first one, these are 1000, 750, 562 …
constexpr char kWorld[] = R"({"contests": {"list!": [
    {"name": "sum", "theme": "Echo1", "inLobby": true, "minStake": 10, "maxStake": 100, "ends": 60, "rivalsBest": 1000, "rivalsPace": 0,
     "multiple": 3, "multipleBegins": 30, "multipleEnds": 40, "awards": [{"lastRank": 1, "amount": 7000}, {"lastRank": 3, "amount": 300}]},
    {"name": "best three", "theme": "Echo2", "type": 2, "ends": 60, "rivalsBest": 120, "rivalsPace": 0},
    {"name": "monster", "theme": "Echo3", "type": 4, "begins": 10, "monsterLife": 500}
]}})";

class Contests : public testing::Test, public PassMessageModelCallbacks {
protected:
    Contests() {
        contests->SetCallBackDelegate(this);
        player.EachFrame([this] {
            while (table && !table->IsIdle()) table->ProcessRankingCommand();
        });
    }

    void OnRecvRankingInfo(unsigned id) override { told.push_back("contest " + std::to_string(id)); }
    void OnRecvRankingInfoFinish() override { told.push_back("finished"); }
    void OnThemeStateChange(const ThemeStatNotify& notice) override { told.push_back("closed " + std::to_string(notice.themeId)); }

    void Load() {
        told.clear();
        contests->RequsetPreRankingInfo(kEcho);
        player.Settle();
    }
    std::shared_ptr<RankingBaseModel> Join(const std::string& theme) {
        player.Join(theme);
        table = PvMobile::UserPreferences::Instance()->RequireMultipleRankingModel(PvMobile::GameClientId{1});
        player.Settle();
        return table->GetDefaultRankingModel();
    }
    void Play(const std::string& theme, std::uint32_t stake, std::initializer_list<int> wins) {
        for (const int money : wins) player.platform.ReportRound("ana", theme, stake, money);
        player.Settle();
    }
    PlayerRankInfo Standing(unsigned id) {
        Load();
        RankingInfoWithRankingId standing;
        contests->GetRankingInfoWithRankingId(id, standing);
        return standing.playerRankInfo;
    }

    SignedIn player{{.changes = kWorld}};
    std::shared_ptr<PassMessageModel> contests = player.manager.GetPassMessageModel();
    std::shared_ptr<RankingMultipleModel> table;
    std::vector<std::string> told;
};

std::vector<std::pair<int, int>> RanksAndScores(const RankingBaseModel& ranking) {
    std::vector<std::pair<int, int>> rows;
    for (const RankInfo& row : ranking.GetPlayerRankOrder().ranks) rows.emplace_back(row.value1, row.value2);
    return rows;
}

}

TEST_F(Contests, LoadOneAfterTheOther) {
    player.Settle();
    player.platform.TakeHeard();
    Load();
    std::vector<int> asked;
    for (const practice::Heard& heard : player.platform.TakeHeard()) {
        if (heard.way != practice::Heard::Received || heard.message.type != U2B_SERVICE_COMMAND) continue;
        auto in = heard.message.Read();
        in.ReadUint32();
        const auto outer = in.ReadObject<practice::Message>();
        if (outer.type == kContestService.outer) asked.push_back(outer.content.at(0));
    }
    EXPECT_THAT(asked, ElementsAre(7, 32, 4, 3, 5, 6, 32, 4, 3, 5, 6, 32, 4, 3, 5, 6));
    EXPECT_THAT(told, ElementsAre("contest 1", "contest 2", "contest 3", "finished"));
    EXPECT_TRUE(contests->IsContest("Echo1", 100));
    EXPECT_FALSE(contests->IsContest("Echo1", 101));
    EXPECT_TRUE(contests->IsContestRunning("Echo1", player.platform.Now()));
    EXPECT_FALSE(contests->IsContestRunning("Echo3", player.platform.Now()));

    contests->RequsetRankingInfo(1);
    player.Settle();
    EXPECT_EQ(contests->GetRankingInfoList().size(), 3u);
    EXPECT_EQ(contests->GetRankingInfoList().back().rankingId, 1u);
}

TEST_F(Contests, LostOrTruncatedAnswerStopsTheUpdateUntilTheNextRequest) {
    using Fault = practice::ServiceFault;
    for (const Fault& fault : {Fault{Fault::Lose, kContestService, ContestCode::Standing},
                               Fault{Fault::CutShort, kContestService, ContestCode::Conditions, 9}}) {
        player.platform.FaultService(fault);
        Load();
        EXPECT_THAT(told, ElementsAre());
        Load();
        EXPECT_EQ(told.size(), 4u);
    }
}

TEST_F(Contests, RoomsThatCloseDuringAnUpdateAreReportedAfterIt) {
    player.platform.FaultService({practice::ServiceFault::Lose, kContestService, ContestCode::Awards});
    Load();
    player.platform.Forward(61min);
    player.Settle();
    EXPECT_THAT(told, ElementsAre());
    Load();
    EXPECT_THAT(told, ElementsAre("contest 3", "finished", "closed 10001", "closed 10002"));
}

TEST_F(Contests, RankRisesAtTheTableAndInTheLobbyAndBelongsToOnePlayer) {
    auto ranking = Join("Echo1");
    EXPECT_TRUE(ranking->HasRanking());
    EXPECT_EQ(ranking->GetRankOrderInfoGroup().orders.at(0).rank, 0);

    Play("Echo1", 50, {600, -400});
    Play("Echo1", 500, {9000});  // outside the contest's stakes
    EXPECT_THAT(RanksAndScores(*ranking), ElementsAre(std::pair(2, 750), std::pair(3, 600), std::pair(4, 562)));
    player.platform.Forward(31min);
    Play("Echo1", 50, {100});  // counts three times
    EXPECT_THAT(RanksAndScores(*ranking), ElementsAre(std::pair(1, 1000), std::pair(2, 900), std::pair(3, 750)));
    EXPECT_EQ(ranking->GetCurrentScore(), 900);
    EXPECT_EQ(player.manager.GetPokerRankingModel()->GetDefaultRankingModel()->GetCurrentScore(), 900);
    const PlayerRankInfo standing = Standing(1);
    EXPECT_EQ(std::tuple(standing.myRank, standing.myScore, standing.befoerPlayerScore), std::tuple(2, 900, 1000));

    // A screen may still hold the old rankings, and release them only after the new ones have arrived.
    auto former = table;
    player.Leave();
    ranking = Join("Echo1");
    former.reset();
    Play("Echo1", 50, {10});
    EXPECT_EQ(ranking->GetCurrentScore(), 930);

    player.SignIn("bob");
    EXPECT_EQ(Join("Echo1")->GetCurrentScore(), 0);
    player.SignIn("ana");
    EXPECT_EQ(Join("Echo1")->GetCurrentScore(), 930);
}

TEST_F(Contests, PrizesArePaidOnceByRankAtTheEnd) {
    const auto ranking = Join("Echo1");
    Play("Echo1", 50, {800});
    player.platform.ReportRound("bob", "Echo1", 50, 2000);
    const std::uint32_t ana = player.platform.Money("ana"), bob = player.platform.Money("bob");
    player.platform.EndContests("Echo1");
    player.platform.Forward(61min);
    Play("Echo1", 50, {800});
    EXPECT_EQ(std::pair(player.Money() - ana, player.platform.Money("bob") - bob), std::pair(300u, 7000u));
    EXPECT_FALSE(ranking->HasRanking());
    EXPECT_EQ(ranking->GetCurrentScore(), 800);
}

TEST_F(Contests, ARoundRankingCountsTheBestThree) {
    const auto ranking = std::dynamic_pointer_cast<RankingRoundModel>(Join("Echo2"));
    ASSERT_TRUE(ranking);
    Play("Echo2", 1, {10, 50, 30, 20});
    EXPECT_THAT(ranking->GetRoundScroeHistory(), ElementsAre(50, 30, 20));
    EXPECT_EQ(ranking->GetCurrentScore(), 100);
    std::vector<PlayerInfo> top;
    ranking->GetTopPlayerInfo(top);
    EXPECT_EQ(std::pair(top.at(1).nickname, top.at(1).score), std::pair(std::wstring(L"安娜"), 100));
}

TEST_F(Contests, AMonsterComesWithItsContestLosesLifeAndIsFollowedByTheNext) {
    const auto ranking = std::dynamic_pointer_cast<RankingMonsterModel>(Join("Echo3"));
    ASSERT_TRUE(ranking);
    Play("Echo3", 1, {200});
    EXPECT_FALSE(ranking->HasRanking());
    player.platform.Forward(11min);
    Load();
    Play("Echo3", 1, {200});
    MonsterSetting inLobby;
    contests->GetMonsterSetting(3, inLobby);
    EXPECT_TRUE(ranking->HasRanking());
    EXPECT_EQ(std::tuple(ranking->GetMonsterSetting().life, inLobby.life, ranking->GetMonsterPlayerScore()), std::tuple(300, 300, 200));

    Play("Echo3", 1, {400});
    MonsterFinalAttack blow;
    MonsterSetting slain;
    EXPECT_TRUE(ranking->GetMonsterFinalAttack(blow, slain));
    EXPECT_EQ(std::tuple(blow.value1, slain.monsterNo, slain.life), std::tuple(1001u, 1, 0));
    contests->GetMonsterSetting(3, inLobby);
    EXPECT_EQ(std::pair(ranking->GetMonsterSetting().monsterNo, inLobby.monsterNo), std::pair(2, 2));
}

TEST(ShippedContests, EveryGameHasSomeAndTheirRivalsMove) {
    SignedIn player({.changes = R"({"games": [{"name": "New", "id": 77, "themes": [{"name": "New1"}, {"name": "New2"}]}]})"});
    const auto contests = player.manager.GetPassMessageModel();
    const auto bestScore = [&] {
        contests->RequsetPreRankingInfo(77);
        player.Settle();
        RankingInfoWithRankingId standing;
        contests->GetRankingInfoWithRankingId(contests->GetRankingInfoList().at(0).rankingId, standing);
        return standing.playerRankInfo.topPlayerInfo.players[0].score;
    };
    const int before = bestScore();
    EXPECT_EQ(contests->GetRankingInfoList().size(), 2u);
    player.platform.Forward(1h);
    EXPECT_GT(bestScore(), before);
}
