#pragma once
#include "engine/tree/Node.h"
#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

/// What flashes up at a seat that plays something special. One node shows the pictures behind the cards, another the captions over them.
class ShowPlayerCard : public engine::Node {
public:
    static ShowPlayerCard* Create() { return engine::Make<ShowPlayerCard>(); }

    // `hasTopCard`: the 2 of spades is among them.
    void ShowBackImage(PokerHandType type, int seat, bool hasTopCard);
    void ShowText(PokerHandType type, int seat, bool firstIsTwo, bool hasTopCard);

private:
    void ShowCardAction(const char* name, engine::Vec2 place);
};

}
