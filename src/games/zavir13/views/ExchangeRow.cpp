/*
 * Lets the player mark cards in a row and animates their exchange. m_chosen is the shared state:
 * each place holds the index of a card in the row, or kNoCard. The place also decides where a card
 * lands in the middle and when it turns. The calls must follow the order Exchange, CloseCard,
 * OpenCard, RecycleExchange, since the indices hold only until the last of these sorts the row.
 * GetFinalCard reads the cards that OpenCard has put in.
 */
#include "games/zavir13/views/ExchangeRow.h"

#include <algorithm>

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

/// The x positions of the cards in a row, by the number of cards. The uneven steps are part of the design, such as those to 818 and 594.
// clang-format off
constexpr std::int16_t PK13_HAND_LAYOUT[kHandSize][kHandSize] = {
    {480},
    {440, 550},
    {400, 506, 612},
    {340, 444, 548, 652},
    {280, 382, 484, 586, 688},
    {230, 330, 430, 530, 630, 730},
    {180, 278, 376, 474, 572, 670, 768},
    {136, 232, 328, 424, 520, 616, 712, 818},
    {104, 198, 292, 386, 480, 594, 668, 762, 856},
    { 86, 174, 262, 350, 438, 526, 614, 702, 790, 878},
    { 68, 150, 232, 314, 396, 478, 560, 642, 724, 806, 888},
    { 62, 138, 214, 290, 366, 440, 518, 594, 670, 746, 822, 898},
    { 60, 130, 200, 270, 340, 410, 480, 550, 620, 690, 760, 830, 900},
};
// clang-format on
constexpr float kLayoutY = 20;
constexpr float kLoweredY = 0.01f, kRaisedY = 0.06f;  // fractions of the screen's height
constexpr float kAboveLoweredCards = 204;             // points; a touch up here belongs to a raised card
constexpr float kFlight = 0.25f, kResize = 0.1f, kTurn = 0.25f;
constexpr float kFlownScale = 0.6901f, kBackScale = 0.75f, kNewScale = 0.6774f;

// Needs a count from 1 to kHandSize and an index below it. With 10 cards, index 0 and lift 5, x is
// 86 / 960 and y is 25 / 640.
Vec2 LayoutPlace(int count, int index, float lift) {
    return DisplayFix::Percent({PK13_HAND_LAYOUT[count - 1][index] / kLayoutSize.width, (kLayoutY + lift) / kLayoutSize.height});
}

// Staggers the turns: places 0, 1 and 2 wait 0.5, 0.6 and 0.7. A card that has no place gets
// kMostExchanged and so turns after those.
Action* AwaitTurn(int place) { return Delay(0.5f + 0.1f * static_cast<float>(place)); }

}

bool ExchangeRow::Init(const Hand& hand, MenuItem* confirmItem) {
    if (!InitRow(hand, ui::kBottom)) return false;
    // Set before the loop, because SetPokerXY also updates this item. It may be null.
    m_confirmItem = confirmItem;
    m_restingY = DisplayFix::Percent({0, kLoweredY}).y;
    for (int index = 0; index < kHandSize; ++index) SetPokerXY(index, false);
    return true;
}

// Returns kMostExchanged if the index isn't chosen. Called with kNoCard, it finds the first free
// place.
int ExchangeRow::PlaceOf(int index) const { return static_cast<int>(std::ranges::find(m_chosen, index) - m_chosen.begin()); }

bool ExchangeRow::OnCardTouched(int index, const Touch& touch) {
    if (DoCheckIsWantToCancel(index)) return false;
    // A lowered card doesn't reach this high, so the touch is meant for the raised card to the
    // left.
    if (index > 0 && touch.location.y >= kAboveLoweredCards && DoCheckIsWantToCancel(index - 1)) return false;
    int place = PlaceOf(kNoCard);
    if (place == kMostExchanged) {
        // All places are taken, so the new card replaces one in turn. After three plain choices
        // the counter is 3, and 3 % 3 replaces the card in place 0.
        place = m_choiceCounter % kMostExchanged;
        SetPokerXY(m_chosen[place], false);
    }
    m_chosen[place] = index;
    ++m_choiceCounter;
    SetPokerXY(index, true);
    return true;
}

// Returns true if the card was chosen and is now lowered. The other cards keep their places:
// cancelling 7 in {4, 7, 9} leaves a gap in the middle, which the next choice fills.
bool ExchangeRow::DoCheckIsWantToCancel(int index) {
    const int place = PlaceOf(index);
    if (place == kMostExchanged) return false;
    m_chosen[place] = kNoCard;
    ++m_choiceCounter;
    SetPokerXY(index, false);
    return true;
}

// Keeps the state, position and mark of a card in step, but doesn't touch m_chosen; that is up to
// the caller.
void ExchangeRow::SetPokerXY(int index, bool raise) {
    CardEntry& entry = m_handCards[index];
    entry.m_state = raise ? CardEntry::Raised : CardEntry::InRow;
    entry.m_cardSprite->SetPosition(DisplayFix::Percent({HomeX(index), raise ? kRaisedY : kLoweredY}));
    entry.m_cardSprite->SetMarked(raise);
    if (m_confirmItem) m_confirmItem->SetEnabled(CheckHandCardNumber() > 0);
}

void ExchangeRow::CancelAllSelected() {
    for (int& index : m_chosen) {
        // The place is freed and its old index passed on in one step.
        if (index != kNoCard) SetPokerXY(std::exchange(index, kNoCard), false);
    }
    m_choiceCounter = 0;
}

