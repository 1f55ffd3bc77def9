/*
 * Moves chips between the seats, their betting places and the dealer's tray. Every seat keeps
 * three lasting piles, two for bets and one for insurance, which are shown, moved and hidden
 * again. Thrown bets and payments travel as temporary piles that remove themselves at the end.
 * `MoveToken` picks the method for an action, and `ShowToken` sets a bet without movement. After a
 * lasting pile has vanished, `ClearSeat` has to run before the pile is used again, because it
 * restores the opacity and empties the pile.
 */
#include "games/blackjack/views/TokenManager.h"

#include "engine/motion/Action.h"
#include "games/blackjack/views/Places.h"
#include "ui/layout/DisplayFix.h"

namespace BlackJack {

using namespace engine;

namespace {

constexpr Vec2 kTray{0.5f, 0.9f};
constexpr Vec2 kThrownTo[kHands] = {{-0.07f, 0.29f}, {-0.07f, 0.45f}}, kInsurancePlace{0, 0.4f};  // from the seat's anchor
constexpr int kLyingZ = -4, kMovingZ = 2;
constexpr float kWay = 0.5f;  // seconds

// The steps run one after another, so the pile fades only after it has arrived. It ends hidden and
// with an opacity of 0, which `SetVisible(true)` alone doesn't undo.
Action* Vanish(Vec2 to, float fade, float seconds = kWay) { return Sequence({SineInOut(MoveTo(seconds, to)), FadeOut(fade), HideNode()}); }

void Clear(Token& pile) {
    // The actions stop first; a running one could otherwise move or hide the pile after it has
    // been reset.
    pile.StopAllActions();
    pile.Reset();
    pile.SetVisible(false);
    pile.SetOpacity(255);
    pile.SetLocalZ(kLyingZ);
}

}

bool TokenManager::Init(Node* table) {
    m_table = table;
    // The piles start empty at a provisional place. `Reset` uses all of them, so they must exist
    // before it hides them and puts the bets in place.
    for (Piles& piles : m_piles) piles = {{AddPile({}, 0), AddPile({}, 0)}, AddPile({}, 0)};
    Reset();
    return true;
}

void TokenManager::Reset() {
    for (int seat = 0; seat < kSeats; ++seat) ClearSeat(seat);
}

void TokenManager::ClearSeat(int seat) {
    for (int hand = 0; hand < kHands; ++hand) {
        Clear(*m_piles[seat].bets[hand]);
        m_piles[seat].bets[hand]->SetPosition(BetPlace(seat, hand));
    }
    // The insurance pile needs no place here, because `MakeInsurance` sets its starting point each
    // time.
    Clear(*m_piles[seat].insurance);
}

Vec2 TokenManager::At(Vec2 fraction) const { return PvMobile::DisplayFix::Percent(m_table, fraction); }

Vec2 TokenManager::BetPlace(int seat, int hand) const {
    // Hand 0 adds no split shift and hand 1 adds one, so the bets of a split seat lie apart.
    return At(HandAnchor(seat, hand) + kCardRow + kCardStep * 2 + kSplitShift * static_cast<float>(hand));
}

Token* TokenManager::AddPile(Vec2 fraction, Money amount) {
    Token* pile = Token::create();
    pile->UpdateToken(amount);
    pile->SetPosition(At(fraction));
    // The pile becomes a child of the table, not of this node, because `At` computes places on the
    // table.
    m_table->AddChild(pile, kMovingZ);
    return pile;
}

void TokenManager::MoveToken(int seat, Money amount, Action action) {
    // The methods below use the seat as an index into `m_piles` without a check, so a direct
    // caller must pass 0 to 4.
    if (!IsPlayerSeat(seat)) return;
    // clang-format off
    switch (action) {
        case RETURN_BET:       return ReturnBet(seat, 0);
        case RETURN_SPLIT_BET: return ReturnBet(seat, 1);
        case MAKE_BET:         return MakeBet(seat, 0, amount);
        case MAKE_SPLIT_BET:   return MakeBet(seat, 1, amount);
        case LOSE_BET:         return LoseBet(seat, 0);
        case LOSE_SPLIT_BET:   return LoseBet(seat, 1);
        case DEALER_WIN:       return DealerWin(seat, amount);
        case DEALER_LOSE:      return DealerLose(seat, amount);
        case MAKE_INSURANCE:   return MakeInsurance(seat, amount);
        case LOSE_INSURANCE:   return LoseInsurance(seat);
        case RETURN_INSURANCE: return ReturnInsurance(seat);
    }
    // clang-format on
}

void TokenManager::ShowToken(int seat, Money amount, Action action) {
    if (IsPlayerSeat(seat) && (action == MAKE_BET || action == MAKE_SPLIT_BET)) MakeBet(seat, action == MAKE_BET ? 0 : 1, amount, false);
}

// --- Bets

void TokenManager::MakeBet(int seat, int hand, Money amount, bool animated) {
    Token* pile = m_piles[seat].bets[hand];
    pile->SetVisible(true);
    if (!animated) return pile->UpdateToken(amount);
    // The temporary pile flies for 0.5 seconds, and only then does the lasting pile grow, so 50
    // thrown onto 100 shows 150 on landing. The temporary pile stays 0.3 seconds longer before it
    // is removed.
    AddPile(kAnchors[seat], amount)
        ->RunAction(Sequence({ExponentialOut(MoveTo(kWay, At(kAnchors[seat] + kThrownTo[hand]))),
                              Call({pile, [pile, amount] { pile->AddToken(amount); }}), Delay(0.3f), RemoveSelf()}));
}

void TokenManager::ReturnBet(int seat, int hand) {
    Token& pile = *m_piles[seat].bets[hand];
    pile.SetVisible(true);
    pile.StopAllActions();
    // The second hand travels slightly longer, 0.15 seconds instead of 0.1. `Place` comes last, so
    // the jump back to the betting place happens while the pile is hidden.
    pile.RunAction(Sequence({Vanish(At(kAnchors[seat]), 0.05f, hand == 0 ? 0.1f : 0.15f), Place(BetPlace(seat, hand))}));
}

void TokenManager::LoseBet(int seat, int hand) {
    Token& pile = *m_piles[seat].bets[hand];
    pile.SetVisible(true);
    pile.SetLocalZ(kMovingZ);
    pile.RunAction(Vanish(At(kTray), 0.03f));
}

// --- Insurance

// On their way, the chips cross the amount of the bet. Their own amount only appears when they have arrived, because the two amounts would
// cover each other.
void TokenManager::MakeInsurance(int seat, Money amount) {
    Token& pile = *m_piles[seat].insurance;
    pile.setShowText(false);
    pile.UpdateToken(amount);
    pile.SetPosition(At(kAnchors[seat]));
    pile.SetVisible(true);
    pile.SetLocalZ(kMovingZ);
    const auto land = [&pile] {
        // After landing, the pile goes back to the lower level, so that moving chips pass in front
        // of it.
        pile.SetLocalZ(kLyingZ);
        pile.setShowText(true);
    };
    pile.RunAction(Sequence({SineInOut(MoveTo(kWay, At(kAnchors[seat] + kInsurancePlace))), Call({&pile, land})}));
}

void TokenManager::ReturnInsurance(int seat) {
    Token& pile = *m_piles[seat].insurance;
    pile.setShowText(false);
    pile.SetLocalZ(kMovingZ);
    pile.RunAction(Vanish(At(kAnchors[seat]), 0.05f));
}

void TokenManager::LoseInsurance(int seat) { m_piles[seat].insurance->RunAction(Vanish(At(kTray), 0.05f)); }

// --- Payments

void TokenManager::DealerWin(int seat, Money amount) { Pay(kAnchors[seat], kTray, amount); }
void TokenManager::DealerLose(int seat, Money amount) { Pay(kTray, kAnchors[seat], amount); }

void TokenManager::Pay(Vec2 from, Vec2 to, Money amount) {
    // The amount should be positive: for 0 or less, `GetTokens` returns no chips, and an empty
    // pile would travel.
    AddPile(from, amount)->RunAction(Sequence({Vanish(At(to), 0.01f), RemoveSelf()}));
}

}
