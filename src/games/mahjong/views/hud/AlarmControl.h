#pragma once
#include <array>

#include "engine/tree/Node.h"

namespace LumoMJ {

class Clock;
class TouchMj;
class TouchModeMenu;

/// A countdown for each screen seat. Only the local player's is visible. When that one runs out, its `Kind` decides what happens.
class AlarmControl : public engine::Node {
public:
    enum Kind { CloseOnly, OwnTurn, Menu, Step, Nothing, BloodyLack, BloodyExchange, Exchange };

    AlarmControl();
    ~AlarmControl() override;
    using Node::Init;
    bool Init(Clock* clock);
    void SetTimeOutFun(TouchModeMenu* menu, TouchMj* hand, engine::Callback<void()> step = {});

    /// Starts a countdown and ends all others. It runs out after `seconds` + 2 seconds. The clock shows the numbers from `threshold`
    /// down.
    void SetAlarm(int threshold, int kind, int seconds, int seat);
    void SetTurnAlarm(Kind kind, int seconds, int seat = 0);  // like `SetAlarm` with a `threshold` of at most 4
    void ResetAlarm(int seconds, int seat);
    void Reset(int seconds, int seat);  // sets the remaining time, but doesn't start a countdown
    void Close(int seat);
    void CloseAll();
    bool IsOpen(int seat) const { return m_seats.at(seat).open; }

    /// True if the local player has drawn or claimed a tile and must discard.
    bool GetIsGetMj() const { return m_mayDiscard; }
    void SetIsGetMj(bool may) { m_mayDiscard = may; }

    void Process(float dt);  // called about 30 times a second

private:
    struct Countdown {
        bool open = false;
        int remaining = 255;
        float fraction = 0;
    };

    bool IsNextSecond(float dt, int seat);
    void Fire();
    void EndExchange();

    engine::Weak<Clock> m_clock;
    engine::Weak<TouchModeMenu> m_menu;
    engine::Weak<TouchMj> m_hand;
    engine::Callback<void()> m_step;
    std::array<Countdown, 4> m_seats;
    int m_kind = CloseOnly;
    int m_threshold = 0;
    bool m_mayDiscard = false;
    std::uint64_t m_countedUntil = 0;
};

}
