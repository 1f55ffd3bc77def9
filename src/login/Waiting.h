#pragma once
#include "ui/layers/LoadingView.h"

namespace PvMobile {

/// The loading view on behalf of the form that has this member: it hides with the form at the latest.
class Waiting {
public:
    Waiting() = default;
    Waiting(const Waiting&) = delete;
    Waiting& operator=(const Waiting&) = delete;
    ~Waiting() { End(); }

    void Begin(void (LoadingView::*show)()) {
        (LoadingView::Instance()->*show)();
        m_shown = true;
    }
    void End() {
        if (std::exchange(m_shown, false)) LoadingView::Instance()->UnLoading();
    }

private:
    bool m_shown = false;
};

}
