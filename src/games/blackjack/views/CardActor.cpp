/*
 * Deals cards by running one flight at a time. `DealCard` stores a card's code at once and queues
 * its flight. `OnFrame` starts the next flight when nothing is in the air and the waiting time is
 * over, `RunAnimate` creates the node, and `Land` reports the new total to the callback. A hand's
 * `codes` can therefore be ahead of its `cards`, and the queries differ in which of the two they
 * read. The dealer's reveal runs outside the queue and adds its remaining cards to it at the end.
 */
#include "games/blackjack/views/CardActor.h"

#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/blackjack/rules/BlackJackFunc.h"
#include "games/blackjack/views/Places.h"
#include "games/table/views/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace BlackJack {

using namespace engine;
using PvMobile::DisplayFix;
using Velkor::TickClock;

namespace {

constexpr Vec2 kShoe{0.77f, 0.99f}, kDiscardPile{0.23f, 0.99f};
constexpr float kLeftEdge[] = {-0.015f, -0.015f, -0.03f, -0.045f, -0.055f};  // x of the first card, by the number of cards in the hand
constexpr float kSplitScale = 0.83f, kShoeTilt = 45;
constexpr float kFlight = 0.3f;  // seconds
constexpr int kCardZ = -2;

float Tilt(std::size_t index) { return index == 0 ? -5 : 0; }
void SoundDeal() { Table::PlayCommonSound("Sound_Deal.mp3"); }
void SoundTurn() { Table::PlayCommonSound("Sound_TurnCard.mp3"); }

// A hand is soft exactly when its lowest total differs from the one that `CalcCardsValue` returns.
CardNum NumOf(const Cards& codes) {
    const int least = BlackJackFunc::CalcCardsMinValue(codes);
    return {.isSoft = least != BlackJackFunc::CalcCardsValue(codes), .minValue = least};
}

/// Returns false and writes a log line if there is no such hand.
bool CheckHand(unsigned seat, unsigned hand) {
    // Callers pass `int`. A negative value becomes a huge `unsigned` one, so a single comparison
    // rejects it too.
    if (!CheckSeat(seat)) return false;
    if (hand >= kHands) Log("[ERROR] Over hand: %d", hand);
    return hand < kHands;
}

}

bool CardActor::Init(Node* table, CardActorCallback* callback) {
    m_table = table;
    m_callback = callback;
    WantFrames();
    return true;
}

Vec2 CardActor::Slot(int seat, int hand, std::size_t count, std::size_t index) const {
    Vec2 place = HandAnchor(seat, hand) + kCardStep * static_cast<float>(index);
    // Hands of five or more cards share the last entry. In a hand of three, the x offsets are
    // -0.03, 0 and 0.03, so the cards lie evenly around the anchor. `count` must be at least 1,
    // because 0 would wrap around to a huge index.
    place.x += kLeftEdge[std::min(count, std::size(kLeftEdge)) - 1];
    if (seat != kDealerSeat) place += kCardRow;
    if (IsSplited(seat)) place += kSplitShift;
    return DisplayFix::Percent(m_table, place);
}

float CardActor::ScaleOf(int seat, int hand) const { return hand == 1 || IsSplited(seat) ? kSplitScale : 1; }

// Creates the node only. The caller must have put the code into `codes` already.
Card* CardActor::AddCard(CardCode code, int seat, int hand) {
    Card* card = Card::create(code);
    m_table->AddChild(card, kCardZ);
    m_hands[seat][hand].cards.emplace_back(card);
    return card;
}

// --- Dealing

void CardActor::DealCard(CardCode code, int seat, int hand, bool over, float delay) {
    if (!CheckHand(seat, hand)) return;
    m_isDealedCard = true;
    m_queue.push_back({code, seat, hand, over, delay});
    m_hands[seat][hand].codes.push_back(code);
}

void CardActor::DealCard(const Cards& codes, int seat, int hand, bool over) {
    // Only the last card carries `over`, so the hand is reported as finished once. An empty list
    // does nothing, even if `over` is true.
    for (std::size_t i = 0; i < codes.size(); ++i) DealCard(codes[i], seat, hand, over && i + 1 == codes.size());
}

