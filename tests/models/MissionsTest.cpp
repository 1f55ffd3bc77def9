/*
 * Checks the models for box missions, prize tasks and deposit steps against a practice platform
 * whose world is written as JSON. The `Missions` fixture signs a player in and listens to both
 * mission models. Its helpers report a round, move the clock or request a change and then settle,
 * so that a test reads the models after the platform has had its turn. Tests that need another
 * world or finer timing build their own `SignedIn`. A few tests hand commands straight to a model,
 * to imitate late lists or a notification.
 */
#include <gmock/gmock.h>

#include "models/missions/BoxMissionModel.h"
#include "models/missions/DepositActivityModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "tests/support/TraceLines.h"
#include "tests/support/Treasury.h"

using namespace Pv2;
using namespace testing;
using namespace std::chrono_literals;

namespace {

// Two rounds finish mission 1 and so reach box 1 at 10 points. With two missions taken, mission 4
// included, the score comes to 10 + 10 + 5 = 25, which is short of the 30 for box 2.
constexpr char kWorld[] = R"({"start": "2030-03-04 09:00:00",
    "boxMissions": {"seasons!": [
        {"games": [0], "maxTaken": 2, "boxes": [{"score": 10, "prize": {"amount": 100}}, {"score": 30, "prize": {"amount": 900}}], "missions": [
            {"id": 1, "name": "Play", "target": 2, "points": 10, "state": 1},
            {"id": 2, "name": "Win", "counts": "wins", "target": 2, "points": 10},
            {"id": 3, "name": "Flush", "hand": "flush", "points": 10},
            {"id": 4, "name": "Stake", "counts": "stakes", "target": 250, "points": 5, "state": 2}]},
        {"games": [1], "boxes": [{"score": 1000}], "missions": [{"id": 11, "target": 99}]}]},
    "prizeActivities": {"groups!": [
        {"id": 1, "daily": true, "tasks": [
            {"id": 1, "name": "First", "prize": {"amount": 10}},
            {"id": 2, "name": "Second", "after": 1, "byItself": true, "prize": {"amount": 200}},
            {"id": 3, "in": "Echo2", "prize": {"amount": 3000}}]},
        {"id": 2, "begins": 60, "ends": 120, "tasks": [{"id": 4, "name": "Late"}]}]}})";
// The JSON gives the seasons no id. The first one, which belongs to game 0, is found under 1.
constexpr std::uint32_t kLobbySeason = 1;

struct Missions : Test, BoxMissionModelCallbacks {
    // The body runs after the members below have been initialised, so both models exist here. The
    // last step lets the first data arrive before a test begins.
    Missions() {
        boxes->SetCallBackDelegate(this);
        tasks->SetCallBackDelegate(&claims);
        player.Settle();
    }

    void OnRecvMissionChangeResult(const BoxMissionResultItem& item) override { results.push_back(item.result); }
    // Shares `results` with the answers to changes, so a test that sent both kinds would see them
    // mixed, in the order of their arrival.
    void OnRecvMissionAwardResult(const BoxMissionAwardResult& award) override { results.push_back(award.result); }

    // The stake is 100 in each round, which is what mission 4 adds up. A positive `money` counts
    // as a win.
    void Round(std::int64_t money = 0, const std::string& theme = "Echo1", const std::string& hand = {}) {
        player.platform.ReportRound("ana", theme, 100, money, hand);
        player.Settle();
    }
    void Forward(Velkor::TimeSpan span) {
        player.platform.Forward(span);
        player.Settle();
    }
    // The answer adds an entry to `results`: 1 if the change was accepted, 0 if it was refused.
    void Change(std::uint32_t task, bool takes) {
        const BoxMissionRequestItem item{kLobbySeason, task, takes};
        boxes->RequestChangeState(&item);
        player.Settle();
    }
    // A missing record fails the test but doesn't stop it, and the caller then gets an empty
    // record.
    BoxMissionAchievementsData Record() const {
        BoxMissionAchievementsData record;
        EXPECT_TRUE(boxes->GetMissionAchievements(kLobbySeason, record));
        return record;
    }
    std::vector<std::uint32_t> Progress() const {
        std::vector<std::uint32_t> values;
        for (const BoxMissionTaskPoint& point : Record().taskPoints) values.push_back(point.value);
        return values;
    }
    std::vector<std::uint32_t> Groups() const {
        std::vector<std::uint32_t> ids;
        tasks->GetGroupId(ids);
        return ids;
    }

