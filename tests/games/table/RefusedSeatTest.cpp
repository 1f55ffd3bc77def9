#include <gtest/gtest.h>

#include "games/blackjack/wire/Codes.h"
#include "games/fantan/wire/Codes.h"
#include "games/ruv2/wire/Codes.h"
#include "games/zavir13/wire/Codes.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"

// A player who is refused a seat reads why, and gets one with the next tap on the same room. Mahjong shows no reason, and has a test of its
// own.
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;

struct Refusal {
    const char* name;
    LOBBY_LAYER_TYPE page;
    const char* room;  // node to tap
    const char* game;  // name in practice/world
    int command;
    std::uint32_t reason;
    const char* seat;  // node that is visible when the player has a seat, or waits for other players
};
void PrintTo(const Refusal& refusal, std::ostream* out) { *out << refusal.name; }

// clang-format off
const Refusal kRefusals[] = {
    {"BigTwo",    LOBBY_LAYER_BIG_2,        "room0",    "Ruv2",      Ruv2::U2G_OPEN_ROOM_AUTO,              0, "cancel"},
    {"Thirteen",  LOBBY_LAYER_POKER_13,     "room0",    "Zavir13",   Zavir13::PK13_CLIENT_GAME_AUTO_ASSIGN, 1, "cancel"},
    {"Fantan",    LOBBY_LAYER_FAN_TAN,      "room0",    "Fantan",    Fantan::FT_CLIENT_GAME_AUTO_ASSIGN,    1, "cancel"},
    {"Blackjack", LOBBY_LAYER_BLACK_JACK,   "room0",    "BlackJack", BlackJack::BJ_U2G_ALLOCATE,            5, "playStage"},
};
// clang-format on

class RefusedSeat : public testing::TestWithParam<Refusal> {};

TEST_P(RefusedSeat, IsFollowedByOneAtTheNextTap) {
    const auto& [name, page, room, game, command, reason, seat] = GetParam();
    InLobby player;
    player.Open(page);
    player.Run(1s);
    practice::Lag::Set(300, 300);
    player.platform.FaultGame({.kind = practice::GameFault::Refuse, .game = game, .command = command, .value = reason});
    player.Tap(room);
    EXPECT_FALSE(player.AnswerBox().empty());
    player.Run(1s);
    ASSERT_EQ(player.PageType(), page);
    player.Tap(room);
    EXPECT_TRUE(player.Await([&, shown = seat] { return player.Find(shown) != nullptr; }, 20s));
}

INSTANTIATE_TEST_SUITE_P(, RefusedSeat, testing::ValuesIn(kRefusals), [](const auto& info) { return info.param.name; });

}
