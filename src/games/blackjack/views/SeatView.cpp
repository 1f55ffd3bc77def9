/*
 * Draws one seat: the panel with name, avatar and money, and the bet and total labels of each
 * hand. Most nodes are looked up by name in the table's scene, and `Attach` must do this before
 * anything else is called. The class stores no amounts; it only writes what it is given. A split
 * moves and shrinks the first hand's labels, and `Reset` undoes exactly that for the next round.
 */
#include "games/blackjack/views/SeatView.h"

#include "app/web/WebSprite.h"
#include "engine/motion/Action.h"
#include "games/blackjack/rules/BlackJackFunc.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Scenes.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;
using Velkor::Sprintf;

namespace {

// Places of the first hand's labels, measured from the seat's anchor
constexpr Vec2 kBetPlace{0, 0.3f}, kTotalPlace{0.065f, 0.14f}, kSplitBetPlace{0, 0.24f}, kSplitTotalPlace{0.065f, 0.17f};
constexpr float kSplitScale = 0.85f;
constexpr int kBetZ = -3;
constexpr std::size_t kNameCharacters = 11;

// clang-format off
const ui::Rows kPanel{GameFile("UserInfo/"), {
    {"NickName", ui::Text,       "",                                                         "Background", {0.5f, 0.032f}, {.anchor = {0.5f, 0.35f}, .outline = ui::kBlack, .z = 1}},
    {"MoneyBg",  ui::Picture,    "MoneyBg.png",                                              "Background", ui::kBottom,    {.offset = {0, -18}}},
    {"Coin",     ui::Picture,    "/CommonResource/CommonUI/UserInfo/CommonUI_User_Coin.png", "Background", ui::kBottom,    {.offset = {0, -18}, .scale = 0.6f}},
    {"Money",    ui::Text,       "",                                                         "Background", ui::kBottom,    {.offset = {10, -18}, .size = 22, .outline = ui::kBlack}},
    {"Amount",   ui::BitmapText, "",                                                         "",           {},             {.font = Table::kBlueFont, .scale = 0.7f, .z = 2, .hidden = true}},
}};
// clang-format on

}

void TotalView::Attach(engine::Node& table, const std::string& name) {
    m_node = Table::NodeIn(table, name);
    // No rows are added here, so the parts that `Show` and `Reset` name must already exist under
    // the scene's node.
    m_parts.Build(*m_node, {});
    Reset();
}

void TotalView::Show(const CardNum& num) {
    const int high = num.minValue + 10;
    // `minValue` counts each ace as 1, and `high` counts one of them as 11. An ace and a 6 give 7
    // and 17, and both are shown while the hand is open; once it is over, only 17. An ace and a
    // king give 11 and 21, and only 21 is shown.
    const bool showsBoth = num.isSoft && !num.isOver && high != kTwentyOne;
    m_node->SetVisible(true);
    // Nothing here brings the normal background back; that happens in `Reset`, which must run
    // before the label is used for a new hand.
    if (num.minValue > kTwentyOne) m_parts.Picture("Background").SetPicture(GameFile("UserInfo/Total_Over.png"));
    m_parts.Write("Text", showsBoth ? "" : std::to_string(num.isSoft ? high : num.minValue));
    m_parts.Write("TextTop", showsBoth ? std::to_string(num.minValue) : "");
    m_parts.Write("TextDown", showsBoth ? std::to_string(high) : "");
    m_parts.Show("Split", showsBoth);
}

void TotalView::Reset() {
    m_node->SetVisible(false);
    m_parts.Picture("Background").SetPicture(GameFile("UserInfo/Total_Normal.png"));
}

void SeatView::Attach(Node& table, int seat) {
    m_seat = seat;
    m_table = &table;
    m_panel = Table::NodeIn(table, Sprintf("PlayerInfo_%d", seat));
    m_parts.Build(*m_panel, kPanel);
    m_parts.Hide("Wait");
    Node& background = m_parts.Node("Background");
    m_avatar = FramedAvatar::Create();
    m_avatar->SetScale(0.6f);
    m_avatar->SetPosition(DisplayFix::Center(&background));
    background.AddChild(m_avatar);
    for (int hand = 0; hand < kHands; ++hand) {
        m_totals[hand].Attach(table, Sprintf("CardNum_%d_%d", seat, hand));
        m_bets[hand] = Table::NodeIn(table, Sprintf("BetNum_%d_%d", seat, hand));
        m_bets[hand]->SetLocalZ(kBetZ);
    }
    // Both calls need the labels and the avatar from above, and `Reset` also needs `m_seat` and
    // `m_table` for the places, so they come last.
    Reset();
    RemovePlayer();
}

