/*
 * Runs the showdown as a chain of timed stages. Initialize builds the table and the waiting view,
 * and ShowCard replaces that view with the hands and starts the first stage. From then on
 * ShowTimeProcess must be called every frame: when the timer is due, it does one step of the
 * current stage, and that step either starts the timer for the next item or moves to another
 * stage. The stages share m_index, m_timer and m_effects, so a stage must be left through GoTo or
 * GoOn, which reset the first two.
 */
#include "games/zavir13/views/showdown/ShowCardManager.h"

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "engine/tree/Layer.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/CardManager.h"
#include "games/zavir13/views/showdown/EffectManager.h"
#include "games/zavir13/views/showdown/GunManager.h"
#include "games/zavir13/views/showdown/ScoreBanners.h"
#include "games/zavir13/views/showdown/ShowCardData.h"

namespace Zavir13 {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

// NextItem uses these as the time one item stays alone on screen, and GoOn as the pause between
// two stages.
constexpr std::uint32_t kShort = 1300, kMid = 1600, kLong = 2000;  // milliseconds
constexpr int kSeatZ = 100, kShownZ = 6005;

// clang-format off
constexpr struct { Vec2 place, anchor; } kSeatPlaces[Table::kSeats] = {
    {{0.50f, 0.05f}, ui::kBottom},
    {{0.82f, 0.52f}, ui::kCentre},
    {{0.50f, 0.45f}, ui::kBottom},
    {{0.18f, 0.52f}, ui::kCentre},
};

// Indexed by ShowCardType, so the order must follow the enum. Types that share a sound repeat its
// name, to keep later entries in place.
constexpr const char* PK13_SHOW_SOUNDS[] = {
    "Play_Single.mp3",                 "Play_Pairs.mp3",                "Play_TwoPairs.mp3",             "Play_Triples.mp3",
    "Play_Straight.mp3",               "Play_Same_Flower.mp3",          "Play_Full_House.mp3",           "Play_Four_Of_a_Kind.mp3",
    "Play_Grand_Straight.mp3",         "Play_Three_Same_Flower.mp3",    "Play_Three_Straight.mp3",       "Play_Six_Pairs.mp3",
    "Play_Five_Pairs_And_Triples.mp3", "Play_Four_Triples.mp3",         "Play_Alike_Color.mp3",          "Play_All_Small.mp3",
    "Play_All_Big.mp3",                "Play_Trioartition.mp3",         "Play_Three_Grand_Straight.mp3", "Play_Twelve_King.mp3",
    "Play_Three_Grand_Straight.mp3",   "Play_Three_Grand_Straight.mp3", "Play_Three_Grand_Straight.mp3", "Play_Mid_Pile_Full_House.mp3",
    "Play_First_Pile_Triple.mp3",      "Play_Double_Monster_Boo.mp3",   "Play_Home_Run.mp3",             "Play_Play_Gun.mp3",
};
// Catches a type added before SHOW_GUN without a sound. It can't notice entries in the wrong
// order.
static_assert(std::size(PK13_SHOW_SOUNDS) == SHOW_GUN + 1);

const ui::Rows kWaitingRows{kPlayFolder, {
    {"doneLeft",      ui::Picture, "Card/handcards_done_left.png",           "",              {0.12f, 0.60f}},
    {"doneRight",     ui::Picture, "Card/handcards_done_right.png",          "",              {0.88f, 0.60f}},
    {"doneUp",        ui::Picture, "Card/handcards_done_up.png",             "",              {0.50f, 0.82f}},
    {"waitingBanner", ui::Picture, "PlayEffect/waiting_others.png",          "",              {0.50f, 0.34f}, {.scale = 1.1f, .z = 1}},
}};
const ui::Rows kOwnSpecialRows{kPlayFolder, {
    {"specialGround", ui::Picture, "SpecialCard/IMG_SPECIAL_CARD_BG.png",    "",              {0.50f, 0.12f}},
    {"specialLabel",  ui::Picture, "SpecialCard/IMG_SPECIAL_CARD_LABEL.png", "specialGround", ui::kCentre},
}};
// clang-format on

void PlayTypeSound(ShowCardType type) {
    if (type >= 0 && type < std::ssize(PK13_SHOW_SOUNDS)) PlayOwnSound(PK13_SHOW_SOUNDS[type]);
}

void Breathe(Node& banner) {
    // Lets children fade along with the banner, such as specialLabel, which lies on specialGround.
    banner.SetPassesOpacity(true);
    banner.SetOpacity(0);
    // One round takes 0.6 + 3.6 + 1 = 5.2 s, and it begins and ends invisible, so the repeat shows
    // no jump.
    banner.RunAction(Forever(Sequence({FadeIn(0.6f), Delay(3.6f), FadeOut(1)})));
}

}

