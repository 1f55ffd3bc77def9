/*
 * Plays frame animations on sprites and moves progress bars. Both actions turn the share of time
 * passed into a picture or a percentage, and look up the concrete node type in Start. On a node of
 * another type they change nothing but still take their time. Animate picks a single run or a
 * repetition from the animation's own count.
 */
#include "engine/motion/MakeAction.h"
#include "engine/pictures/Progress.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/SpriteFrame.h"

// Actions on pictures: frame animations and progress bars.
namespace engine {
namespace {

class AnimateAction : public TimedAction {
public:
    // The base is built before the members, so the duration is read while `animation` still holds
    // its object. 8 frames of 0.1 seconds give 0.8 seconds.
    AnimateAction(Strong<FrameAnimation> animation, bool backwards)
        : TimedAction(animation->SecondsPerFrame() * static_cast<float>(animation->Frames().size())),
          m_animation(std::move(animation)),
          m_backwards(backwards) {}

    Action* Clone() const override { return MakeAction<AnimateAction>(m_animation, m_backwards); }
    Action* Reverse() const override { return MakeAction<AnimateAction>(m_animation, !m_backwards); }

    void Start(Node* target) override {
        TimedAction::Start(target);
        m_sprite = dynamic_cast<Sprite*>(target);
        // Forgets the last run, so the first frame is set again in each round of a repetition.
        m_shown = nullptr;
        // Must come before Update(0), which replaces the picture.
        if (m_sprite && m_animation->RestoresFirst()) m_before = m_sprite->Frame();
        Update(0);
    }
    void Update(float share) override {
        const auto& frames = m_animation->Frames();
        if (!m_sprite || frames.empty()) return;
        // With 5 frames, share 0.5 gives 2.5 and so index 2; share 1 gives 5 and is limited to 4.
        // Eased shares can be negative, hence the lower limit before the cast to an unsigned type.
        auto at = std::min(static_cast<std::size_t>(std::max(share, 0.0f) * static_cast<float>(frames.size())), frames.size() - 1);
        if (m_backwards) at = frames.size() - 1 - at;
        SpriteFrame* frame = frames[at];
        if (frame != std::exchange(m_shown, frame) && frame) m_sprite->SetPicture(frame);
    }
    void Stop() override {
        // Needs Target(), so it runs before the base is stopped.
        if (Target() && m_sprite && m_before) m_sprite->SetPicture(m_before);
        m_before = nullptr;
        TimedAction::Stop();
    }

private:
    Strong<FrameAnimation> m_animation;
    Strong<SpriteFrame> m_before;
    Weak<Sprite> m_sprite;
    // Only compared, never followed.
    const SpriteFrame* m_shown = nullptr;
    bool m_backwards;
};

class ProgressAction : public TimedAction {
public:
    ProgressAction(float seconds, std::optional<float> from, float to) : TimedAction(seconds), m_from(from), m_to(to) {}
    Action* Clone() const override { return MakeAction<ProgressAction>(Duration(), m_from, m_to); }
    // Without a fixed start value, the way back isn't known before the action runs.
    Action* Reverse() const override { return m_from ? MakeAction<ProgressAction>(Duration(), m_to, *m_from) : nullptr; }

    void Start(Node* target) override {
        TimedAction::Start(target);
        m_progress = dynamic_cast<Progress*>(target);
        if (!m_progress) return;
        m_start = m_from.value_or(m_progress->Percent());
        m_progress->SetPercent(m_start);
    }
    void Update(float share) override {
        // The end value is set directly, so rounding can't miss it.
        if (m_progress) m_progress->SetPercent(share == 1 ? m_to : m_start + (m_to - m_start) * share);
    }

private:
    Weak<Progress> m_progress;
    std::optional<float> m_from;
    float m_to, m_start = 0;
};

}

Action* Animate(FrameAnimation* animation) {
    if (!animation) return nullptr;
    Action* once = MakeAction<AnimateAction>(Strong<FrameAnimation>(animation), false);
    if (animation->Times() == 1) return once;
    // A count of 0 means endless.
    return animation->Times() == 0 ? Forever(once) : Repeat(once, animation->Times());
}

Action* ProgressTo(float seconds, float percent) { return MakeAction<ProgressAction>(seconds, std::nullopt, percent); }
Action* ProgressFromTo(float seconds, float from, float to) { return MakeAction<ProgressAction>(seconds, from, to); }

}
