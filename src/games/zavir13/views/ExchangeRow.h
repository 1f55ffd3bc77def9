#pragma once
#include "engine/widgets/MenuItem.h"
#include "games/zavir13/views/HandCardsButton.h"
#include "games/zavir13/wire/PlayRecords.h"

namespace Zavir13 {

/// The own cards while up to three of them are chosen and exchanged.
class ExchangeRow : public HandCardsButton {
public:
    /// The item is enabled while something is chosen.
    static ExchangeRow* Create(const Hand& hand, engine::MenuItem* confirmItem) { return engine::Make<ExchangeRow>(hand, confirmItem); }
    using Layer::Init;
    bool Init(const Hand& hand, engine::MenuItem* confirmItem);

    void CancelAllSelected();
    void ForceExchange();  // the first card alone counts as chosen
    std::vector<tagPK13_CARD> GetExchangeCard() const;

    // The show, in its order.
    bool Exchange();  // the chosen cards fly to the middle; false: there are none
    void CloseCard();
    void OpenCard(const tagPK13_SERVER_ASSIGN_TREE_CARDS& exchanged);
    void RecycleExchange();
    Hand GetFinalCard() const;

private:
    bool OnCardTouched(int index, const engine::Touch& touch) override;
    bool DoCheckIsWantToCancel(int index);
    void SetPokerXY(int index, bool raise);
    int PlaceOf(int index) const;  // among the chosen; `kMostExchanged` for a card that isn't

    engine::Weak<engine::MenuItem> m_confirmItem;
    std::array<int, kMostExchanged> m_chosen{kNoCard, kNoCard, kNoCard};
    int m_choiceCounter = 0;  // choices and their cancellations
};

}
