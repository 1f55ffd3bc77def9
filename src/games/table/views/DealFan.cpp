/*
 * Deals 52 cards in timed stages, each started by the end of the one before: `Deal` stacks the
 * deck and opens it into a circle, `ThrowCards` sends the cards to their seats, and
 * `OnDealCardEnd` turns the local player's cards over. `OnTurnCardEnd` then reports the end
 * through `m_onEnd`. The cards stay in `m_cards` by seat and slot until they are cleared, which a
 * new deal does first.
 */
#include "games/table/views/DealFan.h"

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/table/views/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace Table {

using namespace engine;
using PvMobile::DisplayFix;

namespace {

constexpr int kDeck = kSeats * kDealtCards;
constexpr float kBow[kDealtCards] = {0.0025f, 0.0059f, 0.0087f, 0.0109f, 0.0125f, 0.014f, 0.0146f,
                                     0.014f,  0.0125f, 0.0109f, 0.0087f, 0.0059f, 0.0025f};
constexpr float kPause = 0.5f, kRest = 0.25f, kFlight = 0.4f, kTurn = 0.05f;

Action* SoundIf(bool wanted, const char* file) { return wanted ? Sound(file) : nullptr; }

}

bool DealFan::Init(const DealLook& look) {
    m_look = look;
    return true;
}

void DealFan::Deal(std::vector<CardFace> own, Callback<void()> onEnd) {
    ClearCards();
    m_own = std::move(own);
    m_onEnd = std::move(onEnd);
    m_dealing = true;
    for (SeatCards& cards : m_cards) cards.resize(kDealtCards);
    for (int n = 0; n < kDeck; ++n) {
        // Counts backwards, so the node added last is seat 0, slot 0, which is the first card that
        // `ThrowCards` sends off.
        const int seat = (kDeck - 1 - n) % kSeats, slot = (kDeck - 1 - n) / kSeats;
        const bool isLast = n == kDeck - 1;
        CardNode* card = m_cards[seat][slot] = CardNode::CreateBack(m_look.back);
        card->SetAnchor(0.5f, 0);
        card->SetScale(m_look.deckScale);
        card->SetPosition(DisplayFix::Percent({0.5f, 0.515f}));
        AddChild(card);
        // Card n starts after n * 0.004 s and turns for n * 0.006 s, so all turn at the same
        // speed. Card 51 turns by about 353 degrees and finishes last, at 0.51 s, so it can start
        // the next stage.
        card->RunAction(Sequence({Delay(n * 0.004f), SoundIf(isLast || (seat == kSeats - 1 && slot % 3 == 0), m_look.dealSound),
                                  RotateBy(n * 0.006f, n * 6.92f), isLast ? Call({this, &DealFan::ThrowCards}) : nullptr}));
    }
}

void DealFan::ThrowCards() {
    for (int seat = 0; seat < kSeats; ++seat) {
        const DealTarget& target = m_look.targets[seat];
        float scale = target.scale;
        for (int slot = 0; slot < std::ssize(m_cards[seat]); ++slot) {
            const int n = kSeats * slot + seat;
            scale *= target.growth;
            const Vec2 place = DisplayFix::Percent(target.first + target.step * slot + target.bow * kBow[slot]);
            // Each card is raised above the waiting deck as it leaves. Card 51 leaves at 0.5 + 51
            // * 0.015 = 1.265 s and lands 0.4 s later, after all others, so it starts the next
            // stage.
            m_cards[seat][slot]->RunAction(Sequence({
                Delay(kPause + n * 0.015f),
                SoundIf(seat == 0 && slot % 2 == 0, m_look.dealSound),
                Call([](Node* card) { card->SetLocalZ(kDeck); }),
                Together({EaseOut(MoveTo(kFlight, place), 2.5f), ScaleTo(kFlight, scale),
                          RotateTo(kFlight, target.rotation + target.tiltStep * target.tilts[slot])}),
                n == kDeck - 1 ? Sequence({Delay(kRest), Call({this, &DealFan::OnDealCardEnd})}) : nullptr,
            }));
        }
    }
}

void DealFan::OnDealCardEnd() {
    Velkor::Trace::WriteInfo("Dealer::OpenCard() ");
    const SeatCards& cards = m_cards[0];
    for (std::size_t slot = 0; slot < std::min(cards.size(), m_own.size()); ++slot) {
        cards[slot]->RunAction(Sequence({Delay(kPause + slot * kTurn), SoundIf(slot % 2 == 0, m_look.turnSound),
                                         cards[slot]->TurnUp(m_own[slot], kTurn, m_look.faceScale)}));
    }
    // The last card starts to turn at 0.5 + 12 * 0.05 = 1.1 s, and the timer fires at 1.4 s. It
    // doesn't hang on a card, so the deal also ends if `m_own` is empty.
    Once("dealt", kPause + kDealtCards * kTurn + kRest, {this, &DealFan::OnTurnCardEnd});
}

void DealFan::OnTurnCardEnd() {
    m_dealing = false;
    // `m_onEnd` is emptied before the call, so the callback may start another deal without wiping
    // out the new callback.
    std::exchange(m_onEnd, {})();
}

void DealFan::HideCard() {
    for (const auto& card : m_cards[0]) card->SetVisible(false);
}

void DealFan::ClearPlayerCards(int seat) {
    for (const auto& card : std::exchange(m_cards.at(seat), {})) card->RemoveFromParent();
}

void DealFan::ClearCard() {
    Velkor::Trace::WriteInfo("Dealer::ClearCard");
    ClearCards();
    RemoveAllChildren();
}

void DealFan::ClearCards() {
    for (int seat = 0; seat < kSeats; ++seat) ClearPlayerCards(seat);
    // The timer was started on this node and not on a card, so it has to be ended separately.
    EndTimer("dealt");
    m_dealing = false;
}

}
