/*
 * Changes how a node looks over time, or at once for showing, hiding and removal. The timed
 * actions read the node's present state in Start, not when they are made, so one can follow
 * another in a sequence. Update then computes the value from that start and the share, without
 * adding up small changes.
 */
#include <cmath>

#include "engine/motion/MakeAction.h"
#include "engine/tree/Node.h"

// Actions on opacity, colour and visibility, and the removal of a node.
namespace engine {
namespace {

// Rounds to the nearest whole number: from 0 to 255 at share 0.5 is 127.5 and gives 128. A share
// outside 0 to 1, as some easings produce, gives a value outside the two ends.
int Between(int from, int to, float share) {
    return static_cast<int>(std::lround(static_cast<float>(from) + static_cast<float>(to - from) * share));
}

class FadeAction : public TimedAction {
public:
    // Stands for the opacity that the node has when the action starts.
    static constexpr int kPresent = -1;

    FadeAction(float seconds, int from, int to) : TimedAction(seconds), m_from(from), m_to(to) {}
    Action* Clone() const override { return MakeAction<FadeAction>(Duration(), m_from, m_to); }
    // Only fades from or to 0 have a reverse. The way back from 0 always ends at 255, whatever the
    // opacity was before.
    Action* Reverse() const override {
        if (m_from == 0) return FadeOut(Duration());
        return m_to == 0 ? FadeIn(Duration()) : nullptr;
    }
    void Start(Node* target) override {
        TimedAction::Start(target);
        m_start = m_from == kPresent ? target->Opacity() : m_from;
        // Applied at once, so that the node isn't drawn with its old opacity before the first
        // Update.
        if (m_from != kPresent) target->SetOpacity(m_from);
    }
    void Update(float share) override { Target()->SetOpacity(Between(m_start, m_to, share)); }

private:
    int m_from, m_to, m_start = 0;
};

class TintAction : public TimedAction {
public:
    TintAction(float seconds, Rgb to) : TimedAction(seconds), m_to(to) {}
    Action* Clone() const override { return MakeAction<TintAction>(Duration(), m_to); }
    void Start(Node* target) override {
        TimedAction::Start(target);
        m_start = target->Colour();
    }
    void Update(float share) override {
        // An easing may overshoot: from 200 to 250 at share 1.2 is 260. Without the limit, the
        // cast would wrap this to 4.
        const auto mix = [&](int from, int to) { return static_cast<std::uint8_t>(std::clamp(Between(from, to, share), 0, 255)); };
        Target()->SetColour({mix(m_start.r, m_to.r), mix(m_start.g, m_to.g), mix(m_start.b, m_to.b)});
    }

private:
    Rgb m_to, m_start;
};

class BlinkAction : public TimedAction {
public:
    BlinkAction(float seconds, int times) : TimedAction(seconds), m_times(times) {}
    Action* Clone() const override { return MakeAction<BlinkAction>(Duration(), m_times); }
    Action* Reverse() const override { return Clone(); }
    void Start(Node* target) override {
        TimedAction::Start(target);
        m_before = target->IsVisible();
    }
    void Update(float share) override {
        // Each blink hides the node in its first half and shows it in the second. With 2 blinks,
        // share 0.1 gives part 0.2, hidden, and share 0.3 gives 0.6, visible.
        const float part = std::fmod(share * static_cast<float>(m_times), 1.0f);
        // At share 1 the part is 0 again, which would leave the node hidden, so the old state is
        // set instead.
        Target()->SetVisible(share == 1 ? m_before : part >= 0.5f);
    }
    void Stop() override {
        // An action stopped halfway may have left the node hidden. This needs Target(), so it
        // comes before the base is stopped.
        if (Node* node = Target()) node->SetVisible(m_before);
        TimedAction::Stop();
    }

private:
    int m_times;
    bool m_before = true;
};

class ShowAction : public Action {
public:
    explicit ShowAction(bool show) : m_show(show) {}
    Action* Clone() const override { return MakeAction<ShowAction>(m_show); }
    Action* Reverse() const override { return MakeAction<ShowAction>(!m_show); }
    float Step(float dt) override {
        Target()->SetVisible(m_show);
        return dt;
    }

private:
    bool m_show;
};

}

Action* FadeIn(float seconds) { return MakeAction<FadeAction>(seconds, 0, 255); }
Action* FadeOut(float seconds) { return MakeAction<FadeAction>(seconds, FadeAction::kPresent, 0); }
Action* FadeTo(float seconds, int opacity) { return MakeAction<FadeAction>(seconds, FadeAction::kPresent, std::clamp(opacity, 0, 255)); }
Action* TintTo(float seconds, Rgb colour) { return MakeAction<TintAction>(seconds, colour); }
Action* Blink(float seconds, int times) { return MakeAction<BlinkAction>(seconds, times); }
Action* ShowNode() { return MakeAction<ShowAction>(true); }
Action* HideNode() { return MakeAction<ShowAction>(false); }

Action* RemoveSelf(bool cleanUp) {
    // The removal may stop the sequence that contains this call. As a call reverses into a copy of
    // itself, the reverse removes the node as well.
    return Call([cleanUp](Node* node) { node->RemoveFromParent(cleanUp); });
}

}
