/*
 * Fills the rows of the prize activities: a heading for a group, or a task with its progress,
 * prize and state. Init picks the view by type, and a task row's layout comes from the derived
 * class, one for a table and one for the lobby. SetCell stores the entry, writes the progress and
 * state, then leaves the rest to the derived class. Later changes of progress or claim status go
 * through SetAchievementData, which redraws the state from the stored entry. Cells can be reused,
 * so the names of the shown pictures are remembered to avoid loading them again.
 */
#include "lobby/missions/tasks/PrizeActivityCell.h"

#include <algorithm>

#include "app/Deployment.h"
#include "app/gateway/ServerTime.h"
#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "lobby/missions/MissionShared.h"
#include "lobby/prizes/PrizeLook.h"
#include "ui/WebPicture.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

using namespace PvMobile;
using engine::Screen;
using Velkor::NarrowString, Velkor::Sprintf;

namespace {

constexpr char kFolder[] = "CommonResource/Activity/PrizeActivity/";
constexpr ui::WebPictures kTaskPictures{"PrizeActivityIcon", SORVANTA_CDN "/rd2/Apple/com.orvel.PokerService/PrizeActivity/Icon/%s.png",
                                        "Prize"};
constexpr engine::Rgb kGold{255, 217, 102}, kDim{185, 176, 220};
constexpr float kAboveRow = 5;
constexpr float kTableNameWidth = 560, kNameWidth = 320, kRewardWidth = 250;
constexpr engine::Vec2 kButtonPlace{0.91f, 0.5f};
// A theme id divided by this gives the game: 21240003 / 10000 is 2124.
constexpr std::uint32_t kRoomsOfAGame = 10000;
constexpr std::uint8_t kStakeCondition = 99;

/// Games whose tasks have a picture in their own package.
constexpr std::pair<std::uint32_t, const char*> kOwnPictures[] = {
    {2124, "Lua/NerithResource/Nerith_Activity.png"},
    {2126, "Lua/Ovalo8SlotResource/Ovalo8_Activity.png"},
};

// clang-format off
const ui::Rows kHeading{kFolder, {
    {"background", ui::Picture,    "Activity_Cell_Time_Bg.png", "",           {},              {.anchor = ui::kLeftBottom}},
    {"title",      ui::Text,       "贈獎任務最多8個字",         "background", {0.5f, 0.85f},   {.anchor = ui::kTop, .size = 32, .colour = ui::kBlack}},
    {"period",     ui::Text,       "2014/12/01~2014/12/31",     "background", {0.5f, 0.1f},    {.anchor = ui::kBottom, .size = 22, .colour = {90, 70, 40}}},
}};
const ui::Rows kAtTable{kFolder, {
    {"background", ui::Picture,    "Activity_Cell_Bg.png",      "",           {},              {.anchor = ui::kLeftBottom}},
    {"picture",    ui::WebPicture, "/CommonResource/Activity/BoxMission/BoxMission_Type_Mission.png", "background", {0.015f, 0.5f}, {.anchor = ui::kLeft, .box = {132, 100}}},
    {"name",       ui::Text,       "任務預設可擺放十二個字喔",  "background", {0.18f, 0.7f},   {.anchor = ui::kLeft, .size = 40}},
    {"reward",     ui::Text,       "100",                       "background", {0.18f, 0.25f},  {.anchor = ui::kLeft, .size = 28, .colour = kGold}},
    {"progress",   ui::Text,       "0/10",                      "background", {0.83f, 0.7f},   {.anchor = ui::kRight, .size = 30}},
    {"badge",      ui::Picture,    "/CommonResource/Activity/Activity_Progress_Normal.png", "background", {0.985f, 0.7f}, {.anchor = ui::kRight}},
    {"state",      ui::Text,       "進行中",                    "badge",      ui::kCentre,     {.size = 26}},
    {"period",     ui::Text,       "06/30 12:00 ~ 07/01 12:00", "background", {0.985f, 0.25f}, {.anchor = ui::kRight, .size = 22, .colour = kDim}},
}};
const ui::Rows kInLobby{kFolder, {
    {"background", ui::Node,       "",                          "",           {},              {.anchor = ui::kLeftBottom, .box = {1136, 120}}},
    {"",           ui::Picture,    Mission::kLine,              "background", {},              {.anchor = ui::kLeft, .box = {1136, 0}}},
    {"picture",    ui::WebPicture, "PRIZE_MISSION_DEFAULT.png", "background", {0.015f, 0.5f},  {.anchor = ui::kLeft, .box = {132, 100}}},
    {"name",       ui::Text,       "---",                       "background", {0.15f, 0.7f},   {.anchor = ui::kLeft, .size = 34}},
    {"prize",      ui::WebPicture, "",                          "background", {0.14f, 0.25f},  {.anchor = ui::kLeft, .box = {65, 65}, .scale = 0.8f}},
    {"reward",     ui::Text,       "0",                         "background", {0.2f, 0.25f},   {.anchor = ui::kLeft, .size = 28, .colour = kGold}},
    {"progress",   ui::Text,       "0/0",                       "background", {0.55f, 0.7f},   {.size = 32}},
    {"room",       ui::Text,       "---",                       "background", {0.55f, 0.25f},  {.size = 24, .colour = kDim}},
    {"badge",      ui::Picture,    "/CommonResource/Activity/Activity_Progress_Normal.png", "background", {0.97f, 0.5f}, {.anchor = ui::kRight}},
    {"state",      ui::Text,       "進行中",                    "badge",      ui::kCentre,     {.size = 26}},
    {"clock",      ui::Picture,    "Activity_Cell_Time_reciprocal.png", "background", {0.81f, 0.5f}, {.anchor = ui::kRight}},
    {"left",       ui::Text,       "00:00:00",                  "clock",      {0.261f, 0.5f},  {.anchor = ui::kLeft, .size = 26}},
    {"claimTask",  ui::MenuItem,   Mission::kClaimButton,       "background", kButtonPlace},
}};
// clang-format on

std::string Period(const Velkor::DateTime& begin, const Velkor::DateTime& end, const char* pattern) {
    return begin.Format(pattern) + " ~ " + end.Format(pattern);
}

std::string RewardText(const Pv2::ZynPrizeDataSetting& task, bool isAmount) {
    const std::string name = NarrowString(task.prizeName);
    // An amount reads "500 name", pieces read "name X 3".
    return isAmount ? Sprintf("%d %s", task.prizeCount, name) : Sprintf("%s X %d", name, task.prizeCount);
}

std::string ConditionPicture(const Pv2::ZynPrizeDataSetting& task) {
    const int condition = task.conditionType;
    if (condition != kStakeCondition) return Sprintf("PRIZE_CONDITION_%d", condition);
    // The stake condition has three pictures by size of target: 299 gives 1, 300 and 2999 give 2,
    // 3000 gives 3.
    return Sprintf("PRIZE_CONDITION_%d_%d", condition, task.target < 300 ? 1 : task.target < 3000 ? 2 : 3);
}

}

