#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {

class Node;

/// One finger on the screen.
struct Touch {
    int id = 0;
    Vec2 location, previous, start;  // world coordinates

    Vec2 Moved() const { return location - previous; }
    Vec2 LocationIn(const Node& node) const;
    Node* listening = nullptr;  // node of the listener that is called; null if it has none
    /// Set for lists when a touch begins: the node inside the list that has swallowed the touch, or null if none has. It is the list itself
    /// for a finger that can only scroll and not tap, because it was resting on the list when another finger came down.
    Node* swallower = nullptr;
};

/// Base of all listeners that can be added to `Input`.
class InputListener : public Object {
public:
    /// Set this for listeners that a node's class needs itself. The node's clean-up doesn't remove them: they work again when the node
    /// enters again.
    bool staysWithNode = false;
};

/// Gets touches, one at a time unless `claimsSeveral` is set. If `began` claims a touch, exactly one call of `ended` or `cancelled`
/// follows while the loop runs, even if the node leaves the scene in between.
class TouchListener : public InputListener {
public:
    static TouchListener* Create();

    Callback<bool(Touch&)> began;  // returns true to claim the touch
    Callback<void(Touch&)> moved, ended, cancelled;
    /// Listeners behind this one don't get the touches that it claims, nor a second touch on the same node.
    bool swallows = false;
    /// The listener can claim a second finger while it holds the first.
    bool claimsSeveral = false;
    /// For lists: the listener also gets touches that were swallowed inside its node, and can take them over to scroll.
    bool scrolls = false;
    /// Small movements during a tap are ignored, and a new finger replaces one that rests on the node.
    bool steady = false;
};

struct MouseEvent {
    enum Kind { Move, Down, Up, Wheel } kind = Move;
    Vec2 location;      // world coordinates
    int button = 0;     // 0 left, 1 right
    Vec2 wheel;         // steps; x is positive to the right, y towards the player
    bool stop = false;  // set it to true to keep the event from listeners behind
};

class MouseListener : public InputListener {
public:
    static MouseListener* Create();
    Callback<void(MouseEvent&)> moved, down, up, wheel;
};

class KeyListener : public InputListener {
public:
    static KeyListener* Create();
    Callback<void(int code)> pressed, released;
    Callback<void(const std::string& utf8)> typed;
    Callback<void(const std::string& utf8)> composing;  // unfinished text of an input method
};

/// Gets the device's tilt, as fractions of gravity: from -1 to 1 while the device isn't shaken. x is positive if the right edge is lower
/// than the left one, y if the top edge is lower than the bottom one, z if the screen faces down.
class TiltListener : public InputListener {
public:
    static TiltListener* Create();
    Callback<void(float x, float y, float z)> tilted;
};

/// Passes touches, mouse events and keys to the listeners. Listeners with a fixed priority below 0 come first, then those of nodes from
/// front to back, then those with a priority above 0. A node's listener gets nothing but `cancelled` while the node isn't
/// entered. The node's clean-up removes it, unless `staysWithNode` is set.
class Input {
public:
    static void Add(InputListener* listener, Node* node);
    static void Add(InputListener* listener, int priority);
    static void Remove(Object* listener);
    static void RemoveAll(const Node* node);
    /// Cancels every touch in progress, as when the app goes to the background.
    static void CancelTouches();
    /// Call it when the node `touch.listening`, such as a list or a slider, starts to follow the finger. The touch is then cancelled for
    /// everything inside that node, and for the lists around it.
    static void TakeOver(const Touch& touch);
    /// Ignores all taps for 0.4 s. Call it when something disappears by itself that the player may be about to tap. Drags are not ignored.
    static void RefuseTaps();
    static bool WantsTilt();  // true if a `TiltListener` needs the device's tilt

    // The window, the host and tests report events with the functions below. The events are handled in the loop's next input step. If a
    // touch begins after a tap in the same frame, it is handled one frame later.
    enum class Phase { Began, Moved, Ended, Cancelled };
    static void InjectTouch(Phase phase, Vec2 world, int id = 0);
    static void InjectMouse(const MouseEvent& event);
    static void InjectKey(int code, bool pressed);
    static void InjectText(const std::string& utf8);
    static void InjectComposition(const std::string& utf8);
    static void InjectTilt(float x, float y, float z);

private:
    friend class Loop;
    friend class Node;
    static void Dispatch();
    static void ForgetReported();
    static void CleanUp(const Node* node);
    static void Reset();
};

}
