/*
 * Shows the player's hand and turns touches into moves. Each entry in m_handCards carries its x
 * position and whether it is selected, set aside or dark; CardMotion combines x with a height, so
 * selecting and laying out share one path. Touches change the selection directly and report it
 * through TellSelection, while playing, passing and setting aside go to the stage, which calls
 * back KeepCard, CancelKeepCard or PreDiscard. Indexes given to and by the stage are positions in
 * m_handCards, so its order must match that of the stage's own hand.
 */
#include "games/ruv2/views/HandCardMgr.h"

#include <algorithm>

#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/pictures/Particles.h"
#include "games/table/views/Sounds.h"

namespace Ruv2 {

using namespace engine;

namespace {

constexpr float kDown = 0, kUp = 0.06f, kPreDiscard = 0.065f;  // fractions of the window's height
constexpr float kRise = 0.2f, kSlide = 0.15f;                  // seconds
// The steps are fractions of a card's width, while kKeptGap is a fraction of the window's width.
constexpr float kCardScale = 0.9f, kKeptStep = 0.4f, kWidestStep = 0.75f, kKeptGap = 0.0416f;
constexpr Rgb kDark{110, 110, 110};

// The shortest swipes, in pixels. Their names say what a swipe does, and where it begins.
constexpr float kPlayFromCard = 60, kPlayFromTable = 100, kKeepFromTable = 40, kReleaseFromKept = 100, kReleaseFromTable = 200;

void PlaySelectSound() { Table::PlayCommonSound("Sound_TurnOneCard.mp3"); }

}

HandCardMgr::HandCardMgr() = default;
HandCardMgr::~HandCardMgr() = default;

bool HandCardMgr::Init(PlayerIntents* stage) {
    if (!Layer::Init()) return false;
    m_stage = stage;
    m_fire = Particles::CreateSun(GameFile("fire.png"));
    // Stays off until FlyOutCard restarts it.
    m_fire->Stop();
    AddChild(m_fire);
    SetSwallowsTouches(false);
    SetSteadyTouches(true);
    SetTakesTouches(true);
    return true;
}

// --- The cards

void HandCardMgr::AddCards(const Cards& cards) {
    // This also switches touches off, and nothing in this method switches them on again.
    Clear();
    for (const Ruv2Card card : cards) {
        Table::CardNode* sprite = Table::CardNode::Create(FaceOf(card));
        sprite->SetAnchor(ui::kLeftBottom);
        sprite->SetScale(kCardScale);
        m_handCards.push_back({sprite, card});
        // Later cards lie on top of earlier ones, and GetTouchTarget relies on this order.
        AddChild(sprite, static_cast<int>(m_handCards.size()));
        // Measured after scaling, so it is the width on the screen. All the layout below is based
        // on it.
        m_cardWidth = sprite->BoundingBox().size.width;
    }
    UpdateCardOffset(true);
}

void HandCardMgr::Clear() {
    m_touchMode = OnTable;
    m_touchEnabled = false;
    for (const SortableSprite& entry : std::exchange(m_handCards, {})) entry.sprite->RemoveFromParent();
}

void HandCardMgr::Discard(const Cards& cards) {
    bool wasKept = false;
    std::erase_if(m_handCards, [&](const SortableSprite& entry) {
        if (std::ranges::count(cards, entry.card) == 0) return false;
        wasKept = wasKept || entry.isKept;
        entry.sprite->RemoveFromParent();
        return true;
    });
    // The remaining cards drop first, since UpdateCardOffset lays them out at the lower height
    // anyway.
    Reset();
    if (!wasKept) return UpdateCardOffset(false);
    for (SortableSprite& entry : m_handCards) entry.sprite->StopAllActions();  // the next call does nothing while cards are moving
    // Tells the stage, which updates its panel and calls CancelKeepCard. The call below releases
    // the cards even if there is no stage or it declines.
    if (m_stage) m_stage->OnBtnCancelKeepClick();
    CancelKeepCard();
}

void HandCardMgr::CardMotion(SortableSprite& entry, float height, float seconds) {
    const Vec2 target{entry.x, Screen::VisibleOrigin().y + Screen::WindowSize().height * height};
    // A new motion replaces the old one; otherwise the two would pull the card to different
    // targets.
    entry.sprite->StopAllActions();
    if (seconds > 0)
        entry.sprite->RunAction(EaseIn(MoveTo(seconds, target), seconds));
    else
        entry.sprite->SetPosition(target);
}

// Centres the cards that aren't set aside in the remaining space.
void HandCardMgr::UpdateCardOffset(bool immediate) {
    const auto kept = static_cast<float>(std::ranges::count(m_handCards, true, &SortableSprite::isKept));
    const float others = static_cast<float>(m_handCards.size()) - kept, width = Screen::WindowSize().width;
    // Nothing to lay out, and the step below would divide by 0.
    if (others == 0) return;
    // The space taken by the cards set aside: three of them cover 2 * 0.4 + 1 = 1.8 card widths,
    // followed by a gap.
    const float left = kept == 0 ? 0 : Screen::VisibleOrigin().x + ((kept - 1) * kKeptStep + 1) * m_cardWidth + width * kKeptGap;
    // The cards move closer together when space is short, but never further apart than 0.75 of a
    // width. With a window of 1280, cards 100 wide and 13 of them, 1230 / 13 = 94.6 is cut to 75.
    // The row is then 12 * 75 + 100 = 1000 wide and begins at x = 140.
    const float step = std::min((Screen::VisibleSize().width - left - m_cardWidth / 2) / others, m_cardWidth * kWidestStep);
    float x = left + (width - std::min(left + step * (others - 1) + m_cardWidth, width)) / 2;
    for (SortableSprite& entry : m_handCards) {
        if (entry.isKept) continue;
        entry.x = std::exchange(x, x + step);
        CardMotion(entry, kDown, immediate ? 0 : kSlide);
    }
}

bool HandCardMgr::IsHandCardMoving() const {
    return std::ranges::any_of(m_handCards, [](const SortableSprite& entry) { return entry.sprite->RunningActions() > 0; });
}

// --- Selecting

void HandCardMgr::Select(SortableSprite& entry, bool on, float seconds) {
    // A card already in the wanted state is left alone, so its motion doesn't start over.
    if (std::exchange(entry.isSelected, on) == on) return;
    entry.sprite->SetMarked(on && !entry.isDark);
    CardMotion(entry, on ? kUp : kDown, seconds);
}

void HandCardMgr::TellSelection() {
    if (m_stage) m_stage->OnSelectedCards(static_cast<unsigned>(GetSelectedIndexes().size()));
}

void HandCardMgr::UpdateCardPosition(SortableSprite& entry) {
    // Noted even if the card doesn't react, so that OnTouchMoved doesn't try the same card again
    // at the next movement.
    m_lastTouched = entry.card;
    // A card that is still sliding can't be selected, but a selected one can be dropped while it
    // rises.
    if (!entry.isSelected && entry.sprite->RunningActions() > 0) return;
    Select(entry, !entry.isSelected, entry.isSelected ? kSlide : kRise);
    PlaySelectSound();
    TellSelection();
}

// Replaces the selection: cards that aren't listed drop. An empty list changes nothing.
void HandCardMgr::SelectedCards(const Indexes& indexes) {
    if (indexes.empty() || IsHandCardMoving()) return;
    for (unsigned i = 0; i < m_handCards.size(); ++i) Select(m_handCards[i], std::ranges::count(indexes, i) > 0, kSlide);
    PlaySelectSound();
    TellSelection();
}

// Doesn't report to the stage; callers that need its buttons updated have to do that themselves.
void HandCardMgr::Reset() {
    for (SortableSprite& entry : m_handCards) Select(entry, false, kSlide);
}

void HandCardMgr::ForceReset() {
    for (SortableSprite& entry : m_handCards) Select(entry, false, 0);
}

void HandCardMgr::PreDiscard() {
    for (SortableSprite& entry : m_handCards) {
        if (entry.isSelected) CardMotion(entry, kPreDiscard, 0.1f);
    }
}

Indexes HandCardMgr::GetSelectedIndexes() const {
    Indexes indexes;
    for (unsigned i = 0; i < m_handCards.size(); ++i) {
        if (m_handCards[i].isSelected) indexes.push_back(i);
    }
    return indexes;
}

bool HandCardMgr::IsSelectedDrakCard() const {
    return std::ranges::any_of(m_handCards, [](const SortableSprite& entry) { return entry.isSelected && entry.isDark; });
}

// --- Setting aside

bool HandCardMgr::KeepCard() {
    if (!m_keepEnabled || !IsSelectedCard()) return false;
    float x = Screen::VisibleOrigin().x;
    for (SortableSprite& entry : m_handCards) {
        // The new selection replaces the old group, so cards set aside earlier but not selected
        // now return to the row.
        entry.isKept = entry.isSelected;
        if (entry.isKept) entry.x = std::exchange(x, x + m_cardWidth * kKeptStep);
    }
    // The new x positions must be set by now, because dropping the selected cards also carries
    // them to the left edge. UpdateCardOffset skips them and closes up the others.
    Reset();
    UpdateCardOffset(false);
    return true;
}

void HandCardMgr::CancelKeepCard() {
    for (SortableSprite& entry : m_handCards) entry.isKept = false;
    Reset();
    UpdateCardOffset(false);
}

// Searches from the right, so it finds the topmost card of the group. The touch methods take its
// selection as that of the whole group.
const HandCardMgr::SortableSprite* HandCardMgr::FirstKept() const {
    const auto kept = std::find_if(m_handCards.rbegin(), m_handCards.rend(), [](const SortableSprite& entry) { return entry.isKept; });
    return kept == m_handCards.rend() ? nullptr : &*kept;
}

// --- Which cards can be played

void HandCardMgr::SetDark(SortableSprite& entry, bool on) {
    entry.isDark = on;
    entry.sprite->SetTint(on ? kDark : kWhite);
    // A dark card loses its mark even while selected and gets it back when it turns bright.
    entry.sprite->SetMarked(entry.isSelected && !on);
}

void HandCardMgr::DarkenCards(const Indexes& bright) {
    // Anything not listed turns dark, so an empty list darkens the whole hand. OnTouchEnded then
    // takes a tap on the table as a pass.
    for (unsigned i = 0; i < m_handCards.size(); ++i) SetDark(m_handCards[i], std::ranges::count(bright, i) == 0);
}

void HandCardMgr::BrightenCards() {
    for (SortableSprite& entry : m_handCards) SetDark(entry, false);
}

void HandCardMgr::UnselectedDarkenCards() {
    if (IsHandCardMoving()) return;
    for (SortableSprite& entry : m_handCards) {
        if (entry.isDark || entry.isKept) Select(entry, false, kSlide);
    }
}

// --- Touches

HandCardMgr::SortableSprite* HandCardMgr::GetTouchTarget(Vec2 world, bool kept) {
    const float down = Screen::VisibleOrigin().y + Screen::WindowSize().height * kDown;
    // Goes from the last card to the first, because where cards overlap the later one is on top.
    const auto top = std::find_if(m_handCards.rbegin(), m_handCards.rend(), [&](const SortableSprite& entry) {
        return entry.isKept == kept && entry.sprite->IsTouched(world, down);
    });
    return top == m_handCards.rend() ? nullptr : &*top;
}

bool HandCardMgr::OnTouchBegan(Touch& touch) {
    if (!TakesMoves() || IsHandCardMoving()) return false;
    m_touchMode = OnTable;
    if (GetTouchTarget(touch.location, true)) {
        m_touchMode = OnKept;
        // Cards set aside rise and drop together, whichever of them is touched.
        const bool rises = !FirstKept()->isSelected;
        for (SortableSprite& entry : m_handCards) {
            if (entry.isKept) Select(entry, rises, rises ? kRise : kSlide);
        }
        PlaySelectSound();
        TellSelection();
    } else if (SortableSprite* entry = GetTouchTarget(touch.location, false)) {
        m_touchMode = OnHand;
        UpdateCardPosition(*entry);
    }
    return true;
}

void HandCardMgr::OnTouchMoved(Touch& touch) {
    // Sliding across the hand toggles each card it reaches. An upward movement is meant to play
    // the cards, so it mustn't change the selection on its way.
    if (!TakesMoves() || m_touchMode != OnHand || Table::GoesUp(touch.location - touch.start)) return;
    SortableSprite* const under = GetTouchTarget(touch.location, false);
    if (under && under->card != m_lastTouched) UpdateCardPosition(*under);
}

// Selects the touched card or, if it is set aside, all that are. The beginning of the touch may have unselected them.
void HandCardMgr::RaiseTouched() {
    for (SortableSprite& entry : m_handCards) {
        if (m_touchMode == OnKept ? entry.isKept : entry.card == m_lastTouched) Select(entry, true, kRise);
    }
    TellSelection();
}

void HandCardMgr::OnTouchEnded(Touch& touch) {
    if (!TakesMoves()) return;
    // Scaled so that it can be compared with the swipe lengths above, which are in pixels.
    const Vec2 way = (touch.location - touch.start) * Screen::ContentScale();
    if (m_touchMode != OnTable) {
        // An upward swipe from a card plays the selection and has precedence over releasing the
        // group with a swipe to the right.
        if (way.y > kPlayFromCard) {
            if (Table::GoesUp(way)) RaiseTouched();
            return m_stage->OnBtnDiscardClick();
        }
        if (m_touchMode == OnKept && way.x > kReleaseFromKept) m_stage->OnBtnCancelKeepClick();
    } else if (!GetTouchTarget(touch.location, false) && !GetTouchTarget(touch.location, true)) {
        const bool isTap = way.Length() < kKeepFromTable;
        // With no cards left, all_of is true as well, so the tap reaches the stage, which decides
        // for itself whether a pass is possible.
        if (isTap && std::ranges::all_of(m_handCards, &SortableSprite::isDark)) return m_stage->OnBtnPassClick();
        if (!IsSelectedCard()) return;
        if (way.x > kReleaseFromTable && FirstKept() && FirstKept()->isSelected) return m_stage->OnBtnCancelKeepClick();
        // The sideways swipes are checked before the upward one: a movement of 50 to the left and
        // 120 up sets the cards aside instead of playing them.
        if (way.x < -kKeepFromTable) return m_stage->OnBtnKeepClick();
        if (way.y > kPlayFromTable) m_stage->OnBtnDiscardClick();
    }
}

// --- The end of a round

void HandCardMgr::FlyOutCard() {
    if (m_handCards.empty()) return;
    constexpr float kWait = 0.5f, kStep = 0.1f;
    for (const SortableSprite& entry : m_handCards) {
        entry.sprite->RunAction(
            Sequence({Delay(kWait), Together({FadeTo(kStep, 100), MoveBy(kStep, {m_cardWidth / 2, 0}), ScaleTo(kStep, 0.1f, 1)}),
                      Together({FadeOut(kStep), ScaleTo(kStep, 0.1f, 5)})}));
    }
    // The fire is moved to the bottom centre before it restarts, so no sparks appear where it
    // ended last time.
    m_fire->RunAction(Sequence({Delay(kWait), Table::Sound(Table::CommonSound("SoundFlyCard.mp3")), Place(OnScreen({0.5f, 0})),
                                Call({m_fire.Get(), &Particles::Restart}), MoveTo(0.25f, OnScreen({0.5f, 1.562f}))}));
    // 0.5 + 2 * 0.1 = 0.7 seconds, just when the cards have faded out.
    Once("flying", kWait + 2 * kStep, {m_fire.Get(), &Particles::Stop});
}

void HandCardMgr::ShockCardEffect() {
    for (const SortableSprite& entry : m_handCards) AddShockCard(*entry.sprite);
    PlayShockEffect();
}

}