bool PrizeActivityCellBase::Init(CellType type) {
    m_type = type;
    // CreateTaskView is virtual, and a call from the base constructor would not reach the derived
    // class. Each layout must have a background node, since the cell takes its size.
    type == PRIZE_CELL_GROUP ? m_view.Build(*this, kHeading) : CreateTaskView();
    SetContentSize(m_view.Node("background").ContentSize());
    return true;
}

// The table reserves 5 points more than the cell's own height, which leaves a gap between rows.
engine::Size PrizeActivityCellBase::GetCellSize() { return {ContentSize().width, ContentSize().height + Screen::Points(kAboveRow)}; }

void PrizeActivityCellBase::SetCell(const Pv2::NewPrizeGroupData& group) {
    if (m_type != PRIZE_CELL_GROUP) return;
    m_view.Write("title", NarrowString(group.name));
    m_view.Write("period", Period(group.beginTime, group.endTime, "%Y-%m-%d %H:%M"));
}

void PrizeActivityCellBase::SetCell(const PrizeActivityCellEntry& entry) {
    m_entry = entry;
    if (m_type != PRIZE_CELL_ACTIVITY) return engine::Log("SetPrizeCell Type Error");
    m_view.Write("name", NarrowString(entry.task.name));
    // The progress has to be written before ShowTask, because the table version measures that text
    // to find the room left for the name.
    SetAchievementData(entry.progress);
    ShowTask();
}

void PrizeActivityCellBase::SetAchievementData(std::uint32_t progress) {
    m_entry.progress = progress;
    if (m_type != PRIZE_CELL_ACTIVITY) return;
    // Only the shown number is capped: 12 of 10 reads 10/10, while the entry keeps 12.
    m_view.Write("progress", Sprintf("%d/%d", std::min(progress, m_entry.task.target), m_entry.task.target));
    m_view.Picture("badge").SetPicture(IsFinished() ? Mission::kCompleteBadge : Mission::kRunningBadge);
    m_view.Write("state", IsFinished() ? "完成" : "進行中");
    ShowState();
}

float PrizeActivityCellBase::GetAchievement() const {
    // A task without a target counts as achieved, and the test avoids a division by zero.
    return m_entry.task.target == 0 ? 1 : static_cast<float>(m_entry.progress / m_entry.task.target);
}

void PrizeActivityCellBase::RequestWebImage(const std::string& name) {
    // The name is stored and compared in one step, so a repeated name starts no new load.
    if (std::exchange(m_pictureName, name) != name) ui::LoadWebPicture(m_view.WebPicture("picture"), kTaskPictures, name);
}

// --- At a table

void PrizeActivityCell::CreateTaskView() { m_view.Build(*this, kAtTable); }

