#pragma once
#include <sstream>

#include "games/zavir13/rules/Card.h"
#include "games/zavir13/views/CardManager.h"

// Cards by the names that their nodes have: "c2 h10 sA".
namespace thirteen {

using namespace Zavir13;

inline std::string NameOf(Card card) { return CardManager::FaceOf(card).Name(); }

inline std::string Names(Cards cards) {
    std::string names;
    for (const Card card : cards) names += (names.empty() ? "" : " ") + NameOf(card);
    return names;
}

inline tagPK13_CARD CardOf(const std::string& name) {
    for (tagPK13_CARD card = 0; card < kDeckSize; ++card) {
        if (NameOf(card) == name) return card;
    }
    throw std::invalid_argument("no card: " + name);
}

inline Hand HandOf(const std::string& names) {
    std::istringstream words(names);
    Hand hand;
    for (tagPK13_CARD& card : hand) card = CardOf(*std::istream_iterator<std::string>(words));
    return hand;
}

/// The first node of that name that a player could see; null when there is none.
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

/// Where a card of a row isn't covered by the next one.
inline engine::Vec2 Corner(const engine::Node& card) { return card.NodeToWorld(card.ContentSize().At(0.25f, 0.5f)); }

}
