#pragma once
#include "engine/pictures/Progress.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"

namespace PvMobile {

/// The turn clock of the tables: a ring that empties around the seconds that are left. It counts only while it shows; hidden, it catches
/// up as soon as it is shown again.
class CountDownBar : public engine::Node {
public:
    static CountDownBar* Create();
    CountDownBar();
    bool Init() override;

    /// Type 0 is the player's own clock: its ring goes from green to red, it warns by sound and vibration, and pulses if it shall.
    /// Any other type is a plain clock.
    void Start(int type, float seconds, engine::Slot onTimeUp, bool pulses);
    void Start(int type, float seconds, engine::Vec2 placeOnScreen, engine::Slot onTimeUp, bool pulses);
    /// A small one that looks like the last, or shows only its number. It never warns.
    void Start(float seconds, engine::Vec2 placeOnScreen, engine::Slot onTimeUp, bool hideFrames, bool pulses);
    /// Shows nothing, and counts hidden too.
    void Start(float seconds, engine::Slot onTimeUp);

    void Extend(float seconds);  // what is left and so much more, from now on
    void Stop();                 // without a call
    bool IsRunning() const { return m_running; }
    int GetLeftTime() const { return m_shownSeconds; }
    void EnableHurryUpSound(bool done) { m_hurryUpDone = done; }  // true: it counts as played

    /// From green through yellow to red as this share of the time passes.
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
    double m_secondLength = 1;  // seconds for each one that shows, so that 7.5 begin with 7
    std::uint64_t m_start = 0;
};

}
