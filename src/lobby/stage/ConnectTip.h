#pragma once
#include "engine/tree/Node.h"
#include "ui/View.h"

namespace PvMobile {

/// A notice about the connection, in two lines across the screen. `Show` shows it for a few seconds, after which it fades out and removes
/// itself.
class ConnectTip : public engine::Node {
public:
    static ConnectTip* Create() { return engine::Make<ConnectTip>(); }
    bool Init() override;

    void Show();

private:
    ui::View m_view;
};

}
