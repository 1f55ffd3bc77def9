/*
 * Manages the cards that aren't in a slot yet, and passes them to the board and back. Touches and
 * `SelectSpecialCardSet` raise cards, `PutSelectedCardsToSlots` offers the raised ones to the
 * board, and `RecycleCard` takes a card back. `SetPokerXY` changes a card's state and position
 * together, so that they agree. `m_currentSelected` is an index into the row and is dropped when
 * the row's cards change.
 */
#include "games/zavir13/views/arrangement/ArrangeRow.h"

#include <algorithm>

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/arrangement/SortCardManager.h"

namespace Zavir13 {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

constexpr float kTop = 36, kLift = 55;  // pixels
constexpr float kSidewaysSlide = 20;    // points; a finger that moves up by less than this slides sideways

}

ArrangeRow::ArrangeRow() = default;
ArrangeRow::~ArrangeRow() = default;

bool ArrangeRow::Init(const Hand& hand, SortCardManager* board) {
    if (!InitRow(hand, ui::kTop)) return false;
    m_owner = board;
    ResetOther();
    return true;
}

void ArrangeRow::FixCardPostion(Vec2 offset) {
    // Offsets add up: two calls with x = 10 move the row by 20. The new layout also lowers raised
    // cards.
    m_offset += offset;
    ResetOther();
}

void ArrangeRow::SetPokerXY(int index, bool raise) {
    // Centres a shorter row among the thirteen places. With 9 cards, (13 - 9) / 2 = 2, so they
    // take places 2 to 10. With 8 cards the division rounds down to 2 as well, and the row is half
    // a place left of the centre.
    const int home = index + (kHandSize - static_cast<int>(m_handCards.size())) / 2;
    const Vec2 place{Screen::VisibleSize().width * HomeX(home) + m_offset.x, m_restingY + (raise ? Screen::Points(kLift) : 0)};
    m_handCards[index].m_state = raise ? CardEntry::Raised : CardEntry::InRow;
    m_handCards[index].m_cardSprite->SetPosition(place);
}

void ArrangeRow::ResetOther() {
    m_currentSelected = kNoCard;
    // Must be set before the loop, since `SetPokerXY` reads it for each card.
    m_restingY = Screen::Points(kTop) + m_offset.y;
    for (int index = 0; index < std::ssize(m_handCards); ++index) {
        Node& card = *m_handCards[index].m_cardSprite;
        // A running action would keep changing the card after it has been put in its place.
        card.StopAllActions();
        card.SetRotation(0);
        card.SetScale(kHandScale);
        card.SetLocalZ(kRowZ + index);
        SetPokerXY(index, false);
    }
}

void ArrangeRow::SelectSpecialCardSet(Cards cards) {
    for (int index = 0; index < std::ssize(m_handCards); ++index)
        SetPokerXY(index, std::ranges::count(cards, m_handCards[index].m_cardInfo.Code()) > 0);
}

void ArrangeRow::PutSelectedCardsToSlots(int firstSlot, int most) {
    // The index advances only when a card stays. If cards 2 and 3 are raised and card 2 leaves,
    // card 3 becomes the new card 2 and is examined next. Raised cards that the board refuses stay
    // in the row, and `ResetOther` lowers them.
    for (int index = 0; index < std::ssize(m_handCards) && most > 0;) {
        if (m_handCards[index].m_state == CardEntry::Raised && EraseHandCard(index, firstSlot))
            --most;
        else
            ++index;
    }
    ResetOther();
}

bool ArrangeRow::EraseHandCard(int index, int firstSlot) {
    const CardEntry entry = m_handCards[index];
    // The board has to accept the card before it is erased, or a refused card would be in neither
    // place.
    if (!m_owner->CheckRange(entry, firstSlot, true)) return false;
    m_handCards.erase(m_handCards.begin() + index);
    m_owner->CheckChoiceSet();
    m_owner->CheckAndShowSendCardPanel();
    return true;
}

void ArrangeRow::PutCardsToSlots(const DEALLPUTCARD& arrangement) {
    m_owner->CheckAndResetSlot();
    const Hand places = PlacesOf(arrangement);
    // The row is emptied before the first card is put on the board. A card's index in `places` is
    // its slot, so `places` must contain every card of the row; `find` would otherwise give an
    // index past the last slot.
    for (const CardEntry& entry : std::exchange(m_handCards, {}))
        m_owner->PutPoker(static_cast<int>(std::ranges::find(places, entry.m_cardInfo.Code()) - places.begin()), entry);
    m_currentSelected = kNoCard;
    m_owner->CheckChoiceSet();
}

void ArrangeRow::RecycleCard(CardEntry entry, bool reset) {
    Trace::WriteInfo("RecycleCard");
    entry.m_state = CardEntry::InRow;
    m_handCards.push_back(std::move(entry));
    CardManager::SortCardsByEntry(m_handCards);
    m_currentSelected = kNoCard;
    // Without `reset`, the card is sorted in but has no new position yet, so the caller must have
    // the row laid out afterwards.
    if (reset) ResetOther();
}

bool ArrangeRow::OnCardTouched(int index, const Touch&) {
    m_currentSelected = index;
    SetPokerXY(index, m_handCards[index].m_state != CardEntry::Raised);
    m_owner->CheckChoiceSlot();
    return true;
}

// While the finger slides sideways, the card below it is raised, and the previous one is lowered.
void ArrangeRow::OnTouchMoved(Touch& touch) {
    if (m_touchLocked || m_currentSelected == kNoCard) return;
    const int index = CardAt(touch.location);
    const int rise = static_cast<int>(touch.location.y - touch.start.y);
    if (index == kNoCard || index == m_currentSelected) return Trace::WriteVerbose("移動時，還是在原麻將的範圍: %d", rise);
    Trace::WriteVerbose("MoveVY : %d", rise);
    // The rise is measured from where the touch began. From y = 100, a finger at 115 still slides,
    // while one at 120 or higher changes nothing. Downward movement gives a negative rise and
    // always counts as sliding.
    if (rise >= kSidewaysSlide) return;
    Trace::WriteVerbose("恢復到原始位置");
    // `exchange` passes on the previous index and makes the new one current, so the next move
    // lowers the right card.
    SetPokerXY(std::exchange(m_currentSelected, index), false);
    SetPokerXY(index, true);
    m_owner->CheckChoiceSlot();
}

}
