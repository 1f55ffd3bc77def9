#pragma once
#include "ui/View.h"

namespace DragonShoot {

/// The control for automatic play: a button that turns it on without end, and an arrow on each side to choose a number of rounds.
class AutoPlayMenu : public engine::Node {
public:
    static AutoPlayMenu* Create() { return engine::Make<AutoPlayMenu>(); }
    bool Init() override;

    bool IsOn() const { return m_AutoCount > 0; }
    void CountRound();
    void SetFever(bool on);  // during free games, makes room for their number and disables the arrows

private:
    void Choose(int count);
    void AutoPlayMax();

    PvMobile::ui::View m_view;
    int m_AutoCount = 0;
};

}
