/*
 * Computes positions, scales and angles from a start value and the share of time passed. Relative
 * moves go through PathAction, which asks its subclass for an offset and lets other movements add
 * up. Moves to a fixed point go through ToPointAction, which overrides them. Both share the
 * formulas in JumpAt and CurveAt, which work with offsets from the start. An action has a reverse
 * here only where its way back is known without the node's state.
 */
#include <cmath>
#include <numbers>

#include "engine/motion/MakeAction.h"
#include "engine/tree/Node.h"

// Actions that move, scale and turn.
namespace engine {
namespace {

/// Base of actions that move a node relative to its start. If something else moves the node at the same time, both movements add up.
class PathAction : public TimedAction {
public:
    void Start(Node* target) override {
        TimedAction::Start(target);
        // Equal at first, so the first Update sees no foreign movement.
        m_start = m_last = target->Position();
    }
    void Update(float share) override {
        Node* node = Target();
        // If the node isn't where the last Update put it, something else moved it, and the start
        // shifts by the difference. Moving by (10, 0) from (0, 0), the node is at (5, 0) halfway;
        // if it is then pushed to (5, 3), the start becomes (0, 3) and the end (10, 3).
        if (const Vec2 now = node->Position(); !(now == m_last)) m_start += now - m_last;
        m_last = m_start + At(share);
        node->SetPosition(m_last);
    }

protected:
    using TimedAction::TimedAction;
    // Must be the full offset at share 1, and zero at share 0, or the node would jump at the
    // start.
    virtual Vec2 At(float share) const = 0;  // offset from the start position

private:
    Vec2 m_start, m_last;
};

class MoveByAction : public PathAction {
public:
    MoveByAction(float seconds, Vec2 by) : PathAction(seconds), m_by(by) {}
    Action* Clone() const override { return MakeAction<MoveByAction>(Duration(), m_by); }
    Action* Reverse() const override { return MakeAction<MoveByAction>(Duration(), -m_by); }

private:
    Vec2 At(float share) const override { return m_by * share; }
    Vec2 m_by;
};

Vec2 JumpAt(float share, Vec2 by, float height, int jumps) {
    // The part of the current jump that has passed. With 2 jumps, share 0.25 gives 0.5, the middle
    // of the first one.
    const float part = std::fmod(share * static_cast<float>(jumps), 1.0f);
    // 4 * part * (1 - part) is a parabola that is 0 at both ends of a jump and 1 in its middle, so
    // `height` is the highest point above the straight line.
    return by * share + Vec2{0, share == 1 ? 0 : height * 4 * part * (1 - part)};
}

class JumpByAction : public PathAction {
public:
    JumpByAction(float seconds, Vec2 by, float height, int jumps) : PathAction(seconds), m_by(by), m_height(height), m_jumps(jumps) {}
    Action* Clone() const override { return MakeAction<JumpByAction>(Duration(), m_by, m_height, m_jumps); }
    // Only the way is negated. The height keeps its sign, so the jumps still go to the same side.
    Action* Reverse() const override { return MakeAction<JumpByAction>(Duration(), -m_by, m_height, m_jumps); }

private:
    Vec2 At(float share) const override { return JumpAt(share, m_by, m_height, m_jumps); }
    Vec2 m_by;
    float m_height;
    int m_jumps;
};

// A cubic Bézier curve whose start is the origin, which is why the term for the start point is
// missing. The guides and the end must be relative to the start. At t 0.5 the weights are 0.375,
// 0.375 and 0.125.
Vec2 CurveAt(float t, Vec2 guide1, Vec2 guide2, Vec2 end) {
    if (t == 1) return end;
    const float u = 1 - t;
    return guide1 * (3 * u * u * t) + guide2 * (3 * u * t * t) + end * (t * t * t);
}

class CurveByAction : public PathAction {
public:
    CurveByAction(float seconds, Vec2 guide1, Vec2 guide2, Vec2 by) : PathAction(seconds), m_guide1(guide1), m_guide2(guide2), m_by(by) {}
    Action* Clone() const override { return MakeAction<CurveByAction>(Duration(), m_guide1, m_guide2, m_by); }
    // The way back starts at the old end, so the guides swap places and are measured from there.
    // With guides (2, 5) and (8, 5) and the way (10, 0), the new guides are (-2, 5) and (-8, 5),
    // and the way is (-10, 0).
    Action* Reverse() const override { return MakeAction<CurveByAction>(Duration(), m_guide2 - m_by, m_guide1 - m_by, -m_by); }

private:
    Vec2 At(float share) const override { return CurveAt(share, m_guide1, m_guide2, m_by); }
    Vec2 m_guide1, m_guide2, m_by;
};

/// Base of actions that move a node to a fixed point, even if something else moves it on the way.
class ToPointAction : public TimedAction {
public:
    void Start(Node* target) override {
        TimedAction::Start(target);
        m_start = target->Position();
    }
    // The position comes from the start alone and never from the node's present position, so other
    // movements are overwritten. At share 1 the point is set directly, without rounding.
    void Update(float share) override { Target()->SetPosition(share == 1 ? m_to : m_start + At(share, m_to - m_start)); }

protected:
    ToPointAction(float seconds, Vec2 to) : TimedAction(seconds), m_to(to) {}
    virtual Vec2 At(float share, Vec2 by) const = 0;
    Vec2 m_start, m_to;
};

class MoveToAction : public ToPointAction {
public:
    MoveToAction(float seconds, Vec2 to) : ToPointAction(seconds, to) {}
    Action* Clone() const override { return MakeAction<MoveToAction>(Duration(), m_to); }

private:
    Vec2 At(float share, Vec2 by) const override { return by * share; }
};

class JumpToAction : public ToPointAction {
public:
    JumpToAction(float seconds, Vec2 to, float height, int jumps) : ToPointAction(seconds, to), m_height(height), m_jumps(jumps) {}
    Action* Clone() const override { return MakeAction<JumpToAction>(Duration(), m_to, m_height, m_jumps); }

private:
    Vec2 At(float share, Vec2 by) const override { return JumpAt(share, by, m_height, m_jumps); }
    float m_height;
    int m_jumps;
};

class CurveToAction : public ToPointAction {
public:
    CurveToAction(float seconds, Vec2 guide1, Vec2 guide2, Vec2 to) : ToPointAction(seconds, to), m_guide1(guide1), m_guide2(guide2) {}
    Action* Clone() const override { return MakeAction<CurveToAction>(Duration(), m_guide1, m_guide2, m_to); }

private:
    // The guides are given in the same coordinates as the target point, but CurveAt wants offsets.
    // With the start at (10, 0), a guide at (12, 5) becomes (2, 5).
    Vec2 At(float share, Vec2 by) const override { return CurveAt(share, m_guide1 - m_start, m_guide2 - m_start, by); }
    Vec2 m_guide1, m_guide2;
};

/// Moves the node through all its points, including the first and the last.
class SplineAction : public TimedAction {
public:
    SplineAction(float seconds, std::vector<Vec2> points, float tension)
        : TimedAction(seconds), m_points(std::move(points)), m_tension(tension) {}
    Action* Clone() const override { return MakeAction<SplineAction>(Duration(), m_points, m_tension); }
    Action* Reverse() const override {
        // The path consists only of its own points and doesn't depend on where the node was, so
        // turning their order round is enough.
        return MakeAction<SplineAction>(Duration(), std::vector<Vec2>(m_points.rbegin(), m_points.rend()), m_tension);
    }
    void Update(float share) override {
        // Without points the node stays where it is; At needs at least one.
        if (!m_points.empty()) Target()->SetPosition(At(share));
    }

private:
    // Finds the section between two neighbouring points and blends the four points around it as a
    // cardinal spline. With 4 points, share 0.5 gives along 1.5: section 1, t 0.5. Each section
    // takes the same time, however long it is.
    Vec2 At(float share) const {
        const int last = static_cast<int>(m_points.size()) - 1;
        // A single point has no section, and the limits of the clamp below would then be the wrong
        // way round.
        if (share == 1 || last == 0) return m_points.back();
        const float along = share * static_cast<float>(last);
        // Limited to the last section. A share outside 0 to 1 therefore continues the first or
        // last section with t outside 0 to 1.
        const int at = std::clamp(static_cast<int>(along), 0, last - 1);
        // The first and last points count twice, as the outer sections lack a neighbour on one
        // side.
        const auto point = [&](int i) { return m_points[static_cast<std::size_t>(std::clamp(i, 0, last))]; };
        // Tension 0 gives s 0.5, a Catmull-Rom spline. Tension 1 gives s 0, which leaves out the
        // neighbours and makes the path straight.
        const float t = along - static_cast<float>(at), t2 = t * t, t3 = t2 * t, s = (1 - m_tension) / 2;
        // The four weights add up to 1. At t 0 they are 0, 1, 0, 0 and at t 1 they are 0, 0, 1, 0,
        // so the path goes through the points themselves.
        return point(at - 1) * (s * (-t3 + 2 * t2 - t)) + point(at) * (s * (-t3 + t2) + 2 * t3 - 3 * t2 + 1) +
               point(at + 1) * (s * (t3 - 2 * t2 + t) - 2 * t3 + 3 * t2) + point(at + 2) * (s * (t3 - t2));
    }

