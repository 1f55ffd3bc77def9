/*
 * Builds actions out of other actions and drives them by passing time inwards. Step hands dt to an
 * inner action, which returns the seconds it didn't use, or a negative number while it isn't
 * finished. Unused seconds go on to the next step or round, so a chain loses no time at frame
 * borders. Start must come before Step, and a combined action stops an inner one as soon as that
 * one ends. The functions at the end wrap their arguments in strong references and return the new
 * action.
 */
#include <limits>
#include <optional>

#include "engine/motion/MakeAction.h"
#include "engine/tree/Node.h"

// Combined actions, delays and calls. A call may stop the action that it belongs to, or remove its node from the scene. So combined actions
// check after each inner step whether they are still running.
namespace engine {
namespace {

using Steps = std::vector<Strong<Action>>;

Steps Kept(const std::vector<Action*>& actions) {
    Steps steps;
    steps.reserve(actions.size());
    for (Action* action : actions) {
        // Null entries are dropped, so a caller may pass the result of a factory that returned
        // null. An empty result is allowed too: such a sequence or group ends in its first Step
        // and returns the whole dt.
        if (Action* part = action ? action->AsPart() : nullptr) steps.emplace_back(part);
    }
    return steps;
}

Steps Clones(const Steps& steps) {
    Steps clones;
    clones.reserve(steps.size());
    for (const auto& step : steps) {
        // A step without a clone is left out here, whereas Reversed gives up on the whole list.
        if (Action* clone = step->Clone()) clones.emplace_back(clone);
    }
    return clones;
}

/// Returns no value if one of the steps can't be reversed.
std::optional<Steps> Reversed(const Steps& steps) {
    Steps back;
    back.reserve(steps.size());
    for (const auto& step : steps) {
        Action* reverse = step->Reverse();
        if (!reverse) return std::nullopt;
        back.emplace_back(reverse);
    }
    return back;
}

/// True once an inner step has removed the node from the scene. The rest of the action then waits until the node enters again.
class Leaving {
public:
    // The state is taken at construction, so build this before the first inner step. A node that
    // wasn't entered at that time never counts as leaving.
    explicit Leaving(const Node* node) : m_node(node), m_entered(node->IsEntered()) {}
    explicit operator bool() const { return m_entered && !m_node->IsEntered(); }

private:
    // A plain pointer is enough, because ActionRunner::StepList holds a strong reference to the
    // node during the whole step.
    const Node* m_node;
    bool m_entered;
};

class SequenceAction : public Action {
public:
    explicit SequenceAction(Steps steps) : m_steps(std::move(steps)) {}

    Action* Clone() const override { return MakeAction<SequenceAction>(Clones(m_steps)); }
    Action* Reverse() const override {
        auto back = Reversed(m_steps);
        if (!back) return nullptr;
        // Backwards means the last step first, each one reversed in itself: A, B, C becomes C',
        // B', A'.
        std::reverse(back->begin(), back->end());
        return MakeAction<SequenceAction>(std::move(*back));
    }
    float Duration() const override {
        float sum = 0;
        for (const auto& step : m_steps) sum += step->Duration();
        return sum;
    }

    void Start(Node* target) override {
        Action::Start(target);
        m_at = 0;
        m_begun = !m_steps.empty();
        if (m_begun) m_steps[0]->Start(target);
    }

    // Runs as many steps as fit into dt. If dt is 0.7 and the current step returns 0.2, the next
    // step starts in the same call and gets 0.2.
    float Step(float dt) override {
        Node* const node = Target();
        const Leaving leaving(node);
        while (m_at < m_steps.size()) {
            Action& step = *m_steps[m_at];
            // Start has already begun the first step; later ones begin here, only when their turn
            // comes, so that they read the state that the step before has left.
            if (!std::exchange(m_begun, true)) step.Start(node);
            const float left = step.Step(dt);
            // The inner step may have stopped this sequence. Target() is checked first, since the
            // leftover means nothing then and m_at must not move on.
            if (!Target() || left < 0) return -1;
            step.Stop();
            ++m_at;
            m_begun = false;
            dt = left;
            // This comes after m_at has moved on, so a sequence whose node enters again continues
            // with the next step and doesn't repeat the one that removed it. The leftover time is
            // dropped.
            if (leaving) return -1;
        }
        return dt;
    }

    void Stop() override {
        Action::Stop();
        // m_begun is true only while m_steps[m_at] is begun, which also keeps the index in range
        // after the last step.
        if (std::exchange(m_begun, false)) m_steps[m_at]->Stop();
    }

private:
    Steps m_steps;
    std::size_t m_at = 0;
    bool m_begun = false;
};

class GroupAction : public Action {
public:
    // m_ended takes its size from m_parts, not from the moved parameter, so m_parts must stay
    // declared before it.
    explicit GroupAction(Steps parts) : m_parts(std::move(parts)), m_ended(m_parts.size()) {}

    Action* Clone() const override { return MakeAction<GroupAction>(Clones(m_parts)); }
    Action* Reverse() const override {
        auto back = Reversed(m_parts);
        return back ? MakeAction<GroupAction>(std::move(*back)) : nullptr;
    }
    float Duration() const override {
        float longest = 0;
        for (const auto& part : m_parts) longest = std::max(longest, part->Duration());
        return longest;
    }

