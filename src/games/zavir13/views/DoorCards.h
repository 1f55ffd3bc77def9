#pragma once
#include "engine/text/Label.h"
#include "games/zavir13/rules/Card.h"

namespace Zavir13 {

/// The door cards at the upper edge of the table: the cut card, the cut card of the next round if it has the same number, and how many
/// times the stake counts.
class DoorCards : public engine::Node {
public:
    static DoorCards* Create() { return engine::Make<DoorCards>(); }

    void Show(Card door, int multiplier);
    void Clear();

private:
    void SlideIn(Card door, float shift);
    void AddLabel();

    engine::Strong<engine::Label> m_doorLabel;
};

}
