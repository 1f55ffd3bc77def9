#pragma once
#include "engine/Callback.h"

namespace engine {
class Node;
}

namespace PvMobile {

/// Movements for any node. The functions do nothing if `node` is null.
struct MxCommonAction {
    enum EASE_TYPE { EASE_NONE, EASE_BACK_IN, EASE_BOUNCE_IN };
    enum ACTION_DIRECTION { OUT_LEFT, OUT_RIGHT, OUT_UP, OUT_DOWN };

    /// Move a node to (0, 0), or off the screen. If `tells` is true, the node is also shown before it enters or hidden after it has left,
    /// and the end sends the event "EVENT_ENTER_SCREEN" or "EVENT_OUT_SCREEN" with the node as `Node*`. For a `SwitchLayer`, the event's
    /// name starts with that of the layer.
    static void RunEnterScreen(engine::Node* node, float duration, EASE_TYPE ease, bool tells);
    static void RunOutScreen(engine::Node* node, float duration, ACTION_DIRECTION direction, EASE_TYPE ease, bool tells);

    // These movements are repeated for ever.
    static void RunScaleLoop(engine::Node* node, float duration, float scale, int count, float pause);
    /// Like `RunScaleLoop`, but each of the `count` pulses before the pause is smaller than the last.
    static void RunDecreaseScaleLoop(engine::Node* node, float duration, float scale, int count, float pause);
    static void RunShakeJump(engine::Node* node);
    static void RunFocusAction(engine::Node* node);

    /// Makes the node jump up, and then down and up again `repeat` times. It becomes wide and flat at the height `up`, and narrow and tall
    /// at the height `down`. Both are relative to the node's position. At the end, the node has its old position and shape.
    static void RunScaleJump(engine::Node* node, float duration, float amount, int up, int down, float pause, int repeat,
                             engine::Slot onEnd = {});
};

}
