#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/motion/Action.h"

namespace engine {

struct SceneData;
class TimelineTarget;

/// The moves that a scene file describes, for a tree loaded from it:
///   if (auto* timeline = Timeline::Create("Csd/Panel.csb")) {
///       panel->RunAction(timeline);       // rests at frame 0, and stays with the node until its actions stop
///       timeline->PlayClip("in", false);
///   }
/// Several timelines, also of one file, may run on one node or on several. A node that the tree has lost is left out.
class Timeline : public Action {
public:
    /// Null when the file is missing or describes no moves.
    static Timeline* Create(const std::string& sceneFile);
    ~Timeline() override;

    // The first frame is 0. What is shown changes at once. Each of these may be called from the callbacks below.
    /// Shows a frame and rests there.
    void ShowFrame(int frame);
    /// A clip of one frame is shown and tells its end at once. One that the file doesn't have changes nothing and tells its end at once.
    void PlayClip(std::string_view name, bool loop);
    void PlayFrom(int frame, bool loop);  // to the file's last frame
    void PlayFrames(int first, int last, bool loop);
    void Pause() { m_playing = false; }
    void SetFrameRate(float framesPerSecond) { m_rate = framesPerSecond; }  // the file's own unless set

    bool IsPlaying() const { return m_playing; }
    int CurrentFrame() const;
    int LastFrame() const;
    struct Clip {
        int first = 0, last = 0;
    };
    std::optional<Clip> FindClip(std::string_view name) const;

    /// Called when what plays has reached its last frame, in a loop every time. It may play something else, hide or remove the node,
    /// stop this action, or replace and clear this callback.
    void OnLastFrame(Callback<void()> call) { m_onLastFrame = std::move(call); }
    /// Called with the names that the file gives to single frames, as each is passed while playing.
    void OnNamedFrame(Callback<void(const std::string& name)> call) { m_onNamedFrame = std::move(call); }

    /// Its own place in the same moves, without the callbacks.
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
    bool TellNamedFrames();  // false when a callback has begun something else

    std::shared_ptr<const SceneData> m_data;
    std::shared_ptr<TimelineTarget> m_nodes;  // while it is on a node
    Callback<void()> m_onLastFrame;
    Callback<void(const std::string&)> m_onNamedFrame;
    double m_frame = 0;  // with the part of a frame that has passed
    float m_rate;
    int m_first = 0, m_last = 0, m_told = -1;
    unsigned m_play = 0;  // counts what was begun: a callback may begin something else
    bool m_playing = false, m_loop = false;
};

}