// Replaces the earlier deadline instead of adding to it. The clock counts milliseconds: a flight
// with a delay of 0.5 blocks the next one for 800.
void CardActor::Hold(float seconds) { m_nextDeal = TickClock::Now() + static_cast<std::uint64_t>(seconds * 1000); }

void CardActor::OnFrame(float) {
    if (m_queue.empty() || m_isFlying || TickClock::Now() < m_nextDeal) return;
    // The landing call captures its own copy of the flight, so the entry can be popped right
    // afterwards.
    RunAnimate(m_queue.front());
    m_queue.pop_front();
}

void CardActor::RunAnimate(const Flight& flight) {
    SoundDeal();
    m_isFlying = true;
    Hold(kFlight + flight.delay);
    const auto& cards = m_hands[flight.seat][flight.hand].cards;
    // This is both the old number of cards and the index of the new one. With two cards on the
    // table, they move to places 0 and 1 of a three-card hand, and the new card flies to place 2.
    const std::size_t last = cards.size();
    const float scale = ScaleOf(flight.seat, flight.hand);
    const auto slot = [&](std::size_t index) { return Slot(flight.seat, flight.hand, last + 1, index); };
    for (std::size_t i = 0; i < last; ++i) {
        cards[i]->StopAllActions();
        cards[i]->RunAction(Together({SineOut(MoveTo(kFlight, slot(i))), RotateTo(kFlight, Tilt(i)), ScaleTo(kFlight, scale)}));
    }

    Card* card = AddCard(flight.code, flight.seat, flight.hand);
    card->SetPosition(DisplayFix::Percent(m_table, kShoe));
    card->SetRotation(kShoeTilt);
    // The turn runs from 45 degrees to the tilt plus 360: a first card stops at 355, the others at
    // 360.
    Action* fly = Together(
        {ExponentialOut(MoveTo(kFlight, slot(last))), SineInOut(RotateTo(kFlight, Tilt(last) + 360)), SineInOut(ScaleTo(kFlight, scale))});
    // `RotateTo(0, …)` removes the full turn. Otherwise, the next rotation would turn the card all the way back.
    card->RunAction(Sequence({fly, RotateTo(0, Tilt(last))}));
    // Runs on this node and not on the card, so that `ClearDealQueue` can cancel the landing.
    RunAction(Sequence({Delay(kFlight), Call({this, [this, flight] { Land(flight); }})}));
}

void CardActor::Land(const Flight& flight) {
    m_isFlying = false;
    if (m_queue.empty()) Velkor::Trace::WriteInfo("CardActor Move End");
    // The flying card is already in `cards`, so `RemoveCardBySeat` hides it with the others and
    // the total drops to 0.
    CardNum num = GetCardNum(flight.seat, flight.hand);
    if (num.minValue == 0 && flight.seat != kDealerSeat) return;  // the player has left, and the cards are hidden
    num.isOver = flight.isOver;
    m_callback->UpdateCardNum(flight.hand, flight.seat, num);
    if (flight.isOver) m_callback->ShowCardResult(GetCardResult(flight.seat, flight.hand));
}

void CardActor::ShowCard(const Cards& codes, int seat, int hand) {
    if (!CheckHand(seat, hand)) return;
    Hand& held = m_hands[seat][hand];
    for (const CardCode code : codes) {
        held.codes.push_back(code);
        AddCard(code, seat, hand);
    }
    // All cards are placed again, not just the new ones, because the left edge depends on the size
    // of the hand.
    for (std::size_t i = 0; i < held.cards.size(); ++i) {
        held.cards[i]->SetPosition(Slot(seat, hand, held.cards.size(), i));
        held.cards[i]->SetRotation(Tilt(i));
        held.cards[i]->SetScale(ScaleOf(seat, hand));
    }
    if (const CardNum num = GetCardNum(seat, hand); num.minValue > 0) m_callback->UpdateCardNum(hand, seat, num);
}

