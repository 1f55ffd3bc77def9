#pragma once
#include "core/time/TimedBool.h"
#include "engine/widgets/Button.h"

namespace Table {

/// The green button "bet" in the lower left corner. Held, it repeats until the finger leaves it or is lifted.
class BetButton : public engine::Button {
public:
    static BetButton* Create() { return engine::Make<BetButton>(); }
    bool Init() override;

    engine::Callback<void()> onTap;        // it was let go before it repeated
    engine::Callback<bool()> onRepeat;     // false: no more in this press
    engine::Callback<void()> onRepeatEnd;  // a press that has repeated is over, wherever

    void OnTouchMoved(engine::Touch& touch) override;

private:
    void OnPress(engine::Object* sender, engine::WidgetTouch what);
    void OnFrame(float dt) override;
    void EndPress();

    Velkor::TimedBool m_keepBetTimer;
    bool m_hasRepeated = false;
};

}
