#include "bench/Frames.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "tests/support/Footprint.h"
#include "tests/support/MahjongFinger.h"
#include "tests/support/Memory.h"
#include "tests/support/Runs.h"

namespace {

using namespace LumoMJ;

// The player's hand is ready from the start, and they pass every win. So at each draw, the app marks the tiles that they can discard and
// stay ready. The table fills with discards.
constexpr char kHand[] = "dice: 123; idle: right across left; banker: me; me: 1112345678999m 123p; draws: ?64";

void MahjongFramesBesideAnIdleLobby(benchmark::State& state) {
    const bench::OwnFolder home;
    for (auto _ : state) {
        InLobby player({.changes = R"({"seed": 23})", .checksArt = false});
        bench::MeasureFrames(state, "lobby", player, 600);

        player.platform.Lay("MJ_303", kHand);
        player.Open(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN);
        player.Tap("room1");
        if (!player.Await([] { return MahjongFinger::Table() && MahjongFinger::Table()->GetPlayState() == PS_MOUNTAIN_INIT; }))
            return state.SkipWithError("no deal");
        bench::MeasureFrames(state, "deal", player, [] { return gp->drawCount == 0 && !MahjongFinger::Table()->Child("PROCESS_GET_MJ"); });

        MahjongFinger finger(player);
        const auto isLateOwnDraw = [&] {
            if (MahjongFinger::MayDiscard()) finger.TapOut(kDrawnSlot);
            if (MahjongFinger::IsOffered(MENU_PASS) && !OwnPlayer().hand[kDrawnSlot]) finger.Press(MENU_PASS);
            return gp->cntGet <= 8 && gp->drawingSeat == GetSelfIndex() && MahjongFinger::Table()->Child("PROCESS_GET_MJ");
        };
        if (!player.Await(isLateOwnDraw, std::chrono::seconds(900))) return state.SkipWithError("no late draw");
        bench::MeasureFrames(state, "ownDraw", player, [] { return MahjongFinger::Table()->Child("PROCESS_GET_MJ") != nullptr; });
        bench::MeasureFrames(state, "fullTable", player, 300);
    }
}
BENCHMARK(MahjongFramesBesideAnIdleLobby)->Iterations(1)->Unit(benchmark::kSecond);

// Plays ten games without leaving the play stage, to see whether the number of nodes or the memory grows after the
// second one. SORVANTA_LONG=1 plays 160 games. At first, the memory grows by the pictures of dice and figures, because
// each game chooses some of them by chance.
void MahjongTenGamesBesideTwo(benchmark::State& state) {
    const bench::OwnFolder home;
    for (auto _ : state) {
        InLobby player({.changes = R"({"seed": 23})", .checksArt = false});
        MahjongFinger finger(player);
        for (int game = 1; game <= test::Runs(10, 160); ++game) {
            player.platform.Lay("MJ_303", "dice: 123; banker: me; me: 123456789m 123p 23s 55z; draws: 1s");
            if (game == 1) {
                player.Open(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN);
                player.Tap("room1");
            } else {
                finger.TapButton(MahjongFinger::Table()->getFinalResultLayer(), FinalResultLayer::Continue);
            }
            if (!player.Await([] { return MahjongFinger::IsOffered(MENU_HU); }) || !player.Await([&] { return finger.Move(); }))
                return state.SkipWithError("the game doesn't end");
            player.Run(std::chrono::seconds(3));
            if (game != 2 && game != 10 && game % 40 != 0) continue;
            player.Forget();
            state.counters["nodesAfter" + std::to_string(game)] = static_cast<double>(test::Footprint::CountNodes(*MahjongFinger::Table()));
            state.counters["bytesAfter" + std::to_string(game)] = static_cast<double>(test::MemoryInUse());
        }
    }
}
BENCHMARK(MahjongTenGamesBesideTwo)->Iterations(1)->Unit(benchmark::kSecond);

}
