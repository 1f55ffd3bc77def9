/*
 * Keeps the cards of a round in fixed slots, 0 and 1 for the posts and 2 for the third card, and
 * animates them. A card moves in face down, is turned up once its value is known, and is later
 * marked, greyed or moved out. The slots stay filled until `Clear`, and the methods that go
 * through all cards skip empty ones.
 */
#include "games/dragon/views/GateCards.h"

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/table/views/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace DragonShoot {

using namespace engine;
using PvMobile::DisplayFix;

namespace {

constexpr Vec2 kAway{0.5f, 1.5f};
constexpr Vec2 kPlaces[] = {{0.35f, 0.38f}, {0.65f, 0.38f}, {0.5f, 0.38f}};

}

void GateCards::MoveIn(int index) {
    Strong<Table::CardNode>& card = m_cards[index];
    if (card) card->RemoveFromParent();  // the third card is left from a choice that the server has refused
    card = Table::CardNode::CreateBack();
    card->SetPosition(DisplayFix::Percent(kAway));
    AddChild(card);
    card->RunAction(Sequence({Delay(0.1f), MoveTo(0.2f, DisplayFix::Percent(kPlaces[index]))}));
}

void GateCards::MoveDealCardIn() {
    MoveIn(0);
    MoveIn(1);
    Table::PlayCommonSound("Sound_Deal.mp3");
}

void GateCards::MoveLastCardIn() {
    MoveIn(kLast);
    Table::PlayCommonSound("Sound_Deal.mp3");
}

void GateCards::TurnUp(int index, CardData card, float delay, const char* trace) {
    const auto face = FaceOf(card);
    // Without a face for `card`, the back stays up and no sound is played. Otherwise `MoveIn` must
    // have filled the slot before.
    if (!face) return;
    Velkor::Trace::WriteInfo(trace, face->Picture());
    Action* sound = Table::Sound(Table::CommonSound("Sound_TurnCard.mp3"));
    m_cards[index]->RunAction(Sequence({Delay(delay), sound, m_cards[index]->TurnUp(*face, 0.2f, 1.06f)}));
}

void GateCards::ShowDealCard(const ArcadeDealResult& deal) {
    TurnUp(0, deal.cards.at(0), 0.2f, "ShowDealCard : %s ");
    TurnUp(1, deal.cards.at(1), 0.3f, "ShowDealCard : %s ");
}

void GateCards::ShowLastCard(CardData card) { TurnUp(kLast, card, 0.2f, "ShowLastCard : %s"); }

void GateCards::SetCardsGray() {
    for (const auto& card : m_cards) {
        if (card) card->SetTint({123, 123, 123});
    }
}

void GateCards::ShowCardsBonus(const std::set<CardSuit>& feverSuits, const FlushFeverBonus& bonus) {
    // The bonus is a total, so 300 for 3 cards gives 100 on each, and 100 for 3 gives 33. A count
    // of 0 gives no amount and avoids the division.
    const auto amount = bonus.suitCount == 0 ? std::nullopt : std::optional<std::int64_t>(bonus.suitBonus / bonus.suitCount);
    for (const auto& card : m_cards) {
        if (card && card->Face() && feverSuits.contains(static_cast<CardSuit>(card->Face()->suit))) m_bonus.Add(*card, amount);
    }
}

void GateCards::MoveCardsOut() {
    for (const auto& card : m_cards) {
        if (!card) continue;
        // A move or turn that is still running would otherwise go on beside the move out.
        card->StopAllActions();
        card->RunAction(MoveTo(0.2f, DisplayFix::Percent(kAway)));
    }
}

void GateCards::Clear() {
    m_bonus.Clear();
    m_cards = {};
    RemoveAllChildren();
}

}
