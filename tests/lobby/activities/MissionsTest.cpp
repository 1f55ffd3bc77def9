/*
 * Plays the missions of the lobby and the game tables, namely boxes, tasks and deposit steps, from
 * the first progress to the paid prize. Rounds reported to the practice platform make the
 * progress, the models receive it, and the pages show what the models hold. Lost answers, lag,
 * services that are switched off and jumps of the clock disturb this path, and the tests check
 * that the pages recover and that a prize isn't offered twice. Some tests send commands to a model
 * directly to fix the order of the answers.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "bridges/table/LuaMissionLayer.h"
#include "engine/input/Input.h"
#include "engine/widgets/MenuItem.h"
#include "lobby/missions/ActivityPanel.h"
#include "lobby/missions/MissionLayer.h"
#include "lobby/missions/boxes/BoxMissionDetailPanel.h"
#include "lobby/missions/boxes/BoxMissionPanel.h"
#include "lobby/missions/deposits/DepositActivityPanel.h"
#include "lobby/missions/tasks/PrizeActivityPanelBase.h"
#include "lobby/notices/ActivityMessage.h"
#include "lobby/stage/LobbyStage.h"
#include "models/PokerServiceManager.h"
#include "models/missions/BoxMissionModel.h"
#include "net/settings/ReleaseVersion.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "tests/support/TraceLines.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/lists/BaseTableView.h"

namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::HasSubstr;

// Number 52 of this service answers for the tasks, and number 51 for the boxes and their missions.
constexpr practice::Address kTasks{Pv2::ServiceType::ZynMission, 52};

// Each round ends with a loss of 10, so it counts for missions about rounds played but not for
// those about wins. The pause gives the platform's update time to arrive before the next round.
void Play(InLobby& player, int rounds, const std::string& room = "P13Game_1") {
    for (int i = 0; i < rounds; ++i) {
        player.platform.ReportRound("ana", room, 10, -10);
        player.Run(0.3s);
    }
}

void OpenTasks(InLobby& player) {
    player.Open(LOBBY_LAYER_MISSION);
    player.TapText("大廳任務");
}

void Close(InLobby& player) {
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

/// Returns the progress of all tasks by id, including those outside the view.
std::map<std::uint32_t, std::uint32_t> Progress(InLobby& player) {
    std::map<std::uint32_t, std::uint32_t> tasks;
    for (const BaseTableView* table : player.All<BaseTableView>()) {
        for (const auto& cell : table->Cells()) {
            const auto* row = dynamic_cast<PrizeActivityCellBase*>(cell.Get());
            // Rows of cell type 0 are left out, so only rows with a task of their own enter the
            // map. A task that isn't listed is missing from the map, rather than present with
            // progress 0.
            if (row && row->getCellType() != 0) tasks[row->GetEntry().task.activityId] = row->GetEntry().progress;
        }
    }
    return tasks;
}

TEST(LobbyMissions, ABoxIsClaimedOnceAndPaid) {
    InLobby player;
    player.Open(LOBBY_LAYER_MISSION);
    EXPECT_TRUE(player.Shows("0/5"));
    EXPECT_FALSE(player.Find("getBox"));
    Play(player, 5);
    ASSERT_TRUE(player.Await([&] { return player.Find("getBox"); }));
    player.Picture("missions-daily");

    const std::uint32_t before = player.Money();
    player.Tap("getBox");
    EXPECT_EQ(player.AnswerBox(), "恭喜獲得ｉ幣 X 300，虛寶稍後請至領取專區確認。");
    EXPECT_TRUE(player.Await([&] { return player.Money() == before + 300; }));
    EXPECT_FALSE(player.Find("getBox"));
    player.Picture("missions-claimed");
    player.TapText("儲值任務");
    player.Run(1s);
    player.Picture("missions-deposit");

    Close(player);
    // After a new sign-in the state comes from the platform. The points must still be there and
    // the box must still count as claimed, which a mark on the old page alone couldn't achieve.
    player.SignOut();
    player.SignIn("ana");
    player.Open(LOBBY_LAYER_MISSION);
    EXPECT_TRUE(player.Shows("20"));
    EXPECT_FALSE(player.Find("getBox"));
}

TEST(LobbyMissions, TaskIsClaimedAndTheNextOneAppears) {
    InLobby player;
    OpenTasks(player);
    // One win and one loss make two rounds, which is what the task 今天玩2局 needs.
    player.platform.ReportRound("ana", "P13Game_1", 10, 10);
    Play(player, 1);
    ASSERT_TRUE(player.Await([&] { return player.Find("claimTask"); }));
    EXPECT_EQ(Progress(player).at(11), 1u) << "the progress of a task in the second group";
    // Task 3 follows the task that is about to be claimed, so it must not be listed yet.
    EXPECT_FALSE(Progress(player).contains(3));
    player.Picture("missions-tasks");

    // Set before the tap, so that it meets this claim. After the refusal the button has to work
    // again, because the same task is claimed once more below.
    player.platform.FaultService({practice::ServiceFault::Refuse, kTasks, Pv2::PRIZE_ACTIVITY_S2U_REWARD_ACK, 3});
    player.Tap("claimTask");
    EXPECT_EQ(player.AnswerBox(), "任務過期");

    const std::uint32_t before = player.Money();
    player.Tap("claimTask");
    ASSERT_TRUE(player.Await([&] { return player.Find("Particle"); }));
    player.Run(0.3s);
    player.Picture("missions-claiming");
    EXPECT_TRUE(player.AwaitText("獲得 200 ｉ幣"));
    EXPECT_EQ(player.Money(), before + 200);
    Play(player, 1);
    EXPECT_FALSE(player.Find("claimTask")) << "an update doesn't bring the button back";

    Close(player);
    OpenTasks(player);
    EXPECT_TRUE(Progress(player).contains(3));

    // If the answer comes after the player has left the page, or is lost, the task is paid and isn't offered again.
    player.platform.ReportRound("ana", "P13Game_1", 50000, -10);
    ASSERT_TRUE(player.Await([&] { return player.Find("claimTask"); }));
    // The lag keeps the claim on its way while the page closes, so its answer finds no page.
    practice::Lag::Set(1000, 1000);
    player.Tap("claimTask");
    Close(player);
    player.Run(2s);
    practice::Lag::Set(0, 0);
    OpenTasks(player);
    player.Run(1s);
    EXPECT_FALSE(player.Find("claimTask"));
    Play(player, 8);
    player.platform.FaultService({practice::ServiceFault::Lose, kTasks, Pv2::PRIZE_ACTIVITY_S2U_REWARD_ACK});
    player.Tap("claimTask");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("沒有回應"));
    // 200 came from the first task. The other 800 are the prizes of the last two claims, the one
    // answered after the page had closed and the one whose answer was lost, so both were paid.
    EXPECT_EQ(player.Money(), before + 200 + 800);
    EXPECT_FALSE(player.Find("claimTask"));
}

TEST(LobbyMissions, ClaimDuringAMaintenanceIsReportedWhenItIsOver) {
    // The account has already deposited 1000 and the only step needs 100, so the deposit prize can
    // be claimed from the start.
    InLobby player({.changes = R"({"accounts": [{"name": "ana", "deposit": 1000}], "depositMissions": {"groups!": [
        {"id": 1, "steps": [{"id": 1, "target": 100, "prizes": [{"amount": 1000, "name": "ｉ幣"}]}]}]}})"});
    Play(player, 2);
    player.Open(LOBBY_LAYER_MISSION);
    const std::tuple<const char*, const char*, Pv2::ServiceType> claims[] = {{"大廳任務", "claimTask", Pv2::ServiceType::ZynMission},
                                                                             {"儲值任務", "award", Pv2::ServiceType::PokerOperation}};
    for (const auto& [tab, button, service] : claims) {
        player.TapText(tab);
        // The service goes away before the tap, so the claim can't be answered.
        player.platform.SwitchService(service, false);
        player.Tap(button);
        // Keeps the app going for ninety steps while the claim waits. The report is looked for
        // only after the service has come back.
        for (int second = 0; second < 90; ++second) player.app.Step(1);
        player.platform.SwitchService(service, true);
        EXPECT_TRUE(player.AwaitText("沒有回應", 2s)) << tab;
        player.AnswerBox();
        const std::uint32_t before = player.Money();
        // The failed claim must not block the prize: the same button has to work a second time and
        // pay.
        player.Tap(button);
        EXPECT_TRUE(player.Await([&] { return player.Money() > before; }));
    }
}

TEST(LobbyMissions, MessageBoxesShowAgainIfThePageClosesDuringTheAnimation) {
    InLobby player;
    Play(player, 2);
    OpenTasks(player);
    player.Tap("claimTask");
    ASSERT_TRUE(player.Await([&] { return player.Find("Particle"); }));
    // Leaves while the particles are still in the air, so the animation never reaches its normal
    // end.
    player.Page()->OnBackGame(nullptr);
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    // Boxes are held back during the animation. If closing the page didn't release them, this one
    // would not appear.
    MsgBoxMgr::GetInstance()->RequestMsgBox(1, "還在");
    EXPECT_EQ(player.AnswerBox(), "還在");

    player.platform.ReportRound("ana", "P13Game_1", 50000, -10);
    OpenTasks(player);
    player.Tap("claimTask");
    ASSERT_TRUE(player.Await([&] { return player.Find("Particle"); }));
    // The second way out: here the whole stage goes away under the running animation, without the
    // page being closed first.
    player.platform.SignInElsewhere("ana");
    ASSERT_TRUE(player.Await([&] { return !player.Stage(); }));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN)) << "the app signs the player in again";
    MsgBoxMgr::GetInstance()->RequestMsgBox(1, "又在");
    EXPECT_EQ(player.AnswerBox(), "又在");
}

TEST(LobbyMissions, ListsAndProgressMayArriveInEitherOrder) {
    constexpr practice::Address kBoxes{Pv2::ServiceType::ZynMission, 51};
    constexpr std::uint8_t kLists = Pv2::PRIZE_ACTIVITY_U2S_NEW_GAME_ACTIVITY_SETTING_REQ;
    constexpr std::uint8_t kProgress = Pv2::PRIZE_ACTIVITY_U2S_NEW_GAME_USER_ACHIEVEMENTS_REQ;
    InLobby player;
    Play(player, 1);
    const auto boxes = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    // Loses the two lists, the missions and the awards, but not the progress. After Clear the
    // model therefore has numbers without anything to apply them to.
    for (const int list : {Pv2::BOX_MISSION_S2U_MISSION_CONDITION_ACK, Pv2::BOX_MISSION_S2U_MISSION_AWARD_ACK})
        player.platform.FaultService({practice::ServiceFault::Lose, kBoxes, list});
    boxes->Clear();
    OpenTasks(player);
    player.TapText("每日任務");
    EXPECT_FALSE(player.Shows("1/5"));
    // Asks for the missions alone. The progress isn't requested again, so 1/5 can only appear if
    // the model has kept what came before the list.
    boxes->SendCommand(Pv2::Command(Pv2::BOX_MISSION_U2S_MISSION_CONDITION_REQ, boxes->GetSetting().id));
    EXPECT_TRUE(player.AwaitText("1/5", 2s));
    Play(player, 4);
    // Five rounds are enough for the box, but without the list of awards there is nothing to claim
    // yet.
    EXPECT_FALSE(player.Find("getBox"));
    boxes->SendCommand(Pv2::Command(Pv2::BOX_MISSION_U2S_MISSION_AWARD_REQ, boxes->GetSetting().id));
    EXPECT_TRUE(player.Await([&] { return player.Find("getBox"); }, 2s));

    player.TapText("大廳任務");
    const auto tasks = Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel();
    // Holds back the answer to the opening question, so that the lists and the progress come
    // through the test's own requests, in the order that it chooses.
    player.platform.FaultService({.address = kTasks, .command = Pv2::PRIZE_ACTIVITY_S2U_CHECK_ALL_ACTIVITY_ACK, .times = 0});
    for (const auto& [first, second] : {std::pair(kLists, kProgress), {kProgress, kLists}}) {
        tasks->Clear();
        for (const std::uint8_t question : {first, second}) {
            EXPECT_TRUE(Progress(player).empty()) << "tasks must not appear before their progress is known: all would be at zero";
            tasks->SendCommand(Pv2::Command(question, Pv2::PrizeRequestWithGameId{}));
            player.Run(1s);
        }
        // Five rounds have been played, but task 1 needs only two and its progress stops there. A
        // missing task would read as 0 here, so this also checks that the task is listed.
        EXPECT_EQ(Progress(player)[1], 2u);
    }
}

TEST(LobbyMissions, LostListsAreRequestedWhenThePageOpens) {
    // The first set loses the answers to the opening questions. The second lets those pass and
    // loses the lists and the progress that follow.
    const std::vector<std::pair<int, int>> lost[] = {
        {{51, Pv2::BOX_MISSION_S2U_GAME_CHECK_MISSION_ACK}, {52, Pv2::PRIZE_ACTIVITY_S2U_CHECK_ALL_ACTIVITY_ACK}},
        {{51, Pv2::BOX_MISSION_S2U_GAME_MISSION_SETTING_ACK},
         {52, Pv2::PRIZE_ACTIVITY_S2U_NEW_GAME_ACTIVITY_SETTING_ACK},
         {52, Pv2::PRIZE_ACTIVITY_S2U_NEW_GAME_USER_ACHIEVEMENTS_ACK}}};
    // Starts without a user, because the faults have to be in place before the sign-in sends its
    // first questions.
    InLobby player({.user = ""});
    for (const auto& answers : lost) {
        for (const auto& [model, answer] : answers)
            player.platform.FaultService({.address = {kTasks.service, model}, .command = answer, .times = 0});
        player.SignIn("ana");
        player.Run(2s);
        // The faults must end before the page opens, or the answers to the page's own requests
        // would be lost as well.
        player.platform.ClearFaults();
        player.Open(LOBBY_LAYER_MISSION);
        EXPECT_TRUE(player.Shows("每日任務") && player.Shows("大廳任務"));
        Close(player);
        player.SignOut();
    }
}

TEST(LobbyMissions, ProgressMadeDuringAnOutageShowsWhenThePageOpensNext) {
    InLobby player;
    player.Run(2s);
    player.platform.SwitchService(kTasks.service, false);
    // These two rounds count on the platform, but the updates about them can't reach the app.
    Play(player, 2);
    player.platform.SwitchService(kTasks.service, true);
    player.Run(1s);
    // Slows the answers down, so that the old progress can be seen before the new one replaces it.
    practice::Lag::Set(500, 500);
    TraceLines lines;
    player.Open(LOBBY_LAYER_MISSION);
    EXPECT_TRUE(player.Shows("0/5")) << "the page shows the old progress until the new one arrives";
    EXPECT_TRUE(player.AwaitText("2/5", 3s));
    player.TapText("大廳任務");
    EXPECT_TRUE(player.Await([&] { return Progress(player)[1] == 2; }, 3s));
    player.Run(3s);
    Close(player);
    player.Open(LOBBY_LAYER_MISSION);
    player.Run(3s);
    // The page was opened twice, but each question was traced once. The first opening has to ask
    // because of the outage, and the second must rely on what the app has learned since.
    EXPECT_EQ(lines.Count("Receive : BOX_MISSION_S2U_GAME_CHECK_MISSION_ACK"), 1);
    EXPECT_EQ(lines.Count("PrizeActivityModel::RequestIsHavePrizeActivity"), 1);
}

TEST(LobbyMissions, OldSeasonEndsEvenIfOnlyTheNextOneIsAnnounced) {
    constexpr std::uint32_t kOpened = 1;
    InLobby player;
    Play(player, 5);
    const auto boxes = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    ASSERT_TRUE(player.Await([&] { return boxes->GetIsHaveBoxToGet(); }));
    // Holds back the notices about seasons, so that the app learns of the change only through the
    // one delivered by hand below.
    player.platform.FaultService({.address = {kTasks.service, 51}, .command = Pv2::BOX_MISSION_S2U_MISSION_NOTIFY, .times = 0});
    player.platform.Forward(24h);  // a new season begins, but the message about it is lost
    // Announces the new season without saying that the old one has ended. The box was earned in
    // the old season, so it must disappear and the count must start at 0/5 again.
    boxes->OnCommand(Pv2::Command(Pv2::BOX_MISSION_S2U_MISSION_NOTIFY, Pv2::BoxMissionNotify{1, kOpened}));
    player.Run(1s);
    EXPECT_FALSE(boxes->GetIsHaveBoxToGet());
    player.Open(LOBBY_LAYER_MISSION);
    EXPECT_TRUE(player.Shows("0/5"));
}

TEST(LobbyMissions, PageOpensQuicklyAfterTheSignIn) {
    InLobby player({.user = ""});
    practice::Lag::Set(1000, 1000);
    player.SignIn("ana");
    const auto begin = Velkor::TickClock::Now();
    // Sends the event of the menu button directly after the sign-in, while its answers are still
    // on their way. The page has to use these answers when they arrive.
    engine::Events::Send(LobbyEvent::kButton, LOBBY_LAYER_MISSION, 0);
    EXPECT_TRUE(player.AwaitText("每日任務"));
    EXPECT_LT(Velkor::TickClock::Now() - begin, 3000u) << "the page has requested data again that the app already had";
}

TEST(LobbyMissions, TheNextSeasonShowsOnTheOpenPage) {
    constexpr std::uint32_t kClosed = 0, kOpened = 1;
    InLobby player;
    player.Open(LOBBY_LAYER_MISSION);
    // Hands a notice about the season straight to the model, gives the page a second to react, and
    // tells whether the daily mission is visible afterwards.
    const auto showsAfter = [&](std::uint32_t kind) {
        const auto boxes = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
        boxes->OnCommand(Pv2::Command(Pv2::BOX_MISSION_S2U_MISSION_NOTIFY, Pv2::BoxMissionNotify{1, kind}));
        player.Run(1s);
        return player.Shows("任意遊戲玩5局");
    };
    EXPECT_FALSE(showsAfter(kClosed));
    // The result isn't checked, because this call only opens the season again before the reset
    // that follows.
    showsAfter(kOpened);
    EXPECT_TRUE(showsAfter(Pv2::BoxMissionNotify::kReset));
    player.TapText("大廳任務");
    EXPECT_FALSE(showsAfter(kOpened)) << "the missions must not cover the list of another tab";
}

TEST(LobbyMissions, ASlowLinkStillOpensThePageWithAllItsTabs) {
    InLobby player;
    // The room list opens before the lag is set, so only the mission page has to cope with the
    // slow link.
    player.Open(LOBBY_LAYER_POKER_13);
    practice::Lag::Set(1200, 1200);  // the page needs three answers, one after the other
    player.Open(LOBBY_LAYER_MISSION);
    EXPECT_TRUE(player.Shows("每日任務"));
}

TEST(LobbyMissions, GameShowsItsOwnMissionsAndTheLobbyThenItsOwnAgain) {
    InLobby player;
    player.Open(LOBBY_LAYER_POKER_13);
    player.Open(LOBBY_LAYER_MISSION);
    // In this lobby the page shows the game's own mission with a target of 3, not the mission with
    // a target of 5 from the main lobby.
    EXPECT_TRUE(player.AwaitText("0/3"));
    Play(player, 1);
    EXPECT_TRUE(player.AwaitText("1/3")) << "this mission counts although the player hasn't taken it";
    player.TapText("遊戲任務");
    EXPECT_TRUE(player.AwaitText("新手廳"));
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_POKER_13));
    engine::Events::Send(LobbyEvent::kLeftGame);  // as after a game at a table
    player.Run(1s);
    // After a game the page must still close to the room list, not to the main page.
    player.Open(LOBBY_LAYER_MISSION);
    player.TapText("遊戲任務");
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_POKER_13));
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    // Back on the main page, the lobby's missions and tasks have to replace those of the game.
    player.Open(LOBBY_LAYER_MISSION);
    EXPECT_TRUE(player.AwaitText("任意遊戲玩5局"));
    player.TapText("大廳任務");
    EXPECT_TRUE(player.AwaitText("今天玩2局"));
}

TEST(LobbyMissions, LaterGroupAppearsAndDisappearsWithoutTheOthers) {
    // The key "groups" without "!" changes the group of this name and leaves the others in place.
    // The next test writes "groups!" to replace the whole list.
    InLobby player({.changes = R"({"prizeActivities": {"groups": [{"name": "週末加碼", "begins": 5, "ends": 10}]}})"});
    OpenTasks(player);
    EXPECT_FALSE(Progress(player).contains(21));
    // The group runs from minute 5 to minute 10. The first jump leads to minute 6, inside this
    // range, and the second to minute 12, after its end.
    player.platform.Forward(6min);
    EXPECT_TRUE(player.Await([&] { return Progress(player).contains(21); }));
    player.platform.Forward(6min);
    EXPECT_TRUE(player.Await([&] { return !Progress(player).contains(21); }));
    EXPECT_TRUE(Progress(player).contains(1) && Progress(player).contains(11));
}

TEST(LobbyMissions, WithNothingOnOfferThePageSaysSoAndCloses) {
    InLobby player(
        {.changes = R"({"boxMissions": {"seasons!": []}, "prizeActivities": {"groups!": []}, "depositMissions": {"groups!": []}})"});
    // Sends the button's event directly, because the page isn't expected to stay open here.
    engine::Events::Send(LobbyEvent::kButton, LOBBY_LAYER_MISSION, 0);
    EXPECT_EQ(player.AnswerBox(), "任務尚未開啟");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(TableMissions, CanBeTakenUpToTheLimitGivenUpAndClaimed) {
    // Up to three missions can be taken at once. One finished mission gives 20 points, which is
    // just enough for the first box, while the second box needs 40.
    InLobby player({.changes = R"({"boxMissions": {"seasons": [{"name": "牌桌寶箱", "maxTaken": 3,
        "boxes!": [{"score": 20, "prize": {"amount": 200, "name": "ｉ幣"}}, {"score": 40, "prize": {"amount": 500, "name": "ｉ幣"}}],
        "missions!": [{"id": 11, "name": "試玩3局", "counts": "rounds", "target": 3, "points": 20},
                      {"id": 12, "name": "試贏2局", "counts": "wins", "target": 2, "points": 20},
                      {"id": 13, "name": "試贏5000ｉ幣", "counts": "winnings", "target": 5000, "points": 20},
                      {"id": 14, "name": "試玩10局", "counts": "rounds", "target": 10, "points": 20},
                      {"id": 15, "name": "試贏5局", "counts": "wins", "target": 5, "points": 30}]}]}})"});
    player.Open(LOBBY_LAYER_POKER_13);
    const Pv2::PokerServiceManager& services = *Pv2::PokerServiceManager::Instance();
    // No table has been joined, so the test itself asks both models for the game's missions before
    // it creates the panel.
    services.GetBoxMissionModel()->ReCheckMission(1503);
    services.GetPrizeActivityModel()->RequestIsHavePrizeActivity(1503);
    player.Stage()->AddChild(ActivityPanel::create(ACTIVITY_TYPE_GAME), 100);
    player.Tap("activityButton");
    ASSERT_TRUE(player.AwaitText("試玩3局"));
    // Counts what the model regards as taken, while the count of 進行中 further down checks what the
    // panel shows.
    const auto running = [&] {
        const auto missions = services.GetBoxMissionModel()->GetMissionSet();
        return std::ranges::count(missions, Pv2::TASK_STATE_TAKEN, &Pv2::BoxMissionModel::MissionSetEntry::state);
    };
    practice::Lag::Set(300, 300);
    // This progress arrives before the answers to the taps below.
    services.GetBoxMissionModel()->RequestAchievment(services.GetBoxMissionModel()->GetSetting().id);
    for (const char* mission : {"試玩3局", "試贏2局", "試贏5000"}) player.TapText(mission);
    ASSERT_TRUE(player.Await([&] { return running() == 3; }));
    EXPECT_EQ(std::ranges::count(player.Texts(), "進行中"), 3);
    practice::Lag::Set(0, 0);
    player.Picture("table-missions");
    // Brings the fourth mission into view, so that it can be tapped.
    player.All<BaseTableView>().back()->ScrollToIndex(2, false);
    player.TapText("試玩10局");
    EXPECT_EQ(player.AnswerBox(), "一次最多只能接3個任務");
    // A tap on a mission that is already taken asks whether to give it up. The question is still
    // open when the late answer arrives, and that answer must change neither the rows nor the
    // question.
    player.TapText("試贏5000");
    const std::uint32_t season = services.GetBoxMissionModel()->GetSetting().id;
    // A late answer: the platform has accepted this mission.
    player.All<BoxMissionPanel>().front()->OnRecvMissionChangeResult({season, 13, 1});
    EXPECT_EQ(std::ranges::count(player.Texts(), "進行中"), 3);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("確定要放棄任務嗎"));
    EXPECT_TRUE(player.Await([&] { return running() == 2; }));
    player.Run(0.5s);

    const engine::Vec2 detail = player.Find("missionDetail")->NodeToWorld({10, 10});
    // The rules show only while the finger stays down, so the touch is held between the two phases
    // instead of being a simple tap.
    engine::Input::InjectTouch(engine::Input::Phase::Began, detail);
    player.Run(0.6s);
    EXPECT_TRUE(player.Shows("同時最多接取3個任務"));
    player.Picture("table-rules");
    engine::Input::InjectTouch(engine::Input::Phase::Ended, detail);
    player.Run(0.6s);
    EXPECT_TRUE(player.All<BoxMissionDetailPanel>().empty());

    player.Tap("missionTab1");
    EXPECT_TRUE(player.AwaitText("本廳玩20局"));
    player.Run(0.5s);
    player.Picture("table-tasks");
    player.Tap("missionClose");
    EXPECT_FALSE(player.Find("activityPresent"));

    ActivityMessage& notices = *ActivityMessage::Instance();
    // Keeps the notices from being shown, so that they stay in the queue and the loop below can
    // count them.
    notices.SetEnableShow(false);
    // Completes 試玩3局, which was taken above. Its 20 points reach the first box, so the present
    // appears at the table.
    Play(player, 3);
    ASSERT_TRUE(player.Await([&] { return player.Find("activityPresent"); }));
    int told = 0;
    // GetMessage returns false once the queue is empty. Each notice that names the mission adds 1,
    // and the player must be told exactly once.
    for (ActivityMessageEntry notice; notices.GetMessage(notice);) told += notice.message.find("試玩3局") != notice.message.npos;
    EXPECT_EQ(told, 1);
    std::set<float> heights;
    // The present has to move: more than ten different heights within four seconds show that it
    // doesn't stand still. The comma operator records the height first and then looks at the
    // count.
    EXPECT_TRUE(player.Await([&] { return heights.insert(player.Find("activityPresent")->Position().y), heights.size() > 10; }, 4s));
    player.Picture("table-present");
    const std::uint32_t before = player.Money();
    player.Tap("activityPresent");
    EXPECT_TRUE(player.Await([&] { return player.Money() == before + 200 && !player.Find("activityPresent"); }));
    EXPECT_TRUE(player.Find("missionWindow")) << "the panel stays open, because there are more boxes to reach";

    // Of the three missions taken first, one was given up and one is finished, so one is still
    // running. Taking two more gives 2 and then 3, although this makes four with the finished one.
    for (const auto& [mission, taken] : {std::pair("試贏5000", 2), {"試玩10局", 3}}) {
        player.TapText(mission);
        EXPECT_TRUE(player.Await([&] { return running() == taken; }, 5s)) << "a finished mission doesn't count towards the limit";
    }
}

TEST(TableMissions, TasksShareOneHeadingAndShowProgressMadeDuringAnOutage) {
    constexpr GameClientId kEcho{200};
    InLobby player({.changes = R"({"prizeActivities": {"groups!": [
        {"id": 1, "name": "甲組", "tasks": [{"id": 1, "name": "先玩", "in": "Echo1", "target": 5}, {"id": 2, "name": "再玩", "in": "Echo1", "after": 1}]},
        {"id": 2, "name": "乙組", "tasks": [{"id": 3, "name": "另外玩", "in": "Echo1", "target": 3}]}]}})"});
    player.user.Join(kEcho, "Echo1", {1, 0, 0});
    ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(kEcho); }));
    LuaMissionLayer::SendRequestPrizeActivity(kEcho);
    player.Run(2s);
    LuaMissionLayer::GetInstance()->ShowMission(kEcho);
    player.Run(1s);
    player.Picture("table-groups");
    // Starts above any position on the screen. For each text, std::exchange returns the previous
    // height and stores the present one, so the texts must stand below one another in the order of
    // the list: one heading, then the tasks of both groups mixed.
    float above = 10000;
    for (const char* text : {"乙組", "再玩", "另外玩", "先玩"}) {
        ASSERT_TRUE(player.Shows(text)) << text;
        EXPECT_LT(player.FindText(text)->NodeToWorld({}).y, std::exchange(above, player.FindText(text)->NodeToWorld({}).y)) << text;
    }
    EXPECT_FALSE(player.Shows("甲組"));
    // This round brings the task to 1/3 in the usual way. The next one is played while the panel
    // is closed and the service is off, so 2/3 can appear only if the app asks again afterwards.
    Play(player, 1, "Echo1");

    player.Tap("missionClose");
    player.platform.SwitchService(kTasks.service, false);
    Play(player, 1, "Echo1");
    player.platform.SwitchService(kTasks.service, true);
    player.Run(1s);
    LuaMissionLayer::GetInstance()->ShowMission(kEcho);
    EXPECT_TRUE(player.AwaitText("2/3", 3s)) << "the round that was played during the outage must count";
}

TEST(TableMissions, TheBridgeShowsARoomsTasksInOneLayer) {
    constexpr GameClientId kEcho{200};
    InLobby player({.user = "vip"});
    player.user.Join(kEcho, "Echo1", {1, 0, 0});
    ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(kEcho); }));
    LuaMissionLayer::SendRequestPrizeActivity(kEcho);
    ASSERT_TRUE(player.Await([&] { return LuaMissionLayer::GetIsHavePrizeActivity(kEcho); }));

    // Collects the addresses of the layers. The layer leaves the screen between the two rounds,
    // but the bridge has to show the same one again instead of creating another.
    std::set<const MissionLayer*> layers;
    for (int time = 0; time < 2; ++time) {
        LuaMissionLayer::GetInstance()->ShowMission(kEcho);
        player.Run(1s);
        layers.insert(player.All<MissionLayer>().at(0));
        EXPECT_TRUE(player.Shows("本廳玩20局"));
        // The lobby's tasks must not get mixed in with those of the room.
        EXPECT_FALSE(player.Shows("今天玩2局"));
        player.Picture("table-vip");
        // A tap beside the window closes the layer.
        player.app.Tap(engine::Vec2{20, 320});
        EXPECT_TRUE(player.Await([&] { return player.All<MissionLayer>().empty(); }));
    }
    EXPECT_EQ(layers.size(), 1u);
}

}

TEST(DepositActivity, CountsToItsEndAndAReachedStepIsClaimed) {
    // 2910 minutes are two days and 30 minutes, so the countdown begins with "02天00:". The group
    // began three days ago, which is 4320 minutes.
    InLobby player({.changes = R"({"depositMissions": {"groups!": [{"id": 1, "begins": -4320, "ends": 2910, "steps": [
        {"id": 1, "target": 3000, "prizes": [{"code": "01010005", "amount": 2, "name": "紅寶石"}]},
        {"id": 2, "target": 1000, "prizes": [{"amount": 5000, "name": "ｉ幣"}]},
        {"id": 3, "target": 9000}]}]}})"});
    const auto model = Pv2::PokerServiceManager::Instance()->GetDepositActivityModel();
    auto& panel = player.app.Add(DepositActivityPanel::create({}, {1136, 540}, model), 1000);
    // The model reports to its delegate, so the panel has to be registered before it can show
    // deposits and answers.
    model->SetCallBackDelegate(&panel);
    ASSERT_TRUE(player.AwaitText("02天00:"));
    EXPECT_THAT(player.Texts(&panel), testing::IsSupersetOf({" 5000 ｉ幣", "紅寶石 X 2 "}));
    EXPECT_FALSE(player.Find("stamp"));  // no step is marked as claimed, not even the one without a prize

    player.platform.Deposit("ana", 1000);
    // Rows follow the targets 1000, 3000 and 9000, not the ids. Row 0 is therefore step 2 with its
    // 5000 coins, and row 1 is step 1 with the rubies.
    const auto award = [&](int row) { return player.All<DepositActivityCell>().at(row)->FindOf<engine::MenuItem>("award"); };
    ASSERT_TRUE(player.Await([&] { return award(0)->IsEnabled(); }));
    // Wait for all player data that was requested before the claim.
    player.Run(500ms);
    EXPECT_EQ(panel.FindOf<engine::Label>("depositAmount")->Text(), "1000");
    EXPECT_FALSE(award(1)->IsEnabled() || award(2)->IsEnabled());
    // Only the answer is lost, not the claim. The player reads that there was no response, yet the
    // 5000 coins are paid, the step gets its stamp and the button goes away.
    player.platform.FaultService({practice::ServiceFault::Lose, {Pv2::ServiceType::PokerOperation, 65}, Pv2::DEPOSIT_CHECK_ACTIVITY});
    player.Tap(*award(0));
    EXPECT_THAT(player.AnswerBox(), HasSubstr("沒有回應"));
    EXPECT_TRUE(player.Find("stamp") && player.Money() == 105000);
    EXPECT_FALSE(award(0)->IsVisible());
    player.Picture("deposit-activity");

    // Together with the first 1000 this makes 3000, the target of row 1.
    player.platform.Deposit("ana", 2000);
    ASSERT_TRUE(player.Await([&] { return award(1)->IsEnabled(); }));
    // 72 hours lead past the end after 48.5 hours. The button was enabled before the jump, so the
    // refusal comes as the answer to the tap.
    player.platform.Forward(72h);
    player.Tap(*award(1));
    EXPECT_EQ(player.AnswerBox(), "任務過期");
}
