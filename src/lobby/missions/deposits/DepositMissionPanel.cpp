/*
 * Builds a column of buttons for the kinds of deposit mission and puts the list of deposit prizes
 * beside it. Init only stores the models; InitPanel needs the final size to build the view, then
 * listens for open and close events and finally asks both models for their present state. The list
 * is created at most once, after the model reports missions, and becomes that model's listener.
 */
#include "lobby/missions/deposits/DepositMissionPanel.h"

#include "core/Random.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/widgets/LookItem.h"
#include "lobby/missions/MissionShared.h"
#include "lobby/missions/deposits/DepositActivityPanel.h"

namespace PvMobile {
namespace {

constexpr char kFolder[] = "CommonResource/Activity/";
constexpr std::string_view kRefill = "refillMission", kLimited = "limitedMission";
constexpr char kButton[] = "DepositActivity/IMG_ACTIVITY_DEPOSIT_BUTTON_{NORMAL,PUSH}.png";
constexpr float kFirstButtonAt = 0.9f, kButtonStep = 80;

}

DepositMissionPanel::DepositMissionPanel() = default;
DepositMissionPanel::~DepositMissionPanel() = default;

bool DepositMissionPanel::Init(std::shared_ptr<Pv2::DepositActivityModel> deposits, std::shared_ptr<Pv2::LimitedDepositModel> offers) {
    m_deposits = std::move(deposits);
    m_offers = std::move(offers);
    return true;
}

void DepositMissionPanel::InitPanel(engine::Size size) {
    SetContentSize(size);
    // The shade is built in a step of its own because its width, once known, sets the width of the
    // column.
    m_view.Build(
        *this,
        {kFolder, {{"shade", ui::Picture, "IMG_ACTIVITY_BLACK_BG.png", "", ui::kLeft, {.anchor = ui::kLeft, .box = {0, size.height}}}}});
    const engine::Size column{m_view.Node("shade").ContentSize().width, size.height};
    const std::string figure = Velkor::Sprintf("/CommonResource/RefillWheel/RefillWheel_Beauty%02d.png", Velkor::GenRandomUint(0, 1));
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"column", ui::Node,     "",         "",       ui::kLeft,              {.anchor = ui::kLeft, .box = column}},
        {"",       ui::Picture,  figure,     "column", {0.5f, 0.35f},          {.scale = 0.6f}},
        {kRefill,  ui::MenuItem, kButton,    "column", {0.5f, kFirstButtonAt}, {.z = 2, .hidden = true}},
        {"",       ui::Text,     "累積儲值", kRefill,  ui::kCentre,            {.size = 28}},
        {kLimited, ui::MenuItem, kButton,    "column", {0.5f, kFirstButtonAt}, {.z = 2, .hidden = true}},
        {"",       ui::Text,     "限時儲值", kLimited, ui::kCentre,            {.size = 28}},
    }});
    // clang-format on
    m_view.MenuItem(kRefill).SetEnabled(false);
    m_view.OnClick(kRefill, {this, &DepositMissionPanel::CheckRefillMission});
    m_view.OnClick(kLimited, {this, &DepositMissionPanel::CheckLimitedMission});

    const auto on = [this](engine::Event<> event, std::string_view button, bool show) {
        // The subscriptions are kept in m_events for as long as the panel lives.
        m_events.push_back(engine::Events::Listen(event, {this, [=, this] { ShowButton(button, show); }}));
    };
    on(ActivityEvent::kRefillMissionOpen, kRefill, true);
    on(ActivityEvent::kRefillMissionClose, kRefill, false);
    on(ActivityEvent::kLimitedMissionOpen, kLimited, true);
    on(ActivityEvent::kLimitedMissionClose, kLimited, false);
    // Missions may have opened before the subscriptions above existed, so the models are asked
    // once directly.
    CheckRefillMission();
    CheckLimitedMission();
}

void DepositMissionPanel::CheckRefillMission() {
    if (!IsHaveDepositMission()) return;
    // A later call keeps the existing list. A new one takes the width right of the column: 1136
    // with a column of 236 leaves 900.
    if (!m_steps) {
        const float left = m_view.Node("column").ContentSize().width;
        m_steps = DepositActivityPanel::create({}, {ContentSize().width - left, ContentSize().height}, m_deposits);
        m_steps->SetAnchor(ui::kLeft);
        m_steps->SetPosition(left, ContentSize().height / 2);
        AddChild(m_steps, 1);
        // Without this the list would get no callbacks from the model.
        m_deposits->SetCallBackDelegate(m_steps);
    }
    ShowButton(kRefill, true);
}

void DepositMissionPanel::CheckLimitedMission() {
    if (m_offers && m_offers->GetHasLimitedMission()) ShowButton(kLimited, true);
}

void DepositMissionPanel::ShowButton(std::string_view name, bool show) {
    m_view.Show(name, show);
    UpdateButtnSeat();
}

void DepositMissionPanel::UpdateButtnSeat() {
    const Node& first = m_view.Node(kRefill);
    // The second button sits one step below the first, or in its place while the first is hidden:
    // with y at 540 and a step of 80, at 460 or at 540.
    m_view.Node(kLimited).SetY(first.Position().y - (first.IsVisible() ? engine::Screen::Points(kButtonStep) : 0));
}

}