    // Must stay ahead of the two models, which are taken from its manager while the members are
    // initialised in this order.
    SignedIn player{{.changes = kWorld}};
    const std::shared_ptr<BoxMissionModel> boxes = player.manager.GetBoxMissionModel();
    const std::shared_ptr<PrizeActivityModel> tasks = player.manager.GetPrizeActivityModel();
    std::vector<std::uint32_t> results;
    // Keeps the answers about tasks apart from those about boxes, because the codes differ: 2
    // means a paid box, but a task that isn't finished yet.
    struct : PrizeActivityModelCallbacks {
        void OnRecvPrizeResult(const PrizeActivityReqPrizeResult& result) override { results.push_back(result.result); }
        void OnRecvPrizeInfo(ExtraMessage message) override { amounts.push_back(message.amount); }
        std::vector<std::uint32_t> results, amounts;
    } claims;
};

}

TEST_F(Missions, OnlyTakenMissionsCountAndTheirNumberIsLimited) {
    Change(2, true);
    Change(3, true);   // a third mission, although only two are allowed
    Change(4, false);  // mission 4 always counts, and can't be given up
    Round(500, "Echo1", "flush");
    // Flush stays at 0 despite the hand, because mission 3 was refused and isn't taken yet.
    EXPECT_THAT(Progress(), ElementsAre(1, 1, 0, 100));
    Change(2, false);
    Change(3, true);
    // In the order of the calls: mission 2 is taken, 3 and 4 are refused, and giving up 2 frees
    // the place for 3.
    EXPECT_THAT(results, ElementsAre(1, 0, 0, 1, 1));
    Round(500);
    Round(-500, "Echo1", "flush");
    // Play stops at its target of 2 after three rounds, and Win reads 0 once it has been given up.
    // Flush counts even though the round was lost, because the hand decides. The 300 staked is cut
    // to the target of 250.
    EXPECT_THAT(Progress(), ElementsAre(2, 0, 1, 250));
    EXPECT_EQ(Record().score, 25u);

    FinishedTasks finished;
    EXPECT_TRUE(boxes->GetIsComplete(finished));
    EXPECT_THAT(finished, ElementsAre(Pair("Play", "2/2"), Pair("Flush", "1/1"), Pair("Stake", "250/250")));
    Round();
    // A finished mission is reported by one call and not again, so a round that finishes nothing
    // new gives false.
    EXPECT_FALSE(boxes->GetIsComplete(finished));
}

TEST_F(Missions, ABoxPaysOnceUntilNoonResetsIt) {
    Round();
    Round();
    const std::uint32_t before = player.Money();
    EXPECT_TRUE(boxes->GetIsHaveBoxToGet());
    // At 10 points, box 1 can be paid and gets 2. Box 2 needs 30 points, and boxes 0 and 3 don't
    // exist, so these get 1. The second claim of box 1 gets 3.
    for (const int box : {2, 1, 0, 3}) boxes->ReqMissionAward(box);
    player.Settle();
    boxes->ReqMissionAward(1);
    player.Settle();
    EXPECT_THAT(results, ElementsAre(1, 2, 1, 1, 3));
    EXPECT_EQ(player.Money(), before + 100);
    EXPECT_FALSE(boxes->GetIsHaveBoxToGet());

    // Moves the clock from 09:00 to 12:00, when the season starts over.
    Forward(3h);
    EXPECT_THAT(Progress(), Each(0));
    EXPECT_THAT(Record().boxStates, Each(Field(&BoxMissionBoxState::received, 0)));
}

TEST_F(Missions, ListRequestedBeforeAClaimDoesNotCountAsItsAnswer) {
    Round();
    Round();
    // This list is requested before the claim, so it can't tell how the claim ended. The claim's
    // own answer is lost, which leaves the list as the one thing that could be mistaken for it.
    boxes->RequestAchievment(kLobbySeason);
    player.platform.FaultService({practice::ServiceFault::Lose, {ServiceType::ZynMission, 51}, MISSION_S2U_USER_MISSION_REPORT_ACK});
    boxes->ReqMissionAward(1);
    player.Settle();
    EXPECT_TRUE(boxes->GetIsHaveBoxToGet());
    // If the earlier list had settled the claim, nothing would be left for this call to clear up,
    // and the box would stay on offer.
    boxes->CheckUnansweredClaims();
    player.Settle();
    EXPECT_FALSE(boxes->GetIsHaveBoxToGet());
}

