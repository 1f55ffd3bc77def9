/*
 * A button that shows its states by playing clips of a scene file. `SetDefaultState` subscribes to
 * state changes, and each change then goes through `runAnim`, which needs both the view and
 * `m_sceneFile`. A button made from a node has no file name until `setCSBFile` sets it.
 */
#include "ui/buttons/AnimButton.h"

#include "engine/scenes/Timeline.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {

bool AnimButton::Init(const std::string& sceneFile) {
    if (!Init(MossCreater::GetMossView(sceneFile))) return false;
    m_sceneFile = sceneFile;
    return true;
}

void AnimButton::SetDefaultState() {
    OnStateChange({this, [this](Object*, State state) {
                       // Indexed by the value of `State`, so the order must follow that enum.
                       const char* const kClips[] = {"", "1", "3", "3", "2"};
                       if (state != State::None && state <= State::Hover) runAnim(kClips[static_cast<int>(state)], false);
                   }});
}

void AnimButton::runAnim(const std::string& name, bool loop, engine::Callback<void()> callback) {
    if (View()) MossCreater::RunAnim(View(), m_sceneFile, name, loop, std::move(callback));
}

void AnimButton::goToFrame(int frame) {
    auto* timeline = View() ? engine::Timeline::Create(m_sceneFile) : nullptr;
    if (!timeline) return;
    View()->StopAllActions();
    View()->RunAction(timeline);
    timeline->ShowFrame(frame);
}

void AnimButton::SetEnabled(bool on) {
    ExWidget::SetEnabled(on);
    setMouseEnabled(on);
    if (!on) {
        ChangeWidgetState(State::Disabled);
    } else if (GetState() != State::Hover) {
        ChangeWidgetState(State::Normal);
    }
}

void AnimButton::Released() {
    // Clicks that come within 400 ms of an accepted one are dropped here.
    if (m_clicks.Pass()) ExWidget::Released();
}

}
