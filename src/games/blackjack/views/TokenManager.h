#pragma once
#include "games/blackjack/views/Token.h"

namespace BlackJack {

/// The chips of the five seats. It moves them between the players and the dealer.
class TokenManager : public engine::Node {
public:
    // clang-format off
    enum Action {
        RETURN_BET,     RETURN_SPLIT_BET,
        MAKE_BET,       MAKE_SPLIT_BET,
        LOSE_BET,       LOSE_SPLIT_BET,
        DEALER_WIN,     DEALER_LOSE,
        MAKE_INSURANCE, LOSE_INSURANCE, RETURN_INSURANCE,
    };
    // clang-format on

    static TokenManager* create(engine::Node* table) { return engine::Make<TokenManager>(table); }
    using Node::Init;
    bool Init(engine::Node* table);
    void Reset();
    void ClearSeat(int seat);

    /// Calls the function for the action, such as `MakeBet`. Ignores the dealer's seat.
    void MoveToken(int seat, Money amount, Action action);
    void ShowToken(int seat, Money amount, Action action);  // shows a bet without an animation; ignores other actions

    /// With an animation, adds chips to the bet. Without one, replaces the chips.
    void MakeBet(int seat, int hand, Money amount, bool animated = true);
    void ReturnBet(int seat, int hand);
    void LoseBet(int seat, int hand);

    void MakeInsurance(int seat, Money amount);
    void ReturnInsurance(int seat);
    void LoseInsurance(int seat);

    void DealerWin(int seat, Money amount);
    void DealerLose(int seat, Money amount);

private:
    struct Piles {
        std::array<engine::Strong<Token>, kHands> bets;
        engine::Strong<Token> insurance;
    };

    engine::Vec2 At(engine::Vec2 fraction) const;
    engine::Vec2 BetPlace(int seat, int hand) const;
    Token* AddPile(engine::Vec2 fraction, Money amount);
    void Pay(engine::Vec2 from, engine::Vec2 to, Money amount);

    engine::Strong<engine::Node> m_table;
    std::array<Piles, kSeats> m_piles;
};

}
