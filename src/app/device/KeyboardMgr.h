#pragma once
#include <map>

namespace PvMobile {

class KeyboardCorss;

/// Hides the host's text fields (`KeyboardCorss`) while another view of the app must cover them. No screen has such a field at present.
/// Main thread only.
class KeyboardMgr {
public:
    static KeyboardMgr* Instance();

    bool HideKeyboards();  // returns true if at least one was visible
    bool ShowKeyboards();  // shows the fields that their screens want visible
    void CollapseKeypad();

    // Only `KeyboardCorss` calls the functions below.
    void AddKeyboardToMgr(KeyboardCorss* field) { m_wanted[field] = true; }
    void ChangeKeyboardVisible(KeyboardCorss* field, bool visible) { m_wanted[field] = visible; }
    void RemoveKeyboardFromMgr(KeyboardCorss* field) { m_wanted.erase(field); }

private:
    bool Turn(bool visible);

    std::map<KeyboardCorss*, bool> m_wanted;
};

}
