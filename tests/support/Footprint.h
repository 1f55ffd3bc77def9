#pragma once
#include <gtest/gtest.h>

#include <cstdio>
#include <functional>

#include "engine/pictures/Texture.h"
#include "tests/support/InLobby.h"
#include "tests/support/Memory.h"

namespace test {

/// What the app holds on to. The heap is the practice platform's too.
struct Footprint {
    std::int64_t nodes = 0, textures = 0, bytes = 0;

    /// Without what is only cached or written down.
    static Footprint Of(InLobby& player) {
        player.Forget();
        engine::Textures::RemoveUnused();
        return {CountNodes(*engine::Loop::RunningScene()), static_cast<std::int64_t>(engine::Textures::Count()),
                static_cast<std::int64_t>(MemoryInUse())};
    }

    static std::int64_t CountNodes(const engine::Node& node) {  // the hidden ones too
        std::int64_t count = 1;
        for (const auto& child : node.Children()) count += CountNodes(*child);
        return count;
    }
};

/// Plays rounds, counted from 1, each of which ends at the same point. At the end there is no more of anything than after `warmUp`, but
/// for `slack`: what is made once, when it is first needed. Of the last rounds the leanest counts, since a notice or a sound comes and
/// goes, and what leaks stays.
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
