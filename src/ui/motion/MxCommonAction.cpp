/*
 * Builds ready-made movements from the engine's actions and runs them on a node. A function
 * combines its steps into a sequence, which the node then plays by itself, so the calls return at
 * once. The entering and leaving movements can end with an event, and the pulses share one helper
 * that differs by the factor of each pulse. The endless movements bring the node back to its
 * starting state in each round, so that repeating them doesn't add up.
 */
#include "ui/motion/MxCommonAction.h"

#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "engine/Events.h"
#include "engine/motion/Action.h"
#include "engine/tree/Node.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

using namespace engine;

namespace {

// Distances from (0, 0) at which `RunOutScreen` places a node sideways or vertically.
constexpr float kBesideScreen = 1280, kAboveScreen = 768;

Action* Eased(Action* action, MxCommonAction::EASE_TYPE ease) {
    if (ease == MxCommonAction::EASE_BACK_IN) return BackIn(action);
    if (ease == MxCommonAction::EASE_BOUNCE_IN) return BounceIn(action);
    return action;
}

Action* Tell(engine::Event<Node*> event) {
    // The layer's name is looked up when the action runs, not when the sequence is built.
    return Call([event](Node* node) {
        const auto* layer = dynamic_cast<const SwitchLayer*>(node);
        Events::Send(event.Named((layer ? layer->GetLayerName() : "") + event.name.data()), node);
    });
}

void PulseForever(Node* node, float duration, int count, float pause, const std::function<float(int)>& factor) {
    if (!node) return;
    // Starts from a known scale, since an earlier pulse may have been interrupted halfway.
    node->SetScale(1);
    std::vector<Action*> steps;
    for (int i = 0; i < count; ++i) {
        // The duration covers all pulses without the pause. With a duration of 1 and a count of 2,
        // growing and shrinking take 0.25 seconds each. `factor` is called while the list is
        // built, so the callers' lambdas may capture by reference.
        Action* grow = ScaleBy(duration / static_cast<float>(2 * count), factor(i));
        steps.insert(steps.end(), {grow, grow->Reverse()});
    }
    steps.push_back(Delay(pause));
    node->RunAction(Forever(Sequence(std::move(steps))));
}

}

void MxCommonAction::RunEnterScreen(Node* node, float duration, EASE_TYPE ease, bool tells) {
    if (!node) return;
    Action* move = Eased(MoveTo(duration, {0, 0}), ease);
    node->RunAction(tells ? Sequence({ShowNode(), move, Tell(LobbyEvent::kEnterScreen)}) : move);
}

void MxCommonAction::RunOutScreen(Node* node, float duration, ACTION_DIRECTION direction, EASE_TYPE ease, bool tells) {
    if (!node) return;
    // One coordinate is replaced and the other kept, so the node leaves in a straight line.
    Vec2 to = node->Position();
    switch (direction) {
        case OUT_LEFT:
            to.x = -kBesideScreen;
            break;
        case OUT_RIGHT:
            to.x = kBesideScreen;
            break;
        case OUT_UP:
            to.y = kAboveScreen;
            break;
        case OUT_DOWN:
            to.y = -kAboveScreen;
            break;
    }
    Action* move = Eased(MoveTo(duration, to), ease);
    // The event is sent while the node is still visible. Without `tells`, the node is moved away
    // but not hidden.
    node->RunAction(tells ? Sequence({move, Tell(LobbyEvent::kOutScreen), HideNode()}) : move);
}

void MxCommonAction::RunScaleLoop(Node* node, float duration, float scale, int count, float pause) {
    PulseForever(node, duration, count, pause, [&](int) { return scale; });
}

void MxCommonAction::RunDecreaseScaleLoop(Node* node, float duration, float scale, int count, float pause) {
    // The excess over 1 shrinks evenly: a scale of 1.3 and a count of 3 give 1.3, 1.2 and 1.1.
    PulseForever(node, duration, count, pause,
                 [&](int i) { return 1 + (scale - 1) * static_cast<float>(count - i) / static_cast<float>(count); });
}

void MxCommonAction::RunShakeJump(Node* node) {
    if (node) node->RunAction(Forever(Sequence({BounceIn(JumpBy(2, {0, 0}, 5, 5)), Delay(5)})));
}

void MxCommonAction::RunFocusAction(Node* node) {
    if (!node) return;
    // Tilts 5 degrees to one side and back, then to the other side and back, in 0.8 seconds. Each
    // turn is followed by its reverse, so the angle doesn't drift.
    Action *right = RotateBy(0.2f, 5), *left = RotateBy(0.2f, -5);
    node->RunAction(Forever(Sequence({right, right->Reverse(), left, left->Reverse()})));
}

void MxCommonAction::RunScaleJump(Node* node, float duration, float amount, int up, int down, float pause, int repeat, Slot onEnd) {
    if (!node) return;
    // Position and scale are read once, and all steps use absolute targets based on them. With a
    // scale of 1 and an amount of 0.2, the node varies between 1.2 and 0.8.
    const Vec2 place = node->Position();
    const float scale = node->Scale(), large = (1 + amount) * scale, small = (1 - amount) * scale;
    const auto shape = [&](float seconds, float x, float y, int height) {
        return Together({ScaleTo(seconds, x, y), MoveTo(seconds, place + Vec2{0, static_cast<float>(height)})});
    };
    // The whole takes 0.4 seconds for the first and last step, twice `duration` for each
    // repetition, and the pause. With 0.3, two repetitions and a pause of 1, that is 2.6 seconds.
    std::vector<Action*> steps{shape(0.2f, large, small, up)};
    for (int i = 0; i < repeat; ++i) {
        steps.push_back(EaseInOut(shape(duration, small, large, down), 3));
        steps.push_back(EaseInOut(shape(duration, large, small, up), 3));
    }
    // `onEnd` is called after the pause, not when the node lands.
    steps.insert(steps.end(), {shape(0.2f, scale, scale, 0), Delay(pause), Call([onEnd = std::move(onEnd)](Node* self) { onEnd(self); })});
    node->RunAction(Sequence(std::move(steps)));
}

}
