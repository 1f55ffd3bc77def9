#pragma once
#include "ui/View.h"

namespace FPK {

/// The button that turns automatic play on and off.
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
