#pragma once
#include "games/ruv2/wire/Cards.h"
#include "games/table/views/DealFan.h"

namespace Ruv2 {

/// The animations at the beginning of a round: the cut, which only shows which player leads, and the deal.
class Dealer : public Table::DealFan {
public:
    static Dealer* Create();

    void CutCard(int firstSeat);
    void DealCard(const Cards& own);
    bool IsAnimating() const { return HasTimer("cut") || IsDealing(); }
    void Clear();

private:
    void OnCutCardEnd();
};

}
