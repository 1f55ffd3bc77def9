#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "games/blackjack/wire/Codes.h"
#include "games/mahjong/wire/Codes.h"
#include "lobby/hosted/CrossGame.h"
#include "net/link/LinkCommands.h"
#include "tests/support/InLobby.h"

// If an answer never comes while the loading view covers everything, the player must read why and be able to act again.
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::GameFault;

// Bots would fill the table, and the next command would then end the wait.
const std::string kNoBots = R"({"games": [{"name": "LumoMJ", "themes": [{"name": "MJ_303", "own": {"botArrival": 600000}},
    {"name": "MJ_Contest", "own": {"botArrival": 600000}}]}]})";

struct Silence {
    const char* name;
    LOBBY_LAYER_TYPE page;
    std::vector<const char*> taps;  // on the page; if empty, the test holds back the room list instead
    GameFault fault;
    LOBBY_LAYER_TYPE after;  // the page that must follow; without `taps`, also the page before
    int cancel = 0;          // the command that cancels the seat; 0 if leaving is enough
};

void PrintTo(const Silence& silence, std::ostream* out) { *out << silence.name; }

GameFault Lose(const char* game, int command) { return {.kind = GameFault::Lose, .game = game, .command = command}; }
const GameFault kNoTable = Lose("LumoMJ", Mj::ServerCode::AssignAck);
const GameFault kPendingForGood{.kind = GameFault::Refuse, .game = "BlackJack", .command = BlackJack::BJ_U2G_ALLOCATE, .value = 2};

// clang-format off
const Silence kSilences[] = {
    {"MahjongTable",        LOBBY_LAYER_LUMO_MJ_MAIN, {"room1"},                    kNoTable,                                          LOBBY_LAYER_LUMO_MJ_MAIN, Mj::ClientCode::CancelAssign},
    {"MahjongContestTable", LOBBY_LAYER_LUMO_MJ_MAIN, {"contests", "enterContest"}, kNoTable,                                          LOBBY_LAYER_MJ_CONTEST, Mj::ClientCode::CancelAssign},
    {"BlackjackSeat",       LOBBY_LAYER_BLACK_JACK,   {"room0"},                    Lose("BlackJack", BlackJack::BJ_G2U_ALLOCATED_ACK), LOBBY_LAYER_MAIN},
    {"BlackjackPending",    LOBBY_LAYER_BLACK_JACK,   {"room0"},                    kPendingForGood,                                   LOBBY_LAYER_MAIN},
    {"MahjongRooms",        LOBBY_LAYER_LUMO_MJ_MAIN, {},                           {},                                                LOBBY_LAYER_MAIN},
    {"BigTwoRooms",         LOBBY_LAYER_BIG_2,        {},                           {},                                                LOBBY_LAYER_MAIN},
    {"DragonGateRooms",     LOBBY_LAYER_DRAGON_SHOOT, {},                           {},                                                LOBBY_LAYER_MAIN},
    {"FromTheCasinoPage",   LOBBY_LAYER_DRAGON_SHOOT, {},                           {},                                                LOBBY_LAYER_AMUSEMENT},
    {"DiceRooms",           LOBBY_LAYER_SIC_BO,       {},                           {},                                                LOBBY_LAYER_MAIN},
};
// clang-format on

/// Returns what the app has sent to the base server since the last call: the numbers of the game's commands, and 0 for a request to leave.
std::vector<int> TakeRequests(InLobby& player) {
    std::vector<int> requests;
    for (const practice::Heard& heard : player.platform.TakeHeard()) {
        if (heard.way != practice::Heard::Received || heard.server != "base") continue;
        if (heard.message.type == Pv2::U2B_REQUEST_LEAVE_GAME) requests.push_back(0);
        if (heard.message.type == Pv2::U2B_GAME_COMMAND) requests.push_back(heard.message.content.at(sizeof(std::uint32_t)));
    }
    return requests;
}

class RoomSilence : public testing::TestWithParam<Silence> {};

TEST_P(RoomSilence, PlayerIsToldThatTheRoomIsSilentAndCanGoOn) {
    const Silence& silence = GetParam();
    InLobby player({.changes = kNoBots});
    if (!silence.taps.empty()) {
        player.Open(silence.page);
        player.platform.FaultGame(silence.fault);
        for (const char* tap : silence.taps) {
            player.Run(1s);
            player.Tap(tap);
        }
    } else {
        if (silence.after != LOBBY_LAYER_MAIN) player.Open(silence.after);
        player.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_FIND_THEMES, .times = 0});
        engine::Events::Send(LobbyEvent::kCreateCrossGame, CrossGame::Instance()->GetGameClientId(silence.page));
    }
    EXPECT_THAT(player.AnswerBox(), testing::HasSubstr("沒有回應"));
    EXPECT_TRUE(player.AwaitPage(silence.after));
    EXPECT_TRUE(player.Await([] { return !CrossGame::Instance()->IsJoined(); }));
    if (!silence.cancel) return;
    const std::vector<int> requests = TakeRequests(player);
    EXPECT_THAT(std::vector(requests.end() - 2, requests.end()), testing::ElementsAre(silence.cancel, 0));
}

INSTANTIATE_TEST_SUITE_P(, RoomSilence, testing::ValuesIn(kSilences), [](const auto& info) { return info.param.name; });

}
