#pragma once
#include "engine/pictures/Progress.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"

namespace PvMobile {

/// A clock that counts down at a table, for example for a player's turn. It shows the remaining seconds, with a ring around them that
/// empties. While the clock is hidden, time passes but `onTimeUp` isn't called: that happens when the clock is shown again.
class CountDownBar : public engine::Node {
public:
    static CountDownBar* Create();
    CountDownBar();
    bool Init() override;

    /// Type 0 is the local player's clock. Its ring changes from green to red, and it pulses if `pulses` is true. If the time is longer
    /// than 5 seconds, a sound and, unless the player has turned it off, a vibration warn them when two thirds of it have passed. Any other
    /// type is a plain clock.
    void Start(int type, float seconds, engine::Slot onTimeUp, bool pulses);
    void Start(int type, float seconds, engine::Vec2 placeOnScreen, engine::Slot onTimeUp, bool pulses);
    /// Starts a small clock, with the type from the previous call of `Start`. If `hideFrames` is true, only the number is visible. The
    /// clock warns the player that time is running out only if `Extend` adds more than 5 seconds.
    void Start(float seconds, engine::Vec2 placeOnScreen, engine::Slot onTimeUp, bool hideFrames, bool pulses);
    /// Only calls `onTimeUp` after this time. Shows nothing, and also works while the clock is hidden. Call `Stop` first if
    /// the clock is running: when its time is up, it would cancel this call.
    void Start(float seconds, engine::Slot onTimeUp);

    void Extend(float seconds);  // adds time to what is left
    void Stop();                 // doesn't call `onTimeUp`
    bool IsRunning() const { return m_running; }
    int GetLeftTime() const { return m_shownSeconds; }
    void EnableHurryUpSound(bool done) { m_hurryUpDone = done; }  // despite the name, true means that the clock doesn't warn

    /// Returns the ring's colour, which changes from green through yellow to red. `passed` is the fraction of the time that has passed.
    static engine::Rgb RingColour(double passed);

protected:
    void Draw(engine::Renderer& renderer) override;

private:
    struct Face {
        engine::Strong<engine::Sprite> back;
        engine::Strong<engine::Progress> ring;
        void Show(bool on);
    };

    Face AddFace(const char* back, const char* ring);
    void Begin(float seconds, float secondLength);
    void Tick();
    void ShowSeconds(double left);
    void Pulse();
    void HurryUp();
    bool IsColoured() const { return m_type == 0; }

    Face m_coloured, m_plain;
    engine::Strong<engine::Label> m_number;
    engine::Slot m_onTimeUp;
    int m_type = -1;
    int m_shownSeconds = 0;
    bool m_running = false, m_hurryUpDone = false, m_pulses = false;
    float m_pulseScale = 0, m_pulseStep = 0;
    double m_total = 0;         // milliseconds
    double m_secondLength = 1;  // how many real seconds a displayed second lasts; it is chosen so that 7.5 seconds start with a 7
    std::uint64_t m_start = 0;
};

}
