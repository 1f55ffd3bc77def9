#pragma once
#include "engine/text/Label.h"
#include "games/blackjack/rules/SeatMoney.h"

namespace BlackJack {

/// A loose pile of chips that shows an amount.
class Token : public engine::Node {
public:
    static Token* create() { return engine::Make<Token>(); }
    bool Init() override;

    /// Returns the values of the chips, highest first. The smallest chip is worth 2, so the last coin of an odd amount has no chip.
    static std::vector<int> GetTokens(Money amount);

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
