// The player changes their mind on the way to a table, with the network delay of a phone, or while an answer never comes.
#include <gtest/gtest.h>

#include "net/link/LinkCommands.h"
#include "practice/wire/Lag.h"
#include "tests/games/every/Visits.h"
#include "tests/support/Runs.h"
#include "tests/support/Shown.h"
#include "ui/layers/LoadingView.h"

namespace {

// A destination and the buttons that lead there. The name becomes part of the test's name, so it
// must be unique and consist of letters, digits or underscores.
struct Place {
    const char* name;
    std::vector<const char*> taps;  // from the main page; the last one asks for a room
};
// GoogleTest finds this function by its signature and prints the name instead of the raw bytes.
void PrintTo(const Place& place, std::ostream* out) { *out << place.name; }

// clang-format off
const Place kPlaces[] = {
    {"ThirteenRoom",    {"cell23", "room0"}},
    {"ThirteenContest", {"cell23", "optionContests", "contestJoin"}},
    {"ContestDetail",   {"cell23", "optionContests", "contestInfo", "contestStart"}},
    {"BigTwoRoom",      {"cell31", "room0"}},
    {"FantanRoom",      {"cell25", "room0"}},
    {"BlackjackRoom",   {"cell20", "room0"}},
    {"MahjongRoom",     {"cell42", "room1"}},
    {"MahjongQuick",    {"cell42", "quickStart"}},
    {"MahjongContest",  {"cell42", "contests", "enterContest"}},
    {"FriendsTable",    {"cell46", "openTable"}},
    {"DragonGate",      {"cell17", "cell15"}},
    {"BullBull",        {"cell17", "cell16"}},
    {"VideoPoker",      {"cell17", "cell18"}},
    {"Slot",            {"cell17", "cell8"}},
    {"Dice",            {"cell17", "cell24"}},
    {"DiceHall",        {"cell17", "cell60", "DiceHall1"}},
};
// clang-format on

struct WayOut {
    const char* name;
    void (*take)(InLobby&);
};
// The order matters: a short run of the second test takes only the first entries. A way out that
// finds no button does nothing, and GoHome has to manage from there.
const WayOut kWaysOut[] = {
    {"the back key", [](InLobby& player) { player.Back(); }},
    {"the page's button",
     [](InLobby& player) { TapAny(player, {"slotBack", "leaveTable", "back", "leave", "close", "BtnBack", "BackBtn"}); }},
    {"the panel's cancel", [](InLobby& player) { player.Await([&] { return TapAny(player, {"cancel"}); }, std::chrono::seconds(2)); }},
};

class AtADistance : public testing::TestWithParam<Place> {
protected:
    AtADistance() { visits.player.platform.Pay("ana", 1000000); }

    /// Makes these taps. Repeats a tap until it works, because pages ignore taps while they slide in or wait for their list. Only the last
    /// tap is made just once.
    void Go(const std::vector<const char*>& taps) {
        // Each button must be present, with no loading view and no box, before it is tapped.
        // Waiting for button i also shows that tap i - 1 has worked.
        for (std::size_t i = 0; i < taps.size(); ++i) {
            const auto leadsOn = [&] {
                return player.Find(taps[i]) && !PvMobile::LoadingView::Instance()->getIsLoading() && !player.HasBox();
            };
            for (int turn = 0; !leadsOn(); ++turn) {
                if (turn == 40) throw std::runtime_error(std::string("can't get to the button ") + taps[i]);
                // On turns 3, 7, 11 and so on, the previous tap is repeated, at most ten times
                // before turn 40 gives up after 20 seconds. The first button has no predecessor,
                // so it is only waited for.
                if (i > 0 && turn % 4 == 3) TapAny(player, {taps[i - 1]});
                visits.Pass();
            }
            // Gives the page another second to settle. The node is looked up after that, so the
            // tap goes to where it is now.
            visits.Pass();
            visits.Pass();
            if (const auto* first = test::Shown(*engine::Loop::RunningScene(), taps[i]))
                player.Tap(*first);  // other nodes with this name may be off the screen
        }
    }

    void GoHome() {
        visits.GoHome();
        // Being on the main page isn't enough: the app's amount must also match the platform's, so
        // a stake or refund that got lost on the way would show up.
        ASSERT_TRUE(player.Await([this] { return player.Money() == player.platform.Money("ana"); }, std::chrono::seconds(5)));
    }

    /// Goes to a table or machine and stays there for half a minute. No late answer may disturb that.
    void StayAt(const std::vector<const char*>& taps, const char* node) {
        // Allows 30 seconds to arrive, then checks twice a second for another 30 that the node is
        // still there and no box has opened.
        Go(taps);
        for (int halves = 0; !player.Find(node); ++halves) {
            ASSERT_LT(halves, 60) << node;
            visits.Pass();
        }
        for (int halves = 0; halves < 60; ++halves) {
            visits.Pass();
            ASSERT_TRUE(player.Find(node) && !player.HasBox()) << node << testing::PrintToString(player.Texts());
        }
        GoHome();
    }

    // Members are initialised in this order, and each one uses the one before it, so they must not
    // be rearranged.
    const GameRow anyGame{};
    Visits visits{anyGame};
    InLobby& player = visits.player;
};

TEST_P(AtADistance, PlayerWhoChangesTheirMindGetsBackToTheMainPage) {
    constexpr std::uint32_t kLags[] = {300, 60, 1500};
    // Takes the lags from the front, so a run with a single lag uses 300 ms.
    for (const std::uint32_t lag : std::span(kLags).first(test::Runs(1, 3))) {
        practice::Lag::Set(lag, lag);
        for (const WayOut& out : kWaysOut) {
            SCOPED_TRACE(testing::Message() << "leaving by " << out.name << ", with a network delay of " << lag << " ms");
            Go(GetParam().taps);
            out.take(player);
            ASSERT_NO_THROW(GoHome());
        }
    }
}

TEST_P(AtADistance, ALostAnswerKeepsNobodyFromLeaving) {
    practice::Lag::Set(60, 60);
    // With the first request ignored, the player never gets a seat. With the second, they may get
    // one, but the answer to leaving it is missing.
    for (const int request : {Pv2::U2B_REQUEST_JOIN_GAME, Pv2::U2B_REQUEST_LEAVE_GAME}) {
        for (const WayOut& out : std::span(kWaysOut).first(test::Runs(1, 3))) {
            SCOPED_TRACE(testing::Message() << "leaving by " << out.name << ", while the platform ignores request " << request);
            player.platform.Fault({.kind = practice::Fault::Ignore, .command = request});
            // Counted before the taps, so that the loop below can tell the new request from
            // earlier ones. Leaving sooner would test a player who hasn't asked for a room yet.
            const int asked = visits.NumAsked(Pv2::U2B_REQUEST_JOIN_GAME);
            Go(GetParam().taps);
            for (int halves = 0; visits.NumAsked(Pv2::U2B_REQUEST_JOIN_GAME) == asked; ++halves) {
                ASSERT_LT(halves, 10) << "the last tap must request a room";
                visits.Pass();
            }
            out.take(player);
            ASSERT_NO_THROW(GoHome());
            // A fault that hasn't been used up would otherwise hit the visits below. These show
            // that the app can still join a table and a machine after the lost answer.
            player.platform.ClearFaults();
            StayAt({"cell31", "room0"}, "playStage");
            StayAt({"cell17", "cell8"}, "slotBack");
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, AtADistance, testing::ValuesIn(kPlaces), [](const auto& info) { return info.param.name; });

}
