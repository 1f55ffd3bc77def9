/*
 * Plays frames of a sheet by name, either as one action of the sprite or by a timer that fetches a
 * frame at each tick. Names are collected first and looked up only when needed, so `m_frames` may
 * be shorter than `m_names`, but entry i of one belongs to entry i of the other. `PlayAnimation`
 * stores the place and waits for the delay, then `Begin` stops what is running and picks the mode.
 */
#include "ui/motion/AnimationSpriteFrames.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "ui/motion/SheetLoan.h"

using engine::SpriteFrame;
using engine::SpriteFrames;

namespace {

constexpr char kDelay[] = "delay", kFrames[] = "frames";

}

void AnimationSpriteFrames::LoadSpriteFramesWithFile(const std::string& list, const std::string& picture) {
    m_list = list;
    m_picture = picture;
    // The names stay, and are looked up again in the new sheet.
    m_frames.clear();
}

void AnimationSpriteFrames::AddSpriteFrames(const std::string& pattern, int first, int last) {
    const int step = first <= last ? 1 : -1;
    // Both ends are included: 1 to 3 gives 1, 2, 3, while 3 to 1 gives 3, 2, 1.
    for (int number = first; number != last + step; number += step) m_names.push_back(Velkor::FillText(pattern, number));
}

void AnimationSpriteFrames::ClearSpriteFrames() {
    m_names.clear();
    m_frames.clear();
}

/// Looks up the names that are new.
void AnimationSpriteFrames::LoadFrames() {
    if (m_frames.size() == m_names.size()) return;
    // The sheet is borrowed only for the lookup. The frames are held by `m_frames` afterwards.
    PvMobile::SheetLoan sheet;
    sheet.Add(m_list, m_picture);
    // A missing frame is stored as null, so that the indices still match those of the names.
    for (std::size_t i = m_frames.size(); i < m_names.size(); ++i) m_frames.push_back(SpriteFrames::Need(m_names[i]));
}

void AnimationSpriteFrames::PreShowSprite(const std::string& frameName) {
    PvMobile::SheetLoan sheet;
    sheet.Add(m_list, m_picture);
    Show(SpriteFrames::Need(frameName));
}

void AnimationSpriteFrames::Show(SpriteFrame* frame) {
    // A missing frame leaves the previous picture in place.
    if (!frame) return;
    if (m_sprite) {
        m_sprite->SetPicture(frame);
        return;
    }
    m_sprite = engine::Sprite::Create(frame);
    m_sprite->SetAnchor(m_anchor);
    m_sprite->SetPosition(m_position);
    AddChild(m_sprite);
}

void AnimationSpriteFrames::PlayAnimation(PLAY_MODE mode, int framesPerSecond, engine::Vec2 anchor, engine::Vec2 position, float delay,
                                          bool loop, float loopPause, bool removeAtEnd) {
    m_anchor = anchor;
    m_position = position;
    m_index = 0;
    // A running animation isn't stopped here but in `Begin`, after the delay.
    Once(kDelay, std::max(delay, 0.0f), {this, [=, this] { Begin(mode, framesPerSecond, loop, loopPause, removeAtEnd); }});
}

void AnimationSpriteFrames::StopAnimation() {
    EndTimer(kDelay);
    EndTimer(kFrames);
    if (m_sprite) m_sprite->StopAllActions();
}

void AnimationSpriteFrames::Begin(PLAY_MODE mode, int framesPerSecond, bool loop, float loopPause, bool removeAtEnd) {
    StopAnimation();
    // The sprite may be left from `PreShowSprite` or an earlier animation, with an old place.
    if (m_sprite) {
        m_sprite->SetAnchor(m_anchor);
        m_sprite->SetPosition(m_position);
    }
    // Rates below 1 count as 1, which avoids a division by 0.
    const float secondsPerFrame = 1 / static_cast<float>(std::max(framesPerSecond, 1));
    if (mode == PLAY_AT_ONCE)
        PlayAll(secondsPerFrame, loop, loopPause, removeAtEnd);
    else
        PlayOneByOne(secondsPerFrame, loop, loopPause);
}

void AnimationSpriteFrames::PlayAll(float secondsPerFrame, bool loop, float loopPause, bool removeAtEnd) {
    using namespace engine;
    LoadFrames();
    std::vector<Frame> frames = m_frames;
    // Missing frames are removed only from the copy, since `m_frames` must keep its order.
    std::erase(frames, nullptr);
    if (frames.empty()) return;
    // Makes sure that `m_sprite` exists before it runs an action.
    Show(frames.front());
    Action* const play = Animate(FrameAnimation::Create(std::move(frames), secondsPerFrame));
    if (loop) {
        m_sprite->RunAction(Forever(Sequence({play, Delay(loopPause)})));
        return;
    }
    const auto end = [this, removeAtEnd] {
        // `m_sprite` becomes null, so the next `Show` creates a new sprite. The old one is held
        // until it has been removed.
        if (removeAtEnd) std::exchange(m_sprite, nullptr)->RemoveFromParent();
    };
    m_sprite->RunAction(Sequence({play, Delay(loopPause), Call({this, end})}));
}

void AnimationSpriteFrames::PlayOneByOne(float secondsPerFrame, bool loop, float loopPause) {
    const auto showNext = [=, this] {
        // The names are counted at each tick, so names added in time still play. With 3 names and
        // no loop, the fourth tick ends the timer unless more have come by then.
        if (m_index >= m_names.size()) {
            if (!loop || m_names.empty()) return EndTimer(kFrames);
            m_index = 0;
            if (loopPause > 0) {
                EndTimer(kFrames);
                // The pause uses `kDelay`, so `StopAnimation` can end it too. Without a pause, the
                // first frame follows in this same tick.
                return Once(kDelay, loopPause, {this, [=, this] { PlayOneByOne(secondsPerFrame, loop, loopPause); }});
            }
        }
        // Afterwards there is a frame entry for each name, so `m_index` is valid.
        LoadFrames();
        Show(m_frames[m_index++]);
    };
    Every(kFrames, secondsPerFrame, {this, showNext});
}
