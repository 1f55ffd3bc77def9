#pragma once
#include <stdexcept>

#include "engine/tree/Node.h"

// These functions find visible nodes, and points of nodes.
namespace test {

/// Returns the first visible node with that name; null if there is none.
inline engine::Node* Shown(engine::Node& root, std::string_view name) {
    if (!root.IsVisible()) return nullptr;
    if (root.Name() == name) return &root;
    for (const auto& child : root.Children()) {
        if (engine::Node* found = Shown(*child, name)) return found;
    }
    return nullptr;
}

inline engine::Node& Need(engine::Node& root, std::string_view name) {
    if (engine::Node* node = Shown(root, name)) return *node;
    throw std::runtime_error("not shown: " + std::string(name));
}

inline engine::Vec2 Middle(const engine::Node& node) { return node.NodeToWorld(node.ContentSize().At(0.5f, 0.5f)); }
/// Returns a point of the card that the next card in the row doesn't cover.
inline engine::Vec2 Corner(const engine::Node& card) { return card.NodeToWorld(card.ContentSize().At(0.25f, 0.5f)); }

}
