/*
 * Plays a scene file inside a node. `Init` connects a drawing to a timeline, `OnFrame` moves the
 * timeline on, and the timeline reports its last frame to `Ended`. The other methods use the
 * timeline without a check, so `Init` has to succeed first.
 */
#include "engine/scenes/FlickAnimation.h"

#include "engine/scenes/SceneData.h"
#include "engine/scenes/SceneRoot.h"
#include "engine/system/Files.h"
#include "engine/system/Missing.h"

namespace engine {

FlickAnimation* FlickAnimation::Create(const std::string& file) { return Make<FlickAnimation>(file); }

FlickAnimation::FlickAnimation() = default;
FlickAnimation::~FlickAnimation() = default;

bool FlickAnimation::Init(const std::string& file) {
    constexpr std::string_view kEnding = ".flick";
    const std::string name = file.ends_with(kEnding) ? file.substr(0, file.size() - kEnding.size()) : file;
    if (!Files::Exists(name + ".png")) {
        ReportMissing("animation", name + ".png");
        return false;
    }
    auto data = SceneData::Load(name + std::string(kEnding));
    if (!data) return false;
    m_drawing = SceneRoot::Create(data);
    // Moves `data` away, so the drawing has to be created before.
    m_timeline = Timeline::Create(std::move(data));
    m_timeline->Attach(m_drawing);
    m_timeline->OnLastFrame({this, &FlickAnimation::Ended});
    m_timeline->Begin(0, m_timeline->LastFrame(), 0, false);
    Stop();
    SetPassesOpacity(true);
    SetPassesColour(true);
    SetContentSize(m_drawing->ContentSize());
    AddInner(m_drawing, 0);
    WantFrames();
    return Node::Init();
}

void FlickAnimation::SetFrame(int frame) {
    // `Begin` sets the timeline going, so the earlier state is read first and a stopped animation
    // is stopped again.
    const bool running = IsRunning();
    m_timeline->Begin(0, m_timeline->LastFrame(), frame, m_looped);
    if (!running) Stop();
}

int FlickAnimation::Frame() const { return m_timeline->CurrentFrame(); }
int FlickAnimation::FrameCount() const { return m_timeline->LastFrame() + 1; }
void FlickAnimation::SetFrameRate(float framesPerSecond) { m_timeline->SetFrameRate(framesPerSecond); }

void FlickAnimation::SetLooped(bool on) { m_looped = m_timeline->m_loop = on; }

void FlickAnimation::Start() {
    if (IsRunning()) return;
    // These are the limits of the current clip, if there is one. In a clip from 10 to 20, frame 15
    // plays on from 15, while frame 20 starts again at 10.
    const int first = m_timeline->m_first, last = m_timeline->m_last;
    m_timeline->Begin(first, last, Frame() < last ? Frame() : first, m_looped);
}

void FlickAnimation::Stop() { m_timeline->Pause(); }

bool FlickAnimation::IsRunning() const { return m_timeline->IsPlaying(); }

bool FlickAnimation::PlaySequence(std::string_view name, bool looped, int from) {
    const auto sequence = m_timeline->FindClip(name);
    if (!sequence) return false;
    m_looped = looped;
    // For a clip from 10 to 20, a `from` of 12 starts at 12, and the default of -1 starts at 10.
    m_timeline->Begin(sequence->first, sequence->last, from >= sequence->first && from <= sequence->last ? from : sequence->first, looped);
    return true;
}

void FlickAnimation::OnFrame(float dt) {
    Node::OnFrame(dt);
    const Strong<Timeline> keep(m_timeline);  // the timeline stays alive during its callbacks
    keep->Step(dt);
}

void FlickAnimation::Ended() {
    // Nothing may use this object after the call, since the callback may remove the node.
    if (!m_looped) m_onFinished(this);
}

}
