#pragma once
#include "engine/scenes/SceneData.h"
#include "engine/tree/Node.h"

namespace engine {

/// The root of a loaded tree. Knows which of its nodes move and which are laid out, wherever the program takes them.
class SceneRoot : public Node {
public:
    static SceneRoot* Create();  // empty, to become a copy
    static SceneRoot* Create(std::shared_ptr<const SceneData> data);
    void SetContentSize(Size size) override;

    const SceneData* Data() const { return m_data.get(); }
    Node* InSlot(std::size_t slot) const { return m_slots[slot].node; }
    /// How far the lay-out has taken the node from the place in its file.
    Vec2 MovedBy(std::size_t slot) const { return m_slots[slot].moved; }
    /// Makes this a root of the other's kind, with the nodes at the same places of the two trees.
    void BecomeCopyOf(const SceneRoot& other);

private:
    struct Slot {
        Weak<Node> node, parent;
        const NodeData* data = nullptr;
        LayOutRule::Place first;  // in the file's own size
        Vec2 moved;
    };
    void Fill(Node& node, const NodeData& data, Node* parent);
    void LayOut(bool first);
    void Match(const SceneRoot& other, Node& theirs, Node& ours);

    std::shared_ptr<const SceneData> m_data;
    std::vector<Slot> m_slots;
    bool m_complete = false;
};

}