    std::vector<Vec2> m_points;
    float m_tension;
};

class ScaleAction : public TimedAction {
public:
    ScaleAction(float seconds, Vec2 scale, bool byFactor) : TimedAction(seconds), m_scale(scale), m_byFactor(byFactor) {}
    Action* Clone() const override { return MakeAction<ScaleAction>(Duration(), m_scale, m_byFactor); }
    Action* Reverse() const override {
        // Scaling by 2 is undone by 0.5. A fixed target scale has no reverse, since the scale
        // before it isn't known yet.
        return m_byFactor ? MakeAction<ScaleAction>(Duration(), Vec2{1 / m_scale.x, 1 / m_scale.y}, true) : nullptr;
    }
    void Start(Node* target) override {
        TimedAction::Start(target);
        m_start = {target->ScaleX(), target->ScaleY()};
        // Taken from the scale at the start, so a factor in a repetition multiplies each round: 1,
        // 1.5, 2.25.
        m_end = m_byFactor ? Vec2{m_start.x * m_scale.x, m_start.y * m_scale.y} : m_scale;
    }
    void Update(float share) override {
        const Vec2 now = share == 1 ? m_end : m_start + (m_end - m_start) * share;
        Target()->SetScale(now.x, now.y);
    }

private:
    Vec2 m_scale, m_start, m_end;
    bool m_byFactor;
};

class RotateAction : public TimedAction {
public:
    RotateAction(float seconds, float degrees, bool by) : TimedAction(seconds), m_degrees(degrees), m_by(by) {}
    Action* Clone() const override { return MakeAction<RotateAction>(Duration(), m_degrees, m_by); }
    Action* Reverse() const override { return m_by ? MakeAction<RotateAction>(Duration(), -m_degrees, true) : nullptr; }
    void Start(Node* target) override {
        TimedAction::Start(target);
        m_start = target->Rotation();
        // The angles are used as they are, without looking for the shorter way: turning from 350
        // to 10 goes back by 340 degrees.
        m_end = m_by ? m_start + m_degrees : m_degrees;
    }
    void Update(float share) override { Target()->SetRotation(share == 1 ? m_end : m_start + (m_end - m_start) * share); }

private:
    float m_degrees, m_start = 0, m_end = 0;
    bool m_by;
};

class TurnAction : public TimedAction {
public:
    TurnAction(float seconds, float start, float change, bool aboutHorizontal)
        : TimedAction(seconds), m_start(start), m_change(change), m_aboutHorizontal(aboutHorizontal) {}
    Action* Clone() const override { return MakeAction<TurnAction>(Duration(), m_start, m_change, m_aboutHorizontal); }
    // Starts at the old end angle: from 0 by 90 becomes from 90 by -90.
    Action* Reverse() const override { return MakeAction<TurnAction>(Duration(), m_start + m_change, -m_change, m_aboutHorizontal); }
    void Start(Node* target) override {
        TimedAction::Start(target);
        // The start angle is given and not read from the node, so it is applied at once.
        Update(0);
    }
    void Update(float share) override {
        // The width or height of a turned card seen from the front: 1 at 0 degrees, 0.5 at 60 and
        // 0 at 90. Beyond 90 it is negative.
        const float factor = std::cos((m_start + m_change * share) * std::numbers::pi_v<float> / 180);
        // Turning about the horizontal axis changes the second factor, otherwise the first. The
        // other one is set to 1, which undoes an earlier turn about the other axis.
        Target()->SetTurn(m_aboutHorizontal ? 1 : factor, m_aboutHorizontal ? factor : 1);
    }

private:
    float m_start, m_change;
    bool m_aboutHorizontal;
};

}

Action* MoveTo(float seconds, Vec2 to) { return MakeAction<MoveToAction>(seconds, to); }
Action* MoveBy(float seconds, Vec2 by) { return MakeAction<MoveByAction>(seconds, by); }
Action* Place(Vec2 at) { return MoveTo(0, at); }
Action* JumpTo(float seconds, Vec2 to, float height, int jumps) { return MakeAction<JumpToAction>(seconds, to, height, jumps); }
Action* JumpBy(float seconds, Vec2 by, float height, int jumps) { return MakeAction<JumpByAction>(seconds, by, height, jumps); }
Action* CurveTo(float seconds, Vec2 guide1, Vec2 guide2, Vec2 to) { return MakeAction<CurveToAction>(seconds, guide1, guide2, to); }
Action* CurveBy(float seconds, Vec2 guide1, Vec2 guide2, Vec2 by) { return MakeAction<CurveByAction>(seconds, guide1, guide2, by); }
Action* SplineTo(float seconds, std::vector<Vec2> points, float tension) {
    return MakeAction<SplineAction>(seconds, std::move(points), tension);
}

Action* ScaleTo(float seconds, float scale) { return ScaleTo(seconds, scale, scale); }
Action* ScaleTo(float seconds, float x, float y) { return MakeAction<ScaleAction>(seconds, Vec2{x, y}, false); }
Action* ScaleBy(float seconds, float factor) { return ScaleBy(seconds, factor, factor); }
Action* ScaleBy(float seconds, float x, float y) { return MakeAction<ScaleAction>(seconds, Vec2{x, y}, true); }
Action* RotateTo(float seconds, float degrees) { return MakeAction<RotateAction>(seconds, degrees, false); }
Action* RotateBy(float seconds, float degrees) { return MakeAction<RotateAction>(seconds, degrees, true); }
Action* Turn(float seconds, float start, float change, bool aboutHorizontal) {
    return MakeAction<TurnAction>(seconds, start, change, aboutHorizontal);
}

}
