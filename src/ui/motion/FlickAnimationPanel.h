#pragma once
#include <string>

#include "core/Alive.h"
#include "engine/scenes/FlickAnimation.h"

namespace PvMobile {

class FlickAnimationCallbacks : public Velkor::Watched {
public:
    virtual ~FlickAnimationCallbacks() = default;
    virtual void OnAnimFinish() {}
    virtual void OnAnimFinishCallback(std::string /*first*/, std::string /*second*/) {}  // the texts given to the play
};

/// Plays drawn animations on nodes of the callers, for scripts and screens. It keeps two apart: the main one, and the "only" one.
/// Each ends with its node; one whose file is missing isn't there.
class FlickAnimationPanel {
public:
    static FlickAnimationPanel* Instance();

    /// Hears the next end. Set it before each play: an end that told its texts forgets it.
    void OnSetAnimFinsihCallBack(FlickAnimationCallbacks* receiver) { m_receiver = receiver; }

    // The main animation, in the middle of the screen. 0 frames a second: the file's own.
    void FlickPlay(engine::Node* layer, int z, unsigned framesPerSecond, const std::string& file);  // once
    void FlickPlayAnimOnClippingNode(engine::Node* node, int z, bool loop, unsigned framesPerSecond, const std::string& file);
    void FlickPlayAnimOnLayer(engine::Node* layer, int z, bool loop, unsigned framesPerSecond, const std::string& file);
    void FlickPlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                               const std::string& second);
    engine::FlickAnimation* SetFLICKAnimated(const std::string& file, bool loop);  // started; the caller adds it
    void SetPosition(engine::Vec2 position);
    void SetPosition(const engine::Node* layer, engine::Vec2 fraction);  // null: of the screen
    void SetVisible(bool visible);
    void FlickStop();  // when it plays on the layer of the last `FlickPlay`

    // The only one, in the corner of its parent.
    void FlickOnlyPlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                   const std::string& second);  // in place of the last
    void FlickLoop2PlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                    const std::string& second);  // beside it
    void FlickLoopPlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                   const std::string& second) {
        FlickLoop2PlayWithCallback(parent, z, loop, file, first, second);
    }
    void FlickOnlyStop();
    void FlickSetNil() { m_only = nullptr; }  // lets it go on
    bool FlickOnlyOnlyAnimationRunning() const { return m_only && m_only->IsRunning(); }

private:
    using Animation = engine::Weak<engine::FlickAnimation>;

    void PlayMain(engine::Node* parent, int z, bool loop, unsigned framesPerSecond, const std::string& file, bool tells);
    void OnFlickFinish();
    void OnOnlyFlickFinish();

    Velkor::WatchedPtr<FlickAnimationCallbacks> m_receiver;
    Animation m_main, m_only;
    engine::Weak<engine::Node> m_playLayer;
    std::string m_first, m_second;
    Velkor::Alive m_alive;
};

}
