#pragma once
#include "engine/tree/Node.h"

namespace Ruv2 {

/// What covers the table when a round ends: a show for the winner, a stone that breaks for everybody else.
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
