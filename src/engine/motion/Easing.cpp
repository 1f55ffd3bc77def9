#include <cmath>
#include <numbers>

#include "engine/motion/MakeAction.h"

// Easings change the pace of an action. A curve maps the part of the time that has passed to the part of the action that is done. Both
// begin at 0 and end at 1, but the second may leave this range in between.
namespace engine {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;
using Curve = std::function<float(float)>;

float Mirrored(const Curve& curve, float t) { return 1 - curve(1 - t); }

/// Returns a curve that is `in` in its first half, and the mirror image of `in` in its second half.
Curve Both(Curve in) {
    return [in = std::move(in)](float t) { return t < 0.5f ? in(2 * t) / 2 : 0.5f + Mirrored(in, 2 * t - 1) / 2; };
}

Curve Out(Curve in) {
    return [in = std::move(in)](float t) { return Mirrored(in, t); };
}

float Back(float t) {
    constexpr float kOvershoot = 1.70158f;
    return t * t * ((kOvershoot + 1) * t - kOvershoot);
}

float Exponential(float t) { return t == 0 ? 0 : std::exp2(10 * (t - 1)); }

float BounceAtEnd(float t) {
    constexpr float kFactor = 7.5625f, kPart = 2.75f;
    if (t < 1 / kPart) return kFactor * t * t;
    const float middle = t < 2 / kPart ? 1.5f : t < 2.5f / kPart ? 2.25f : 2.625f;
    const float height = t < 2 / kPart ? 0.75f : t < 2.5f / kPart ? 0.9375f : 0.984375f;
    t -= middle / kPart;
    return kFactor * t * t + height;
}

Curve ElasticIn(float period) {
    return [period](float t) { return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * kPi / period); };
}

class EaseAction : public TimedAction {
public:
    EaseAction(Strong<Action> action, Curve curve)
        : TimedAction(action->Duration()), m_action(std::move(action)), m_curve(std::move(curve)) {}

    Action* Clone() const override { return MakeAction<EaseAction>(Strong<Action>(m_action->Clone()), m_curve); }
    /// Plays the same movement backwards.
    Action* Reverse() const override {
        Action* back = m_action->Reverse();
        return back ? MakeAction<EaseAction>(Strong<Action>(back), Out(m_curve)) : nullptr;
    }

    void Start(Node* target) override {
        TimedAction::Start(target);
        m_action->Start(target);
        m_free = m_action->GoTo(0);
        m_passed = 0;
    }

    void Update(float share) override {
        const float way = share <= 0 ? 0 : share >= 1 ? 1 : m_curve(share);
        if (m_free) {
            m_action->GoTo(way);
        } else if (const float passed = way * Duration(); passed > m_passed || Duration() == 0) {
            // A sequence can't go backwards: while the curve does, the sequence waits.
            m_action->Step(passed - std::exchange(m_passed, passed));
        }
    }

    void Stop() override {
        TimedAction::Stop();
        m_action->Stop();
    }

private:
    Strong<Action> m_action;
    Curve m_curve;
    float m_passed = 0;
    bool m_free = false;
};

Action* Ease(Action* action, Curve curve) {
    return action ? MakeAction<EaseAction>(Strong<Action>(action->AsPart()), std::move(curve)) : nullptr;
}

Curve Power(float rate) {
    return [rate](float t) { return std::pow(t, rate); };
}

}

Action* EaseIn(Action* action, float rate) { return Ease(action, Power(rate)); }
Action* EaseOut(Action* action, float rate) { return Ease(action, Power(1 / rate)); }
Action* EaseInOut(Action* action, float rate) { return Ease(action, Both(Power(rate))); }
Action* BackIn(Action* action) { return Ease(action, Back); }
Action* BackOut(Action* action) { return Ease(action, Out(Back)); }
Action* BounceIn(Action* action) { return Ease(action, Out(BounceAtEnd)); }
Action* BounceOut(Action* action) { return Ease(action, BounceAtEnd); }
Action* ElasticOut(Action* action, float period) { return Ease(action, Out(ElasticIn(period))); }
Action* ElasticInOut(Action* action, float period) { return Ease(action, Both(ElasticIn(period))); }
Action* ExponentialIn(Action* action) { return Ease(action, Exponential); }
Action* ExponentialOut(Action* action) { return Ease(action, Out(Exponential)); }
Action* SineOut(Action* action) {
    return Ease(action, [](float t) { return std::sin(t * kPi / 2); });
}
Action* SineInOut(Action* action) {
    return Ease(action, [](float t) { return (1 - std::cos(t * kPi)) / 2; });
}

}
