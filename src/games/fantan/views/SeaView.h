#pragma once
#include "games/fantan/rules/CardGen.h"
#include "games/table/views/CardNode.h"

namespace Fantan {

/// The four rows. All 52 cards are there from the start, and show once they are laid.
class SeaView : public engine::Node {
public:
    static constexpr float kCardScale = 0.6f;

    static SeaView* Create() { return engine::Make<SeaView>(); }
    bool Init() override;

    /// Only the ends at which a row can still grow are white.
    void RefreshSeaPoker(const CardGen& rules);
    void FinishFanTanSeaPokerShow(int suit);  // the row closes up
    engine::Vec2 GetSeaPokerPos(Card card) const { return m_seaPoker[SuitOf(card)].at(RankOf(card))->Position(); }

private:
    std::array<std::array<engine::Strong<Table::CardNode>, kRanks>, kSuits> m_seaPoker;
    std::array<bool, kSuits> m_isClosedUp{};
};

}
