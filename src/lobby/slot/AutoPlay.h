#pragma once
#include <algorithm>
#include <utility>

namespace PvMobile {

/// The number of spins that the slot machine still starts by itself.
class AutoPlay {
public:
    static constexpr int kEndless = -1;

    // Change the number of spins to the next or the previous one of: 0, 10, 30 … 999, endless, 0 … A number between two of these counts
    // as the higher.
    void Add() { Move(1); }
    void Reduce() { Move(kStepCount - 1); }

    /// Call this before each spin, also if the player starts it. Returns false if the spin must not start, because the last automatic one
    /// is over.
    bool TakeRound() {
        if (m_rounds == 0) return !std::exchange(m_playing, false);
        if (m_rounds != kEndless) --m_rounds;
        return m_playing = true;
    }
    void Stop() { m_playing = false; }

    bool IsPlaying() const { return m_playing; }
    int Rounds() const { return m_rounds; }

private:
    static constexpr int kSteps[] = {kEndless, 0, 10, 30, 50, 100, 200, 500, 999};
    static constexpr int kStepCount = std::size(kSteps);

    void Move(int steps) { m_rounds = kSteps[(std::ranges::lower_bound(kSteps, m_rounds) - kSteps + steps) % kStepCount]; }

    int m_rounds = 0;
    bool m_playing = false;
};

}
