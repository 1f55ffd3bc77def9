#pragma once
#include <array>

#include "games/mahjong/views/Scene.h"
#include "ui/buttons/AnimButton.h"

namespace LumoMJ {

/// The buttons of the bar, and what the menu can do.
enum MenuAction { MENU_NOTHING = -1, MENU_EAT, MENU_PON, MENU_GON, MENU_TIN, MENU_HU, MENU_PASS, MENU_COUNT };

/// The bar of the six action buttons. It only shows them and reports their clicks.
class TouchMenu : public engine::Node {
public:
    bool Init() override;

    void PlayAnimateType(int index);  // offered
    void BlockBtn(int index);         // shown, but not offered
    void ShowChosen(int index);
    void HideButtons();
    void RunBtnAction();  // the bar comes in
    void BtnClose(bool showMask) { m_mask->SetVisible(showMask); }
    void SlideAway();

private:
    void OnBtnStateChange(engine::Object* sender, PvMobile::MouseObj::State state);
    void OnClickMenu(engine::Object* sender);

    Animated m_bar, m_highlight;
    engine::Strong<engine::Node> m_buttonNode, m_mask;
    std::array<engine::Strong<PvMobile::AnimButton>, MENU_COUNT> m_buttons;
};

}
