/*
 * Shows the deposit activity that is running now. Settings from the model select a group, start
 * its countdown and request the player's data; that answer, and later the result of a claim,
 * refresh the rows. Player data and claim results for another group are dropped. The rows are
 * derived from the chosen group and the player's data together, so both must belong to the same
 * group.
 */
#include "lobby/missions/deposits/DepositActivityPanel.h"

#include <algorithm>

#include "app/gateway/ServerTime.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/CountDownLabel.h"

namespace PvMobile {
namespace {

const std::string kFolder = "CommonResource/Activity/DepositActivity/";

using Result = Pv2::CheckActivityResult;

// Results that are not listed here get the general text in OnClaimRefused.
const std::map<std::uint32_t, const char*> kRefusals = {
    {Result::TooLittle, "儲值金額不足"},
    {Result::Expired, "任務過期"},
    {Result::NoSuchActivity, "查無任務"},
    {Result::GivenBefore, "任務已領取"},
};

// clang-format off
const ui::Rows kTop{kFolder, {
    {"top",    ui::Node,    "",                               "",    ui::kLeftTop, {.anchor = ui::kLeftTop}},
    {"header", ui::Picture, "IMG_ACTIVITY_DEPOSIT_TITLE.png", "top", {},           {.anchor = ui::kLeftBottom}},
}};

const ui::Rows kOnTop{kFolder, {
    {"",              ui::Text,     "剩餘",                                               "header", {0.43f, 0.60f}, {.anchor = ui::kLeftBottom, .size = 18}},
    {"",              ui::Text,     "已儲值",                                             "header", {0.43f, 0.2f},  {.anchor = ui::kLeft, .size = 22}},
    {"depositAmount", ui::Text,     "0",                                                  "header", {0.56f, 0.2f},  {.anchor = ui::kLeft, .size = 28}},
    {"deposit",       ui::MenuItem, "IMG_ACTIVITY_DEPOSIT_DEPOSIT_BTN_{NORMAL,PUSH}.png", "",       {0.8f, 0.5f}},
}};
// clang-format on

}

DepositActivityPanel::DepositActivityPanel() = default;
DepositActivityPanel::~DepositActivityPanel() = default;

bool DepositActivityPanel::Init(engine::Size size, std::shared_ptr<Pv2::DepositActivityModel> model) {
    if (!model) return false;
    m_model = std::move(model);
    SetContentSize(size);
    // The header comes first, because the table takes the height that remains: 600 with a header
    // of 120 leaves 480.
    BuildHeader();

    m_tableView = BaseTableView::Create({size.width, size.height - m_view.Node("top").ContentSize().height}, engine::ScrollDirection::Down);
    m_tableView->SetTableAnchorPoint(ui::kLeftBottom);
    m_tableView->SetTablePosition({});
    AddChild(m_tableView);

    std::vector<Pv2::DepositActivityGroupData> groups;
    m_model->GetMissionSettings(groups);
    // Settings that the model already holds take the same path as those that arrive later.
    OnRecvMissionSetting(groups);
    return true;
}

void DepositActivityPanel::BuildHeader() {
    m_view.Build(*this, kTop);
    Node &top = m_view.Node("top"), &header = m_view.Node("header");
    // The top node gets the panel's width and the header's height before kOnTop is built, since
    // the deposit button is placed at a fraction of it.
    top.SetContentSize({ContentSize().width, header.ContentSize().height});
    m_view.Build(top, kOnTop);
    m_view.OnClick("deposit", {this, &DepositActivityPanel::OnDepositBtnClick});

    m_countDown = CountDownLabel::create(FONT_CHINESE, static_cast<int>(engine::Screen::Points(24)));
    m_countDown->SetFormat("%02d天%02d:%02d:%02d");
    m_countDown->SetAnchor(ui::kLeft);
    m_countDown->SetPosition(DisplayFix::Percent(&header, {0.439f, 0.465f}));
    header.AddChild(m_countDown);
}

void DepositActivityPanel::OnDepositBtnClick() const { engine::Events::Send(LobbyEvent::kDeposit); }

void DepositActivityPanel::OnRecvMissionSetting(std::vector<Pv2::DepositActivityGroupData>& groups) {
    const Velkor::DateTime now = ServerTime::Instance()->GetTime();
    const auto running = std::ranges::find_if(groups, [&](const Pv2::DepositActivityGroupData& group) {
        // Both ends of the period count as running, and a group without activities is passed over.
        // The first match wins.
        return group.beginTime <= now && now <= group.endTime && !group.activities.empty();
    });
    // With no running group the previous one stays on display.
    if (running == groups.end()) return;
    m_activity = *running;
    // Amounts and claims of another group must not mark these rows, so they are dropped until the
    // new answer comes.
    if (m_playerData.groupId != m_activity.groupId) m_playerData = {};
    m_countDown->Start(m_activity.endTime - now);
    m_model->RequestPlayerData(m_activity.groupId);
    UpdateDisplay();
}

void DepositActivityPanel::OnRevPlayerData(Pv2::PlayerData& data) {
    if (data.groupId != m_activity.groupId) return;
    m_playerData = data;
    m_view.Write("depositAmount", Velkor::Sprintf("%d", data.amount));
    UpdateDisplay();
}

void DepositActivityPanel::OnRevCheckResult(Pv2::CheckActivityResult& result) {
    if (result.groupId != m_activity.groupId) return;
    // The player's data is read from the model again, so the claimed flags come from there and not
    // from the result.
    m_model->GetPlayerData(m_activity.groupId, m_playerData);
    UpdateDisplay();
}

void DepositActivityPanel::OnClaimRefused(Pv2::CheckActivityResult& result) {
    TellPlayer(kRefusals.contains(result.result) ? kRefusals.at(result.result) : "未知的錯誤");
}

void DepositActivityPanel::OnNoCheckResult() { TellOfNoAnswer(); }

std::vector<DepositActivityCellEntry> DepositActivityPanel::SaveDepositActivityEnty() const {
    std::vector<DepositActivityCellEntry> entries;
    for (const Pv2::DepositActivity& mission : m_activity.activities) {
        // With 500 deposited, a target of 300 is reached and one of 1000 is not. isClaimed stays
        // false unless the player's data has this activity.
        entries.push_back({m_activity.groupId, mission, m_playerData.amount >= mission.target});
        for (const Pv2::ActivityData& state : m_playerData.activities) {
            if (state.activityId == mission.activityId) entries.back().isClaimed = state.received;
        }
    }
    std::ranges::stable_sort(entries, {}, [](const DepositActivityCellEntry& entry) { return entry.mission.target; });
    return entries;
}

void DepositActivityPanel::UpdateDisplay() {
    const std::vector<DepositActivityCellEntry> entries = SaveDepositActivityEnty();
    // Equal counts allow the rows to be refilled in place by index; a different count means
    // building them anew. The cast relies on the table holding only DepositActivityCell rows.
    if (m_tableView->Cells().size() == entries.size()) {
        for (std::size_t i = 0; i < entries.size(); ++i) static_cast<DepositActivityCell&>(*m_tableView->Cells()[i]).UpdateData(entries[i]);
    } else {
        m_tableView->ClearCell();
        for (const auto& entry : entries) m_tableView->AddCell(DepositActivityCell::CreateMission(entry, m_model, ContentSize().width));
    }
    m_tableView->Refresh();
}

}
