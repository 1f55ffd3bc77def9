#pragma once
#include "engine/scenes/SceneData.h"
#include "engine/tree/Node.h"

namespace engine {

/// The root of a tree that was loaded from a scene file. It remembers the nodes that move or are laid out, even if the program moves them
/// to other parents.
class SceneRoot : public Node {
public:
    static SceneRoot* Create();  // empty; call `BecomeCopyOf` next
    static SceneRoot* Create(std::shared_ptr<const SceneData> data);
    void SetContentSize(Size size) override;

    const SceneData* Data() const { return m_data.get(); }
    Node* InSlot(std::size_t slot) const { return m_slots[slot].node; }
    /// The distance by which the layout has moved the node in this slot because the root's size has changed.
    Vec2 MovedBy(std::size_t slot) const { return m_slots[slot].moved; }
    /// Makes this the root of a copy of the other's tree. The nodes below must already be copied: they are matched by their place in the
    /// tree.
    void BecomeCopyOf(const SceneRoot& other);

private:
    struct Slot {
        Weak<Node> node, parent;
        const NodeData* data = nullptr;
        LayOutRule::Place first;  // position when the root has the size that the file gives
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
