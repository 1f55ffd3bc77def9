#pragma once
#include "ui/View.h"

namespace DragonShoot {

/// How many rounds play by themselves: a button for "without end", between two arrows.
class AutoPlayMenu : public engine::Node {
public:
    static AutoPlayMenu* Create() { return engine::Make<AutoPlayMenu>(); }
    bool Init() override;

    bool IsOn() const { return m_AutoCount > 0; }
    void CountRound();
    void SetFever(bool on);  // it makes way for the count of free rounds, and its arrows rest

private:
    void Choose(int count);
    void AutoPlayMax();

    PvMobile::ui::View m_view;
    int m_AutoCount = 0;
};

}
