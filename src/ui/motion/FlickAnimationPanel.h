#pragma once
#include <string>

#include "core/Alive.h"
#include "engine/scenes/FlickAnimation.h"

namespace PvMobile {

class FlickAnimationCallbacks : public Velkor::Watched {
public:
    virtual ~FlickAnimationCallbacks() = default;
    virtual void OnAnimFinish() {}
    /// The two texts are those of the last call of a function `Flick…WithCallback`.
    virtual void OnAnimFinishCallback(std::string /*first*/, std::string /*second*/) {}
};

/// Plays `FlickAnimation`s on nodes of scripts. It controls two of them separately: the main animation and the "only"
/// animation. If the file of an animation is missing, nothing is played.
class FlickAnimationPanel {
public:
    static FlickAnimationPanel* Instance();

    /// `receiver` is called at the end of an animation that a function `Flick…WithCallback` has started. Set it before each start, because
    /// the panel may forget it after the call.
    void OnSetAnimFinsihCallBack(FlickAnimationCallbacks* receiver) { m_receiver = receiver; }

    // Functions for the main animation. By default, it plays in the middle of a parent that fills the screen. If `framesPerSecond` is 0, it
    // has the rate of its file.
    void FlickPlay(engine::Node* layer, int z, unsigned framesPerSecond, const std::string& file);  // plays once
    void FlickPlayAnimOnClippingNode(engine::Node* node, int z, bool loop, unsigned framesPerSecond, const std::string& file);
    void FlickPlayAnimOnLayer(engine::Node* layer, int z, bool loop, unsigned framesPerSecond, const std::string& file);
    void FlickPlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                               const std::string& second);
    engine::FlickAnimation* SetFLICKAnimated(const std::string& file, bool loop);  // the caller positions it and adds it to a node
    void SetPosition(engine::Vec2 position);
    void SetPosition(const engine::Node* layer, engine::Vec2 fraction);  // null means the screen
    void SetVisible(bool visible);
    void FlickStop();  // removes an animation that `FlickPlay` has started

    // Functions for the "only" animation, which plays at the lower left corner of its parent.
    void FlickOnlyPlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                   const std::string& second);  // replaces the previous animation
    void FlickLoop2PlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                    const std::string& second);  // the previous animation continues
    void FlickLoopPlayWithCallback(engine::Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                   const std::string& second) {
        FlickLoop2PlayWithCallback(parent, z, loop, file, first, second);
    }
    void FlickOnlyStop();
    void FlickSetNil() { m_only = nullptr; }  // gives up control of the animation, which continues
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
