#pragma once
#include "engine/text/Label.h"
#include "games/blackjack/rules/SeatMoney.h"

namespace BlackJack {

/// A loose pile of chips that shows an amount.
class Token : public engine::Node {
public:
    static Token* create() { return engine::Make<Token>(); }
    bool Init() override;

    static std::vector<int> GetTokens(Money amount);  // the values of the chips, highest first; a remainder of 1 gets no chip

    void UpdateToken(Money amount);
    void AddToken(Money amount);
    void Reset();
    void setShowText(bool show) { m_amountPlate->SetVisible(show); }

private:
    void AddTokenImg(int value);

    engine::Strong<engine::Node> m_chips, m_amountPlate;
    engine::Strong<engine::Label> m_label;
    Money m_amount = 0;
};

}
