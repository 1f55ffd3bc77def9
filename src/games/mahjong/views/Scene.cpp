/*
 * Pairs a node with the timeline of its scene file. Without a timeline, the calls that drive it do
 * nothing, so a file without animation can be used in the same way.
 */
#include "games/mahjong/views/Scene.h"

namespace LumoMJ {

using namespace engine;

Animated::Animated(Node& node, const std::string& file) : m_node(&node), m_timeline(Timeline::Create(file)) {
    // The timeline runs as an action of the node, so stopping all of the node's actions also halts
    // it.
    if (m_timeline) node.RunAction(m_timeline);
    Rest();
}

void Animated::Play(bool loop) const {
    if (m_timeline) m_timeline->PlayFrom(0, loop);
}

void Animated::PlayClip(std::string_view name, bool loop) const {
    if (m_timeline) m_timeline->PlayClip(name, loop);
}

void Animated::Rest(int frame) const {
    if (m_timeline) m_timeline->ShowFrame(frame);
}

void Animated::ShowAndPlay(bool loop) const {
    m_node->SetVisible(true);
    Play(loop);
}

void Animated::HideAndRest() const {
    m_node->SetVisible(false);
    Rest();
}

void Animated::OnLastFrame(Callback<void()> call) const {
    if (m_timeline) m_timeline->OnLastFrame(std::move(call));
}

void RunLater(Node& node, float seconds, Callback<void(Node*)> call, int tag) {
    node.RunAction(Sequence({Delay(seconds), Call(std::move(call))}), tag);
}

}
