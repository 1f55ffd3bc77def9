#pragma once
#include <string>

#include "engine/scenes/Timeline.h"
#include "engine/tree/Node.h"

// Scene files as the views use them. What is missing is reported, and a node that nobody sees takes its place.
namespace LumoMJ {

/// "Csd/Play/GameItem.csb" and "Img/…" lie below the game's folder.
std::string GameFile(std::string_view name);

engine::Node& LoadScene(const std::string& file);
/// As large as the visible screen, in its middle.
engine::Node& AddScreenScene(engine::Node& parent, const std::string& file, int z = 0);
/// In its own size, with its middle in that of the screen.
engine::Node& AddCentredScene(engine::Node& parent, const std::string& file, int z = 0);

template <class T = engine::Node>
T* NodeIn(engine::Node& root, std::string_view name) {
    T* node = root.FindOf<T>(name);
    return node ? node : T::Create();
}

/// A node with the moves of a scene file. It begins at rest on frame 0.
class Animated {
public:
    Animated() = default;
    Animated(engine::Node& node, const std::string& file);
    Animated(engine::Node& root, std::string_view name, const std::string& file) : Animated(*NodeIn(root, name), file) {}

    engine::Node* operator->() const { return m_node; }
    engine::Node& operator*() const { return *m_node; }
    engine::Timeline* GetTimeline() const { return m_timeline; }  // null: the file has no moves

    void Play(bool loop = false) const;  // from frame 0
    void PlayClip(std::string_view name, bool loop = false) const;
    void Rest(int frame = 0) const;
    void ShowAndPlay(bool loop = false) const;
    void HideAndRest() const;
    bool IsPlaying() const { return m_timeline && m_timeline->IsPlaying(); }
    void OnLastFrame(engine::Callback<void()> call) const;

private:
    engine::Strong<engine::Node> m_node;
    engine::Strong<engine::Timeline> m_timeline;
};

/// Calls after a while, unless the node's actions are stopped before.
void RunLater(engine::Node& node, float seconds, engine::Callback<void(engine::Node*)> call, int tag = -1);

}
