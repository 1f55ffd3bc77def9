#pragma once
#include "engine/tree/Layer.h"
#include "ui/View.h"

namespace DragonShoot {

/// How many rounds play by themselves: a button for "without end", between two arrows.
class AutoPlayMenu : public engine::Layer {
public:
    static AutoPlayMenu* Create() { return engine::Make<AutoPlayMenu>(); }
    bool Init() override;

    bool IsOn() const { return m_AutoCount > 0; }
    void CountRound();
    void SetFever(bool on);  // it makes way for the count of free rounds, and its arrows rest

private:
    // The arrows are small, so what is near them counts too.
    bool OnTouchBegan(engine::Touch& touch) override { return ArrowNear(touch); }
    void OnTouchEnded(engine::Touch& touch) override;
    engine::MenuItem* ArrowNear(const engine::Touch& touch);
    void OnClickAutoPlay();
    void OnClickAutoPlayLeft();
    void OnClickAutoPlayRight();
    void Choose(int count);
    void AutoPlayMax();

    PvMobile::ui::View m_view;
    int m_AutoCount = 0;
    bool m_isFever = false;
};

}
