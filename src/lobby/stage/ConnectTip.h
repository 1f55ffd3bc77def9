#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

namespace PvMobile {

/// Two lines about the connection across the screen. Hidden at first; once shown it fades, and removes itself.
class ConnectTip : public engine::Node {
public:
    static ConnectTip* Create() { return engine::Make<ConnectTip>(); }
    bool Init() override;

    void Show();

private:
    ui::View m_view;
};

}
