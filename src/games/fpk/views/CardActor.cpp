/*
 * Animates a hand from the deal until it leaves the screen. Each call starts an animation, and a
 * callback at its end sets the state that `FPKLayer` polls for. A hand goes through `DealCard`,
 * `ShowHandCard`, `ShowChangeCard`, `DealCard` without flying, `ShowHoldResult` and
 * `HideHandCard`. The order matters, because `FlopCard` takes its timing from the state, and
 * `ShowHoldResult` needs the holds that `ShowChangeCard` has saved.
 */
#include "games/fpk/views/CardActor.h"

#include <algorithm>

#include "engine/motion/Action.h"
#include "games/fpk/views/Assets.h"
#include "games/table/views/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace FPK {

using namespace engine;
using PvMobile::DisplayFix;

namespace {

Vec2 PlaceOf(int index, float y = 0.485f) { return DisplayFix::Percent({0.155f + 0.17f * static_cast<float>(index), y}); }

}

bool CardActor::Init() {
    for (int i = 0; i < kHandSize; ++i) {
        m_cards[i] = FPKCard::create();
        m_cards[i]->SetVisible(false);
        AddChild(m_cards[i], 0, "card" + std::to_string(i));
    }
    return true;
}

void CardActor::DealCard(bool fly) {
    for (int i = 0; fly && i < kHandSize; ++i) FlyInDealCard(i);
    m_state = Dealt;
}

void CardActor::FlyInDealCard(int index) {
    FPKCard& card = *m_cards[index];
    // `HideHandCard` has left the card faded out and moved away, so it is restored before it
    // becomes visible.
    card.Reset();
    card.SetPosition(PlaceOf(index, 1.5f));
    card.SetVisible(true);
    card.RunAction(Sequence({Delay(0.025f * static_cast<float>(index)), MoveTo(0.15f, PlaceOf(index))}));
}

void CardActor::ShowHandCard(const Hand& cards) {
    Table::PlayCommonSound("Sound_Deal.mp3");
    // Must be set before `FlopCard`, which would otherwise see `Dealt` and use the timing for
    // replaced cards.
    m_state = Opening;
    for (int i = 0; i < kHandSize; ++i) {
        m_cards[i]->AddCard(cards[i]);
        FlopCard(i, i, i == kHandSize - 1);
    }
}

// The cards of a new hand are turned up one after another. Then the marks of all held cards appear together. After a change, all
// new cards are turned up together.
void CardActor::FlopCard(int index, int order, bool isLast) {
    const bool isReplacement = m_state == Dealt;
    const float delay = isReplacement ? 0.3f : 0.2f * static_cast<float>(order + 1);
    // Makes all cards of a new hand finish together after 1.2 s: the first waits 0.2 s, turns for
    // 0.2 s and pauses for 0.8 s, while the last waits 1 s, turns and has no pause. Replaced cards
    // finish after 0.6 s.
    const float pause = isReplacement ? 0.1f : 0.2f * static_cast<float>(kHandSize - 1 - order);
    FPKCard* card = m_cards[index];
    card->TurnUp(delay);
    const auto done = [this, card, isLast] {
        card->SetHoldVisible(card->GetCardData().hold);
        if (isLast) m_state = Open;
    };
    card->RunAction(Sequence({Delay(delay + 0.2f + pause), Call({this, done})}));
}

void CardActor::SetCardTouch(bool on) {
    for (const auto& card : m_cards) card->SetTouchable(on);
}

Hand CardActor::ShowChangeCard() {
    m_state = Changing;
    for (int i = 0; i < kHandSize; ++i) {
        // Saved, because `ShowHoldResult` decides by these holds which cards to replace.
        m_sent[i] = m_cards[i]->GetCardData();
        m_cards[i]->SetHoldVisible(false);
        if (!m_sent[i].hold) m_cards[i]->TurnDown(0.04f);
    }
    return m_sent;
}

void CardActor::ShowHoldResult(const Hand& cards) {
    const auto count = std::ranges::count(m_sent, false, &FPK_CARD_DATA::hold);
    for (int i = 0, order = 0; i < kHandSize; ++i) {
        m_cards[i]->SetHoldVisible(false);
        if (m_sent[i].hold) continue;
        m_cards[i]->AddCard(cards[i]);
        ++order;
        // Counts only replaced cards. If cards 0 and 3 are held, `count` is 3, and cards 1, 2 and
        // 4 get the orders 1, 2 and 3, so card 4 sets the state to `Open`.
        FlopCard(i, order, order == count);
    }
    // If all cards are held, no card turns, and no callback would ever set `Open`.
    if (count == 0) m_state = Open;
}

void CardActor::HideHandCard() {
    if (m_state == Folded) return;
    constexpr float kGuides[kHandSize] = {0.6f, 0.6f, 0.5f, 0.4f, 0.4f};
    for (int i = 0; i < kHandSize; ++i) {
        const Vec2 guide = DisplayFix::Percent({kGuides[i], 0.6f});
        m_cards[i]->SetHoldVisible(false);
        m_cards[i]->RunAction(Sequence(
            {Delay(0.1f), Together({CurveTo(0.1f, guide, guide, DisplayFix::Percent({0.5f, 1.16f})), FadeOut(0.1f)}), HideNode()}));
    }
    // Runs on this node and not on a card, since `Reset` stops the actions of the cards. The cards
    // are gone after 0.3 s, and the rest is a pause.
    RunAction(Sequence({Delay(0.7f), Call({this, [this] { m_state = Folded; }})}));
}

}
