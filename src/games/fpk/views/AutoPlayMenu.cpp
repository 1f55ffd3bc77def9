/*
 * Shows one of two buttons in the same place and keeps the flag that tells whether the game plays
 * by itself. `FPKLayer` reads the flag and presses the buttons of the other menus.
 */
#include "games/fpk/views/AutoPlayMenu.h"

#include "games/fpk/views/Assets.h"
#include "games/table/views/Idioms.h"
#include "ui/Sounds.h"

namespace FPK {

namespace ui = PvMobile::ui;

bool AutoPlayMenu::Init() {
    // clang-format off
    m_view.Build(*this, {GameFile(""), {
        {"auto",     ui::MenuItem, "FPK_Btn_AutoPlay_{Normal,Push}.png", "", {0.96f, 0.5f}},
        {"stopAuto", ui::MenuItem, "FPK_Btn_AutoPlay_{Push,Normal}.png", "", {0.96f, 0.5f}, {.hidden = true}},
    }});
    // clang-format on
    for (const char* name : {"auto", "stopAuto"}) m_view.OnClick(name, {this, &AutoPlayMenu::OnClickAutoPlay});
    return true;
}

// Switches to the opposite mode, for a click as well as for `FPKLayer`. A caller that wants a
// certain mode has to check `IsOn` first.
void AutoPlayMenu::OnClickAutoPlay() {
    PvMobile::PlayClick();
    m_isOn = !m_isOn;
    m_view.Show("auto", !m_isOn);
    m_view.Show("stopAuto", m_isOn);
    if (m_isOn) Table::Pulse(m_view.Node("stopAuto"), 1.2f, 0.1f);
}

}
