#pragma once
#include <initializer_list>
#include <vector>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {

class Node;
class FrameAnimation;

/// Something that a node does over time. One action object runs on one node at a time; a second node runs a clone.
class Action : public Object {
public:
    int Tag() const { return m_tag; }
    void SetTag(int tag) { m_tag = tag; }
    Node* Target() const { return m_target; }  // null before `Start` and after `Stop`

    virtual Action* Clone() const = 0;
    /// Null if the action can't be reversed.
    virtual Action* Reverse() const { return nullptr; }
    virtual float Duration() const { return 0; }

    // Usually called by `ActionRunner`, or by the action that this one is part of. At `Stop`, the target may already be deleted.
    virtual void Attach(Node*) {}  // called immediately by `Node::RunAction`, but not for parts of a combined action; `Start` follows later
    virtual void Start(Node* target);
    /// Advances by dt seconds. Returns a negative number while the action continues. At its end, returns the part of dt that is left over.
    virtual float Step(float dt) = 0;
    virtual void Stop();
    /// Jumps to a point of the action, from 0 (start) to 1 (end). Easings use this. Returns false if the action can only go forward.
    virtual bool GoTo(float) { return false; }
    /// Returns the action to use as part of a combined one: this action, or a clone if it is already running or part of another.
    Action* AsPart();

private:
    friend class ActionRunner;
    Weak<Node> m_target;
    int m_tag = -1;
    bool m_running = false, m_isPart = false;
};

/// Base of actions with a duration. If it is 0, the action sets its end state, and a sequence continues in the same step.
class TimedAction : public Action {
public:
    float Duration() const override { return m_duration; }
    void Start(Node* target) override;
    float Step(float dt) override;
    bool GoTo(float share) override;
    /// Sets the state at a point of the action: 0 is the start, 1 exactly the end. Easings also pass values below 0 and above 1.
    virtual void Update(float share) = 0;

protected:
    explicit TimedAction(float duration) : m_duration(duration) {}

private:
    const float m_duration;
    double m_elapsed = 0;
};

// Actions that move a node
Action* MoveTo(float seconds, Vec2 to);
Action* MoveBy(float seconds, Vec2 by);
Action* Place(Vec2 at);
Action* JumpTo(float seconds, Vec2 to, float height, int jumps);
Action* JumpBy(float seconds, Vec2 by, float height, int jumps);
Action* CurveTo(float seconds, Vec2 guide1, Vec2 guide2, Vec2 to);
Action* CurveBy(float seconds, Vec2 guide1, Vec2 guide2, Vec2 by);
Action* SplineTo(float seconds, std::vector<Vec2> points, float tension = 0);

// Actions that scale or turn a node
Action* ScaleTo(float seconds, float scale);
Action* ScaleTo(float seconds, float x, float y);
Action* ScaleBy(float seconds, float factor);
Action* ScaleBy(float seconds, float x, float y);
Action* RotateTo(float seconds, float degrees);
Action* RotateBy(float seconds, float degrees);
/// Turns the node like a flipped card, about its vertical or horizontal axis: from the angle `start` by `change` degrees.
Action* Turn(float seconds, float start, float change, bool aboutHorizontal = false);

// Actions that change a node's look, or remove the node
Action* FadeIn(float seconds);   // starts at opacity 0, whatever the node's opacity is
Action* FadeOut(float seconds);  // starts at the node's present opacity
Action* FadeTo(float seconds, int opacity);
Action* TintTo(float seconds, Rgb colour);
Action* Blink(float seconds, int times);
Action* ShowNode();
Action* HideNode();
Action* RemoveSelf(bool cleanUp = true);
/// Shows an animation's frames on a sprite.
Action* Animate(FrameAnimation* animation);
/// Moves a `Progress` from one percent to another.
Action* ProgressTo(float seconds, float percent);
Action* ProgressFromTo(float seconds, float from, float to);

// Actions that wait or call a function
Action* Delay(float seconds);
/// Calls the function with the node that runs the action.
Action* Call(Callback<void(Node*)> call);

// Actions that combine or repeat others
Action* Sequence(std::vector<Action*> steps);  // null steps are left out
Action* Together(std::vector<Action*> actions);
Action* Repeat(Action* action, int times);
Action* Forever(Action* action);

// Easings of one action
Action* EaseIn(Action* action, float rate = 2);
Action* EaseOut(Action* action, float rate = 2);
Action* EaseInOut(Action* action, float rate = 2);
Action* BackIn(Action* action);
Action* BackOut(Action* action);
Action* BounceIn(Action* action);
Action* BounceOut(Action* action);
Action* ElasticOut(Action* action, float period = 0.3f);
Action* ElasticInOut(Action* action, float period = 0.3f);
Action* ExponentialIn(Action* action);
Action* ExponentialOut(Action* action);
Action* SineOut(Action* action);
Action* SineInOut(Action* action);

}