void PrizeActivityCell::ShowTask() {
    const Pv2::ZynPrizeDataSetting& task = m_entry.task;
    // Name and progress share 560 points: if the progress text takes 90, the name is shrunk to at
    // most 470.
    ShrinkToWidth(m_view.Node("name"), Screen::Points(kTableNameWidth) - m_view.Node("progress").ContentSize().width);
    m_view.Write("period", Period(task.beginTime, task.endTime, "%m/%d %H:%M"));
    m_view.Write("reward", RewardText(task, !Mission::IsCountedInPieces(task.prizeKind)));
    for (const auto& [game, picture] : kOwnPictures) {
        if (task.themeId / kRoomsOfAGame != game) continue;
        // The remembered web picture is about to be replaced. Forgetting its name makes
        // RequestWebImage load it again if a later task needs it.
        m_pictureName.clear();
        m_view.WebPicture("picture").ResetStatus();
        return m_view.WebPicture("picture").SetTextureWithFile(picture);
    }
    RequestWebImage(std::to_string(task.themeId) + (Mission::IsVip() ? "_Vip" : ""));
}

// --- In the lobby

void PrizeActivityCellV2::CreateTaskView() {
    m_view.Build(*this, kInLobby);
    // m_onClaim is read at the click and not here, so it can be set after the view is built, but
    // must be set before the first click.
    m_view.OnClick("claimTask", {this, [this] { m_onClaim(this); }});
}

void PrizeActivityCellV2::ShowTask() {
    const Pv2::ZynPrizeDataSetting& task = m_entry.task;
    m_view.Write("room", m_entry.themeName);
    ShrinkWithMargin(m_view.Node("name"), Screen::Points(kNameWidth));
    ShowReward();
    RequestWebImage(ConditionPicture(task));

    const Velkor::TimeSpan left = task.endTime - ServerTime::Instance()->GetTime();
    // The server's time left is turned into a deadline on the local tick clock in milliseconds: 90
    // seconds left at tick 50000 gives 140000. Later refreshes then need no server time.
    m_deadline = static_cast<std::int64_t>(Velkor::TickClock::Now()) + left.Duration() / std::chrono::milliseconds(1);
    RefreshRemainingSeconds();
    WantFrames();
}

void PrizeActivityCellV2::SetReceiveType(Pv2::PokerActivityGiveType status) {
    m_entry.status = status;
    // Writing the same progress again redraws the badge, the button and the clock for the new
    // status.
    SetAchievementData(m_entry.progress);
}

void PrizeActivityCellV2::ShowState() {
    // A status of none falls back to the task's own needClaim; any status other than these two
    // means that there is nothing to claim.
    const bool waitsForClaim =
        m_entry.status == Pv2::PRIZE_GIVE_CLAIMABLE || (m_entry.status == Pv2::PRIZE_GIVE_NONE && m_entry.task.needClaim);
    const bool isClaimable = IsFinished() && waitsForClaim;
    m_view.Show("claimTask", isClaimable);
    // Button and badge replace each other. The clock goes only when the task is finished and no
    // claim is waiting.
    m_view.Show("badge", !isClaimable);
    m_view.Show("clock", !IsFinished() || isClaimable);
}

void PrizeActivityCellV2::ShowReward() {
    const std::string& code = m_entry.task.prizeCode;
    const PrizeLook& look = PrizeLook::Of(code);
    m_view.Write("reward", RewardText(m_entry.task, look.isAmount));
    ShrinkWithMargin(m_view.Node("reward"), Screen::Points(kRewardWidth));
    // The text above is written each time, but the same prize code keeps its picture.
    if (std::exchange(m_shownPrize, code) == code) return;

    WebSprite& picture = m_view.WebPicture("prize");
    picture.ResetStatus();
    // An empty file name in the look hides the picture; inTask is read through the pointer, so it
    // must not be null.
    picture.SetVisible(*look.inTask);
    if (*look.inTask) picture.SetTextureWithFile(look.inTask);
    LoadItemPicture(picture, code);
}

void PrizeActivityCellV2::RefreshRemainingSeconds() {
    // A deadline in the past gives 0, and part of a second is cut off: 1500 ms counts as 1.
    const std::int64_t seconds = std::max<std::int64_t>(0, m_deadline - static_cast<std::int64_t>(Velkor::TickClock::Now())) / 1000;
    if (std::exchange(m_shownSeconds, seconds) == seconds) return;
    // Reached only when the whole second has changed; 3725 seconds read 01:02:05.
    m_view.Write("left", Sprintf("%02d:%02d:%02d", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60));
}

void PrizeActivityCellV2::AddOverButton(Node* effect) {
    // The fraction is the same as for the claim button, and the cell has the background's size, so
    // the effect lands on the button.
    effect->SetPosition(DisplayFix::Percent(this, kButtonPlace));
    m_view.Node("background").AddChild(effect, 10);
}
