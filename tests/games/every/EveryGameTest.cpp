#include <gmock/gmock.h>

#include "app/AppHooks.h"
#include "app/text/MultiLanguage.h"
#include "lobby/notices/ActivityMessage.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "lobby/stage/NativeGame.h"
#include "practice/Hub.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/Mail.h"
#include "tests/games/every/Visits.h"
#include "tests/support/Memory.h"
#include "tests/support/Runs.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

// Tests that every game must pass. A short run tries a few of a game's commands, a long one all of them.
namespace {

using practice::GameFault;

bool IsLoading() { return PvMobile::LoadingView::Instance()->getIsLoading(); }

class EveryGame : public testing::TestWithParam<const GameRow*> {
protected:
    /// Plays a game without faults to find out which commands there are, and then calls `trial` for each of them. After each trial the
    /// player must get back to the main page, and after all of them they must be able to play another game.
    void ForEachCommand(const std::function<void(int command)>& trial) {
        visits.PlayWholeGame();
        const std::vector<int> commands = visits.Commands();
        const std::size_t count = std::min<std::size_t>(commands.size(), test::Runs(2, 256));
        for (std::size_t i = 0; i < count; ++i) {
            const int command = commands[(2 * i + 1) * commands.size() / (2 * count)];
            SCOPED_TRACE("command " + std::to_string(command));
            try {
                trial(command);
                visits.GoHome();
            } catch (const std::exception& error) {
                FAIL() << error.what();
            }
            platform.ClearFaults();
        }
        visits.PlayWholeGame();
        ExpectThePlatformsMoney();
    }

    void SpoilEachCommand(GameFault fault) {
        ForEachCommand([&](int command) {
            fault.game = GetParam()->game;
            fault.command = command;
            platform.FaultGame(fault);
            visits.Enter();
            visits.PlayUntil([] { return false; });
        });
    }

    /// Calls `interrupt` shortly after each command of a game.
    void InterruptEachState(const std::function<void()>& interrupt) {
        ForEachCommand([&](int command) {
            visits.Enter();
            visits.PlayUntil([&] { return std::ranges::count(visits.Commands(), command) > 0; });
            visits.player.Run(std::chrono::milliseconds(300));
            interrupt();
        });
    }

    /// Presses the back key, and answers the table's question with no. Returns the question; empty if the player isn't at the table, or if
    /// the table has no question of its own.
    std::string AskedAtTable() {
        InLobby& player = visits.player;
        const bool isAtTable = player.Find("back") || player.Find("system") || (player.Find("leave") && !player.Find("WaitJoinLayer"));
        if (!isAtTable || IsLoading()) return {};
        player.Back();
        // The key is lost if it is pressed just as the table opens.
        if (!player.Await([&] { return player.HasBox(); }, std::chrono::seconds(1))) return {};
        const std::string question = player.AnswerBox(false);
        return question == PvMobile::MultiLanguage::SystemInfoString("STRING_GAME_BACK_PAGE") ? "" : question;
    }

    /// Returns the player's money and latest letter. The money includes stakes on a table, but no results that the player hasn't been
    /// shown.
    std::pair<std::int64_t, const practice::Letter*> MoneyAndLetter() {
        std::pair<std::int64_t, const practice::Letter*> result;
        platform.Run([&](practice::Hub& hub) {
            practice::Player& ana = hub.GetPlayer("ana");
            result = {ana.Money(), hub.Find<practice::Mail>()->LatestOf(ana)};
            for (const auto& seat : ana.Seats()) {
                result.first -= seat->unshown;
                auto* const room = dynamic_cast<practice::TableRoom*>(&seat->room);
                practice::Dealer* const dealer = room ? room->FindDealer(*seat) : nullptr;
                if (const practice::Chair* const chair = dealer ? dealer->FindChair(*seat) : nullptr) result.first += chair->staked;
            }
        });
        return result;
    }

    void ExpectThePlatformsMoney() {
        EXPECT_TRUE(visits.player.Await([this] { return visits.player.Money() == platform.Money("ana"); }, std::chrono::seconds(5)));
    }

