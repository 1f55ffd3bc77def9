#pragma once
#include "engine/widgets/Widget.h"
#include "games/fpk/wire/Records.h"
#include "games/table/views/CardNode.h"
#include "ui/View.h"

namespace FPK {

/// One card of the hand, with a mark if the player holds it. A tap changes that.
class FPKCard : public engine::Widget {
public:
    static constexpr float kBackScale = 1.34f, kFaceScale = 1.2f;

    static std::optional<Table::CardFace> TransCard(const FPK_CARD_DATA& card);  // nullopt for a card that is face down
    static FPKCard* create() { return engine::Make<FPKCard>(); }
    bool Init() override;

    void Reset();  // shows the card's back, hides the mark of a held card, and stops the animations
    void AddCard(const FPK_CARD_DATA& card) { m_data = card; }
    const FPK_CARD_DATA& GetCardData() const { return m_data; }
    Table::CardNode& Card() const { return *m_card; }

    void TurnUp(float delay);
    void TurnDown(float delay);
    void SetHoldVisible(bool on);
    void SetTouchable(bool on) { m_isTouchable = on; }

private:
    void OnTouchCard();

    FPK_CARD_DATA m_data;
    bool m_isTouchable = false;
    engine::Strong<Table::CardNode> m_card;
    PvMobile::ui::View m_view;
};

}
