#pragma once
#include "engine/tree/Node.h"
#include "games/niuniu/wire/Cards.h"

/// The name of a hand's kind, to lie on its cards. Its node is named "kind" and the kind's number.
namespace NiuNiu::KindBadge {

inline constexpr float kSeatScale = 0.7f;

/// It makes its entrance on the hand whose middle is at that point.
engine::Node* CreateResult(CardKind kind, engine::Vec2 point, bool isCloseUp);
engine::Node* CreateStill(CardKind kind);

}
