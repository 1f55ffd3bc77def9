#pragma once
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "tests/support/InLobby.h"

// Helpers for measurements of the whole app.
namespace bench {

/// A temporary folder, which is the current one as long as this object exists. The app writes its files there.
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

/// Runs frames as long as `goesOn` returns true, without drawing. Reports their mean time as `name`, and the longest one as `name` with
/// "Longest" at its end, both in microseconds. The wait for the practice platform after each frame isn't included.
inline void MeasureFrames(benchmark::State& state, const std::string& name, InLobby& player, const std::function<bool()>& goesOn) {
    using Clock = std::chrono::steady_clock;
    using Microseconds = std::chrono::duration<double, std::micro>;
    Microseconds sum{0}, longest{0};
    int frames = 0;
    for (; goesOn(); ++frames) {
        const auto start = Clock::now();
        engine::Loop::Step();
        const Microseconds time = Clock::now() - start;
        player.AwaitPlatform();
        sum += time;
        longest = std::max(longest, time);
    }
    state.counters[name] = sum.count() / std::max(frames, 1);
    state.counters[name + "Longest"] = longest.count();
}

inline void MeasureFrames(benchmark::State& state, const std::string& name, InLobby& player, int frames) {
    MeasureFrames(state, name, player, [&] { return frames-- > 0; });
}

}