TEST(MissionPrizes, AreNotOfferedAgainAfterALateList) {
    SignedIn player({.changes = kWorld, .faster = 0});
    const auto boxes = player.manager.GetBoxMissionModel();
    const auto tasks = player.manager.GetPrizeActivityModel();
    const auto hasAll = [&] { return boxes->GetIsRecvAllData() && tasks->GetIsRecvAllData(); };
    ASSERT_TRUE(player.Await(hasAll));
    for (int round = 0; round < 2; ++round) player.platform.ReportRound("ana", "Echo1", 100, 0);
    ASSERT_TRUE(player.Await([&] { return boxes->GetIsHaveBoxToGet() && tasks->GetIsHavePrizeToGet(); }));
    BoxMissionAchievementsData record;
    PlayerAchievementsNew task;
    // These copies are taken before the claims and show the box and the task as still to be
    // claimed. Replayed later, they imitate lists that arrive too late.
    ASSERT_TRUE(boxes->GetMissionAchievements(kLobbySeason, record));
    ASSERT_TRUE(tasks->GetAchievement(1, 1, task));
    boxes->ReqMissionAward(1);
    tasks->RequestReceivePrize(1);
    ASSERT_TRUE(player.Await([&] { return !boxes->GetIsHaveBoxToGet() && !tasks->IsClaimOpen(); }));
    boxes->OnCommand(Command(BOX_MISSION_S2U_USER_ACHIEVEMENTS_ACK, record));
    while (NextSerial() < 1000) continue;  // until the next list counts as newer than the platform's
    SequenceCommandSender<PlayerAchievementsNew, std::uint32_t>(PRIZE_ACTIVITY_S2U_NEW_GAME_USER_ACHIEVEMENTS_ACK,
                                                                [&](const Command& part) { tasks->OnCommand(part); })
        .Send({task}, 1);
    // An offer that must not appear gives no event to wait for, so a few frames are run to let it
    // show up if it were going to.
    for (int frame = 0; frame < 10; ++frame) player.app.Step();
    EXPECT_FALSE(boxes->GetIsHaveBoxToGet());
    EXPECT_FALSE(tasks->GetIsHavePrizeToGet());
}

TEST_F(Missions, ListsAreAcceptedFromARestartedServiceThatNumbersThemFromOne) {
    PlayerAchievementsNew task;
    ASSERT_TRUE(tasks->GetAchievement(1, 1, task));
    // The list carries the number one million, far above those of a service that has just started.
    // A model that went on comparing with it after the restart would drop the new lists as old.
    Command late(PRIZE_ACTIVITY_S2U_NEW_GAME_USER_ACHIEVEMENTS_ACK, SequenceCommandHeader{1000000, true, 1});
    late.WriteContent(task);
    late.WriteContent(std::uint32_t{1});
    tasks->OnCommand(late);
    player.Settle();

    player.platform.SwitchService(ServiceType::ZynMission, false);
    // The round is reported while the service is off, so the value of 1 has to reach the model
    // after the restart.
    Round();
    player.platform.SwitchService(ServiceType::ZynMission, true);
    player.Settle();
    tasks->Renew();
    player.Settle();
    ASSERT_TRUE(tasks->GetAchievement(1, 1, task));
    EXPECT_EQ(task.value, 1u);
}

TEST_F(Missions, PointsOfASeasonCountOnlyForItsOwnBoxes) {
    Round();
    Round();
    // The season of game 1 has a single box, which needs many points. `GetSetting` returns this season, because its data arrives last.
    boxes->RequestBoxMissionSetting(1);
    player.Settle();
    std::vector<BoxMissionBoxState> ready;
    EXPECT_TRUE(boxes->GetCanReceiveBox(kLobbySeason, ready));
    EXPECT_THAT(ready, ElementsAre(Field(&BoxMissionBoxState::boxNo, 1)));
    // The 10 points belong to the lobby's season and reach its box 1. The season of game 1 must
    // not borrow them, and its box needs 1000.
    EXPECT_FALSE(boxes->GetCanReceiveBox(boxes->GetSetting().id, ready));
}

TEST_F(Missions, AnswerForAGameThatThePlayerHasLeftIsDropped) {
    boxes->RequestBoxMissionSetting(1);
    // Nothing is settled between these calls, so the answer for game 1 is still on its way here.
    // If it were accepted, the list would hold a second season.
    boxes->Clear();
    boxes->RequestBoxMission(0);
    player.Settle();
    std::vector<std::uint32_t> seasons;
    boxes->GetMissionId(seasons);
    EXPECT_THAT(seasons, ElementsAre(kLobbySeason));
}

