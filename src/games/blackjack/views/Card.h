#pragma once
#include "games/blackjack/wire/Codes.h"
#include "games/table/views/CardNode.h"

namespace BlackJack {

/// A card on the table. Face and back have the same size in it.
class Card : public engine::Node {
public:
    static Card* create(CardCode code) { return engine::Make<Card>(code); }
    using Node::Init;
    bool Init(CardCode code);

    static std::optional<Table::CardFace> TransCard(CardCode code);  // none: the back

    CardCode getCardData() const { return m_code; }
    void FlipCard(float duration, CardCode code);  // it has that code at once

private:
    engine::Strong<Table::CardNode> m_picture;
    CardCode m_code = 0;
};

}
