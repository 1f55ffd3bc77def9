#pragma once
#include "lobby/LobbyRecords.h"

namespace engine {
class Node;
}

/// What draws the eye to a button: a child whose tag is its kind. A button may be null.
namespace PvMobile::AttentionMark {

void Add(engine::Node* button, ITEM_IMAGE_STATE kind);  // the dot is hidden at first; an unknown kind adds nothing
void Show(engine::Node* button, ITEM_IMAGE_STATE kind, bool on);
bool IsShown(const engine::Node* button, ITEM_IMAGE_STATE kind);

inline constexpr int kDiamondsWorthAVisit = 30;  // more of them mark the mall's button

}