TEST_F(Missions, GameWithoutMissionsIsRecognisedAndALostCheckCanBeRepeated) {
    player.platform.FaultService({practice::ServiceFault::Lose, {ServiceType::ZynMission, 51}});
    boxes->ReCheckMission(77);
    tasks->Clear();
    tasks->RequestIsHavePrizeActivity(77);
    player.Settle();
    // After a lost answer the data must count as incomplete. That differs from the tasks below,
    // where an answer has come and says that there are none.
    EXPECT_FALSE(boxes->GetIsRecvAllData());
    EXPECT_TRUE(tasks->GetIsRecvAllData());
    EXPECT_FALSE(tasks->GetIsHaveActivity());
    // Game 0 has a season in `kWorld`, yet no mission is expected after this check, so the zero
    // must stand for the game asked about before.
    boxes->ReCheckMission(0);
    player.Settle();
    EXPECT_TRUE(boxes->GetIsRecvAllData());
    EXPECT_FALSE(boxes->GetHasBoxMission());
    boxes->OnCommand(Command(BOX_MISSION_S2U_MISSION_NOTIFY, BoxMissionNotify{78, 1}));
    player.Settle();
    EXPECT_FALSE(boxes->GetIsRecvAllData()) << "a season has opened, and its data must be requested before the page opens";
}

TEST_F(Missions, TasksArePaidOnAClaimOrAutomaticallyInTheirOrderAndRoom) {
    tasks->RequestReceivePrize(1);
    player.Settle();
    Round();
    EXPECT_EQ(player.Money(), 100000u) << "the second task counts only after the first";
    EXPECT_TRUE(tasks->GetIsHavePrizeToGet());
    Round();
    for (const std::uint32_t task : {1, 1, 2, 3, 9}) tasks->RequestReceivePrize(task);
    player.Settle();
    // The first 2 belongs to the claim made before any round. Then task 1 is paid (1) and refused
    // as already paid (4), and so is task 2, which paid itself. Task 3 isn't finished (2), and
    // task 9 doesn't exist (5).
    EXPECT_THAT(claims.results, ElementsAre(2, 1, 4, 4, 2, 5));
    // The 200 of the second task comes without this callback, but it is in the balance: 100000 +
    // 10 + 200.
    EXPECT_THAT(claims.amounts, ElementsAre(10));
    EXPECT_EQ(player.Money(), 100210u);
    FinishedTasks finished;
    tasks->GetIsComplete(finished);
    EXPECT_THAT(finished, ElementsAre(Pair("First", "1/1"), Pair("Second，得 200", "1/1")));

    constexpr std::uint32_t kEcho2 = 10002;
    Round(0, "Echo2");
    // The round has already counted on the platform, but the model learns of the task in Echo2
    // when it asks for that theme.
    EXPECT_FALSE(tasks->GetIsHaveActivity(kEcho2));
    tasks->RequestByThemeId(kEcho2);
    player.Settle();
    EXPECT_TRUE(tasks->GetIsHaveActivity(kEcho2));
    PlayerAchievementsNew progress;
    EXPECT_TRUE(tasks->GetAchievement(1, 3, progress));
    EXPECT_EQ(progress.status, PRIZE_GIVE_CLAIMABLE);
}

TEST_F(Missions, RestartedTasksAreRequestedForThePlaceOfThePlayer) {
    constexpr std::uint32_t kEcho2 = 10002, kTask = 3;
    // Three ways to tell the model where the player is: by theme, by a check for game 1 and by
    // game id. After a restart, the model has to ask for the same place again, or the task in
    // Echo2 would be missing.
    const std::function<void()> places[] = {[&] { tasks->RequestByThemeId(kEcho2); }, [&] { tasks->RequestIsHavePrizeActivity(1); },
                                            [&] { tasks->RequestByGameId(1); }};
    for (const auto& enter : places) {
        tasks->Clear();
        enter();
        // Gives the task some progress, so that the 0 expected below shows a restart.
        Round(0, "Echo2");
        // On the first day, a group opens after an hour. Midnight passes during the 23 hours.
        for (const Velkor::TimeSpan span : {1h, 23h}) {
            Forward(span);
            EXPECT_TRUE(tasks->GetIsHaveActivity(kEcho2));
        }
        PlayerAchievementsNew progress;
        EXPECT_TRUE(tasks->GetAchievement(1, kTask, progress));
        EXPECT_EQ(progress.value, 0u);
        std::vector<ZynPrizeDataSetting> list;
        tasks->GetPrizeData(1, list);
        EXPECT_EQ(list.at(0).endTime.TimeOfDay(), 0h) << "a daily task ends at midnight";
        EXPECT_LE(list.at(0).endTime - player.platform.Now(), 24h);
    }
}