    void Start(Node* target) override {
        Action::Start(target);
        for (std::size_t i = 0; i < m_parts.size(); ++i) {
            m_ended[i] = false;
            m_parts[i]->Start(target);
        }
    }

    float Step(float dt) override {
        const Leaving leaving(Target());
        float left = dt;  // time left over after the last part to end
        bool ended = true;
        for (std::size_t i = 0; i < m_parts.size(); ++i) {
            // An ended part has been stopped already and must not be stepped again while longer
            // ones go on.
            if (m_ended[i]) continue;
            Action& part = *m_parts[i];
            const float partLeft = part.Step(dt);
            if (!Target()) return -1;
            if (partLeft < 0) {
                ended = false;
            } else {
                m_ended[i] = true;
                part.Stop();
                // The smallest leftover belongs to the part that ended last. With dt 1 and parts
                // of 0.2 and 0.5 seconds, the leftovers are 0.8 and 0.5, and the group returns
                // 0.5.
                left = std::min(left, partLeft);
            }
            if (leaving) return -1;
        }
        return ended ? left : -1;
    }

    void Stop() override {
        Action::Stop();
        for (std::size_t i = 0; i < m_parts.size(); ++i) {
            if (m_ended[i]) continue;
            // Marked before the call, so a nested Stop of the group doesn't stop this part twice.
            m_ended[i] = true;
            m_parts[i]->Stop();
        }
    }

    // Converts the share of the group to the share of each part. In a group of 2 seconds, a part
    // of 0.5 seconds is at 0.4 when the group is at 0.1, and stays at 1 from 0.25 on. Returns
    // false at the first part that can't jump to a share; the parts before it have moved by then.
    bool GoTo(float share) override {
        const float whole = Duration();
        for (const auto& part : m_parts) {
            const float own = part->Duration();
            // The comparison with whole comes first, so that a group without duration doesn't
            // divide 0 by 0. A part without duration in a longer group is at its end from the
            // outset.
            if (!part->GoTo(own == whole ? share : own > 0 ? std::min(share * whole / own, 1.0f) : 1)) return false;
        }
        return true;
    }

private:
    Steps m_parts;
    std::vector<bool> m_ended;
};

class RepeatAction : public Action {
public:
    // Also reachable through Repeat: passing the largest int as times means endless.
    static constexpr int kForever = std::numeric_limits<int>::max();

    RepeatAction(Strong<Action> action, int times) : m_action(std::move(action)), m_times(times) {}

    Action* Clone() const override { return MakeAction<RepeatAction>(Strong<Action>(m_action->Clone()), m_times); }
    Action* Reverse() const override {
        Action* back = m_action->Reverse();
        return back ? MakeAction<RepeatAction>(Strong<Action>(back), m_times) : nullptr;
    }
    float Duration() const override {
        if (m_times == kForever) return std::numeric_limits<float>::infinity();
        return m_times > 0 ? m_action->Duration() * static_cast<float>(m_times) : 0;
    }

    void Start(Node* target) override {
        Action::Start(target);
        m_done = 0;
        // With zero or negative times nothing begins, and Step returns dt untouched.
        m_begun = m_times > 0;
        if (m_begun) m_action->Start(target);
    }

    float Step(float dt) override {
        Node* const node = Target();
        const Leaving leaving(node);
        while (m_done < m_times) {
            if (!std::exchange(m_begun, true)) m_action->Start(node);
            const float left = m_action->Step(dt);
            if (!Target() || left < 0) return -1;
            m_action->Stop();
            m_begun = false;
            // An endless repetition doesn't count, so m_done stays 0 and can't overflow.
            if (m_times != kForever) ++m_done;
            // An endless repetition of an action without duration would never leave this loop.
            const bool standsStill = m_times == kForever && left >= dt;
            dt = left;
            if (leaving || standsStill) return -1;
        }
        return dt;
    }

    void Stop() override {
        Action::Stop();
        if (std::exchange(m_begun, false)) m_action->Stop();
    }

private:
    Strong<Action> m_action;
    int m_times, m_done = 0;
    bool m_begun = false;
};

class DelayAction : public TimedAction {
public:
    explicit DelayAction(float seconds) : TimedAction(seconds) {}
    Action* Clone() const override { return MakeAction<DelayAction>(Duration()); }
    Action* Reverse() const override { return Clone(); }
    void Update(float) override {}
};

class CallAction : public Action {
public:
    explicit CallAction(Callback<void(Node*)> call) : m_call(std::move(call)) {}
    Action* Clone() const override { return MakeAction<CallAction>(m_call); }
    Action* Reverse() const override { return Clone(); }
    float Step(float dt) override {
        // Takes no time and passes dt on. Inside Forever, the leftover equals dt, so the function
        // is called once per Step.
        m_call(Target());
        return dt;
    }

private:
    Callback<void(Node*)> m_call;
};

}

Action* Delay(float seconds) { return MakeAction<DelayAction>(seconds); }

Action* Call(Callback<void(Node*)> call) { return MakeAction<CallAction>(std::move(call)); }

Action* Sequence(std::vector<Action*> steps) { return MakeAction<SequenceAction>(Kept(steps)); }

Action* Together(std::vector<Action*> actions) { return MakeAction<GroupAction>(Kept(actions)); }

Action* Repeat(Action* action, int times) { return action ? MakeAction<RepeatAction>(Strong<Action>(action->AsPart()), times) : nullptr; }

Action* Forever(Action* action) { return Repeat(action, RepeatAction::kForever); }

}
