/*
 * Builds a contest's card from tables of interface rows and turns taps and the running clock into
 * callbacks and one lobby event. Init settles from the data whether the contest is running, and
 * this decides if the card gets a join button and a countdown or a lock. The info and join buttons
 * fire their callbacks at once, while a tap on the light just sets a flag that OnCellTouched uses
 * up later. When the countdown ends, OnFrame marks the contest as no longer running and sends the
 * event.
 */
#include "lobby/contests/ContestPanel.h"

#include <algorithm>

#include "app/Deployment.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "lobby/contests/ContestRules.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"
#include "net/records/PrizeCode.h"
#include "ui/WebPicture.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/CountDownLabel.h"
#include "ui/texts/TextFit.h"

using namespace PvMobile;
namespace PokerCommon = Pv2::Poker::PokerCommon;

namespace {

constexpr ui::WebPictures kContestPictures{"ContestIcon", SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/Contest/%s.jpg", "Contest"};
constexpr ui::Look kAwardText{.size = 30, .outline = ui::kBlack, .outlineWidth = 1};
// kExtraIconSize is the length of an extra award's icon along its longer side. kTextShare is the
// fraction of the card's or plate's width that a text may fill: on a plate 400 wide, the stakes
// get at most 360.
constexpr float kExtraIconSize = 100, kTextShare = 0.9f, kLightTurnSeconds = 6;
constexpr char kFolder[] = "CommonResource/ContestPanel/";

// clang-format off
const ui::Rows kCard{kFolder, {
    {"card",        ui::Mirrored,   "IMG_CONTEST_NEW_PANEL_BG.png",    "",      ui::kCentre},
    {"frame",       ui::Mirrored,   "IMG_CONTEST_NEW_BG.png",          "card",  {0.24f, 0.45f}},
    {"award",       ui::Mirrored,   "IMG_CONTEST_NEW_TEXT_BG.png",     "card",  {0.71f, 0.58f}},
    {"plate",       ui::Mirrored,   "IMG_CONTEST_NEW_TEXT_BG.png",     "card",  {0.71f, 0.32f}},
    {"",            ui::Picture,    "IMG_CONTEST_NEW_LEFT_MONEY.png",  "plate", {0.165f, 0.215f}},
    {"",            ui::Picture,    "IMG_CONTEST_NEW_RIGHT_MONEY.png", "plate", {0.855f, 0.18f}},
    {"stakes",      ui::Text,       "張值",                            "plate", {0.5f, 0.65f},  {.size = 30}},
    {"title",       ui::Text,       "",                                "card",  {0.5f, 0.92f},  {.size = 36, .font = FONT_BOLD, .outline = ui::kBlack, .outlineWidth = 1}},
    {"picture",     ui::WebPicture, "IMG_CONTEST_NEW_NEWS_ICON.png",   "frame", ui::kCentre,    {.box = {230, 230}, .scale = 0.9f}},
    {"contestNews", ui::MenuItem,   "IMG_CONTEST_NEW_LIGHT.png",       "frame", {0.11f, 0.24f}, {.scale = 0.8f}},
    {"contestInfo", ui::MenuItem,   "IMG_CONTEST_NEW_YOLLOW_BTN_{NORMAL,SELECTED}.png", "card", {0.3f, 0.11f}},
    {"",            ui::Text,       "競賽資訊",                        "contestInfo", {0.5f, 0.55f}, {.size = 30, .colour = ui::kBlack}},
}};
// Added to kCard for a running contest. The rows hang on card and plate by name, so kCard has to
// be built first in the same view.
const ui::Rows kRunning{kFolder, {
    {"contestJoin", ui::MenuItem,   "IMG_CONTEST_NEW_RED_BTN_{NORMAL,SELECTED}.png", "card", {0.7f, 0.11f}},
    {"",            ui::Text,       "馬上比賽", "contestJoin", {0.5f, 0.55f}, {.size = 30}},
    {"poor",        ui::Text,       "金額不足", "plate",       {0.5f, 0.4f},  {.size = 30}},
}};
const ui::Rows kNotRunning{kFolder, {
    {"lock",        ui::Picture,    "IMG_CONTEST_NEW_LOCK_BTN.png", "card", {0.7f, 0.11f}},
    {"",            ui::Text,       "尚未開賽",                     "lock", {0.5f, 0.55f}, {.size = 30}},
    {"",            ui::Text,       "尚未開賽",                     "card", {0.5f, 0.84f}, {.size = 30, .colour = {74, 137, 152}}},
}};
// clang-format on

}

ContestPanel::ContestPanel() = default;
ContestPanel::~ContestPanel() = default;

// Makes the first row of kCard, the card's background, just to measure it. Keep that row first, or
// the size will be that of another picture.
engine::Size ContestPanel::BackgroundSize() { return ui::Make(*kCard.rows.begin(), kFolder)->ContentSize(); }

bool ContestPanel::Init(const Pv2::PreRankingInfo& data, bool enoughMoney, engine::Size size) {
    m_data = data;
    m_running = Contest::IsRunning(data);
    SetContentSize(size);
    SetAnchor(ui::kCentre);
    m_view.Build(*this, kCard);
    m_view.Build(*this, m_running ? kRunning : kNotRunning);
    Node& card = m_view.Node("card");
    m_view.Write("title", Velkor::NarrowString(data.rankingInfo.name));
    ShrinkToWidth(m_view.Node("title"), card.ContentSize().width * kTextShare);
    ui::LoadWebPicture(m_view.WebPicture("picture"), kContestPictures, std::to_string(data.themeId));
    m_view.Node("contestNews").RunAction(engine::Forever(engine::RotateBy(kLightTurnSeconds, 360)));
    m_view.OnClick("contestNews", {this, &ContestPanel::OnClickGoToPlayerNews});
    m_view.OnClick("contestInfo", {this, &ContestPanel::OnClickContestInfo});
    ShowAward();
    // A card that isn't running ends here with m_countdown null. GetRemainTime checks for that,
    // and OnFrame tests m_running before it touches the label.
    if (!m_running) return true;

    m_view.OnClick("contestJoin", {this, &ContestPanel::OnClickJoinContest});
    m_view.Show("poor", !enoughMoney);
    m_countdown = CountDownLabel::create("CommonResource/BMFont/PvMobileBigNumber.fnt");
    m_countdown->SetPosition(DisplayFix::Percent(&card, {0.5f, 0.84f}));
    m_countdown->SetScale(0.75f);
    // The remaining time is counted from the server's clock, not the device's: with serverTime at
    // 12:00 and endTime at 12:45, the label starts at 45 minutes.
    m_countdown->Start(data.rankingInfo.endTime - data.serverTime);
    card.AddChild(m_countdown);
    WantFrames();
    return true;
}

void ContestPanel::ShowAward() {
    Pv2::AwardDescriptionGroup awards;
    // Without a model, the list stays empty. Whenever FindHeadline then returns null, the plate
    // shows an extra award instead.
    if (const auto model = Pv2::PokerServiceManager::Instance()->GetPassMessageModel())
        model->GetAwardDescriptionGroup(m_data.rankingId, awards);
    const Pv2::AwardDescription* headline = Contest::FindHeadline(awards);
    if (!headline) return ShowExtraAward();
    Contest::ShowHeadline(m_view.Node("award"), *headline, ui::Make({"", ui::Text, Contest::AwardText(*headline), "", {}, kAwardText}),
                          0.5f);
}

void ContestPanel::ShowExtraAward() {
    // SortExAward works in place, so it gets a copy and m_data keeps its own order.
    std::vector<Pv2::ExAwardData> awards = m_data.exAwards;
    PokerCommon::SortExAward(awards);
    const Pv2::ExAwardData award = awards.empty() ? Pv2::ExAwardData() : awards.front();
    Pv2::PrizeCode code;
    code.TryParse(award.prizeCode);

    Node& plate = m_view.Node("award");
    auto* icon = engine::Sprite::Create(code.IsMoney() ? "CommonResource/Deposit/IMG_DEPOSIT_ICOIN_02.png"
                                                       : PokerCommon::GetAwardImageName(award.prizeCode));
    // Fits the longer side to kExtraIconSize: an icon of 200 by 150 gets the scale 0.5 and becomes
    // 100 by 75. The 1.0f prevents a division by zero if the icon has no size.
    icon->SetScale(kExtraIconSize / std::max({icon->ContentSize().width, icon->ContentSize().height, 1.0f}));
    icon->SetPosition(DisplayFix::Percent(&plate, {0.2f, 0.5f}));
    plate.AddChild(icon);

    // Measured after the scaling, because the text has to fit beside the icon as drawn: a plate
    // 400 wide with an icon 100 wide leaves 300 for ShrinkWithMargin.
    const float iconWidth = icon->BoundingBox().size.width;
    auto* text = ui::MakeText(PokerCommon::GetCommonAwardString(award.prizeCode, award.name, award.count), kAwardText);
    ShrinkWithMargin(*text, plate.ContentSize().width - iconWidth);
    text->SetPosition(DisplayFix::Percent(&plate, {0.3f, 0.5f}) + engine::Vec2{iconWidth, 0});
    plate.AddChild(text);
}

void ContestPanel::SetCallback(LobbyContestEvent join, bool joinEnabled) {
    m_join = std::move(join);
    m_joinEnabled = joinEnabled;
}

// Both descriptions go to the same text on the plate, so the later call replaces the earlier one.
void ContestPanel::UpdateScoreDescription(const std::string& stakes) { WriteStakes(Velkor::Sprintf("張值 %s", stakes)); }
void ContestPanel::UpdateBetDescription(const std::string& bets) { WriteStakes(Velkor::Sprintf("大小注 %s", bets)); }

void ContestPanel::WriteStakes(const std::string& text) {
    m_view.Write("stakes", text);
    ShrinkToWidth(m_view.Node("stakes"), m_view.Node("plate").ContentSize().width * kTextShare);
}

Velkor::TimeSpan ContestPanel::GetRemainTime() const { return m_countdown ? m_countdown->GetRemainTime() : Velkor::TimeSpan(); }

void ContestPanel::OnClickContestInfo() {
    // Drops a pending tap on the light, so that the next OnCellTouched doesn't open the player
    // news as well.
    m_goToPlayerNews = false;
    m_info.Fire();
}

void ContestPanel::OnClickJoinContest() {
    if (!m_joinEnabled) return;
    m_goToPlayerNews = false;
    m_join.Fire();
}

void ContestPanel::OnCellTouched() {
    // The flag is cleared before the callback runs, so one tap on the light fires once, even if
    // the callback leads back here.
    if (std::exchange(m_goToPlayerNews, false)) m_playerNews.Fire();
}

void ContestPanel::OnFrame(float) {
    if (!m_running || !m_countdown->IsTimeUp()) return;
    engine::Log("ContestPanel::OnContestCountDown");
    // Cleared before the event goes out: listeners that ask getIsRunning get false, and later
    // frames return early instead of sending the event again.
    m_running = false;
    engine::Events::Send(LobbyEvent::kContestCountdown, this);
}
