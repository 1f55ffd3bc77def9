#include "bench/Frames.h"
#include "games/blackjack/stage/PlayStage.h"

namespace {

using enum BlackJack::PlayStage::GameState;

/// Compares the frames of an empty table, before the first bets, with those of rounds, from the deal until the money
/// is taken, while the table fills with five players.
void BlackJackFullTableBesideAnEmptyOne(benchmark::State& state) {
    const bench::OwnFolder home;
    for (auto _ : state) {
        InLobby player({.changes = R"({"seed": 21, "games": [{"name": "BlackJack", "themes": [
                                           {"name": "BlackJack_1", "own": {"players": 5, "botArrival": 5000}}]}]})",
                        .checksArt = false});
        player.Open(PvMobile::LOBBY_LAYER_BLACK_JACK);
        player.Run(std::chrono::seconds(1));  // the page ignores a choice of room in its first frames
        player.Tap("room0");
        if (!player.Await([&] { return player.Find("playStage"); })) return state.SkipWithError("no table");
        const BlackJack::PlayStage& stage = *player.All<BlackJack::PlayStage>().front();
        player.Run(std::chrono::milliseconds(500));  // don't measure what is done once, when a table opens
        bench::MeasureFrames(state, "empty", player, 240);

        for (const char* round : {"filling", "filling", "full"}) {
            if (!player.Await([&] { return stage.State() == BJ_BETTING; })) return state.SkipWithError("no bets");
            player.Tap("chip0");
            player.Tap("deal");
            if (!player.Await([&] { return stage.State() == BJ_DEAL_CARD; })) return state.SkipWithError("no deal");
            bench::MeasureFrames(state, round, player, [&] { return stage.State() != BJ_TAKE_MONEY; });
        }
    }
}
BENCHMARK(BlackJackFullTableBesideAnEmptyOne)->Iterations(1)->Unit(benchmark::kSecond);

}
