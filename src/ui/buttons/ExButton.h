#pragma once
#include "engine/widgets/Button.h"
#include "ui/buttons/ClickGate.h"
#include "ui/buttons/MouseWidget.h"

namespace PvMobile {

/// A button with a fourth picture, which shows while the mouse is over it. It accepts one click per 400 ms.
class ExButton : public MouseWidget<engine::Button> {
public:
    static ExButton* Create(const std::string& normal = {}, const std::string& pressed = {}, const std::string& hover = {},
                            const std::string& disabled = {});
    /// Replaces the button with this name by an `ExButton` that looks the same. Null if there is no such button.
    static ExButton* GetView(engine::Node* root, std::string_view name);
    ExButton();
    void CopyFrom(engine::Widget* other) override;

    /// The picture only shows after `setMouseEnabled(true)`: until then, the button ignores the mouse.
    void SetHoverPicture(const std::string& frameOrFile);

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
