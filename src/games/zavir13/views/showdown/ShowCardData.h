#pragma once
#include "games/table/views/CardNode.h"
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"

namespace Zavir13 {

/// One player's three piles at the showdown. Each pile is a fan of cards. Empty until `SetData` is called.
class ShowCardData : public engine::Node {
public:
    static ShowCardData* Create() { return engine::Make<ShowCardData>(); }
    bool Init() override;

    void SetData(const DEALLPUTCARD& arrangement, bool isOwn);  // shows the cards face down

    void ShowPile(int pile, ShowCardType type);  // turns the pile face up, larger and in front, with the name of its type
    void ShowLittleCrown(int pile, bool show);
    void ClearPile(int pile);  // moves the pile back, and dims it

    void ShowSpecialCardsWaiting(bool show);
    void ShowAllCardsBack(bool show);
    void ShowAllMask(bool dim);
    void ShowSpecialCardBanner(bool show);

    void ShowPileCardsBack(int pile, bool show);  // if `pile` is invalid, turns the cards of all piles face up
    void ShowPileMask(int pile, bool dim);        // if `pile` is invalid, ends the dimming of all piles

private:
    struct PileView {
        engine::Strong<engine::Node> node, effect, crown;
        std::vector<engine::Strong<Table::CardNode>> cards, backs;
    };

    void ShowAllCards(const DEALLPUTCARD& arrangement);
    void BuildPile(int pile, Cards cards);
    void Clear();

    std::array<PileView, kPiles> m_piles;
    engine::Strong<engine::Node> m_specialBanner;
    engine::Size m_cardPicture;
    bool m_isOwn = false;
};

}
