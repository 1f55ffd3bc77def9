// Opens most pages of the lobby with taps, and leaves each in two ways: with its button and with the back key.
#include <gmock/gmock.h>

#include "lobby/hosted/CrossGame.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

struct Way {
    int from;  // the page on which the taps begin, opened by an earlier row; 0 is the main page
    std::vector<const char*> taps;
    int page;
    const char* button;  // leaves the page; null if an earlier row has tried this, so that only the back key is tried
    bool leavesForMain = false;
};

// clang-format off
const Way kWays[] = {
    {0,  {"cell23"},                        23, "BackBtn"},
    {23, {"optionContests", "contestInfo"}, 12, "BtnBack"},
    {23, {"MissonBtn"},                     5,  "BtnBack"},
    {23, {"MoreBtn", "more2"},              13, "BtnBack"},
    {0,  {"cell42"},                        42, "BackBtn"},
    {42, {"contests"},                      37, "close"},
    {0,  {"cell46"},                        46, "BackBtn"},
    {0,  {"cell31"},                        31, "BackBtn"},
    {0,  {"cell25"},                        25, "BackBtn"},
    {0,  {"cell20"},                        20, "BackBtn"},

    {0,  {"cell17"},                        17, "close"},
    {17, {"cell8"},                         8,  "slotBack"},
    {17, {"cell15"},                        15, "back"},
    {17, {"cell16"},                        16, "back", true},
    {17, {"cell18"},                        18, "back"},

    {0,  {"DepositSmallBtn"},               4,  "BtnBack"},
    {0,  {"DepositFavorBtn"},               10, "closeOffer"},
    {0,  {"HeadBtn"},                       7,  "close"},
    {0,  {"ChangeStarBtn"},                 38, "close"},
    {0,  {"LOBBY_LAYER_STARAGENT_ITEMPAGE"}, 38, nullptr},
    {0,  {"NewsBtn"},                       6,  "BtnBack"},

    {0,  {"bottom11"},                      11, "BtnBack"},
    {0,  {"bottom19"},                      19, "BtnBack"},
    {0,  {"bottom32"},                      32, "BtnBack"},
    {0,  {"bottom5"},                       5,  nullptr},
    {0,  {"bottom6"},                       6,  nullptr},
    {0,  {"bottom13"},                      13, nullptr},
    {0,  {"MoreBtn", "more1"},              6,  nullptr},
    {0,  {"MoreBtn", "more3"},              11, nullptr},
    {0,  {"MoreBtn", "more4"},              5,  nullptr},
    {0,  {"MoreBtn", "more6"},              32, nullptr},
    {0,  {"MoreBtn", "more15"},             19, nullptr},
};
// clang-format on

bool AwaitPage(InLobby& player, int page) {
    const auto isThere = [&] {
        if (player.HasBox()) player.AnswerBox();  // "leave this page?"
        return player.PageType() == page;
    };
    return player.Await(isThere) && player.AwaitPage(LOBBY_LAYER_TYPE{page});
}

void TapThrough(InLobby& player, const Way& way) {
    if (way.taps.size() > 1) {
        ASSERT_TRUE(player.Await(
            [&] {  // "optionContests" is locked until the contests have arrived
                player.Tap(way.taps.front());
                player.Run(400ms);
                return player.Find(way.taps.back());
            },
            1s));
    }
    player.Tap(way.taps.back());
}

void GoTo(InLobby& player, int page) {
    if (player.PageType() == page) return;
    if (player.PageType() != LOBBY_LAYER_MAIN) player.Open(LOBBY_LAYER_MAIN);
    if (page != LOBBY_LAYER_MAIN) TapThrough(player, *std::ranges::find(kWays, page, &Way::page));
    ASSERT_TRUE(AwaitPage(player, page));
}

}

TEST(WaysIn, EachPageOpensAndItsButtonAndTheBackKeyLeadBack) {
    InLobby player;
    TraceLines warnings(Velkor::Trace::Warning);
    for (const Way& way : kWays) {
        for (const bool byKey : {false, true}) {
            if (!byKey && !way.button) continue;
            SCOPED_TRACE(testing::Message() << way.taps.back() << (byKey ? ", left by the key" : ", left by its button"));
            GoTo(player, way.from);
            TapThrough(player, way);
            ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_TYPE{way.page}));
            if (!byKey && std::getenv("SORVANTA_PICTURES")) {
                player.Run(1s);
                player.Picture("page " + std::to_string(way.page));
            }

            // The page of a game can't be left while it is still waiting for its room.
            for (int attempt = 0; attempt < 10 && player.PageType() == way.page; ++attempt) {
                byKey ? player.Back() : player.Tap(way.button);
                if (player.Await([&] { return player.HasBox() || player.PageType() != way.page; }, 1s)) break;
            }
            ASSERT_TRUE(AwaitPage(player, way.leavesForMain ? LOBBY_LAYER_MAIN : way.from)) << player.PageType();
            ASSERT_TRUE(player.Await([] { return !CrossGame::Instance()->IsJoined(); }));
        }
    }
    EXPECT_FALSE(warnings.Has(".lua:")) << testing::PrintToString(warnings.All());
}
