#include "games/mahjong/views/Scene.h"

#include "engine/Loop.h"
#include "engine/scenes/SceneFile.h"
#include "games/mahjong/data/Resources.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using namespace engine;

namespace {

Node& AddInMiddle(Node& parent, Node& scene, int z) {
    scene.SetAnchor(0.5f, 0.5f);
    scene.SetPosition(PvMobile::DisplayFix::Center());
    parent.AddChild(&scene, z);
    return scene;
}

}

std::string GameFile(std::string_view name) { return std::string(Res::GAME_FOLDER).append(name); }

Node& LoadScene(const std::string& file) {
    Node* scene = SceneFile::Load(file);
    return scene ? *scene : *Node::Create();
}

Node& AddScreenScene(Node& parent, const std::string& file, int z) {
    Node& scene = LoadScene(file);
    scene.SetContentSize(Screen::VisibleSize());
    return AddInMiddle(parent, scene, z);
}

Node& AddCentredScene(Node& parent, const std::string& file, int z) { return AddInMiddle(parent, LoadScene(file), z); }

Animated::Animated(Node& node, const std::string& file) : m_node(&node), m_timeline(Timeline::Create(file)) {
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
