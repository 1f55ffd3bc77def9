#pragma once
#include <array>

#include "games/mahjong/views/Scene.h"
#include "ui/buttons/AnimButton.h"

namespace LumoMJ {

/// The buttons of `TouchMenu`, which are also the actions that `TouchModeMenu` carries out.
enum MenuAction { MENU_NOTHING = -1, MENU_EAT, MENU_PON, MENU_GON, MENU_TIN, MENU_HU, MENU_PASS, MENU_COUNT };

/// The bar of the six action buttons. It only shows them and reports their clicks.
class TouchMenu : public engine::Node {
public:
    bool Init() override;

    void PlayAnimateType(int index);  // shows the button, which the player can press
    void BlockBtn(int index);         // shows the button, but disabled
    void ShowChosen(int index);
    void HideButtons();
    void RunBtnAction();  // plays the animation in which the bar appears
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
