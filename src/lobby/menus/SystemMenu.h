#pragma once
#include "engine/tree/Node.h"
#include "lobby/menus/SoundSwitches.h"
#include "ui/View.h"

namespace PvMobile {

struct SystemMenuEntry {
    std::int32_t kind = -1;  // not used
    std::string clickSound;
    engine::Slot onLeave;
};

/// A strip of buttons that unfolds below the button that opens it, `systemButton`. The buttons in the strip are named
/// "music", "sound", "shock" (only if the device can vibrate) and "leave".
///     m_menu = SystemMenu::Create();
///     m_menu->CreateSystemItem({-1, sound, {this, &MyStage::OnLeave}}, button);
///     m_menu->SetVerticalMode();
class SystemMenu : public engine::Node {
public:
    static SystemMenu* Create() { return engine::Make<SystemMenu>(); }
    SystemMenu();
    ~SystemMenu() override;

    /// `systemButton` looks pressed while the menu is open. It may be null.
    void CreateSystemItem(const SystemMenuEntry& entry, engine::LookItem* systemButton);
    void SetVerticalMode();  // puts the strip along the right edge of the screen

    void Switch();  // opens or closes the menu, with the click sound
    void Open();
    void Close();
    bool GetIsOpen() const { return m_isOpen; }
    void UpdateBtn(SoundSwitches::Kind kind);  // marks the button if its setting is off

private:
    void AddItem(const char* name, const char* picture, engine::Slot onClick);
    void InitSystemMenu();
    void OnClickSwitch(SoundSwitches::Kind kind);
    void ShowState(bool open);
    void PlayClickSound() const;

    SystemMenuEntry m_entry;
    ui::View m_view;
    std::vector<engine::Strong<engine::LookItem>> m_items;
    engine::Strong<engine::LookItem> m_systemButton;
    engine::Strong<engine::Node> m_screenMask;
    bool m_isOpen = false;
};

}
