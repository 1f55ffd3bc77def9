#pragma once
#include "engine/widgets/Button.h"
#include "ui/buttons/ClickGate.h"
#include "ui/buttons/MouseWidget.h"

namespace PvMobile {

/// A button with a fourth picture, for the mouse over it. It takes one click in 400 ms.
class ExButton : public MouseWidget<engine::Button> {
public:
    static ExButton* Create(const std::string& normal = {}, const std::string& pressed = {}, const std::string& hover = {},
                            const std::string& disabled = {});
    /// Puts one in place of the button of that name. Null when there is none.
    static ExButton* GetView(engine::Node* root, std::string_view name);
    ExButton();
    void CopyFrom(engine::Widget* other) override;

    void SetHoverPicture(const std::string& frameOrFile);
    // The mouse is off until `setMouseEnabled`.

    void OnTouchEnded(engine::Touch& touch) override;

protected:
    Widget* NewOfKind() const override;
    void EnterState(State state) override;
    void ShowNormal() override;
    void ShowPressed() override;
    void ShowDisabled() override;
    void Released() override;

private:
    void ShowHover();

    Look m_hover;
    ClickGate m_clicks{400};
};

}
