#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/motion/Action.h"

namespace engine {

struct SceneData;
class TimelineTarget;

/// An action that plays the moves of a scene file, on a tree loaded from that file:
///   if (auto* timeline = Timeline::Create("Csd/Panel.csb")) {
///       panel->RunAction(timeline);       // stays on the node until it is stopped; shows frame 0 if nothing is played
///       timeline->PlayClip("in", false);
///   }
/// Several timelines can run at the same time, also of the same file and on the same node. Nodes that have been deleted are skipped.
class Timeline : public Action {
public:
    /// Null if the file is missing or broken, or has nothing to play.
    static Timeline* Create(const std::string& sceneFile);
    ~Timeline() override;

    // The first frame is 0. Showing or playing something changes the picture immediately, and is also allowed in the timeline's callbacks.
    /// Shows a frame and stops there.
    void ShowFrame(int frame);
    /// Plays a named clip. If it has only one frame, shows that and calls the `OnLastFrame` callback immediately. If the file has no such
    /// clip, stops at the current frame and also calls the callback immediately, so that the caller can continue.
    void PlayClip(std::string_view name, bool loop);
    void PlayFrom(int frame, bool loop);  // plays up to the file's last frame
    void PlayFrames(int first, int last, bool loop);
    void Pause() { m_playing = false; }
    void SetFrameRate(float framesPerSecond) { m_rate = framesPerSecond; }  // by default, the file's own rate

    bool IsPlaying() const { return m_playing; }
    int CurrentFrame() const;
    int LastFrame() const;
    struct Clip {
        int first = 0, last = 0;
    };
    std::optional<Clip> FindClip(std::string_view name) const;

    /// `call` is called at the last frame of what is played, in a loop every time. It may play something else, hide or remove the node,
    /// stop this action, or replace this callback.
    void OnLastFrame(Callback<void()> call) { m_onLastFrame = std::move(call); }
    /// `call` is called whenever playing reaches a frame that has a name in the file.
    void OnNamedFrame(Callback<void(const std::string& name)> call) { m_onNamedFrame = std::move(call); }

    /// Returns a timeline of the same moves, at the same frame. It isn't playing and has no callbacks.
    Timeline* Clone() const override;

    void Attach(Node* target) override;
    void Start(Node* target) override;
    float Step(float dt) override;
    void Stop() override;

private:
    friend class FlickAnimation;
    explicit Timeline(std::shared_ptr<const SceneData> data);
    static Timeline* Create(std::shared_ptr<const SceneData> data);
    void Begin(int first, int last, int at, bool loop);
    void Show(bool anew);
    bool TellNamedFrames();  // calls `OnNamedFrame`'s callback; returns false if that has paused or played something else

    std::shared_ptr<const SceneData> m_data;
    std::shared_ptr<TimelineTarget> m_nodes;  // null while the timeline isn't on a node
    Callback<void()> m_onLastFrame;
    Callback<void(const std::string&)> m_onNamedFrame;
    double m_frame = 0;  // the current frame, plus the fraction of it that has passed
    float m_rate;
    int m_first = 0, m_last = 0, m_told = -1;
    unsigned m_play = 0;  // changes whenever something is played, so that the timeline notices if a callback has done so
    bool m_playing = false, m_loop = false;
};

}
