#pragma once
#include "engine/Callback.h"

namespace engine {
class Node;
}

namespace PvMobile {

/// Moves that many screens share. A node that is null is left alone.
struct MxCommonAction {
    enum EASE_TYPE { EASE_NONE, EASE_BACK_IN, EASE_BOUNCE_IN };
    enum ACTION_DIRECTION { OUT_LEFT, OUT_RIGHT, OUT_UP, OUT_DOWN };

    /// Into the screen's corner, or out of it. With `tells`, the end is the event "EVENT_ENTER_SCREEN" or "EVENT_OUT_SCREEN" with the node
    /// as `Node*`; a switchable layer's event has its name in front. The node is shown before it enters, and hidden once it is out.
    static void RunEnterScreen(engine::Node* node, float duration, EASE_TYPE ease, bool tells);
    static void RunOutScreen(engine::Node* node, float duration, ACTION_DIRECTION direction, EASE_TYPE ease, bool tells);

    // For ever.
    static void RunScaleLoop(engine::Node* node, float duration, float scale, int count, float pause);
    static void RunDecreaseScaleLoop(engine::Node* node, float duration, float scale, int count, float pause);  // each pulse a smaller one
    static void RunShakeJump(engine::Node* node);
    static void RunFocusAction(engine::Node* node);

    /// Squashed above, stretched below, and then as it was. `up` and `down` are heights from where it stands.
    static void RunScaleJump(engine::Node* node, float duration, float amount, int up, int down, float pause, int repeat,
                             engine::Slot onEnd = {});
};

}