void ExchangeRow::ForceExchange() {
    Trace::WriteInfo("++++ ForceExchange +++++");
    CancelAllSelected();
    m_chosen[0] = 0;
}

std::vector<tagPK13_CARD> ExchangeRow::GetExchangeCard() const {
    std::vector<tagPK13_CARD> cards;
    // The result follows the places, not the row: with 9 in the first place and 2 in the second,
    // card 9 comes first. It is empty if nothing is chosen.
    for (const int index : m_chosen) {
        if (index == kNoCard) continue;
        const Card card = m_handCards[index].m_cardInfo;
        Trace::WriteInfo("Exchange flower: %d, Exchange number : %d", card.Suit(), card.Number());
        cards.push_back(card.Code());
    }
    Trace::WriteInfo("Exchange card piece is : %d", cards.size());
    return cards;
}

bool ExchangeRow::Exchange() {
    const int chosen = kMostExchanged - static_cast<int>(std::ranges::count(m_chosen, kNoCard));
    // Nothing moves in this case, and the caller skips the turning over.
    if (chosen == 0) return false;
    // staying counts the cards that remain, so that they close the gaps. If cards 3 and 7 leave,
    // card 4 takes position 3 of the layout for 11 cards.
    for (int index = 0, staying = 0; index < kHandSize; ++index) {
        Table::CardNode& card = *m_handCards[index].m_cardSprite;
        card.SetMarked(false);
        if (const int place = PlaceOf(index); place < kMostExchanged) {
            Trace::WriteInfo("Exchange: %d", index);
            Trace::WriteVerbose("Clear %d: = poker %d", place, index);
            card.SetLocalZ(kRowZ + place);
            card.RunAction(
                Sequence({MoveTo(kFlight, DisplayFix::Percent({0.406f + 0.1f * place, 0.515f})), ScaleTo(kResize, kFlownScale)}));
        } else {
            Trace::WriteVerbose("Set up %d : %d", staying, index);
            card.SetLocalZ(kRowZ + staying);
            card.SetPosition(LayoutPlace(kHandSize - chosen, staying++, 5));
        }
    }
    return true;
}

void ExchangeRow::CloseCard() {
    for (int place = 0; place < kMostExchanged; ++place) {
        // A cancelled choice can leave a gap before a later place, so the loop can't stop here.
        if (m_chosen[place] == kNoCard) continue;
        Table::CardNode& card = *m_handCards[m_chosen[place]].m_cardSprite;
        card.RunAction(Sequence({AwaitTurn(place), Call([] { PlayOpenCardSound(); }), card.TurnDown(kTurn, kBackScale)}));
    }
}

// If the server has decided for the player, it may have exchanged other cards than those in the middle of the screen. Such cards turn over
// where they are, in the row.
void ExchangeRow::OpenCard(const tagPK13_SERVER_ASSIGN_TREE_CARDS& exchanged) {
    // Only the first count entries of the message belong to this exchange.
    const Cards given = Cards(exchanged.given).first(exchanged.count);
    for (int index = 0; index < kHandSize; ++index) {
        Card& info = m_handCards[index].m_cardInfo;
        const auto gone = std::ranges::find(given, info.Code());
        const int place = PlaceOf(index);
        const bool flew = place < kMostExchanged;
        // A card that flew out must be turned up again even if the server didn't exchange it; it
        // then shows its old face.
        if (!flew && gone == given.end()) continue;

        Trace::WriteInfo("交換前的牌資料: %d, %d", info.Suit(), info.Number());
        // given and received match by position: if given is {5, 20} and received is {33, 8}, the
        // card with code 20 becomes 8. info is a reference, so the row itself now holds the new
        // card.
        if (gone != given.end()) info = exchanged.received[gone - given.begin()];
        Trace::WriteInfo("交換後的牌資料: %d, %d", info.Suit(), info.Number());
        Table::CardNode& card = *m_handCards[index].m_cardSprite;
        card.RunAction(Sequence({AwaitTurn(place), Call([] { PlayOpenCardSound(); }),
                                 card.TurnUp(CardManager::FaceOf(info), kTurn, flew ? kNewScale : kHandScale)}));
    }
}

void ExchangeRow::RecycleExchange() {
    CardManager::SortCardsByEntry(m_handCards);
    // The sort has moved the entries, so the old indices would point to other cards.
    m_chosen.fill(kNoCard);
    for (int index = 0; index < kHandSize; ++index) {
        const CardEntry& entry = m_handCards[index];
        Trace::WriteVerbose("Set up %d : %d", index, entry.m_cardInfo.Code());
        // The stacking order must follow the new order of the row, or neighbours would overlap the
        // wrong way.
        entry.m_cardSprite->SetLocalZ(kRowZ + index);
        entry.m_cardSprite->RunAction(Sequence({ScaleTo(kResize, kHandScale), MoveTo(kFlight, LayoutPlace(kHandSize, index, 10))}));
    }
}

// Call it after OpenCard, or it returns the hand from before the exchange. After RecycleExchange
// the cards are also sorted.
Hand ExchangeRow::GetFinalCard() const {
    Hand hand;
    for (int index = 0; index < kHandSize; ++index) {
        const Card card = m_handCards[index].m_cardInfo;
        Trace::WriteInfo("Final card: %d: flower : %d, number : %d", index, card.Suit(), card.Number());
        hand[index] = card.Code();
    }
    return hand;
}

}
