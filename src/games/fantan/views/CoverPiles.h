#pragma once
#include "games/fantan/wire/Cards.h"
#include "games/table/wire/Records.h"
#include "ui/View.h"

namespace Fantan {

/// The covered cards. The local player's are in a row, face up but dark. Each opponent has a pile with the number of cards.
class CoverPiles : public engine::Node {
public:
    static CoverPiles* Create() { return engine::Make<CoverPiles>(); }
    bool Init() override;

    // Place and scale of the seat's next covered card
    engine::Vec2 GetTarget(int view) const;
    static float GetScale(int view) { return view == 0 ? 0.6f : 0.4f; }

    void AddOwn(Card card);
    void SetCount(int view, int count);  // shows how many cards an opponent has covered

private:
    std::array<PvMobile::ui::View, Table::kSeats> m_piles;
    int m_ownCount = 0;
};

}
