#pragma once
#include "lobby/LobbyRecords.h"

namespace engine {
class Node;
}

/// Marks that draw attention to a button, such as a red dot. A mark is a child of its button, and its kind is its tag. `button` may be
/// null.
namespace PvMobile::AttentionMark {

void Add(engine::Node* button, ITEM_IMAGE_STATE kind);  // adds a mark, or nothing if the kind is unknown; a red dot is hidden at first
void Show(engine::Node* button, ITEM_IMAGE_STATE kind, bool on);
bool IsShown(const engine::Node* button, ITEM_IMAGE_STATE kind);

inline constexpr int kDiamondsWorthAVisit = 30;  // a player with more diamonds sees a red dot at the mall's button

}
