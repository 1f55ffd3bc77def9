#pragma once
#include "games/table/views/CardNode.h"
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"

namespace Zavir13 {

/// One seat's three fanned piles at the showdown. Until it has cards it shows nothing.
class ShowCardData : public engine::Node {
public:
    static ShowCardData* Create() { return engine::Make<ShowCardData>(); }
    bool Init() override;

    void SetData(const DEALLPUTCARD& arrangement, bool isOwn);  // face down

    void ShowPile(int pile, ShowCardType type);  // larger and in front, with its name
    void ShowLittleCrown(int pile, bool show);
    void ClearPile(int pile);  // back into its place, dimmed

    void ShowSpecialCardsWaiting(bool show);
    void ShowAllCardsBack(bool show);
    void ShowAllMask(bool dim);
    void ShowSpecialCardBanner(bool show);

    // With an index that is no pile's, all cards lie face up, or bright.
    void ShowPileCardsBack(int pile, bool show);
    void ShowPileMask(int pile, bool dim);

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