ShowCardManager::ShowCardManager() = default;
ShowCardManager::~ShowCardManager() = default;

void ShowCardManager::Initialize(const Hand& ownCards, bool isOwnSpecial) {
    AddChild(ColourLayer::Create(kBlack), -1);
    AddTable(*this);
    for (int seat = 0; seat < Table::kSeats; ++seat) {
        ShowCardData* view = m_showCardData[seat] = ShowCardData::Create();
        view->SetAnchor(kSeatPlaces[seat].anchor);
        view->SetPosition(DisplayFix::Percent(kSeatPlaces[seat].place));
        AddChild(view, kSeatZ, "piles" + std::to_string(seat));
    }
    m_scores = ScoreBanners::Create();
    m_gunManager = GunManager::Create();
    AddChild(m_scores);
    AddChild(m_gunManager);
    ShowWaiting(ownCards, isOwnSpecial);
}

void ShowCardManager::ShowWaiting(const Hand& ownCards, bool isOwnSpecial) {
    constexpr float kPileX[kPiles] = {0.079f, 0.175f, 0.27f};
    m_waitingView = Node::Create();
    AddChild(m_waitingView);
    ui::View view;
    view.Build(*m_waitingView, kWaitingRows);
    Breathe(view.Node("waitingBanner"));
    for (int index = 0; index < kHandSize; ++index) {
        const Card card = ownCards[index];
        if (isOwnSpecial) Trace::WriteInfo("第 %d 張牌 花色(%d) 數字(%d)", index, card.Suit(), card.Number());
        // A special hand is one even row, with no gaps between piles. Otherwise cards are 0.054 of
        // the screen apart within a pile, and the step from the first pile to the second is 0.054
        // + 0.175 - 0.079 = 0.15.
        const float x = isOwnSpecial ? kPileX[0] + 0.0697f * index : kPileX[PileOfPlace(index)] + 0.054f * index;
        Node* sprite = CardManager::GetCardSprite(card);
        sprite->SetScale(kHandScale);
        sprite->SetAnchor(ui::kBottom);
        sprite->SetPosition(DisplayFix::Percent({x, 0.005f}));
        m_waitingView->AddChild(sprite);
    }
    if (!isOwnSpecial) return;
    view.Build(*m_waitingView, kOwnSpecialRows);
    Breathe(view.Node("specialGround"));
}

void ShowCardManager::ShowCard(Showdown showdown) {
    // Needs the view made by ShowWaiting, and gives it up. A second call would find none to
    // remove.
    std::exchange(m_waitingView, nullptr)->RemoveFromParent();
    m_showdown = std::move(showdown);
    for (int seat = 0; seat < Table::kSeats; ++seat) {
        // A seat without a hand keeps the empty piles it got when its view was created.
        if (m_showdown.hands[seat]) m_showCardData[seat]->SetData(*m_showdown.hands[seat], seat == kOwnSeat);
    }
    GoTo(ST_SHOW_BANNER);
}

// The new stage doesn't run at once. Its first step comes from ShowTimeProcess, when this delay
// has passed.
void ShowCardManager::GoTo(ShowTimeStage stage, std::uint32_t afterMilliseconds) {
    m_state = stage;
    m_index = 0;
    m_timer.Start(afterMilliseconds);
}