    Visits visits{*GetParam()};
    practice::Platform& platform = visits.player.platform;
};

TEST_P(EveryGame, ShowsThePlatformsMoneyAndLeaksNothing) {
    const int games = test::Runs(3, 50), warmUp = test::Runs(1, 5);
    std::map<std::string, int> most, rises;  // highest number, and how often it has risen, by kind of node
    std::size_t bytes = 0;
    for (int game = 1; game <= games; ++game) {
        visits.PlayWholeGame();
        ExpectThePlatformsMoney();
        for (const auto& [kind, count] : visits.LivingNodes()) {
            rises[kind] += game > warmUp && count > most[kind];
            most[kind] = std::max(most[kind], count);
        }
        if (game == warmUp) bytes = test::MemoryInUse();
    }
    // A notice or a text that the first games didn't need makes a number rise once. A leak makes it rise again and again.
    for (const auto& [kind, times] : rises) EXPECT_LT(times, test::Runs(2, 4)) << kind;
    constexpr std::size_t kLateComers = 4 << 20;
    EXPECT_LE(test::MemoryInUse(), bytes + kLateComers);
    platform.Run([](practice::Hub& hub) { EXPECT_TRUE(hub.GetPlayer("ana").Seats().empty()); });
}

TEST_P(EveryGame, SurvivesACommandThatIsCutShort) { SpoilEachCommand({.kind = GameFault::CutShort, .value = 0}); }
TEST_P(EveryGame, SurvivesACommandThatIsLost) { SpoilEachCommand({.kind = GameFault::Lose}); }

TEST_P(EveryGame, TellsARemovedPlayerTheReasonEvenIfTheLinkCloses) {
    const std::string why = PvMobile::SystemMessage::GetLeaveReason(Pv2::LeaveGameReason::KickedByAdmin);
    bool closes = false;
    InterruptEachState([&] {
        InLobby& player = visits.player;
        platform.Kick("ana");
        if ((closes = !closes)) {  // the platform also closes the connection
            player.Run(std::chrono::milliseconds(500));
            platform.SignInElsewhere("ana");
            player.Await([&] { return player.user.GetUserClient()->IsDisconnected(); });
        }
        int frames = 0;  // for how long the player can read the message
        EXPECT_TRUE(player.Await([&] { return (frames = player.Shows(why) && !IsLoading() ? frames + 1 : 0) == 60; }))
            << "connection closed as well: " << closes;
    });
}

TEST_P(EveryGame, TellsAPlayerWhoIsRemovedWhileTheTableOpens) {
    const PvMobile::NativeGame* const game = PvMobile::FindNativeGame(GetParam()->clientId);
    if (!game->makePlayStage) GTEST_SKIP() << "this game's table is a page of the lobby, not a stage";
    InLobby& player = visits.player;
    bool isOut = false;
    auto& changeStage = PvMobile::GetAppHooks().changeStage;
    changeStage = [&, change = changeStage](PvMobile::GAME_STAGE id) {
        change(id);
        if (id != PvMobile::STAGE_PLAY || std::exchange(isOut, true)) return;
        platform.Kick("ana");
        player.AwaitPlatform();
    };
    visits.Enter();
    ASSERT_TRUE(player.Await([&] { return isOut; }));
    const std::string why = PvMobile::SystemMessage::GetLeaveReason(Pv2::LeaveGameReason::KickedByAdmin);
    EXPECT_TRUE(player.Await([&] { return player.Shows(why) && !IsLoading(); }, std::chrono::seconds(10)));
    visits.GoHome();
}

TEST_P(EveryGame, ReportsALostLinkAndSendsALetterAboutTheRound) {
    InterruptEachState([this] {
        const auto [money, letter] = MoneyAndLetter();
        platform.Fault({.kind = practice::Fault::Reset, .user = "ana"});
        platform.Pay("ana", 0);  // any frame from the platform triggers the fault
        int frames = 0;          // for how long the player can read the message
        EXPECT_TRUE(visits.player.Await([&] { return (frames = visits.player.Shows("連線中斷") ? frames + 1 : 0) == 60; }));
        const auto [left, lastLetter] = MoneyAndLetter();
        if (lastLetter == letter)
            EXPECT_EQ(left, money);
        else
            EXPECT_THAT(lastLetter->text, testing::HasSubstr((left > money ? "：+" : "：") + std::to_string(left - money) + " ｉ幣"));
    });
}

TEST_P(EveryGame, SendsALetterAboutEachAmountThatNoResultHasShownAndNoOther) {
    InLobby& player = visits.player;
    const auto lose = [&](practice::Fault::Kind kind) {
        platform.Fault({.kind = kind, .user = "ana"});
        platform.Pay("ana", 0);
    };
    const struct {
        const char* name;
        bool hasSeenIt;
        std::function<void()> go;
    } ways[] = {
        {"loses the connection", false, [&] { lose(practice::Fault::Reset); }},
        {"leaves the network", false, [&] { lose(practice::Fault::Vanish); }},
        {"loses the connection after seeing the result", true, [&] { lose(practice::Fault::Reset); }},
        {"goes to another app after seeing the result", true, [&] { player.GoAway(std::chrono::seconds(90)); }},
        {"leaves after seeing the result", true, [&] { GetParam()->leave(player); }},
        {"leaves by the back key and OK", false, [&] { player.Back(), player.AnswerBox(); }},
    };
    const bool answersKey = !GetParam()->breakOff;
    for (const auto& [name, hasSeenIt, go] : std::span(ways).first(answersKey ? 6 : 5)) {
        SCOPED_TRACE(name);
        const auto [money, letter] = MoneyAndLetter();
        visits.Enter();
        visits.PlayUntil([&] { return !hasSeenIt && std::ranges::count(visits.Commands(), GetParam()->result) > 0; });
        go();
        visits.GoHome();
        const auto [left, lastLetter] = MoneyAndLetter();
        const std::string told = lastLetter == letter ? "" : lastLetter->text;
        if (hasSeenIt || left == money)
            EXPECT_EQ(told, "");
        else
            EXPECT_THAT(told, testing::HasSubstr((left > money ? "：+" : "：") + std::to_string(left - money) + " ｉ幣"));
    }
}

TEST_P(EveryGame, NoNoticeTellsOfAWinBeforeTheTable) {
    if (GetParam()->game == "DragonShoot") GTEST_SKIP() << "this game's banner announces the win before the coins are counted";
    const auto isUnshown = [this] {
        bool is = false;
        platform.Run([&](practice::Hub& hub) {
            is = std::ranges::any_of(hub.GetPlayer("ana").Seats(), [](const auto& seat) { return seat->unshown != 0; });
        });
        return is;
    };
    visits.Enter();
    ASSERT_TRUE(visits.PlayUntil([&] { return std::ranges::count(visits.Commands(), GetParam()->result) > 0; }));
    PvMobile::ActivityMessage::Instance()->AddMessage({PvMobile::MESSAGE_TYPE_BOX_MISSION, "贏2局", "2/2"});
    while (isUnshown()) {
        ASSERT_FALSE(visits.player.Shows("2/2"));
        visits.Pass();
    }
}

TEST_P(EveryGame, LetsThePlayerOutByTheBackKey) {
    InterruptEachState([this] { visits.player.Back(); });
}

/// Asks to leave by the table's buttons: the back button, or the last item of the system menu. The game may close that menu at any time.
void PressLeave(InLobby& player) {
    using namespace std::chrono_literals;
    do {
        if (TapAny(player, {"back", "leave"})) continue;
        player.Tap("system");
        player.Run(1s);
        TapAny(player, {"leave"});
    } while (!player.Await([&] { return player.HasBox(); }, 1s));
}

TEST_P(EveryGame, AsksTheSameByTheBackKeyAndByTheTablesButtonAndLeadsToTheSamePage) {
    if (GetParam()->breakOff) GTEST_SKIP() << "this game's table doesn't react to the back key";
    InLobby& player = visits.player;
    const auto wording = [](std::string text) {
        std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });  // what is at stake may change between two questions
        return text;
    };
    std::string question;
    const auto asksOfItsOwn = [&] { return !(question = AskedAtTable()).empty(); };
    std::vector<PvMobile::LOBBY_LAYER_TYPE> pages;
    for (const bool byKey : {false, true}) {
        visits.Enter();
        ASSERT_TRUE(visits.PlayUntil(asksOfItsOwn));
        byKey ? player.Back() : PressLeave(player);
        EXPECT_EQ(wording(player.AnswerBox()), wording(question));
        ASSERT_TRUE(player.Await([&] { return !visits.IsJoined() && player.Page() && player.Menu()->IsFree(); }));
        player.Run(std::chrono::seconds(1));
        pages.push_back(player.PageType());
        visits.GoHome();
    }
    EXPECT_EQ(pages.front(), pages.back());
}

