#include <gmock/gmock.h>

#include "games/fantan/wire/Codes.h"
#include "games/mahjong/wire/Codes.h"
#include "games/ruv2/wire/Codes.h"
#include "games/zavir13/wire/Codes.h"
#include "tests/support/AtGame.h"

// The back key while the panel waits for a table's other players. Their table may fill before he is out, and a seat that is merely left
// would cost a fine.
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;

struct Wait {
    const char* name;
    const char* game;  // in the practice world
    const char* room;
    LOBBY_LAYER_TYPE page;
    std::vector<const char*> taps;
    int cancel;
};
void PrintTo(const Wait& wait, std::ostream* out) { *out << wait.name; }

// clang-format off
const Wait kWaits[] = {
    {"Mahjong",        "LumoMJ",  "MJ_303",     LOBBY_LAYER_LUMO_MJ_MAIN, {"room1"},                    Mj::ClientCode::CancelAssign},
    {"MahjongContest", "LumoMJ",  "MJ_Contest", LOBBY_LAYER_LUMO_MJ_MAIN, {"contests", "enterContest"}, Mj::ClientCode::CancelAssign},
    {"Thirteen",       "Zavir13", "P13Game_1",  LOBBY_LAYER_POKER_13,     {"room0"},                    Zavir13::PK13_CLIENT_GAME_AUTO_ASSIGN_CANCEL},
    {"Fantan",         "Fantan",  "FTGame_1",   LOBBY_LAYER_FAN_TAN,      {"room0"},                    Fantan::FT_CLIENT_GAME_AUTO_ASSIGN_CANCEL},
    {"BigTwo",         "Ruv2",    "Ruv2_1",     LOBBY_LAYER_BIG_2,        {"room0"},                    Ruv2::U2G_CANCEL_ALLOCATE},
};
// clang-format on

class RoomWait : public testing::TestWithParam<Wait> {};

TEST_P(RoomWait, EndsByTheBackKeyAndTheSeatIsCancelled) {
    const Wait& wait = GetParam();
    AtGame player({.changes = std::string(R"({"games": [{"name": ")") + wait.game + R"(", "themes": [{"name": ")" + wait.room +
                              R"(", "own": {"botArrival": 600000}}]}]})"});
    player.Open(wait.page);
    for (const char* tap : wait.taps) {
        player.Run(1s);
        player.Tap(tap);
    }
    player.UntilShown("WaitJoinLayer");
    player.Run(1s);
    player.Back();
    if (player.Await([&] { return player.HasBox(); }, 1s)) player.AnswerBox();
    ASSERT_TRUE(player.Await([] { return !CrossGame::Instance()->IsJoined(); }));
    player.Run(1s);
    std::vector<int> types;
    for (const practice::Message& request : player.TakeRequests()) types.push_back(request.type);
    EXPECT_THAT(types, testing::Contains(wait.cancel));
}

INSTANTIATE_TEST_SUITE_P(, RoomWait, testing::ValuesIn(kWaits), [](const auto& info) { return info.param.name; });

}
