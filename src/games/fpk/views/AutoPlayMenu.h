#pragma once
#include "ui/View.h"

namespace FPK {

/// The switch of auto play. Once on, it stays so until it is pressed again.
class AutoPlayMenu : public engine::Node {
public:
    static AutoPlayMenu* Create() { return engine::Make<AutoPlayMenu>(); }
    bool Init() override;

    bool IsOn() const { return m_isOn; }
    void OnClickAutoPlay();

private:
    PvMobile::ui::View m_view;
    bool m_isOn = false;
};

}