void ShowCardManager::GoOn() {
    // clang-format off
    static constexpr struct {
        // The pause begins when a stage calls GoOn, after the time of its last item. With three
        // entries in a pile, they appear at about 0, 1300 and 2600 ms, the score follows at 3900,
        // and the pile is cleared at 5500.
        ShowTimeStage stage, next;
        std::uint32_t pause = 0;  // milliseconds between them
    } kRows[] = {
        {ST_SHOW_BANNER,      ST_START,            kLong},
        {ST_START,            ST_PILE_ONE},
        {ST_PILE_ONE,         ST_CLEAR_PILE_ONE,   kMid},
        {ST_CLEAR_PILE_ONE,   ST_PILE_TWO},
        {ST_PILE_TWO,         ST_CLEAR_PILE_TWO,   kMid},
        {ST_CLEAR_PILE_TWO,   ST_PILE_THREE},
        {ST_PILE_THREE,       ST_CLEAR_PILE_THREE, kMid},
        {ST_CLEAR_PILE_THREE, ST_MONSTER},
        {ST_MONSTER,          ST_CLEAR_MONSTER,    kMid},
        {ST_CLEAR_MONSTER,    ST_GUN},
        {ST_GUN,              ST_CLEAR_GUN},
        {ST_CLEAR_GUN,        ST_HOME_RUN},
        {ST_HOME_RUN,         ST_CLEAR_HOME_RUN,   kLong},
        {ST_CLEAR_HOME_RUN,   ST_SPECIAL},
        {ST_SPECIAL,          ST_CLEAR_SPECIAL,    kMid},
        {ST_CLEAR_SPECIAL,    ST_TOTAL},
        {ST_TOTAL,            ST_WAIT_FINISH,      kMid},
        {ST_WAIT_FINISH,      ST_FINISH},
    };
    // clang-format on
    for (const auto& row : kRows) {
        // ST_FINISH has no row, so GoOn would leave it unchanged.
        if (row.stage == m_state.Current()) return GoTo(row.next, row.pause);
    }
}

// Hands out the indexes 0 to count - 1, one for each call, and starts the timer for each. After
// the last one it returns nothing and leaves the timer alone, so the caller can move on in the
// same frame.
std::optional<std::size_t> ShowCardManager::NextItem(std::size_t count, std::uint32_t milliseconds) {
    if (m_index >= count) return std::nullopt;
    m_timer.Start(milliseconds);
    return m_index++;
}

void ShowCardManager::ShowTimeProcess() {
    // Must come before the timer check, because the shots fall within the waiting time of a gun.
    m_gunManager->PlaySoundProcess();
    if (!m_timer.IsDue()) return;
    switch (m_state.Tick()) {
        case ST_SHOW_BANNER:
            ShowBanner();
            return GoOn();
        case ST_START:
            Trace::WriteInfo("ST_START");
            ShowSpecialCardsWaiting(true);
            // Without entries for the first pile there is nothing to compare, so the piles,
            // monsters, guns and home run are all skipped.
            return m_showdown.piles[THROW_FIRST].empty() ? GoTo(ST_SPECIAL) : GoOn();
        case ST_PILE_ONE:
            return StepPile(THROW_FIRST);
        case ST_CLEAR_PILE_ONE:
            return ClearPile(THROW_FIRST);
        case ST_PILE_TWO:
            return StepPile(THROW_SECOND);
        case ST_CLEAR_PILE_TWO:
            return ClearPile(THROW_SECOND);
        case ST_PILE_THREE:
            return StepPile(THROW_THIRD);
        case ST_CLEAR_PILE_THREE:
            return ClearPile(THROW_THIRD);
        case ST_MONSTER:
            return StepWholeHands(m_showdown.monsters, ST_GUN);
        case ST_GUN:
            return GunShow();
        case ST_HOME_RUN:
            return StepHomeRun();
        case ST_SPECIAL:
            // This case runs again for each special hand, but the waiting look has to end only
            // once, for all of them together.
            if (m_state.IsEntered()) ShowSpecialCardsWaiting(false);
            return StepWholeHands(m_showdown.specials, ST_TOTAL);
        case ST_CLEAR_MONSTER:
        case ST_CLEAR_GUN:
        case ST_CLEAR_HOME_RUN:
        case ST_CLEAR_SPECIAL:
            ClearEffects();
            return GoOn();
        case ST_TOTAL:
            m_scores->ShowTotalPile(m_showdown);
            return GoOn();
        case ST_WAIT_FINISH:
            return GoOn();
        case ST_FINISH:
            return;
    }
}

void ShowCardManager::ShowBanner() {
    ui::View view;
    view.Build(*this, {kEffectFolder, {{"showBanner", ui::Picture, "showcard_banner.png", "", {0.5f, 0.48f}, {.z = kSeatZ}}}});
    // The fade lasts as long as the pause after ST_SHOW_BANNER, 2 s. The banner then removes
    // itself, so it needs no stage to clear it.
    view.Node("showBanner").RunAction(Sequence({FadeOut(kLong / 1000.0f), RemoveSelf()}));
    PlayOwnSound("ShowCard.mp3");
}

