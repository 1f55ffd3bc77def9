/*
 * Moves a frame position through shared scene data and has a TimelineTarget show it on the nodes.
 * Begin sets the range, then Step adds the elapsed time, shows the result and calls the callbacks.
 * As a callback may play something else, Step and TellNamedFrames compare m_play afterwards and
 * leave the new state alone.
 */
#include "engine/scenes/Timeline.h"

#include <cmath>

#include "engine/scenes/SceneData.h"
#include "engine/scenes/TimelineTarget.h"

namespace engine {

Timeline* Timeline::Create(const std::string& sceneFile) {
    auto data = SceneData::Load(sceneFile);
    return data && data->HasMoves() ? Create(std::move(data)) : nullptr;
}

Timeline* Timeline::Create(std::shared_ptr<const SceneData> data) {
    auto* timeline = new Timeline(std::move(data));
    timeline->ReleaseLater();
    return timeline;
}

Timeline::Timeline(std::shared_ptr<const SceneData> data) : m_data(std::move(data)), m_rate(m_data->framesPerSecond) {}

Timeline::~Timeline() = default;

// m_play stays 0 in the clone, so its Start shows the copied frame.
Timeline* Timeline::Clone() const {
    Timeline* clone = Create(m_data);
    clone->m_rate = m_rate;
    clone->m_frame = m_frame;
    return clone;
}

// --- Running on a node

void Timeline::Attach(Node* target) { m_nodes = std::make_shared<TimelineTarget>(*m_data, *target); }

void Timeline::Start(Node* target) {
    Action::Start(target);
    if (!m_nodes) Attach(target);  // part of another action, which doesn't call `Attach`
    if (m_play == 0) Show(true);   // nothing has been played or shown yet
}

void Timeline::Stop() {
    Action::Stop();
    m_nodes = nullptr;
    m_playing = false;
}

void Timeline::Show(bool anew) {
    // The local copy keeps the TimelineTarget alive even if Stop clears m_nodes meanwhile.
    if (const auto nodes = m_nodes) nodes->Show(m_frame, m_loop, anew);
}

// --- Playing

int Timeline::LastFrame() const { return m_data->lastFrame; }

int Timeline::CurrentFrame() const { return static_cast<int>(m_frame); }

std::optional<Timeline::Clip> Timeline::FindClip(std::string_view name) const {
    const auto clip = m_data->clips.find(name);
    return clip == m_data->clips.end() ? std::nullopt : std::optional(clip->second);
}

void Timeline::ShowFrame(int frame) {
    ++m_play;
    m_playing = false;
    m_frame = std::clamp(frame, 0, LastFrame());
    Show(true);
}

void Timeline::PlayClip(std::string_view name, bool loop) {
    // The callback may drop the last other reference to this timeline.
    const Strong<Timeline> keep(this);
    const auto clip = FindClip(name);
    if (clip && clip->first < clip->last) return PlayFrames(clip->first, clip->last, loop);
    if (clip) {
        ShowFrame(clip->first);
    } else {
        ++m_play;
        m_playing = false;
    }
    m_onLastFrame();
}

void Timeline::PlayFrom(int frame, bool loop) { PlayFrames(frame, LastFrame(), loop); }

void Timeline::PlayFrames(int first, int last, bool loop) { Begin(first, last, first, loop); }

void Timeline::Begin(int first, int last, int at, bool loop) {
    m_last = std::clamp(last, 0, LastFrame());
    // m_last is clamped first because it limits m_first: in a file that ends at frame 60, 70 to 80
    // becomes 60 to 60.
    m_first = std::clamp(first, 0, m_last);
    m_loop = loop;
    ShowFrame(std::clamp(at, m_first, m_last));
    // One less than the start, so that the first Step also tells a name on the starting frame.
    m_told = CurrentFrame() - 1;
    // Has to follow ShowFrame, which clears it.
    m_playing = true;
}

bool Timeline::TellNamedFrames() {
    const unsigned play = m_play;
    // Updated before the callbacks, because one that plays something sets m_told itself. From 9 to
    // 12, the names of frames 10, 11 and 12 are told.
    const int from = std::exchange(m_told, CurrentFrame());
    const auto data = m_data;
    for (const auto& named : data->namedFrames) {
        if (named.frame <= from || named.frame > CurrentFrame()) continue;
        m_onNamedFrame(named.name);
        if (play != m_play || !m_playing) return false;
    }
    return true;
}

float Timeline::Step(float dt) {
    constexpr float kGoesOn = -1;  // stays with its node until it is stopped
    if (!m_playing) return kGoesOn;
    const double next = m_frame + dt * m_rate;
    // Because of rounding, `next` may be slightly less than the last frame when the time is up.
    const bool ended = next + 1e-3 >= m_last;
    m_frame = ended ? m_last : next;
    const unsigned play = m_play;
    Show(false);
    if (!TellNamedFrames() || !ended) return kGoesOn;
    // Set before the callback, so that a Pause in it isn't overwritten.
    m_playing = m_loop;
    m_onLastFrame();
    if (play != m_play || !m_playing) return kGoesOn;

    // Begin the next repetition with the time that was left over.
    const double length = m_last - m_first;
    // In a loop from 10 to 20, a `next` of 23.5 continues at 13.5. `max` covers a `next` just
    // below m_last, and a length of 0 would make fmod return NaN.
    m_frame = m_first + (length > 0 ? std::fmod(std::max(0.0, next - m_last), length) : 0);
    m_told = m_first - 1;
    Show(false);
    TellNamedFrames();
    return kGoesOn;
}

}
