/*
 * Pairs the scene data's nodes that have tracks with live nodes, then sets the tracked properties
 * for a given frame. The constructor collects the pairs once, and Show reuses them and remembers
 * the values it set. Nodes are held weakly, but the scene data has to outlive this object.
 */
#include "engine/scenes/TimelineTarget.h"

#include <cmath>

#include "engine/Loop.h"

namespace engine {

TimelineTarget::TimelineTarget(const SceneData& data, Node& target) : m_target(&target), m_contentScale(Screen::ContentScale()) {
    auto* root = dynamic_cast<SceneRoot*>(&target);
    if (root && root->Data() != &data) root = nullptr;
    m_root = root;
    Find(data, data.root, target, root);
}

void TimelineTarget::Find(const SceneData& scene, const NodeData& data, Node& target, const SceneRoot* root) {
    if (!data.tracks.empty()) {
        Node* node = root ? root->InSlot(data.slot) : nullptr;
        // If the program has replaced the node, the new one has the same name.
        if (!node) node = &data == &scene.root ? &target : data.name.empty() ? nullptr : target.Find(data.name);
        if (node) m_movers.push_back({node, &data, {}});
    }
    // Children are searched even if their parent has no tracks or wasn't found.
    for (const NodeData& child : data.children) Find(scene, child, target, root);
}

void TimelineTarget::Show(double frame, bool looped, bool anew) {
    const ContentScaleScope scale(m_contentScale);
    for (std::size_t i = 0; i < m_movers.size(); ++i) {
        Mover& mover = m_movers[i];
        if (const Node* known = mover.node; m_target && known != m_target && !(known && known->Parent()) && !mover.data->name.empty()) {
            // `lost` limits this to one failed search, instead of one in every frame.
            Node* successor = mover.lost ? nullptr : m_target->Find(mover.data->name);  // the program may have replaced it since the start
            // Also empties `shown`, so that the new node gets all values.
            if (successor) mover = {successor, mover.data, {}};
            mover.lost = !successor;
        }
        const Strong<Node> node(mover.node.Get());
        if (!node) continue;
        const auto& tracks = mover.data->tracks;
        const double cycle = mover.data->cycle;
        // With a cycle of 40, frame 100 shows 20 when looped and otherwise stays at 40.
        const double at = cycle == 0 ? frame : looped ? std::fmod(frame, cycle) : std::min(frame, cycle);
        const Vec2 moved = m_root ? m_root->MovedBy(mover.data->slot) : Vec2{};
        // Read before the resize, whose default values might equal real ones and be skipped.
        const bool first = mover.shown.empty();
        mover.shown.resize(tracks.size());
        for (std::size_t t = 0; t < tracks.size(); ++t) {
            const KeyTrack::Value value = tracks[t].At(at);
            if (!anew && !first && value == mover.shown[t]) continue;
            mover.shown[t] = value;
            tracks[t].Show(*node, value, moved);
        }
    }
}

}
