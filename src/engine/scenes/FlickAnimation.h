#pragma once
#include <string>
#include <string_view>

#include "engine/tree/Node.h"

namespace engine {

class Timeline;

/// A drawn animation: "name.flick" with its pictures in "name.png". A node of the animation's size; children lie in front of it
/// (z from 0 on) or behind it. SceneFiles.md describes the file.
class FlickAnimation : public Node {
public:
    /// Null when either file is missing or broken. The path may leave out ".flick".
    static FlickAnimation* Create(const std::string& file);
    FlickAnimation();
    ~FlickAnimation() override;
    using Node::Init;
    bool Init(const std::string& file);

    // The first frame is 0. Unless a sequence plays, a play goes to the animation's last frame.
    void SetFrame(int frame);
    int Frame() const;
    int FrameCount() const;
    void SetFrameRate(float framesPerSecond);  // the file's own unless set
    void SetLooped(bool on);                   // off unless set; holds for the parts that turn by themselves too
    void Start();                              // from the present frame; from the beginning when that is the last one
    void Stop();                               // rests where it is
    bool IsRunning() const;

    /// Starts a named sequence from its first frame, or from the given one when that lies in it. Without such a sequence it does nothing
    /// and gives false.
    bool PlaySequence(std::string_view name, bool looped, int from = -1);

    /// Called once when a play has reached its end, with this object; a looped one never ends. It may start the next play, remove the
    /// object, or replace and clear this callback.
    void OnFinished(Callback<void(FlickAnimation*)> call) { m_onFinished = std::move(call); }

protected:
    void OnFrame(float dt) override;

private:
    void Ended();

    Strong<Timeline> m_timeline;
    Strong<Node> m_drawing;
    Callback<void(FlickAnimation*)> m_onFinished;
    bool m_looped = false;
};

}
