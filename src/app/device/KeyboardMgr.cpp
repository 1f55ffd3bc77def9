#include "app/device/KeyboardMgr.h"

#include "app/device/KeyboardCorss.h"
#include "core/Singleton.h"

namespace PvMobile {

KeyboardMgr* KeyboardMgr::Instance() { return Velkor::Singleton<KeyboardMgr>::Instance(); }

bool KeyboardMgr::HideKeyboards() {
    CollapseKeypad();
    return Turn(false);
}

bool KeyboardMgr::ShowKeyboards() { return Turn(true); }

void KeyboardMgr::CollapseKeypad() {
    if (!m_wanted.empty()) m_wanted.begin()->first->CloseKeyboard();
}

bool KeyboardMgr::Turn(bool visible) {
    bool changed = false;
    for (const auto& [field, wanted] : m_wanted) {
        if (!wanted || field->IsVisible() == visible) continue;
        field->setVisible(visible, true);
        changed = true;
    }
    return changed;
}

}
