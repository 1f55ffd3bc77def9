/*
 * Animates one hand from the deal to the open, sorted cards. Five faces lie under a separate back,
 * which stands in for the fifth card until the squeeze uncovers it and then hides the fourth.
 * EvenPlace and SortedPlace work out the card positions from Centre(), so setting or clearing
 * m_closeUp changes where the next step puts the cards. The steps start actions and return at
 * once; the caller has to leave time for one to finish before the next.
 */
#include "games/niuniu/views/HandView.h"

#include "engine/motion/Action.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/KindBadge.h"
#include "games/niuniu/views/Places.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Sounds.h"

namespace NiuNiu {

using namespace engine;
using Table::CardFace, Table::CardNode;

namespace {

constexpr float kSeatScale = 0.6f;
constexpr float kBackScale = 1.15f;  // relative to a face
constexpr float kHalfTurn = 0.1f;    // seconds
constexpr int kLast = kHandSize - 1;
constexpr int kBackZ = kHandSize, kBadgeZ = kHandSize + 1;

// Fractions of the screen's width
constexpr float kSeatStep = 0.035f, kCloseUpStep = 0.056f;
// Added to the even steps of 0.035, these give -0.07, -0.04375, -0.0175, 0.0525 and 0.07875: three
// cards 0.02625 apart, a gap of 0.07, then the remaining two. The plain offsets below give five
// cards 0.02625 apart without a gap.
constexpr float kArrangedOffsets[kHandSize] = {0, -0.00875f, -0.0175f, 0.0175f, 0.00875f};
constexpr float kPlainOffsets[kHandSize] = {0.0175f, 0.00875f, 0, -0.00875f, -0.0175f};
constexpr float kCloseUpSpread = 1.7f;  // a factor: the sorted cards lie further apart in the close-up

float FromMiddle(int index) { return static_cast<float>(index - kHandSize / 2); }

}

// Suits 0 and 1 trade places, the others keep their number, and rank 1 becomes the ace. Jokers are
// handled first, by rank alone.
CardFace TransCard(const tagCARD_DATA& card) {
    if (card.type == tagCARD_DATA::kJoker) return card.rank == tagCARD_DATA::kSmallJokerRank ? CardFace::kSmallJoker : CardFace::kBigJoker;
    return {card.suit < 2 ? 1 - card.suit : card.suit, card.rank == 1 ? CardFace::kAce : card.rank};
}

bool HandView::Init(const tagHAND_CARD& hand, Vec2 place) {
    m_hand = hand;
    m_place = place;
    for (int i = 0; i < kHandSize; ++i) {
        m_faces[i] = CardNode::Create(TransCard(hand.cards[i]));
        m_faces[i]->SetScale(kSeatScale);
        m_faces[i]->SetPosition(OnScreen(place));
        AddChild(m_faces[i], i);
    }
    m_back = CardNode::CreateBack();
    m_back->SetScale(kSeatScale * kBackScale);
    m_back->SetPosition(OnScreen(place));
    AddChild(m_back, kBackZ);
    // The back plays the fifth card for now; the face beneath must not show.
    Fifth().SetVisible(false);
    return true;
}

Vec2 HandView::EvenPlace(int index) const {
    return OnScreen(Centre() + Vec2{FromMiddle(index) * (m_closeUp ? kCloseUpStep : kSeatStep), 0});
}

Vec2 HandView::SortedPlace(int index) const {
    const float shift = FromMiddle(index) * kSeatStep + (m_isArranged ? kArrangedOffsets : kPlainOffsets)[index];
    return OnScreen(Centre() + Vec2{shift * (m_closeUp ? kCloseUpSpread : 1), 0});
}

void HandView::FlyInDealCard(bool sounds) {
    constexpr float kInterval = 0.5f, kFlight = 0.2f;
    const auto playSound = [sounds] {
        if (sounds) Table::PlayCommonSound("Sound_Deal.mp3");
    };
    for (int i = 0; i < kHandSize; ++i) {
        CardNode& card = i == kLast ? *m_back : *m_faces[i];
        // Card i sets off after (i + 1) * 0.5 s. The last one leaves at 2.5 s and lands at 2.7 s,
        // which is kDealSeconds, so the two must change together.
        card.RunAction(Sequence({Delay(kInterval * static_cast<float>(i + 1)), Call(playSound), MoveTo(kFlight, EvenPlace(i))}));
    }
    Fifth().SetPosition(EvenPlace(kLast));
}

void HandView::ComeClose(Vec2 place) {
    // EvenPlace depends on this, so it is set before the cards are placed.
    m_closeUp = place;
    for (int i = 0; i < kHandSize; ++i) {
        m_faces[i]->SetScale(1);
        m_faces[i]->SetPosition(EvenPlace(i));
    }
    m_back->SetScale(kBackScale);
    m_back->SetPosition(EvenPlace(kLast));
}

// --- The squeeze

void HandView::MinCard() {
    constexpr float kSeconds = 0.2f;
    PlayOwnSound("MinCard.mp3");
    // The fourth card and the back meet halfway between their places, where the hidden fifth face
    // already waits.
    const Vec2 middle = (EvenPlace(kLast - 1) + EvenPlace(kLast)) / 2;
    Fifth().SetPosition(middle);
    Fourth().RunAction(Sequence({Delay(kSeconds), MoveTo(kSeconds, middle)}));
    m_back->RunAction(Sequence({Delay(kSeconds), MoveTo(kSeconds, middle), Call({this, &HandView::MinCard2})}));
}

void HandView::MinCard2() {
    Fourth().SetVisible(false);
    PlayTurnSound();
    m_back->RunAction(Sequence({Turn(kHalfTurn, 0, 90), Turn(kHalfTurn, 90, 90), Call({this, &HandView::MinCard3})}));
}

void HandView::MinCard3() {
    Fifth().SetVisible(true);
    // The two cards change places: the back will slide to the right and stand for the fourth card,
    // which must then lie over the fifth.
    Fourth().SetLocalZ(kLast);
    Fifth().SetLocalZ(kLast - 1);
    const Vec2 from = m_back->Position();
    const float way = m_back->ContentSize().width / (m_closeUp ? 2.5f : 4);
    const auto slide = [&](float seconds, float share) { return MoveTo(seconds, from + Vec2{way * share, 0}); };
    // The shares are distances from the start, not increments. The back jumps to a quarter of the
    // way, creeps to 42% in 0.825 s and then darts to the end, where the fourth face is waiting,
    // still hidden.
    m_back->RunAction(
        Sequence({Delay(0.1f), slide(0.05f, 0.25f), slide(0.275f, 0.31f), slide(0.275f, 0.36f), slide(0.275f, 0.42f), slide(0.05f, 1)}));
    Fourth().SetPosition(from + Vec2{way, 0});
}

void HandView::FlipCard() {
    PlayTurnSound();
    // Needs the squeeze to have finished, because the card still covered is the fourth. The back
    // reaches its edge after kHalfTurn, just when the fourth face starts to turn in from -90
    // degrees.
    m_back->RunAction(Sequence({Turn(kHalfTurn, 0, 90), Together({Turn(kHalfTurn, 90, 90), FadeOut(kHalfTurn)}), HideNode()}));
    Fourth().SetOpacity(0);
    Fourth().SetVisible(true);
    Fourth().RunAction(Sequence({Delay(kHalfTurn), Together({Turn(kHalfTurn, -90, 90), FadeIn(kHalfTurn)})}));
}

void HandView::PlayTurnSound() const {
    if (m_closeUp) Table::PlayCommonSound("Sound_TurnCard.mp3");
}

// --- The open hand

void HandView::ReorderCard() {
    m_isArranged = m_hand.SortCard() != 0;
    for (int i = 0; i < kHandSize; ++i) {
        // Sorting changes the order in m_hand, so the faces get new pictures rather than moving.
        // Resetting the z order undoes the swap made in MinCard3.
        m_faces[i]->ShowFace(TransCard(m_hand.cards[i]));
        m_faces[i]->SetLocalZ(i);
        m_faces[i]->SetPosition(SortedPlace(i));
    }
}

void HandView::ShowResult() {
    m_badge = KindBadge::CreateResult(Kind(), OnScreen(Centre()), m_closeUp.has_value());
    AddChild(m_badge, kBadgeZ);
}

void HandView::GoBack() {
    constexpr float kSeconds = 0.125f;
    Table::Remove(m_badge);
    m_badge = KindBadge::CreateStill(Kind());
    const Vec2 height = m_badge->ContentSize().At(0, 1);
    m_badge->SetPosition(OnScreen(Centre()) - height * 0.325f);
    AddChild(m_badge, kBadgeZ);
    m_badge->RunAction(Together({MoveTo(kSeconds, OnScreen(m_place) - height / 4), ScaleTo(kSeconds, KindBadge::kSeatScale)}));

    // This must happen before the reset, while EvenPlace still gives close-up positions; after it,
    // SortedPlace gives those at the seat.
    for (int i = 0; i < kHandSize; ++i) m_faces[i]->SetPosition(EvenPlace(i));
    m_closeUp.reset();
    for (int i = 0; i < kHandSize; ++i) m_faces[i]->RunAction(Together({MoveTo(kSeconds, SortedPlace(i)), ScaleTo(kSeconds, kSeatScale)}));
}

void HandView::MarkHighestCard() {
    constexpr Rgb kLit{255, 226, 120};  // the glow alone isn't enough, because the next card hides half of it
    for (int i = 0; i < kHandSize; ++i) {
        // Faces and m_hand.cards share their indices both before and after sorting, so this works
        // at either time.
        if (m_hand.cards[i] != m_hand.maxCard) continue;
        m_faces[i]->SetMarked(true);
        m_faces[i]->SetTint(kLit);
    }
}

}