void ShowCardManager::ShowSpecialCardsWaiting(bool show) {
    for (const ShowEntry& line : m_showdown.specials) m_showCardData[line.seat]->ShowSpecialCardsWaiting(show);
}

// Shows one entry for each due step. The step after the last entry shows the score of the pile
// instead and ends the stage, so an empty list goes straight to the score.
void ShowCardManager::StepPile(int pile) {
    const Showdown::Lines& lines = m_showdown.piles[pile];
    const auto item = NextItem(lines.size(), kShort);
    if (!item) {
        m_scores->ShowPile(pile, m_showdown);
        return GoOn();
    }
    const ShowEntry& line = lines[*item];
    ShowCardData& view = *m_showCardData[line.seat];
    view.ShowPile(pile, line.type);
    // Only the last entry gets the crown, so the order of the lines decides who wears it.
    view.ShowLittleCrown(pile, *item + 1 == lines.size());
    PlayTypeSound(line.type);
    // Seats start at kSeatZ. The raise keeps this player's enlarged pile in front of seats that
    // haven't been shown yet.
    ReorderToShow(view);
}

void ShowCardManager::ClearPile(int pile) {
    // Goes through the same entries as StepPile, so only piles that were shown are dimmed and lose
    // their effect.
    for (const ShowEntry& line : m_showdown.piles[pile]) m_showCardData[line.seat]->ClearPile(pile);
    GoOn();
}

void ShowCardManager::StepWholeHands(const Showdown::Lines& lines, ShowTimeStage nextIfEmpty) {
    // Jumps over the clearing stage, as there are no effects to remove. Only the way to the total
    // gets a pause here, since monsters without entries should cause no gap before the guns.
    if (lines.empty()) return GoTo(nextIfEmpty, nextIfEmpty == ST_TOTAL ? kMid : 0);
    const auto item = NextItem(lines.size(), kLong);
    // Earlier effects stay while later ones are added. With two hands they appear at about 0 and
    // 2000 ms, and the stage ends at 4000, with the clearing 1600 ms later.
    item ? Celebrate(lines[*item]) : GoOn();
}

void ShowCardManager::GunShow() {
    // The 2000 ms for each gun leave time for both of its shots, the second of which comes after
    // 850 ms. With no guns the stage ends at once.
    const auto item = NextItem(m_showdown.guns.size(), kLong);
    if (!item) return GoOn();
    AddEffect(*m_gunManager->PlayGun(m_showdown.guns[*item].shooter, m_showdown.guns[*item].target));
}

void ShowCardManager::StepHomeRun() {
    // This check must stay first, because front needs an entry.
    if (m_showdown.homeRuns.empty()) return GoTo(ST_SPECIAL);
    // The first step only starts a wait of 2 s. The celebration follows on the next due step, and
    // GoOn then adds another 2 s before it is cleared.
    if (m_state.IsEntered()) return m_timer.Start(kLong);
    Celebrate(m_showdown.homeRuns.front());
    GoOn();
}

void ShowCardManager::Celebrate(const ShowEntry& line) {
    const std::optional<DEALLPUTCARD>& cards = m_showdown.hands[line.seat];
    // Only the effect and sound are left out for a missing hand. The callers set the timer or
    // stage themselves, so the showdown goes on.
    if (!cards) return Trace::WriteWarning("WARNING: %s - %s", "GetSpecialCardsByLocation", "Count not found user");
    Node* effect = EffectManager::GetSpecialEffect(line.type, *cards);
    effect->SetPosition(DisplayFix::Center());
    AddEffect(*effect);
    PlayTypeSound(line.type);
    m_showCardData[line.seat]->ShowAllCardsBack(false);
    // ClearPile has dimmed the piles of a hand that took part in the comparison. The whole hand is
    // being celebrated, so all of it becomes bright again.
    m_showCardData[line.seat]->ShowAllMask(false);
}

// The effect goes both into the tree and into m_effects, which is how ClearEffects finds it later.
void ShowCardManager::AddEffect(Node& effect) { AddChild(m_effects.emplace_back(&effect), kShownZ, "effect"); }

void ShowCardManager::ClearEffects() {
    // The list is emptied as it is taken, so calling this with no effects, or twice, does nothing
    // more.
    for (const auto& effect : std::exchange(m_effects, {})) effect->RemoveFromParent();
}

void ShowCardManager::ReorderToShow(Node& node) { node.SetLocalZ(kShownZ); }

}
