#pragma once
#include "games/niuniu/wire/Cards.h"
#include "games/table/views/CardNode.h"

namespace NiuNiu {

Table::CardFace TransCard(const tagCARD_DATA& card);

/// One player's five cards in one round. Each function is a step of the animation; `CardActor` calls them at the right time. The node
/// itself stays at the screen's origin.
class HandView : public engine::Node {
public:
    static constexpr float kDealSeconds = 2.7f;

    /// `place` is the hand's middle, as a fraction of the screen.
    static HandView* Create(const tagHAND_CARD& hand, engine::Vec2 place) { return engine::Make<HandView>(hand, place); }
    using Node::Init;
    bool Init(const tagHAND_CARD& hand, engine::Vec2 place);

    CardKind Kind() const { return m_hand.kind; }

    void FlyInDealCard(bool sounds);     // deals four cards face up, and the last one face down
    void ComeClose(engine::Vec2 place);  // begins the close-up: the cards are large, and turn with a sound
    void MinCard();                      // the squeeze (瞇牌): the fifth card slowly appears from under a card that is face down
    void FlipCard();                     // turns the covered card up, so that all five are open
    void ReorderCard();                  // separates the bull, if there is one: three cards with a sum of 10, 20 or 30
    void ShowResult();                   // shows the badge with the name of the hand
    void GoBack();                       // ends the close-up
    void MarkHighestCard();

private:
    void MinCard2();
    void MinCard3();
    void PlayTurnSound() const;
    engine::Vec2 Centre() const { return m_closeUp.value_or(m_place); }
    engine::Vec2 EvenPlace(int index) const;
    engine::Vec2 SortedPlace(int index) const;
    Table::CardNode& Fourth() const { return *m_faces[3]; }
    Table::CardNode& Fifth() const { return *m_faces[4]; }

    tagHAND_CARD m_hand;
    bool m_isArranged = false;
    engine::Vec2 m_place;
    std::optional<engine::Vec2> m_closeUp;
    std::array<engine::Strong<Table::CardNode>, kHandSize> m_faces;
    engine::Strong<Table::CardNode> m_back;
    engine::Strong<engine::Node> m_badge;
};

}
