#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {

class Node;

/// One finger on the screen.
struct Touch {
    int id = 0;
    Vec2 location, previous, start;  // world

    Vec2 Moved() const { return location - previous; }
    Vec2 LocationIn(const Node& node) const;
    Node* listening = nullptr;  // the node whose listener is being asked, if it has one
    Node* swallower = nullptr;  // inside the node that is asked, when that scrolls
};

/// What can be added to `Input`.
class InputListener : public Object {
public:
    /// Part of what its node is: it survives the node's clean-up, and only rests until the node enters again.
    bool staysWithNode = false;
};

/// Hears touches, one at a time. Exactly one ended or cancelled follows a claimed began, also when the node leaves the scene meanwhile.
class TouchListener : public InputListener {
public:
    static TouchListener* Create();

    Callback<bool(Touch&)> began;  // says whether it claims the touch
    Callback<void(Touch&)> moved, ended, cancelled;
    bool swallows = false;       // a claimed touch doesn't reach those behind, nor does a second one on the same node
    bool claimsSeveral = false;  // a second finger while it holds the first
    bool scrolls = false;        // hears also what was swallowed inside its node, and may take it over
    bool steady = false;         // a tap's tremble is no move, and a finger that rests on its node gives way to the next one
};

struct MouseEvent {
    enum Kind { Move, Down, Up, Wheel } kind = Move;
    Vec2 location;      // world
    int button = 0;     // 0 left, 1 right
    Vec2 wheel;         // steps to the right, and towards the player
    bool stop = false;  // set it, and those behind don't hear the event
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
    Callback<void(const std::string& utf8)> composing;  // not yet typed: an input method's text so far
};

/// Hears how the device lies, in shares of gravity: x is above 0 when its right side is the lower one, y when its upper side is.
class TiltListener : public InputListener {
public:
    static TiltListener* Create();
    Callback<void(float x, float y, float z)> tilted;
};

/// Who hears touches, mouse and keys, and in which order: fixed priorities below 0, the scene from front to back, those above 0.
/// A listener with a node rests while the node isn't entered, and goes with its clean-up.
class Input {
public:
    static void Add(InputListener* listener, Node* node);
    static void Add(InputListener* listener, int priority);
    static void Remove(Object* listener);
    static void RemoveAll(const Node* node);
    /// Cancels every touch in progress, as when the app goes to the background.
    static void CancelTouches();
    /// A drag scrolls the node that listens: for what lies inside it, and for lists around it, the touch is cancelled.
    static void TakeOver(const Touch& touch);
    /// What he was about to tap has gone by itself: no tap begins for a moment, anywhere. A drag does.
    static void RefuseTaps();
    static bool WantsTilt();  // whether anybody listens to the sensor

    // What the window or the host reports, and what tests inject. Handled in the next frame's input step; a touch that follows a tap there,
    // and what follows it, in the one after.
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
