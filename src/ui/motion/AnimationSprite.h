/*
 * Declares a layer that steps through pictures, each with its own position, and reports clicks and
 * the end of the animation to one listener. Frames are added first, then one of the start methods
 * is called; all of them lead to `StartAnimationWithCount`.
 */
#pragma once
#include <string>
#include <vector>

#include "core/Alive.h"
#include "engine/pictures/Sprite.h"
#include "engine/tree/Layer.h"
#include "ui/motion/SheetLoan.h"

namespace PvMobile {

class AnimationSprite;

class AnimationSpriteCallbacks : public Velkor::Watched {
public:
    virtual ~AnimationSpriteCallbacks() = default;
    virtual void OnAnimationSpriteClicked(AnimationSprite*) {}
    // Called when the last round is over or `StopAnimation` ends a running animation, but not by
    // `CleanImageFrame`.
    virtual void OnAnimationSpriteStopped(AnimationSprite*) {}
};

/// Shows pictures one after another, each at its own place, and can be clicked.
class AnimationSprite : public engine::Layer {
public:
    static AnimationSprite* Create() { return engine::Make<AnimationSprite>(); }
    bool Init() override;

    void AddImageFrameWithName(const std::string& file, engine::Vec2 position);
    void AddImageFrameWithPlist(const std::string& frameName, const std::string& list, engine::Vec2 position);
    // Drops all frames and returns their sheets. With false, the last picture stays visible and
    // its sprite is used for frames added later.
    void CleanImageFrame(bool removeSprite);

    // Values of 0 or less are ignored.
    void SetAnimationFps(float framesPerSecond);
    void SetCallbacksDelegate(AnimationSpriteCallbacks* listener) { m_listener = listener; }
    void StartAnimation() { StartAnimationWithCount(1); }
    // Starts from the first frame. Below 0 it repeats for ever, and with 0 or without frames
    // nothing plays.
    void StartAnimationWithCount(int times);
    void StartAnimationForever() { StartAnimationWithCount(-1); }
    void StopAnimation();

    void LoadImageAsyncFinished(engine::Object*) { m_isImageLoaded = true; }

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;

private:
    struct Frame {
        engine::Strong<engine::SpriteFrame> picture;
        engine::Vec2 position;
    };

    void AddFrame(engine::SpriteFrame* picture, engine::Vec2 position);
    void ShowNext();

    std::vector<Frame> m_frames;
    SheetLoan m_sheets;
    engine::Strong<engine::Sprite> m_sprite;
    Velkor::WatchedPtr<AnimationSpriteCallbacks> m_listener;
    float m_secondsPerFrame = 1 / 24.0f;
    // The frame that `ShowNext` shows next, not the visible one.
    std::size_t m_index = 0;
    int m_timesLeft = 0;  // below 0: for ever
    bool m_isAnimating = false;
    bool m_isImageLoaded = false;  // never read
};

}
