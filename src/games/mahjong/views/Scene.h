#pragma once
#include <string>

#include "engine/scenes/Timeline.h"
#include "games/table/views/Scenes.h"

namespace LumoMJ {

using Table::AddCentredScene, Table::AddScreenScene, Table::LoadScene, Table::NodeIn;

/// A node with the animation of a scene file. At first it shows frame 0 and doesn't move.
class Animated {
public:
    Animated() = default;
    Animated(engine::Node& node, const std::string& file);
    Animated(engine::Node& root, std::string_view name, const std::string& file) : Animated(*NodeIn(root, name), file) {}

    engine::Node* operator->() const { return m_node; }
    engine::Node& operator*() const { return *m_node; }
    engine::Timeline* GetTimeline() const { return m_timeline; }  // null if the file has no animation

    void Play(bool loop = false) const;  // starts the animation from frame 0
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

/// Calls `call` after so many seconds, unless the node's actions are stopped before.
void RunLater(engine::Node& node, float seconds, engine::Callback<void(engine::Node*)> call, int tag = -1);

}