// Anchors and offsets are fractions of the table's size, so the labels keep their places relative
// to the seat on any screen.
Vec2 SeatView::At(Vec2 fromAnchor) const { return DisplayFix::Percent(m_table, kAnchors[m_seat] + fromAnchor); }

// --- The player

void SeatView::ShowPlayer(const GamePlayerInfo& player) {
    Table::WriteNickname(m_parts.Text("NickName"), player.nickname, kNameCharacters);
    // Hides an amount that may still be floating for the seat's previous player.
    m_parts.Hide("Amount");
    m_avatar->SetPlayer(player.accountId, player.pictureLink);
    ShowPanel(true);
    HideBets();
}

void SeatView::RemovePlayer() {
    HideTotals();
    HideBets();
    m_avatar->ClearPlayer();
    ShowPanel(false);
}

void SeatView::SetWaiting(bool waiting) { m_avatar->Picture().SetColour(waiting ? Rgb{100, 100, 100} : kWhite); }

// --- Amounts

void SeatView::SetMoney(Money money) {
    // The text comes first, because the coin is placed at the left edge of the new number, which
    // moves with the number of digits.
    m_parts.Write("Money", std::to_string(money));
    Node& coin = m_parts.Node("Coin");
    const float toMiddle = std::max(Screen::Points(10), coin.BoundingBox().size.width / 2);  // so that the coin doesn't cover a digit
    coin.SetX(m_parts.Node("Money").BoundingBox().MinX() - toMiddle);
}

void SeatView::SetBet(int hand, Money amount) {
    m_bets[hand]->SetVisible(amount != 0);
    WriteText(*m_bets[hand], "BetText", std::to_string(amount));
}

void SeatView::HideBets() {
    for (const auto& bet : m_bets) bet->SetVisible(false);
}

void SeatView::HideTotals() {
    for (TotalView& total : m_totals) total.Reset();
}

// Only the first hand's labels move; the second hand's stay where the scene has them. Earlier
// actions are stopped so that two movements don't pull at the same label.
void SeatView::ShowSplit(bool animate) {
    const auto move = [animate](Node& label, Vec2 to) {
        constexpr float kSeconds = 0.3f;
        label.StopAllActions();
        if (!animate) {
            label.SetPosition(to);
            return label.SetScale(kSplitScale);
        }
        label.RunAction(ExponentialOut(Together({MoveTo(kSeconds, to), ScaleTo(kSeconds, kSplitScale)})));
    };
    move(*m_bets[0], At(kSplitBetPlace));
    move(m_totals[0].Node(), At(kSplitTotalPlace));
}

void SeatView::Reset() {
    const auto putBack = [](Node& label, Vec2 place) {
        // A split animation that is still running would otherwise carry the label away again after
        // it was put back.
        label.StopAllActions();
        label.SetPosition(place);
        label.SetScale(1);
    };
    HideTotals();
    HideBets();
    putBack(*m_bets[0], At(kBetPlace));
    putBack(m_totals[0].Node(), At(kTotalPlace));
}

/// The amount moves up for a win, and down for a loss.
void SeatView::FloatAmount(Money amount, bool isWon) {
    constexpr float kMove = 0.3f, kHold = 3.5f;
    // The label travels from `middle - way` through `middle` to `middle + way`. For a win, it
    // starts 40 points below the middle, rises, rests for 3.5 seconds and leaves 40 points above;
    // for a loss, the signs are reversed.
    const Vec2 middle = DisplayFix::Points(Vec2{27, -20}), way = DisplayFix::Points(Vec2{0, isWon ? 40.0f : -40.0f});
    BitmapText& label = m_parts.BitmapText("Amount");
    label.SetFontFile(isWon ? Table::kGoldFont : Table::kBlueFont);
    // The format supplies the sign, so the amount is made positive first; a loss passed as -50 or
    // as 50 reads "-50".
    label.SetText(Sprintf(isWon ? "+%d" : "-%d", std::abs(amount)));
    // Without this, the `HideNode` of an earlier amount could hide the new one too soon.
    label.StopAllActions();
    label.SetPosition(middle - way);
    label.SetOpacity(0);
    label.SetVisible(true);
    label.RunAction(Sequence({Together({FadeIn(kMove), MoveTo(kMove, middle)}), Delay(kHold),
                              Together({FadeOut(kMove), MoveTo(kMove, middle + way)}), HideNode()}));
}

}