void CardActor::SplitCard(const Cards& newCards, int seat) {
    if (!CheckSeat(seat)) return;
    auto& [first, second] = m_hands[seat];
    if (first.cards.size() < 2) return;
    // The second hand must have its code before `Slot` and `ScaleOf` are called below, since both
    // ask `IsSplited`. Both lists must end with the same card, so none of this hand's cards may
    // still be in the queue.
    second.cards.push_back(first.cards.back());
    second.codes.push_back(first.codes.back());
    first.cards.pop_back();
    first.codes.pop_back();

    SoundDeal();
    // Keeps the new cards in the queue until the two old ones have moved apart.
    Hold(kFlight);
    for (int hand = 0; hand < kHands; ++hand) {
        Card& card = *m_hands[seat][hand].cards.front();
        card.StopAllActions();
        card.RunAction(
            ExponentialOut(Together({MoveTo(kFlight, Slot(seat, hand, 1, 0)), ScaleTo(kFlight, kSplitScale), RotateTo(kFlight, Tilt(0))})));
        if (hand < std::ssize(newCards)) DealCard(newCards[hand], seat, hand, false);
    }
}

// --- The dealer's hand

void CardActor::ShowDealerHandCard(const Cards& dealerCards) {
    // Both of the dealer's cards must have left the shoe, as the first node is used below.
    if (!GetEffectValid(kDealerSeat, 0)) return;
    constexpr float kSlide = 0.1f, kFlip = 0.5f;
    Hand& held = m_hands[kDealerSeat][0];
    held.codes = {dealerCards[0], dealerCards[1]};
    m_isRevealing = true;

    Card* hole = held.cards.front();
    // The first two entries of `kLeftEdge` are equal, so a count of 1 gives the same place as a
    // hand of two.
    const Vec2 place = Slot(kDealerSeat, 0, 1, 0);
    const auto turn = [hole, code = dealerCards[0]] {
        SoundTurn();
        hole->FlipCard(kFlip, code);
    };
    // Slides left by two card steps, flips, and slides back: 0.1 + 0.5 + 0.1 seconds. The delay
    // leaves time for the flip, and `EndReveal` comes last.
    hole->RunAction(Sequence({Together({MoveTo(kSlide, place - DisplayFix::Percent(m_table, kCardStep * 2)), RotateTo(kSlide, 0)}),
                              Call({hole, turn}), Delay(kFlip), Together({RotateTo(kSlide, Tilt(0)), MoveTo(kSlide, place)}),
                              Call({this, [this, dealerCards] { EndReveal(dealerCards); }})}));
}

void CardActor::EndReveal(const Cards& dealerCards) {
    m_isRevealing = false;
    const Cards firstTwo = GetCardData(kDealerSeat, 0);
    CardNum num = NumOf(firstTwo);
    // With more than two cards, the last one dealt by `DealOtherCard` finishes the hand instead.
    num.isOver = dealerCards.size() == 2;
    m_callback->UpdateCardNum(0, kDealerSeat, num);
    if (num.isOver && BlackJackFunc::IsBlackJack(firstTwo)) m_callback->ShowCardResult(GetCardResult(kDealerSeat, 0));
    DealOtherCard(dealerCards);
}

// The dealer pauses longer after each further card.
void CardActor::DealOtherCard(const Cards& dealerCards) {
    Hold(0.5f);
    // The first two cards are already on the table. The delays are 0.5, 0.6, 0.9 and 1.4 seconds
    // for the third to the sixth card.
    for (std::size_t i = 2; i < dealerCards.size(); ++i)
        DealCard(dealerCards[i], kDealerSeat, 0, i + 1 == dealerCards.size(), 0.5f + 0.1f * static_cast<float>((i - 2) * (i - 2)));
}

// --- Clearing

