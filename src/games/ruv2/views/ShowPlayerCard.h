#pragma once
#include "engine/tree/Node.h"
#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

/// Shows an effect for a moment when a player plays something special. One object shows the pictures behind the cards, and a second one the
/// captions in front of them.
class ShowPlayerCard : public engine::Node {
public:
    static ShowPlayerCard* Create() { return engine::Make<ShowPlayerCard>(); }

    // `hasTopCard` is true if the cards include the highest card, the 2 of spades.
    void ShowBackImage(PokerHandType type, int seat, bool hasTopCard);
    void ShowText(PokerHandType type, int seat, bool firstIsTwo, bool hasTopCard);

private:
    void ShowCardAction(const char* name, engine::Vec2 place);
};

}
