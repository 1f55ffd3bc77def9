#pragma once
#include "engine/tree/Layer.h"
#include "ui/View.h"

class ScrollPanel;

namespace PvMobile {

/// The app's help text over the whole screen, if possible in the player's language. Hidden at first.
class HelpView : public engine::Layer {
public:
    static HelpView* CreateHelpView() { return engine::Make<HelpView>(); }
    HelpView();
    ~HelpView() override;
    bool Init() override;

    void ShowHelpView();
    void HideHelpView();

protected:
    bool OnTouchBegan(engine::Touch&) override { return IsVisible(); }

private:
    void AddTextPanel();

    ui::View m_view;
    engine::Strong<ScrollPanel> m_textPanel;  // null until the help is first shown, or if there is no text
};

}