void CardActor::FoldAllCard() {
    constexpr int kFanned = 5, kShownOnPile = 6;
    constexpr float kFanStep = 20, kGather = 0.4f;
    int count = 0;
    for (int hand = 0; hand < kHands; ++hand) {
        for (const auto& seat : m_hands) {
            for (const auto& card : seat[hand].cards) {
                if (!card->IsVisible()) continue;
                // `count` runs on across all hands, so the cards cycle through five places at -40,
                // -20, 0, 20 and 40 points from the centre.
                const int inFan = count % kFanned;
                const Vec2 centre = DisplayFix::Center(m_table) + DisplayFix::Points(Vec2{static_cast<float>(inFan - 2) * kFanStep, 0});
                Action* gather = Together({ExponentialIn(MoveTo(kGather, centre)), RotateTo(kGather, 360), ScaleTo(kGather, 1)});
                Action* discard = nullptr;
                // The first six visible cards fly on to the discard pile. From the seventh on,
                // `discard` stays null.
                if (count++ < kShownOnPile) {
                    Action* away = ExponentialIn(MoveTo(0.45f, DisplayFix::Percent(m_table, kDiscardPile)));
                    discard = Sequence({Delay(0.05f), Call([inFan](Node* node) { node->SetLocalZ(inFan); }),
                                        Together({away, RotateTo(kGather, 360 + kShoeTilt)})});
                }
                card->FlipCard(0.2f, 0);
                card->StopAllActions();
                // The wait of 0.35 seconds outlasts the flip of 0.2. The nodes stay in `m_hands`
                // until `Reset` removes them.
                card->RunAction(Sequence({Delay(0.35f), gather, discard, HideNode()}));
            }
        }
    }
    SoundTurn();
}

void CardActor::RemoveCardBySeat(int seat) {
    if (!CheckSeat(seat)) return;
    // A card already in the air isn't stopped here; `Land` deals with it. The seat's `codes` stay
    // too, so `GetCardData` still returns them.
    std::erase_if(m_queue, [seat](const Flight& flight) { return flight.seat == seat; });
    for (const Hand& hand : m_hands[seat]) {
        for (const auto& card : hand.cards) card->SetVisible(false);
    }
}

void CardActor::ClearDealQueue() {
    StopAllActions();
    m_queue.clear();
    // The landing that would clear this flag was just cancelled. If it stayed set, `OnFrame` would
    // never start another flight.
    m_isFlying = false;
}

void CardActor::Reset() {
    for (auto& seat : m_hands) {
        for (Hand& hand : seat) {
            for (const auto& card : hand.cards) card->RemoveFromParent();
            hand = {};
        }
    }
    ClearDealQueue();
    m_isRevealing = m_isDealedCard = false;
}

// --- Queries

Cards CardActor::Hand::Laid() const {
    Cards laid;
    for (const auto& card : cards) laid.push_back(card->getCardData());
    return laid;
}

const CardActor::Hand& CardActor::HandAt(int seat, int hand) const {
    // Static, because callers receive a reference that must outlive this call.
    static const Hand kNone;
    return CheckHand(seat, hand) ? m_hands[seat][hand] : kNone;
}

bool CardActor::IsDealerSecondAce() const {
    const Cards& codes = GetCardData(kDealerSeat, 0);
    return codes.size() >= 2 && BlackJackFunc::GetCardValue(codes[1]) == 1;
}

CardNum CardActor::GetCardNum(int seat, int hand) const {
    Cards visible;
    for (const auto& card : HandAt(seat, hand).cards) {
        if (card->IsVisible()) visible.push_back(card->getCardData());
    }
    return NumOf(visible);
}

BJ_CARD_KIND CardActor::GetCardKind(int seat, int hand) const {
    // Unlike `GetCardNum`, `Laid` also includes hidden cards.
    return BlackJackFunc::GetCardKind(HandAt(seat, hand).Laid(), IsSplited(seat));
}

bool CardActor::IsBlackJack(int seat, int hand) const { return BlackJackFunc::IsBlackJack(HandAt(seat, hand).Laid()); }

CardResult CardActor::GetCardResult(int seat, int hand) const {
    if (!CheckHand(seat, hand)) return {};
    // The lowest total decides, so a hand is bust only if no way of counting keeps it within the
    // limit.
    const bool isBust = BlackJackFunc::CalcCardsMinValue(m_hands[seat][hand].Laid()) > kTwentyOne;
    // The result numbers the hands from 1, while this class counts from 0.
    return {static_cast<std::uint8_t>(seat), static_cast<std::uint8_t>(hand + 1), isBust ? BRT_OVER : BRT_NONE, GetCardKind(seat, hand)};
}

}