TEST_F(Missions, GroupsOpenCloseAndRestartWithTheCalendar) {
    Treasury treasury(player);
    EXPECT_THAT(Groups(), ElementsAre(1));
    Forward(1h);
    EXPECT_THAT(Groups(), ElementsAre(1, 2));
    // One round finishes tasks 1 and 4, but not task 2, which begins to count after task 1.
    Round();
    Forward(1h);
    EXPECT_THAT(Groups(), ElementsAre(1));
    // Task 4 is finished, so the refusal comes from its group, which closed 120 minutes after the
    // start.
    tasks->RequestReceivePrize(4);
    player.Settle();
    EXPECT_THAT(claims.results, ElementsAre(PrizeActivityReqPrizeResult::Expired));

    // Passes many midnights in one step. Task 1 pays its 10 once, because no round follows that
    // could finish it again.
    Forward(40 * 24h);
    PlayerAchievementsNew progress;
    EXPECT_TRUE(tasks->GetAchievement(1, 1, progress));
    EXPECT_EQ(progress.status, PRIZE_GIVE_NONE);
    EXPECT_EQ(player.Money(), 100010u) << "a prize must be paid at the end even if the player hasn't claimed it";
}

TEST(MissionPrizes, TasksOfAGameRestartEvenIfTheLobbyHasNone) {
    // The single task belongs to Echo2, so the model must notice the new day without any task in
    // the lobby.
    SignedIn player{{.changes = R"({"start": "2030-03-04 09:00:00", "prizeActivities": {"groups!": [
        {"id": 1, "daily": true, "tasks": [{"id": 3, "in": "Echo2"}]}]}})"}};
    const auto tasks = player.manager.GetPrizeActivityModel();
    tasks->RequestIsHavePrizeActivity(1);
    player.platform.ReportRound("ana", "Echo2", 100, 0);
    player.Settle();
    player.platform.Forward(24h);
    player.Settle();
    EXPECT_TRUE(tasks->GetIsHaveActivity());
    PlayerAchievementsNew progress;
    EXPECT_TRUE(tasks->GetAchievement(1, 3, progress));
    EXPECT_EQ(progress.value, 0u);
}

TEST(DepositMissions, EachStepPaysOnceWhenEnoughIsPaidIn) {
    SignedIn player;
    const auto model = player.manager.GetDepositActivityModel();
    struct : DepositActivityModelCallbacks {
        void OnRevCheckResult(CheckActivityResult&) override { ++paid; }
        void OnClaimRefused(CheckActivityResult&) override { ++refused; }
        void OnRevRefresh() override { ++refreshed; }
        int paid = 0, refused = 0, refreshed = 0;
    } panel;
    model->SetCallBackDelegate(&panel);
    player.platform.Deposit("ana", 499);
    model->RequestPlayerData(1);
    // Starts before the claims, because the callback for a refusal is the same in both cases and
    // the trace lines tell the reasons apart.
    TraceLines lines;
    // With 499 paid in, the first claim of step 1 earns 1000. The second is refused because the
    // step has been paid, and step 2 needs a larger deposit.
    for (const std::uint32_t step : {1, 1, 2}) {
        model->RequestCheckActivity(1, step);
        player.Settle();
    }

    EXPECT_TRUE(model->GetHasRefillMission());
    EXPECT_EQ(panel.refreshed, 1);
    EXPECT_EQ(panel.paid, 1);
    EXPECT_EQ(panel.refused, 2);
    EXPECT_EQ(player.Money(), 101000u);
    EXPECT_EQ(lines.Count("已領過獎勵"), 1);
    EXPECT_EQ(lines.Count("儲值金額不足"), 1);
    PlayerData data;
    model->GetPlayerData(1, data);
    // A claim doesn't use up the deposit: the amount is still 499.
    EXPECT_EQ(data.amount, 499u);
    EXPECT_THAT(data.activities, Contains(Field(&ActivityData::received, true)).Times(1));
}
