/*
 * Builds the play tab, with the conditions in the left half and the award, standing and start
 * controls in the right, and sends the player off to a room. The game family decides which
 * controls exist, so the update functions look for a control before they write to it. The theme
 * name and the conditions give the list of stakes, in which m_index marks the chosen one. The
 * start button turns that choice into m_themeData and then announces it with an event.
 */
#include "lobby/contests/ContestPlayPanel.h"

#include "app/names/LobbyEvents.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "engine/Loop.h"
#include "lobby/contests/ContestRows.h"
#include "lobby/contests/ContestRules.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"

namespace PvMobile {
namespace {

constexpr char kFolder[] = "CommonResource/ContestDetailPanel/Play/";
constexpr ui::Look kCaption{.size = 30, .outline = ui::kBlack};
constexpr ui::Look kValue{.anchor = ui::kLeft, .size = 30, .colour = ui::kYellow, .outline = ui::kBlack, .outlineWidth = 1};
constexpr ui::Look kLarge{.size = 40, .colour = ui::kYellow, .outline = ui::kBlack, .outlineWidth = 1};
constexpr ui::Look kSum{.font = "CommonResource/BMFont/PvMobileBigNumber.fnt"};
constexpr float kHeadlineHeight = 0.3197f;

// clang-format off
const ui::Rows kPage{kFolder, {
    {"",             ui::Picture,  "/CommonResource/CommonUI/LobbyGame/CommonUI_LobbyGame_Simple_Line.png", "", ui::kCentre, {.box = {540, 0}, .rotation = 90}},
    {"bonus",        ui::Picture,  "IMG_CONTEST_NEW_BONUS_BG.png",              "", {0.75f, 0.8f}},
}};
const ui::Rows kControls{kFolder, {
    {"contestStart", ui::MenuItem, "IMG_CONTEST_NEW_BTN_{NORMAL,SELECTED}.png", "", {0.75f, 0.45f}},
    {"caption",      ui::Picture,  "IMG_CONTEST_NEW_QUICKLY_START.png",         "contestStart", ui::kCentre},
    {"",             ui::Text,     "目前排名:",                                 "", {0.65f, 0.2f},   kCaption},
    {"",             ui::Text,     "目前積分:",                                 "", {0.65f, 0.125f}, kCaption},
    {"myRank",       ui::Text,     "--",                                        "", {0.73f, 0.2f},   kValue},
    {"myScore",      ui::Text,     "--",                                        "", {0.73f, 0.125f}, kValue},
}};
// Needs kControls in the view, because two rows hang on contestStart. Both arrows start at the
// button's own place, and CreatePokerUI moves them apart.
const ui::Rows kStake{kFolder, {
    {"stakeUp",      ui::MenuItem, "ContestPlay_Arrow_{Normal,Selected}.png",   "", {0.75f, 0.45f}, {.rotation = -90}},
    {"stakeDown",    ui::MenuItem, "ContestPlay_Arrow_{Normal,Selected}.png",   "", {0.75f, 0.45f}, {.rotation = 90}},
    {"",             ui::Picture,  "IMG_CONTEST_NEW_ZHANG_VALUE.png",           "contestStart", {0.325f, 0.3f}},
    {"stake",        ui::Text,     "",                                          "contestStart", {0.675f, 0.3f}, kLarge},
}};
// clang-format on

}

bool ContestPlayPanel::Init(bool joinClicked, const Pv2::ConditionDescriptionGroup& conditions, const Pv2::AwardDescription& headline,
                            float tabBarHeight) {
    m_joinClicked = joinClicked;
    const engine::Size visible = engine::Screen::VisibleSize();
    SetContentSize({visible.width, visible.height - tabBarHeight});
    // Comes after SetContentSize, which the layout depends on, and before
    // CreateNewChangeThreePanel, which puts the headline award on the bonus picture.
    m_view.Build(*this, kPage);
    CreateConditionPanel(conditions);
    CreateNewChangeThreePanel(headline);
    return true;
}

void ContestPlayPanel::CreateConditionPanel(const Pv2::ConditionDescriptionGroup& conditions) {
    auto* table = BaseTableView::Create({ContentSize().width / 2, ContentSize().height}, engine::ScrollDirection::Down);
    table->SetTablePosition(DisplayFix::Percent(this, {0.25f, 0}));
    ContestConditionCell::FillTable(*table, conditions, true);
    AddChild(table);
}

void ContestPlayPanel::CreateNewChangeThreePanel(const Pv2::AwardDescription& headline) {
    // A game of another family gets no controls at all, just the conditions and the award.
    const auto kind = ThemeInfoManager::Instance()->GetGameType();
    if (kind == Pv2::GameFamily::Casino) CreateCasinoUI();
    if (kind == Pv2::GameFamily::Cards || kind == Pv2::GameFamily::Mahjong) CreatePokerUI();

    const bool isSum = Contest::IsSum(headline);
    Node* text = ui::Make({"", isSum ? ui::BitmapText : ui::Text, Contest::AwardText(headline), "", {}, isSum ? kSum : kLarge});
    Contest::ShowHeadline(m_view.Node("bonus"), headline, text, kHeadlineHeight);
}

void ContestPlayPanel::CreateCasinoUI() {
    m_view.Build(*this, kControls);
    m_view.OnClick("contestStart", {this, &ContestPlayPanel::OnBtnStartClick});
}

void ContestPlayPanel::CreatePokerUI() {
    CreateCasinoUI();
    m_view.Build(*this, kStake);
    Node& start = m_view.Node("contestStart");
    // Measured from the button's centre: for a button 300 wide this is 180, which puts each
    // arrow's centre 30 beyond the button's edge.
    const float beside = start.ContentSize().width * 0.6f;
    m_view.Node("stakeUp").SetX(start.Position().x + beside);
    m_view.Node("stakeDown").SetX(start.Position().x - beside);
    // Moves the caption up from the centre to make room for the stake in the lower part of the
    // button.
    m_view.Node("caption").SetPosition(DisplayFix::Percent(&start, {0.5f, 0.65f}));
    m_view.OnClick("stakeUp", {this, &ContestPlayPanel::OnBtnAddScoreClick});
    m_view.OnClick("stakeDown", {this, &ContestPlayPanel::OnBtnSubScoreClick});
}

void ContestPlayPanel::UpdatePreRankingInfo(const std::vector<Pv2::ConditionData>& conditions) {
    // Uses m_themeName, so UpdateThemeInfo has to come first. A new list starts again at its first
    // stake.
    m_scores = Contest::Stakes(m_themeName, conditions);
    SetContestScore(0);
}

void ContestPlayPanel::UpdatePlayerRankInfo(const Pv2::PlayerRankInfo& standing) {
    // The rank and score texts exist just when kControls was built.
    if (!m_view.Find("myRank")) return;
    m_view.Write("myRank", std::to_string(standing.myRank));
    m_view.Write("myScore", std::to_string(standing.myScore));
}

void ContestPlayPanel::SetContestScore(std::size_t index) {
    // Guards the modulo below against a division by zero. With four stakes, going down from index
    // 0 asks for 0 + 4 - 1 = 3, the last one, and going up from 3 asks for 4, which wraps to 0.
    if (m_scores.empty()) return;
    m_index = index % m_scores.size();
    if (m_view.Find("stake")) m_view.Write("stake", std::to_string(m_scores[m_index]));
}

void ContestPlayPanel::OnBtnStartClick() {
    int stake = 0;
    // Card games pass the chosen stake and do nothing without one; other families pass 0.
    if (ThemeInfoManager::Instance()->GetGameType() == Pv2::GameFamily::Cards) {
        if (m_scores.empty()) return;
        if (m_joinClicked) m_index = m_scores.size() - 1;
        stake = m_scores[m_index];
    }
    // Has to precede the event, whose listeners get this panel as the sender and can read the
    // chosen room with getThemeData.
    Contest::ChooseRoom(m_themeName, stake, m_themeData);
    GoogleAnalyticsCross::Instance()->SendEvent("Lobby", "Click", "ContestThemePlayStart", 0);
    PlayButtonSound();
    engine::Events::Send(LobbyEvent::kContestPlay, this);
}

}
