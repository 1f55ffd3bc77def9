#pragma once
#include "engine/tree/Node.h"

namespace Ruv2 {

/// The animation that covers the table at the end of a round: a celebration for the winner, and a breaking stone for the other players.
class EndCardEffect : public engine::Node {
public:
    static EndCardEffect* Create() { return engine::Make<EndCardEffect>(); }

    void LastHandEffect(bool isWin, bool homeRun, bool clubThree);
    bool IsPlaying() const { return m_isPlaying; }

private:
    void ShowWin();
    void WinnerEffect();
    void ShowShader(engine::Node* winText);
    void SetLoseAction();
    void OnShowRift();
    void OnEffectEnd() { m_isPlaying = false; }

    engine::Strong<engine::Node> m_loseNode;
    bool m_isPlaying = false;
};

}
