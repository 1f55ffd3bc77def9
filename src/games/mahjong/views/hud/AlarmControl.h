#pragma once
#include <array>

#include "engine/tree/Node.h"

namespace LumoMJ {

class Clock;
class TouchMj;
class TouchModeMenu;

/// A countdown for each seat. Only that of seat 0 is shown, and calls whoever set it when it runs out.
class AlarmControl : public engine::Node {
public:
    enum Kind { CloseOnly, OwnTurn, Menu, Step, Nothing, BloodyLack, BloodyExchange, Exchange };

    AlarmControl();
    ~AlarmControl() override;
    using Node::Init;
    bool Init(Clock* clock);
    void SetTimeOutFun(TouchModeMenu* menu, TouchMj* hand, engine::Callback<void()> step = {});

    /// It fires two seconds after `seconds`; the clock shows from `threshold` down. Other seats are closed.
    void SetAlarm(int threshold, int kind, int seconds, int seat);
    void SetTurnAlarm(Kind kind, int seconds, int seat = 0);  // showing its last four seconds
    void ResetAlarm(int seconds, int seat);
    void Reset(int seconds, int seat);  // without opening it
    void Close(int seat);
    void CloseAll();
    bool IsOpen(int seat) const { return m_seats.at(seat).open; }

    /// The own player has drawn or claimed, and must discard.
    bool GetIsGetMj() const { return m_mayDiscard; }
    void SetIsGetMj(bool may) { m_mayDiscard = may; }

    void Process(float dt);  // every frame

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
