#pragma once
#include "engine/tree/Node.h"
#include "games/niuniu/wire/Cards.h"

/// The badge with the name of a hand, which is shown on its cards. The picture with the name is a node called "kind7" if the
/// `CardKind` is 7.
namespace NiuNiu::KindBadge {

inline constexpr float kSeatScale = 0.7f;

/// Creates a badge that appears with an animation. `point` is the middle of the hand.
engine::Node* CreateResult(CardKind kind, engine::Vec2 point, bool isCloseUp);
engine::Node* CreateStill(CardKind kind);

}
