#pragma once
#include <string>
#include <vector>

#include "engine/pictures/Sprite.h"

/// Plays frames of a sheet by their names, on a sprite of its own.
class AnimationSpriteFrames : public engine::Node {
public:
    enum PLAY_MODE {
        PLAY_AT_ONCE = 0,  // the frames as they are now
        PLAY_ONE_BY_ONE = 1,
    };
    static AnimationSpriteFrames* Create() { return engine::Make<AnimationSpriteFrames>(); }

    void LoadSpriteFramesWithFile(const std::string& list, const std::string& picture);
    /// The pattern with each number from first to last, up or down.
    void AddSpriteFrames(const std::string& pattern, int first, int last);
    void ClearSpriteFrames();

    void PreShowSprite(const std::string& frameName);
    /// What plays goes on until the delay has passed. The sprite is removed at the end only when played at once.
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
    std::vector<Frame> m_frames;  // of the first names; null for one that the sheet doesn't have
    engine::Strong<engine::Sprite> m_sprite;
    engine::Vec2 m_anchor, m_position;
    std::size_t m_index = 0;
};