TEST_P(EveryGame, ShowsThatThePlayerIsLeavingAndLetsThemOutWhenTheTableIsSilent) {
    if (GetParam()->breakOff) GTEST_SKIP() << "this game's table doesn't react to the back key";
    InLobby& player = visits.player;
    visits.Enter();
    ASSERT_TRUE(visits.PlayUntil([this] { return !AskedAtTable().empty(); }));
    platform.FaultGame({.kind = GameFault::Lose, .game = GetParam()->game, .times = 1000000});
    player.Back();
    player.AnswerBox();
    constexpr float kFrame = 0.1f, kUnnoticed = 0.5f, kLongest = 20;
    float bare = 0;
    for (float passed = 0; visits.IsJoined() || !player.Page() || !player.Page()->IsAtRest(); passed += kFrame) {
        ASSERT_LT(passed, kLongest);
        bare = IsLoading() ? 0 : bare + kFrame;
        ASSERT_LT(bare, kUnnoticed) << "the loading view must show that the player is leaving";
        player.app.Step(kFrame);
    }
    platform.ClearFaults();
    visits.GoHome();
}

std::vector<const GameRow*> Rows() {
    std::vector<const GameRow*> rows;
    for (const GameRow& row : GameRow::All()) rows.push_back(&row);
    return rows;
}

INSTANTIATE_TEST_SUITE_P(, EveryGame, testing::ValuesIn(Rows()), [](const auto& info) { return info.param->name; });

}
