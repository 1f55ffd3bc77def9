#pragma once
#include "games/mahjong/views/Scene.h"

namespace LumoMJ {

/// The dial that shows the last seconds of a countdown.
class Clock : public engine::Node {
public:
    bool Init() override;

    void SetClockPos(int position);  // 1 for a turn, 2 for a result, 3 for the right edge
    void PlayClock(int seconds);     // 0 to 20
    void EndClock();                 // fades the dial out

    void DefaultClock() { m_dial.PlayClip("Default", true); }
    void Nervous() { m_dial.PlayClip("Nervous", true); }
    void Stop() { m_dial.PlayClip("Stop", true); }

    void PlayDirctionStart(int /*seat*/) {}
    void PlayDirctionEnd() { EndClock(); }
    void PlayDirctionReady() { EndClock(); }

private:
    engine::Strong<engine::Node> m_root, m_number;
    Animated m_dial;
};

}
