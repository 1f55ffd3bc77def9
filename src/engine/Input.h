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
    Vec2 LocationInView() const;  // origin top left
    Vec2 StartInView() const;
    Vec2 LocationIn(const Node& node) const;
    Node* listening = nullptr;  // the node whose listener is being asked, if it has one
};

/// Hears touches, one at a time. Exactly one ended or cancelled follows a claimed began.
class TouchListener : public Object {
public:
    static TouchListener* Create();

    Callback<bool(Touch&)> began;  // says whether it claims the touch
    Callback<void(Touch&)> moved, ended, cancelled;
    bool swallows = false;       // a claimed touch doesn't reach those behind
    bool claimsSeveral = false;  // a second finger while it holds the first
};

struct MouseEvent {
    enum Kind { Move, Down, Up, Wheel } kind = Move;
    Vec2 location;      // world
    int button = 0;     // 0 left, 1 right
    Vec2 wheel;         // amounts
    bool stop = false;  // set it, and those behind don't hear the event
    Vec2 LocationInView() const;
};

class MouseListener : public Object {
public:
    static MouseListener* Create();
    Callback<void(MouseEvent&)> moved, down, up, wheel;
};

class KeyListener : public Object {
public:
    static KeyListener* Create();
    Callback<void(int code)> pressed, released;
};

/// Who hears touches, mouse and keys, and in which order: fixed priorities below 0, the scene from front to back, those above 0.
/// A listener with a node rests while the node isn't entered, and goes with its clean-up.
class Input {
public:
    static void Add(TouchListener* listener, Node* node);
    static void Add(TouchListener* listener, int priority);
    static void Add(MouseListener* listener, Node* node);
    static void Add(MouseListener* listener, int priority);
    static void Add(KeyListener* listener, Node* node);
    static void Remove(Object* listener);
    static void RemoveAll(const Node* node);
    /// Cancels every touch in progress, as when the app goes to the background.
    static void CancelTouches();

    // What the window or the host reports, and what tests inject. Handled in the next frame's input step.
    enum class Phase { Began, Moved, Ended, Cancelled };
    static void InjectTouch(Phase phase, Vec2 world, int id = 0);
    static void InjectMouse(const MouseEvent& event);
    static void InjectKey(int code, bool pressed);
    static void InjectText(const std::string& utf8);
    static void InjectTilt(float x, float y, float z);
};

}
