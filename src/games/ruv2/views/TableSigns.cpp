/*
 * Draws the signs that tell the player how the game stands, from the felt with its round or rank
 * to the cards still unplayed. Each view prepares its nodes in `Init`, and the later calls only
 * move, rewrite, show or hide them. For the round sign, `UpdateRoundInfo` must supply the total
 * before `UpdateRound` writes it, and `UpdateRound` must set the contest type before
 * `UpdateRoundRank` has an effect. The arrow and the hint stop their running actions before they
 * start new ones, so that two never compete for the same node.
 */
#include "games/ruv2/views/TableSigns.h"

#include <algorithm>

#include "app/text/MultiLanguage.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "games/ruv2/wire/Codes.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Ranks.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/texts/TextFit.h"

namespace Ruv2 {

using namespace engine;
using PvMobile::DisplayFix;
using Velkor::Sprintf;

// --- RoundInfo

bool RoundInfo::Init() {
    const ui::Look label{.size = 50, .font = FONT_BOLD, .opacity = 128, .z = 2};
    // clang-format off
    m_view.Build(*this, {GameFile("Table/"), {
        {"table",    ui::Node,    "",                     "",      ui::kTop, {.anchor = ui::kTop, .box = {1136, 720}}},
        {"felt",     ui::Picture, "table.png",            "table", ui::kCentre},
        {"roomName", ui::Text,    "",                     "table", {0.5f, 0.63f},  label},
        {"round",    ui::Text,    "",                     "table", {0.5f, 0.562f}, label},
        {"rankUp",   ui::Picture, "ContestPlay_Up.png",   "table", {}, {.z = 2, .hidden = true}},
        {"rankDown", ui::Picture, "ContestPlay_Down.png", "table", {}, {.z = 2, .hidden = true}},
    }});
    // clang-format on
    for (const char* name : {"roomName", "round"}) m_view.Text(name).SetShadow({100, 100, 100, 100}, {0, -3}, 10);
    return true;
}

void RoundInfo::UpdateRoundInfo(const std::string& title, int rounds) {
    constexpr int kMostRounds = 1000;
    // A total of 1000 is kept, but 1001 becomes 0. The new total appears only when the round or
    // the rank is next written.
    m_roundTotal = rounds > kMostRounds ? 0 : rounds;
    m_view.Write("roomName", title);
}

void RoundInfo::UpdateRound(unsigned round, RoundType type) {
    // The text is stored in a contest too, where the label shows the rank instead, because
    // `GetRoundText` must work for both types.
    m_roundText = Sprintf("%d / %d", round, m_roundTotal);
    // In a contest, the label is cleared only on the change from a normal round. From one contest
    // round to the next, the last rank stays until a new one comes.
    if (type == ROUND_NORMAL)
        m_view.Write("round", m_roundText);
    else if (m_roundType == ROUND_NORMAL)
        m_view.Write("round", "");  // empty until the rank is known
    // The new type is stored before the call, since `UpdateRoundDisplay` reads it from the member.
    // A first normal round changes nothing, because `Init` has already built that look.
    if (std::exchange(m_roundType, type) != type) UpdateRoundDisplay();
}

// Applies the felt and the label's place and size for the current type. Both arrows go away, as a
// change of type makes the last movement meaningless.
void RoundInfo::UpdateRoundDisplay() {
    const bool isContest = m_roundType == ROUND_CONTEST;
    m_view.Picture("felt").SetPicture(GameFile(isContest ? "Table/table_contest.png" : "Table/table.png"));
    Label& label = m_view.Text("round");
    label.SetPosition(DisplayFix::Percent(label.Parent(), {0.5f, isContest ? 0.545f : 0.562f}));
    label.SetFontSize(Screen::Points(isContest ? 35 : 50));
    ShowArrow("rankUp", false, 0);
    ShowArrow("rankDown", false, 0);
}

void RoundInfo::UpdateRoundRank(unsigned round, int rank, const std::string& title) {
    if (m_roundType != ROUND_CONTEST) return;
    m_view.Write("roomName", Sprintf("%s %d / %d", title, round, m_roundTotal));
    m_view.Write("round", Table::RankText(rank));
    // A smaller rank is better. If the last rank was 5 and round 2 brings 3, the up arrow shows;
    // if it brings 7, the down arrow. With no earlier rank, the first one after round 1 counts as
    // a rise. Rank 0 shows no arrow and leaves the last rank as it was.
    const bool hasMoved = round > 1 && rank != 0 && rank != m_lastRank, isBetter = m_lastRank == 0 || rank < m_lastRank;
    ShowArrow("rankUp", hasMoved && isBetter, 0.01f);
    ShowArrow("rankDown", hasMoved && !isBetter, -0.01f);
    if (rank != 0) m_lastRank = rank;
}

// The sign of `dy` also picks the sideways drift: with 0.01 the arrow goes from (0.6, 0.54) to
// (0.598, 0.55), with -0.01 to (0.602, 0.53). Each cycle begins by placing it at the start again,
// because the move leaves it at the end.
void RoundInfo::ShowArrow(const char* name, bool show, float dy) {
    Node& arrow = m_view.Node(name);
    const Vec2 start = DisplayFix::Percent(arrow.Parent(), {0.6f, 0.54f});
    const Vec2 end = DisplayFix::Percent(arrow.Parent(), {dy > 0 ? 0.598f : 0.602f, 0.54f + dy});
    arrow.SetVisible(show);
    arrow.SetPosition(start);
    arrow.StopAllActions();
    if (show) arrow.RunAction(Forever(Sequence({Place(start), FadeIn(0.5f), Together({FadeOut(1), MoveTo(1, end)}), Delay(1)})));
}

// --- TurnArrow

bool TurnArrow::Init() {
    m_arrow = AddPicture(*this, GameFile("Common/TurnArrow.png"), OnScreen(ui::kCentre));
    m_arrow->SetRotation(270);
    HideArrow();
    return true;
}

void TurnArrow::ShowArrowBy(int seat) {
    constexpr std::pair<Vec2, float> kPointings[kSeats] = {
        {{0.26f, 0.375f}, 270}, {{0.725f, 0.64f}, 180}, {{0.604f, 0.75f}, 90}, {{0.24f, 0.64f}, 0}};
    // This check comes before the first-arrow flag is read, so a seat that doesn't exist doesn't
    // use the flag up.
    if (!IsSeat(seat)) return;
    // Odd seats are at the sides, so the arrow swings across for them, and up and down for the
    // even ones.
    const Vec2 target = OnScreen(kPointings[seat].first), bob = seat % 2 ? Vec2{15, 0} : Vec2{0, 15};
    const float seconds = std::exchange(m_isFirstArrow, false) ? 0 : 0.3f;
    m_arrow->StopAllActions();
    // A later move starts from the last target, not from where the arrow is now, which may be the
    // middle of a swing.
    m_arrow->SetPosition(seconds == 0 ? target : m_position);
    m_arrow->SetVisible(true);
    m_arrow->RunAction(Sequence(
        {Together({RotateTo(seconds, kPointings[seat].second), MoveTo(seconds, target)}), Repeat(Table::ToAndFro(0.5f, bob), 100)}));
    m_position = target;
}

void TurnArrow::HideArrow() {
    m_arrow->StopAllActions();
    m_arrow->SetVisible(false);
}

// --- PlayHint

namespace {

struct Hint {
    PLAY_RUV2_HINT number;
    const char* key;
    bool isEmphasised = false;  // shown lower on the screen, and without a background
};

// Makes the enum's name serve as the text's key as well. Renaming a hint therefore also changes
// which text is looked up.
#define KEY(hint) hint, #hint
constexpr Hint kHints[] = {
    {KEY(TOUCH_AVATAR_FOR_MORE_HINT)},
    {KEY(WRONG_DISCARD_PLAYER)},
    {KEY(WRONG_HAND_TYPE)},
    {KEY(WRONG_DISCARD)},
    {KEY(DONT_PASS_FOR_LAST_CARD)},
    {KEY(DISCARD_THE_BIGGEST)},
    {KEY(NO_THREE_OF_A_KIND)},
    {KEY(NO_FLUSH)},
    {KEY(NO_DRAGON)},
    {KEY(NO_BIGGER_CARD), true},
    {KEY(MUST_DISCARD_CLUB_THREE)},
    {KEY(NO_FIVE_CARD_TYPE)},
    {KEY(MUST_DISCARD_DIAMOND_THREE)},
    {KEY(AUTOPLAY_FOR_TWICE_TIMEUP)},
    {KEY(AUTOPLAY_FOR_LAST), true},
    {KEY(AUTOPLAY_FOR_FIRST_TIMEUP)},
    {KEY(DONT_HAVE_DISCARD_CLUB_THREE)},
    {KEY(DONT_HAVE_DISCARD_DIAMOND_THREE)},
    {KEY(DISCARD_FROM_LAST_WINNER)},
    {KEY(DOUBLE_FOR_DIAMOND_THREE)},
    {KEY(DOUBLE_FOR_CLUB_THREE)},
    {KEY(CHANGE_CLUB_THREE), true},
};
#undef KEY

}

bool PlayHint::Init() {
    m_view.Build(*this, {GameFile("Common/"),
                         {
                             {"hintGround", ui::Picture, "HintBg.png", "", ui::kCentre},
                             {"hint", ui::Text, "", "", ui::kCentre, {.size = 36, .font = FONT_BOLD, .outline = ui::kBlack, .z = 1}},
                         }});
    // `Show` fades this node as a whole, and the label and its background must follow.
    SetPassesOpacity(true);
    Hide();
    return true;
}

void PlayHint::Show(int number) {
    const auto hint = std::ranges::find(kHints, number, &Hint::number);
    // An unknown number returns before anything is touched, so a hint already on the screen runs
    // on.
    if (hint == std::end(kHints)) return;
    Label& label = m_view.Text("hint");
    label.SetText(PvMobile::MultiLanguage::LocalizedString(hint->key));
    label.SetTextColour(hint->isEmphasised ? kWhite : Rgb{255, 246, 128});
    label.SetPosition(OnScreen({0.5f, hint->isEmphasised ? 0.296f : 0.5f}));
    // The background's width limits an emphasised hint too, although its background is hidden.
    PvMobile::ShrinkToWidth(label, m_view.Node("hintGround").ContentSize().width, hint->isEmphasised ? 0.8f : 1);
    m_view.Show("hintGround", !hint->isEmphasised);
    // Without this, the end of an earlier hint's sequence would hide the new one too soon. A hint
    // lasts 2.6 seconds in all.
    StopAllActions();
    SetVisible(true);
    SetOpacity(0);
    RunAction(Sequence({FadeIn(0.3f), Delay(2), FadeOut(0.3f), HideNode()}));
}

void PlayHint::Hide() {
    StopAllActions();
    SetVisible(false);
}

// --- MagnificationHint

bool MagnificationHint::Init() {
    m_view.Build(*this,
                 {GameFile("Common/"),
                  {
                      {"magnification", ui::Picture, "Magnification_Bg.png", "", ui::kCentre},
                      {"times", ui::Text, "", "magnification", {0.7f, 0.53f}, {.size = 45, .colour = {255, 136, 56}, .shadow = ui::kBlack}},
                  }});
    Hide();
    return true;
}

void MagnificationHint::Show(bool show, int value) {
    if (!show) return;
    m_view.Write("times", std::to_string(value));
    SetVisible(true);
}

// --- PokerCounter

bool PokerCounter::Init() {
    Node* panel = PvMobile::MossCreater::GetMossView(GameFile("Counter/CounterPanel.csb"));
    // A missing panel doesn't make `Init` fail. The map stays empty, and `Reset` and `SetDiscard`
    // then do nothing.
    if (!panel) return true;
    panel->SetAnchor(ui::kCentre);
    AddChild(panel);
    for (const auto& child : panel->Children()) {
        if (child->Name().find("Card") != std::string::npos) m_cards.emplace(child->Name(), child);
    }
    return true;
}

void PokerCounter::Reset() {
    for (const auto& [name, card] : m_cards) card->SetVisible(true);
}

void PokerCounter::SetDiscard(const Cards& cards) {
    for (const Ruv2Card card : cards) {
        // Suit 2 and number 7 give "Card_2_07", which must match the node's name in the panel. A
        // card without such a node is skipped. Hidden cards stay hidden until `Reset`, so each
        // call adds to the earlier ones.
        const auto shown = m_cards.find(Sprintf("Card_%d_%02d", FaceOf(card).suit, FaceOf(card).number));
        if (shown != m_cards.end()) shown->second->SetVisible(false);
    }
}

}
