#pragma once
#include <string>
#include <vector>

#include "engine/pictures/Sprite.h"

/// Plays an animation from frames of a sheet, which are chosen by their names.
class AnimationSpriteFrames : public engine::Node {
public:
    enum PLAY_MODE {
        PLAY_AT_ONCE = 0,     // plays the frames that were added before the start
        PLAY_ONE_BY_ONE = 1,  // also plays frames that are added before it ends
    };
    static AnimationSpriteFrames* Create() { return engine::Make<AnimationSpriteFrames>(); }

    void LoadSpriteFramesWithFile(const std::string& list, const std::string& picture);
    /// Adds the names that result when `pattern` is filled with each number from `first` to `last`. `first` may be greater than `last`.
    void AddSpriteFrames(const std::string& pattern, int first, int last);
    void ClearSpriteFrames();

    void PreShowSprite(const std::string& frameName);
    /// The animation starts after `delay` seconds. `removeAtEnd` works only with `PLAY_AT_ONCE`.
    void PlayAnimation(PLAY_MODE mode, int framesPerSecond, engine::Vec2 anchor, engine::Vec2 position, float delay, bool loop,
                       float loopPause, bool removeAtEnd);
    void StopAnimation();
    int GetCurrentIndex() const { return static_cast<int>(m_index); }

private:
    using Frame = engine::Strong<engine::SpriteFrame>;

    void LoadFrames();
    void Show(engine::SpriteFrame* frame);
    void Begin(PLAY_MODE mode, int framesPerSecond, bool loop, float loopPause, bool removeAtEnd);
    void PlayAll(float secondsPerFrame, bool loop, float loopPause, bool removeAtEnd);
    void PlayOneByOne(float secondsPerFrame, bool loop, float loopPause);

    std::string m_list, m_picture;
    std::vector<std::string> m_names;
    std::vector<Frame> m_frames;  // frames of the first names in `m_names`; null if the sheet lacks one
    engine::Strong<engine::Sprite> m_sprite;
    engine::Vec2 m_anchor, m_position;
    std::size_t m_index = 0;
};
