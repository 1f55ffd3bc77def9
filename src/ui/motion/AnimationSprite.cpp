/*
 * Plays a list of pictures by a timer that `ShowNext` sets anew for each picture. The sprite is
 * created with the first frame and taken away only when the frames are cleared, so `ShowNext` can
 * rely on it while there are frames. An animation that runs out ends through `StopAnimation`, like
 * one that is stopped by hand, and the listener is told in both cases.
 */
#include "ui/motion/AnimationSprite.h"

#include "engine/pictures/Sprite.h"
#include "engine/system/Missing.h"

namespace PvMobile {

using engine::SpriteFrame;
using engine::SpriteFrames;
using engine::Touch;
using engine::Vec2;

namespace {

constexpr char kTimer[] = "frame";

}

bool AnimationSprite::Init() {
    if (!Layer::Init()) return false;
    SetTakesTouches(true);
    return true;
}

void AnimationSprite::AddImageFrameWithName(const std::string& file, Vec2 position) {
    SpriteFrame* picture = SpriteFrame::Whole(engine::Textures::Load(file));
    if (!picture) engine::ReportMissing("picture", file);
    AddFrame(picture, position);
}

void AnimationSprite::AddImageFrameWithPlist(const std::string& frameName, const std::string& list, Vec2 position) {
    // The loan is kept until `CleanImageFrame`, and must begin before the frame is looked up.
    m_sheets.Add(list);
    AddFrame(SpriteFrames::Need(frameName), position);
}

void AnimationSprite::AddFrame(SpriteFrame* picture, Vec2 position) {
    if (!picture) return;
    m_frames.push_back({picture, position});
    // The first frame is visible at once, before any animation starts.
    if (m_sprite) return;
    m_sprite = engine::Sprite::Create(picture);
    m_sprite->SetPosition(position);
    AddChild(m_sprite);
}

void AnimationSprite::CleanImageFrame(bool removeSprite) {
    // The timer must end before the frames go, or `ShowNext` would read from an empty list. The
    // listener isn't told.
    EndTimer(kTimer);
    m_isAnimating = false;
    m_frames.clear();
    m_sheets.Return();
    if (removeSprite && m_sprite) std::exchange(m_sprite, nullptr)->RemoveFromParent();
}

void AnimationSprite::SetAnimationFps(float framesPerSecond) {
    if (framesPerSecond > 0) m_secondsPerFrame = 1 / framesPerSecond;
}

void AnimationSprite::StartAnimationWithCount(int times) {
    m_index = 0;
    m_timesLeft = times;
    m_isAnimating = times != 0 && !m_frames.empty();
    if (m_isAnimating) ShowNext();
}

void AnimationSprite::StopAnimation() {
    EndTimer(kTimer);
    // The flag is cleared before the call, so a second stop isn't reported and the listener may
    // start a new animation.
    if (std::exchange(m_isAnimating, false) && m_listener) m_listener->OnAnimationSpriteStopped(this);
}

void AnimationSprite::ShowNext() {
    const Frame& frame = m_frames[m_index];
    m_sprite->SetPicture(frame.picture);
    m_sprite->SetPosition(frame.position);
    m_index = (m_index + 1) % m_frames.size();
    // A round is over when the index wraps to 0. With 3 frames and 2 times, the sixth picture ends
    // the animation as soon as it appears, and stays visible. A single frame played once is
    // reported before `StartAnimationWithCount` returns.
    if (m_index == 0 && m_timesLeft > 0 && --m_timesLeft == 0) return StopAnimation();
    Once(kTimer, m_secondsPerFrame, {this, &AnimationSprite::ShowNext});
}

bool AnimationSprite::OnTouchBegan(Touch& touch) { return m_sprite && m_sprite->BoundingBox().Contains(touch.LocationIn(*this)); }

void AnimationSprite::OnTouchEnded(Touch& touch) {
    // Tests the place again, so a finger that has left the current picture doesn't click.
    if (OnTouchBegan(touch) && m_listener) m_listener->OnAnimationSpriteClicked(this);
}

}
