#pragma once
#include "engine/pictures/Progress.h"

namespace Zavir13 {

enum DisplayMode : int { DISPLAY_CIRCLE = 0, DISPLAY_LIGHT = 1 };

/// A clock without a number: a ring or disc that empties and changes from green to red. Hidden until it is started.
/// Only the gallery uses it.
class CountdownBar : public engine::Node {
public:
    static CountdownBar* Create(DisplayMode mode) { return engine::Make<CountdownBar>(mode); }
    using Node::Init;
    bool Init(DisplayMode mode);

    void Start(std::uint32_t milliseconds);            // also moves the clock to a fixed position
    void Start(int seat, std::uint32_t milliseconds);  // doesn't move the clock
    void Stop();

    int Seat() const { return m_seat; }
    static engine::Rgb GetFrameColor(double passed);

private:
    void Begin(std::uint32_t milliseconds);
    void InitLight();
    void HurryUp() { m_hurry = true; }
    void OnFrame(float) override;

    DisplayMode m_mode = DISPLAY_CIRCLE;
    engine::Strong<engine::Progress> m_light;
    int m_seat = -1;
    bool m_hurry = false;  // never read
    std::uint32_t m_duration = 0;
    std::uint64_t m_startTick = 0;
};

}
