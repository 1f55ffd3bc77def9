/*
 * Opens arcade games from the lobby while the practice platform refuses, delays or loses what they
 * need, and checks that the player ends up back in the lobby. Changes to the platform's world are
 * given when the player is created, and faults are set just before the event or tap that will run
 * into them. The game is then started by the kCreateCrossGame event or by opening its page. After
 * the message has been answered, the tests also look at the seat, in the app and sometimes on the
 * platform, because the right page alone doesn't prove that the room was left.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "games/dragon/wire/Codes.h"
#include "games/fpk/wire/Codes.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "tests/support/AtGame.h"

// Most of these tests are about games that choose and join a room by themselves, such as dragon-gate and video poker. If that fails, the
// player must see why and get back to the lobby.
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::GameFault;

struct Entrance {
    const char* name;
    GameClientId game;
    const char* rooms;  // replace those of practice/world; null keeps them
    // The rows leave out the game of the fault; the test fills it in from the title.
    std::optional<GameFault> fault;
    // Part of the expected message, or null if the recharge view must open instead of a message
    // box.
    const char* text;
};

void PrintTo(const Entrance& entrance, std::ostream* out) { *out << entrance.name; }

// The value matters for a refusal, where it is the code the app turns into a message: 9 reads as a
// full house, while 3 has no wording of its own and is shown as a number.
GameFault Spoil(GameFault::Kind kind, int command, std::uint32_t value = 0) { return {.kind = kind, .command = command, .value = value}; }

// This limit and the next one shut the player out only as long as the default account holds less
// than 150000 and more than 50.
constexpr char kForTheRich[] = R"([{"name": "Dear", "setting": {"minMoney": 150000}}])";
constexpr char kForThePoor[] = R"([{"name": "Cheap", "setting": {"maxMoney": 50}}])";
// With room for nobody, the room is full although it is empty.
constexpr char kFull[] = R"([{"name": "Full", "maxPlayers": 0}])";
constexpr GameClientId kDragon = GameClient::DragonGate, kPoker = GameClient::VideoPoker;

// clang-format off
const Entrance kEntrances[] = {
    {"NoRoom",         kDragon, "[]",        {},                             "射龍門目前維修中"},
    {"TooRich",        kDragon, kForThePoor, {},                             "射龍門維護中"},
    {"TooRichToPoker", kPoker,  kForThePoor, {},                             "FPK目前維修中"},
    {"TooPoor",        kDragon, kForTheRich, {},                             nullptr},
    {"JoinRefused",    kPoker,  kFull,       {},                             ""},
    {"NoSetting",      kDragon, nullptr,     Spoil(GameFault::Lose, 51),     "伺服器忙碌中"},
    {"NoMachine",      kPoker,  nullptr,     Spoil(GameFault::Refuse, 4, 9), "已達人數上限"},
    {"SilentMachine",  kPoker,  nullptr,     Spoil(GameFault::Lose, 2),      "沒有回應"},
    {"NoFigures",      kPoker,  nullptr,     Spoil(GameFault::Lose, 11),     "沒有回應"},
    {"MachineBroken",  kPoker,  nullptr,     Spoil(GameFault::Refuse, 4, 3), "配桌錯誤: 3"},
};
// clang-format on

class ArcadeEntrance : public testing::TestWithParam<Entrance> {};

TEST_P(ArcadeEntrance, PlayerReadsWhyTheGameDoesNotOpenAndGetsBack) {
    // A copy, because the fault is completed below and the parameter itself is const.
    Entrance entrance = GetParam();
    auto& [name, game, rooms, fault, text] = entrance;
    const std::string title = game == kDragon ? "DragonShoot" : "FPK";
    // For NoRoom this gives {"jackPots": {"list!": []}, "games": [{"name": "DragonShoot",
    // "themes!": []}]}. The platform knows the games by these titles, not by the app's
    // GameClientId.
    AtGame player(
        {.changes = rooms ? R"({"jackPots": {"list!": []}, "games": [{"name": ")" + title + R"(", "themes!": )" + rooms + "}]}" : ""});
    if (fault) {
        fault->game = title;
        player.platform.FaultGame(*fault);
    }
    engine::Events::Send(LobbyEvent::kCreateCrossGame, game);

    ASSERT_TRUE(player.Await([&] { return entrance.text ? player.HasBox() : player.Find("closeRecharge") != nullptr; }));
    player.Run(1.5s);
    player.Picture(std::string("entrance-") + name);
    if (text)
        EXPECT_THAT(player.AnswerBox(), testing::HasSubstr(text));
    else
        player.Tap("closeRecharge");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_FALSE(player.user.IsJoined(game));
    if (!fault) return;
    // Each game has its own command for leaving. The two constants belong to different types, so
    // both are turned into int for the conditional expression.
    const int givenBack = game == kDragon ? int{DragonShoot::Code::Leave} : int{FPK::U2G_LEFT};
    EXPECT_EQ(player.TakeRequests().back().type, givenBack) << "the app must give the machine back, or it stays occupied";
}

INSTANTIATE_TEST_SUITE_P(, ArcadeEntrance, testing::ValuesIn(kEntrances), [](const auto& info) { return info.param.name; });

TEST(ArcadePurse, TheLargestAmountDoesNotCoverItsCoin) {
    // The largest signed 32-bit number has ten digits, which makes it a hard case for the space
    // beside the coin.
    InLobby player({.changes = R"({"accounts": [{"name": "ana", "money": 2147483647}]})"});
    for (const LOBBY_LAYER_TYPE type : {LOBBY_LAYER_DRAGON_SHOOT, LOBBY_LAYER_FPK, LOBBY_LAYER_NIU_NIU}) {
        player.Open(type);
        if (type == LOBBY_LAYER_NIU_NIU) player.Tap("asPlayer");
        // Searches again at each call, since the page may still be building its nodes. The name
        // check keeps out other texts that begin with the same digits.
        const auto purse = [&] {
            engine::Node* const text = player.FindText("21474");
            return text && text->Name() == "money" ? text : nullptr;
        };
        ASSERT_TRUE(player.Await(purse)) << Translate(type);
        // The coin is looked up under the text's own parent, so both boxes are in the same
        // coordinates. An overlap of up to one unit is allowed.
        EXPECT_GE(purse()->BoundingBox().MinX() + 1, purse()->Parent()->Need("coin")->BoundingBox().MaxX()) << Translate(type);
        player.Tap("back");
        // Some pages ask before they let the player go and others close at once, so either ends
        // the wait.
        player.Await([&] { return player.HasBox() || player.PageType() != type; });
        if (player.HasBox()) player.AnswerBox();
        ASSERT_TRUE(player.Await([&] { return player.PageType() != type; }));
    }
}

TEST(ArcadeSilence, AJoinOrALeaveThatIsNotAnsweredInTimeEndsInTheLobby) {
    InLobby player;
    // The delay has to be longer than the app's own patience. The platform still carries out the
    // request; just its answer comes late.
    const auto holdBack = [&](int answer) { player.platform.Fault({.kind = practice::Fault::Delay, .value = 18000, .command = answer}); };
    // The player counts as seated if either side thinks so. The platform may hold a seat that the
    // app has given up, and a late answer may make the app believe it has joined.
    const auto isSeated = [&] {
        bool hasSeat = false;
        player.platform.Run([&](practice::Hub& hub) { hasSeat = !hub.GetPlayer("ana").Seats().empty(); });
        return hasSeat || player.user.IsJoined(kDragon);
    };
    holdBack(Pv2::B2U_PERMIT_JOIN_GAME);
    engine::Events::Send(LobbyEvent::kCreateCrossGame, kDragon);
    EXPECT_THAT(player.AnswerBox(), testing::HasSubstr("沒有回應"));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    // Gives the held answer time to arrive after the app has stopped waiting. The app then has to
    // leave the room again by itself, which the next check allows five more seconds for.
    player.Run(4s);
    EXPECT_TRUE(player.Await([&] { return !isSeated(); }, 5s))
        << "the late answer must not leave the player in a room whose page isn't open";

    player.Open(LOBBY_LAYER_DRAGON_SHOOT);
    holdBack(Pv2::B2U_PERMIT_LEAVE_GAME);
    player.Tap("back");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.Run(4s);
    EXPECT_FALSE(isSeated());
    // The unanswered leave must not block a new visit.
    player.Open(LOBBY_LAYER_DRAGON_SHOOT);
}

TEST(ArcadeDownload, AFailedDownloadIsReportedAndLeadsToTheLobby) {
    InLobby player;
    // Makes the app fetch the game's data before opening it, so that the cut connection to the web
    // server gets in the way.
    LUA_DYNAMIC_LOADING = 1;
    player.platform.Fault({.kind = practice::Fault::Cut, .value = 10, .server = "web", .times = 0});
    engine::Events::Send(LobbyEvent::kCreateCrossGame, kPoker);
    EXPECT_EQ(player.AnswerBox(), "下載資料發生錯誤");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_FALSE(player.user.IsJoined(kPoker));
}

}
