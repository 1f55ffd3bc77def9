#pragma once
#include <gtest/gtest.h>

#include <cstdio>
#include <functional>

#include "engine/pictures/Texture.h"
#include "tests/support/InLobby.h"
#include "tests/support/Memory.h"

namespace test {

/// How much memory the app uses. `bytes` includes the practice platform, which runs in the same process.
struct Footprint {
    std::int64_t nodes = 0, textures = 0, bytes = 0;

    /// Measures after caches and recorded calls have been emptied.
    static Footprint Of(InLobby& player) {
        player.Forget();
        engine::Textures::RemoveUnused();
        return {CountNodes(*engine::Loop::RunningScene()), static_cast<std::int64_t>(engine::Textures::Count()),
                static_cast<std::int64_t>(MemoryInUse())};
    }

    static std::int64_t CountNodes(const engine::Node& node) {  // includes hidden nodes
        std::int64_t count = 1;
        for (const auto& child : node.Children()) count += CountNodes(*child);
        return count;
    }
};

/// Finds leaks. Calls `play` for each round, with the round's number from 1; each call must end at the same point of the game. After the
/// last round, the app may use more memory than after round `warmUp`, but not by more than `slack`, which allows for things that are made
/// once, when they are first needed. The smallest footprint of the last rounds counts: notices and sounds come and go, but what leaks
/// stays.
inline void ExpectNothingPilesUp(InLobby& player, int warmUp, int rounds, const Footprint& slack, const std::function<void(int)>& play) {
    const auto print = [](const char* when, const Footprint& held) {
        std::printf("%s: %ld nodes, %ld textures, %ld KB\n", when, long(held.nodes), long(held.textures), long(held.bytes / 1024));
    };
    Footprint first, last{INT64_MAX, INT64_MAX, INT64_MAX};
    for (int round = 1; round <= rounds; ++round) {
        play(round);
        if (testing::Test::HasFatalFailure()) return;
        player.Forget();
        if (round == warmUp) first = Footprint::Of(player);
        if (round <= std::max(warmUp, rounds - warmUp)) continue;
        const Footprint now = Footprint::Of(player);
        last = {std::min(last.nodes, now.nodes), std::min(last.textures, now.textures), std::min(last.bytes, now.bytes)};
    }
    print("warmed up", first);
    print("at the end", last);
    EXPECT_LE(last.nodes, first.nodes + slack.nodes);
    EXPECT_LE(last.textures, first.textures + slack.textures);
    EXPECT_LE(last.bytes, first.bytes + slack.bytes);
}

}
