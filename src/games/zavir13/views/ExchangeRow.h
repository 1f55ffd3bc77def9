#pragma once
#include "engine/widgets/MenuItem.h"
#include "games/zavir13/views/HandCardsButton.h"
#include "games/zavir13/wire/PlayRecords.h"

namespace Zavir13 {

/// The local player's cards during the exchange. The player chooses up to three of them to exchange.
class ExchangeRow : public HandCardsButton {
public:
    /// The row enables `confirmItem` when a card is chosen, and disables it when none is left.
    static ExchangeRow* Create(const Hand& hand, engine::MenuItem* confirmItem) { return engine::Make<ExchangeRow>(hand, confirmItem); }
    using Layer::Init;
    bool Init(const Hand& hand, engine::MenuItem* confirmItem);

    void CancelAllSelected();
    void ForceExchange();  // replaces the player's choice with the first card
    std::vector<tagPK13_CARD> GetExchangeCard() const;

    // The exchange's animation. Call its functions in the order of their declarations.
    bool Exchange();   // moves the chosen cards to the middle of the screen; returns false if there are none
    void CloseCard();  // turns the chosen cards face down
    void OpenCard(const tagPK13_SERVER_ASSIGN_TREE_CARDS& exchanged);  // turns the new cards face up
    void RecycleExchange();                                            // sorts all cards into the row
    Hand GetFinalCard() const;

private:
    bool OnCardTouched(int index, const engine::Touch& touch) override;
    bool DoCheckIsWantToCancel(int index);
    void SetPokerXY(int index, bool raise);
    int PlaceOf(int index) const;  // index in `m_chosen`; `kMostExchanged` if the card isn't chosen

    engine::Weak<engine::MenuItem> m_confirmItem;
    std::array<int, kMostExchanged> m_chosen{kNoCard, kNoCard, kNoCard};
    int m_choiceCounter = 0;  // counts choices and cancelled choices; it decides which card a fourth choice replaces
};

}
