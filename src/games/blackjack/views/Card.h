#pragma once
#include "games/blackjack/wire/Codes.h"
#include "games/table/views/CardNode.h"

namespace BlackJack {

/// A card on the table. Both sides have about the same size, although the pictures of faces and backs don't.
class Card : public engine::Node {
public:
    static Card* create(CardCode code) { return engine::Make<Card>(code); }
    using Node::Init;
    bool Init(CardCode code);

    static std::optional<Table::CardFace> TransCard(CardCode code);  // nullopt if the card shows its back

    CardCode getCardData() const { return m_code; }
    void FlipCard(float duration, CardCode code);  // `getCardData` returns the new code at once

private:
    engine::Strong<Table::CardNode> m_picture;
    CardCode m_code = 0;
};

}
