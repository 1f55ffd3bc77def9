#pragma once
#include "games/fantan/rules/CardGen.h"
#include "games/table/views/CardNode.h"

namespace Fantan {

/// The four rows of open cards. All 52 cards exist from the start, and become visible when they are played.
class SeaView : public engine::Node {
public:
    static constexpr float kCardScale = 0.6f;

    static SeaView* Create() { return engine::Make<SeaView>(); }
    bool Init() override;

    /// Shows the cards that were played. They are grey, except at the ends where a row can still grow.
    void RefreshSeaPoker(const CardGen& rules);
    void FinishFanTanSeaPokerShow(int suit);  // moves the cards of a finished row together
    engine::Vec2 GetSeaPokerPos(Card card) const { return m_seaPoker[SuitOf(card)].at(RankOf(card))->Position(); }

private:
    std::array<std::array<engine::Strong<Table::CardNode>, kRanks>, kSuits> m_seaPoker;
    std::array<bool, kSuits> m_isClosedUp{};
};

}
