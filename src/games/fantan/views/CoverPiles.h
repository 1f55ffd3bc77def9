#pragma once
#include "games/fantan/wire/Cards.h"
#include "games/table/wire/Records.h"
#include "ui/View.h"

namespace Fantan {

/// The covered cards: the own ones dark in a row, those of the others as a pile with its count.
class CoverPiles : public engine::Node {
public:
    static CoverPiles* Create() { return engine::Make<CoverPiles>(); }
    bool Init() override;

    // Where the seat's next one lands, and how large
    engine::Vec2 GetTarget(int view) const;
    static float GetScale(int view) { return view == 0 ? 0.6f : 0.4f; }

    void AddOwn(Card card);
    void SetCount(int view, int count);  // of another seat

private:
    std::array<PvMobile::ui::View, Table::kSeats> m_piles;
    int m_ownCount = 0;
};

}
