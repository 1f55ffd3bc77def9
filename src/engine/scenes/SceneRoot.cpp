/*
 * Builds a live tree from shared `SceneData` and keeps a slot for each node that moves or has a
 * layout rule. `Fill` creates nodes and slots, then `LayOut` records first positions, and later
 * size changes run it again. A copy gets its slots from `Match` instead, which walks both trees
 * side by side.
 */
#include "engine/scenes/SceneRoot.h"

#include "engine/pictures/SpriteFrame.h"
#include "engine/widgets/ListView.h"

namespace engine {

SceneRoot* SceneRoot::Create() { return Make<SceneRoot>(); }

SceneRoot* SceneRoot::Create(std::shared_ptr<const SceneData> data) {
    auto* root = Create();
    root->m_data = std::move(data);
    root->m_slots.resize(root->m_data->slots);
    for (const std::string& sheet : root->m_data->sheets) SpriteFrames::AddSheet(sheet);
    // The root itself stands for the top entry, so that entry's `make` isn't called.
    root->Fill(*root, root->m_data->root, nullptr);
    root->LayOut(true);
    root->m_complete = true;
    return root;
}

void SceneRoot::Fill(Node& node, const NodeData& data, Node* parent) {
    node.SetName(data.name);
    node.SetPassesOpacity(true);
    node.SetPassesColour(true);
    for (const auto& set : data.properties) set(node);
    if (data.slot != NodeData::kNoSlot) m_slots[data.slot] = {&node, parent, &data, {}, {}};
    for (const NodeData& part : data.children) {
        Node* child = part.make();
        Fill(*child, part, &node);
        auto* list = dynamic_cast<ListView*>(&node);
        auto* widget = dynamic_cast<Widget*>(child);
        if (list && widget)
            list->PushItem(widget);
        else
            node.AddChild(child, part.z);
    }
}

void SceneRoot::SetContentSize(Size size) {
    if (size == ContentSize()) return;
    Node::SetContentSize(size);
    // Until the tree is complete, slots may be empty and first positions unknown, so a size set
    // during `Fill` must not start a layout.
    if (m_complete) LayOut(false);
}

void SceneRoot::LayOut(bool first) {
    for (Slot& slot : m_slots) {  // parents come before their children
        const Strong<Node> node(slot.node.Get());
        Node* parent = slot.parent;
        // Skips the root, which has no parent here, and nodes that are gone or now have another
        // parent.
        if (!node || !parent || node->Parent() != parent || slot.data->rule.IsEmpty()) continue;
        const LayOutRule& rule = slot.data->rule;
        rule.Stretch(*node, parent->ContentSize());
        const LayOutRule::Place place = rule.PlaceOf(*node, parent->ContentSize());
        node->SetPosition(place.x.value_or(node->Position().x), place.y.value_or(node->Position().y));
        if (first) slot.first = place;
        // With a first x of 100 and a new x of 140, `moved.x` is 40.
        slot.moved = {place.x ? *place.x - *slot.first.x : 0, place.y ? *place.y - *slot.first.y : 0};
    }
}

void SceneRoot::BecomeCopyOf(const SceneRoot& other) {
    m_data = other.m_data;
    m_slots = std::vector<Slot>(other.m_slots.size());
    Match(other, const_cast<SceneRoot&>(other), *this);
    m_complete = true;
}

void SceneRoot::Match(const SceneRoot& other, Node& theirs, Node& ours) {
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        const Slot& slot = other.m_slots[i];
        // The first position is copied too, so later layouts of the copy measure from the same
        // start.
        if (slot.node.Get() == &theirs) m_slots[i] = {&ours, ours.Parent(), slot.data, slot.first, slot.moved};
    }
    for (std::size_t i = 0; i < std::min(theirs.ChildCount(), ours.ChildCount()); ++i)
        Match(other, *theirs.Children()[i], *ours.Children()[i]);
}

}
