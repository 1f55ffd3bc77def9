#pragma once
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "tests/support/InLobby.h"

// For measurements of the whole app.
namespace bench {

/// The app keeps the player's files where it runs: while this lives, in a folder that then goes.
class OwnFolder {
public:
    OwnFolder() {
        if (!mkdtemp(m_path.data())) throw std::runtime_error("no folder for the app");
        std::filesystem::current_path(m_path);
    }
    ~OwnFolder() {
        std::filesystem::current_path(std::filesystem::temp_directory_path());
        std::filesystem::remove_all(m_path);
    }

private:
    std::string m_path = (std::filesystem::temp_directory_path() / "sorvanta-bench-XXXXXX").string();
};

/// What the frames of the whole app take, without drawing, while the condition holds: the mean and the longest, in microseconds.
inline void MeasureFrames(benchmark::State& state, const std::string& name, InLobby& player, const std::function<bool()>& goesOn) {
    using Clock = std::chrono::steady_clock;
    std::chrono::duration<double, std::micro> sum{0}, longest{0};
    int frames = 0;
    for (; goesOn(); ++frames) {
        const auto start = Clock::now();
        player.app.Step();
        sum += Clock::now() - start;
        longest = std::max<decltype(longest)>(longest, Clock::now() - start);
    }
    state.counters[name] = sum.count() / std::max(frames, 1);
    state.counters[name + "Longest"] = longest.count();
}

inline void MeasureFrames(benchmark::State& state, const std::string& name, InLobby& player, int frames) {
    MeasureFrames(state, name, player, [&] { return frames-- > 0; });
}

}
