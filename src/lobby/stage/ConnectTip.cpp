/*
 * Builds a translucent band with two lines of text, hidden at first, and plays it once: `Init`
 * prepares the parts, and `Show` starts the timers that end with the node's removal.
 */
#include "lobby/stage/ConnectTip.h"

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/tree/Layer.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

constexpr float kStay = 4, kFade = 0.5f;
constexpr ui::Look kLine{.size = 32, .colour = {254, 254, 242}};

// clang-format off
const ui::Rows kLines{"", {
    {"line1", ui::Text, "STRING_CONNECT_TIP1", "", {0.5f, 0.7f}, kLine},
    {"line2", ui::Text, "STRING_CONNECT_TIP2", "", {0.5f, 0.3f}, kLine},
}};
// clang-format on

}

bool ConnectTip::Init() {
    Node* band =
        engine::ColourLayer::Create({0, 0, 0, 170}, {engine::Screen::VisibleSize().width, engine::Screen::VisibleSize().height * 0.221f});
    band->SetPosition(DisplayFix::Percent({0, 0.593f}));
    AddChild(band, 0, "band");
    m_view.Build(*band, kLines);
    SetVisible(false);
    return true;
}

void ConnectTip::Show() {
    // A repeated call would start a second set of fades on the same parts.
    if (IsVisible()) return;
    SetVisible(true);
    for (const char* part : {"band", "line1", "line2"})
        m_view.Node(part).RunAction(engine::Sequence({engine::Delay(kStay), engine::FadeTo(kFade, 0)}));
    // The removal waits 4 + 0.5 = 4.5 seconds, so the fades have ended by then.
    RunAction(engine::Sequence({engine::Delay(kStay + kFade), engine::RemoveSelf()}));
}

}
