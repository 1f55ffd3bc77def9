#pragma once
#include <map>

namespace PvMobile {

class KeyboardCorss;

/// Hides the native text fields while something of the program's own has to stand in front. Main thread only.
class KeyboardMgr {
public:
    static KeyboardMgr* Instance();

    bool HideKeyboards();  // true: at least one was visible
    bool ShowKeyboards();  // those that their screens want to see
    void CollapseKeypad();

    // Fields come and go by themselves.
    void AddKeyboardToMgr(KeyboardCorss* field) { m_wanted[field] = true; }
    void ChangeKeyboardVisible(KeyboardCorss* field, bool visible) { m_wanted[field] = visible; }
    void RemoveKeyboardFromMgr(KeyboardCorss* field) { m_wanted.erase(field); }

private:
    bool Turn(bool visible);

    std::map<KeyboardCorss*, bool> m_wanted;
};

}
