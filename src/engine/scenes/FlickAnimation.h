#pragma once
#include <string>
#include <string_view>

#include "engine/tree/Node.h"

namespace engine {

class Timeline;

/// A node that plays the animation of a file "name.flick", which has its pictures in "name.png". SceneFiles.md describes the file. The node
/// is as large as the animation. Children with a negative z are drawn behind the animation, the others in front of it.
class FlickAnimation : public Node {
public:
    /// Null if the picture file is missing, or if the ".flick" file is missing or broken. The path may leave out ".flick".
    static FlickAnimation* Create(const std::string& file);
    FlickAnimation();
    ~FlickAnimation() override;
    using Node::Init;
    bool Init(const std::string& file);

    // The first frame is 0. `PlaySequence` limits the animation to a part of it, until `SetFrame` is called.
    void SetFrame(int frame);
    int Frame() const;
    int FrameCount() const;
    void SetFrameRate(float framesPerSecond);  // by default, the file's own rate
    void SetLooped(bool on);                   // off by default; while off, nodes with a `cycle` in the file don't repeat either
    void Start();                              // plays from the current frame, or from the beginning if the current frame is the last one
    void Stop();                               // stays at the current frame
    bool IsRunning() const;

    /// Plays a clip of the file, starting at the frame `from` if that is part of it, or else at its first frame. Returns false and does
    /// nothing if the file has no clip of this name.
    bool PlaySequence(std::string_view name, bool looped, int from = -1);

    /// `call` is called with this object when the animation has reached its end, unless it is looped. It may start the animation again,
    /// remove this node, or replace this callback.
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
