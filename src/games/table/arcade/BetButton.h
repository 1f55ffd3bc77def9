#pragma once
#include "core/time/TimedBool.h"
#include "engine/widgets/Button.h"

namespace Table {

/// The green button "bet" in the lower left corner. While a finger holds it down, it calls `onRepeat` again and again.
class BetButton : public engine::Button {
public:
    static BetButton* Create() { return engine::Make<BetButton>(); }
    bool Init() override;

    engine::Callback<void()> onTap;        // called when a touch ends before the first `onRepeat`
    engine::Callback<bool()> onRepeat;     // returns false to stop repeating
    engine::Callback<void()> onRepeatEnd;  // the touch has ended after one or more repeats

    void OnTouchMoved(engine::Touch& touch) override;

private:
    void OnPress(engine::Object* sender, engine::WidgetTouch what);
    void OnFrame(float dt) override;
    void EndPress();

    Velkor::TimedBool m_keepBetTimer;
    bool m_hasRepeated = false;
};

}
