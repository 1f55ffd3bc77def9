/*
 * Draws one deposit row and sends its claim. Init builds the view once from a fixed layout, and
 * each later update rewrites the threshold, the stamp, the button and the first prize in the same
 * nodes, so a row can be reused for another mission. A click only sends a request; the row changes
 * when its owner passes new data.
 */
#include "lobby/missions/deposits/DepositActivityCell.h"

#include "app/web/WebSprite.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/LookItem.h"
#include "lobby/finance/PrizeIcon.h"
#include "ui/WebPicture.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {

using engine::Screen;
using Pv2::PrizeKind;
using Velkor::Sprintf;

namespace {

constexpr float kHeight = 100, kGap = 7;
constexpr float kPrizeTextWidth = 200, kIconWidth = 80;
constexpr engine::Size kItemSize{65, 65};

// clang-format off
const ui::Rows kRow{"CommonResource/Activity/", {
    {"line",      ui::Picture,  "/CommonResource/CommonUI/LobbyGame/CommonUI_LobbyGame_Simple_Line.png", "", {0, 0.05f}, {.anchor = ui::kLeft}},
    {"",          ui::Text,     "累積滿",                                          "", {0.10f, 0.7f},   {.size = 30}},
    {"threshold", ui::Text,     "",                                                "", {0.10f, 0.3f},   {.size = 30}},
    {"prize",     ui::Text,     "",                                                "", {0.34f, 0.5f},   {.size = 30}},
    {"",          ui::Picture,  "BoxMission/MissionGreen.png",                     "", {0.62f, 0.3f}},
    {"icon",      ui::Node,     "",                                                "", {0.595f, 0.53f}},
    {"award",     ui::MenuItem, "IMG_ACTIVITY_AWARD_BTN_{NORMAL,PSUH,DIABLE}.png", "", {0.85f, 0.5f}},
    {"stamp",     ui::Picture,  "IMG_ACTIVITY_FINISH.png",                         "", {0.85f, 0.5f}},
}};
// clang-format on

bool IsSum(PrizeKind kind) {
    return kind == PrizeKind::Money || kind == PrizeKind::Cash || kind == PrizeKind::Diamond || kind == PrizeKind::BonusPoint;
}

}

bool DepositActivityCell::Init(const DepositActivityCellEntry& entry, std::shared_ptr<Pv2::DepositActivityModel> model, float width) {
    m_model = std::move(model);
    // The row is 7 points taller than its coloured ground, which leaves the gap between rows.
    SetContentSize({width, Screen::Points(kHeight + kGap)});
    Node* const ground = engine::ColourLayer::Create({200, 130, 210, 80}, {width, Screen::Points(kHeight)});
    AddChild(ground);
    m_view.Build(*ground, kRow);
    m_view.Node("line").SetScaleX(width / m_view.Node("line").ContentSize().width);
    m_view.OnClick("award", {this, &DepositActivityCell::OnBtnClickGetAward});
    UpdateData(entry);
    return true;
}

void DepositActivityCell::UpdateData(const DepositActivityCellEntry& entry) {
    m_entry = entry;
    m_view.Write("threshold", Sprintf("%d", entry.mission.target));
    // A reached and claimed row shows the stamp, an unclaimed one the button, which can be pressed
    // only once the amount is reached.
    m_view.Show("stamp", entry.isClaimed && entry.isReached);
    m_view.Show("award", !entry.isClaimed);
    m_view.MenuItem("award").SetEnabled(entry.isReached);

    // The old prize goes first: ShowPrize adds a new icon each time, and it leaves early on a code
    // that it can't parse.
    m_view.Write("prize", "");
    m_view.Node("icon").RemoveAllChildren();
    if (!entry.mission.prizes.empty()) ShowPrize(entry.mission.prizes.front());
}

void DepositActivityCell::ShowPrize(const Pv2::DepositActivityPrize& prize) {
    Pv2::PrizeCode code;
    if (!code.TryParse(prize.prizeCode)) return;
    const std::string name = Velkor::NarrowString(prize.prizeName);
    // A sum puts the number first, as in " 500 " and the name; other prizes read as the name and "
    // X 3 ".
    m_view.Write("prize", IsSum(code.Kind()) ? Sprintf(" %d ", prize.prizeCount) + name : name + Sprintf(" X %d ", prize.prizeCount));
    ShrinkWithMargin(m_view.Node("prize"), Screen::Points(kPrizeTextWidth));

    WebSprite* const icon = WebSprite::Create(PrizeIconFile(code.Kind(), prize.prizeCount));
    // A picture that has no width yet counts as 1 wide, which avoids a division by zero.
    icon->SetScale(Screen::Points(kIconWidth) / std::max(icon->ContentSize().width, 1.0f));
    m_view.Node("icon").AddChild(icon);
    // Only a Vitem goes on to load a picture by its id; the others keep the file chosen by kind
    // and count.
    if (!code.IsVitem()) return;
    icon->SetTextureRect({{}, DisplayFix::Points(kItemSize)}, ResolutionPolicy::Stretch);
    ui::LoadWebPicture(*icon, ui::kItemPictures, std::to_string(code.GetVitemId()));
}

void DepositActivityCell::OnBtnClickGetAward() const {
    Velkor::Trace::WriteInfo("activityId %d 要求領獎", m_entry.mission.activityId);
    m_model->RequestCheckActivity(m_entry.groupId, m_entry.mission.activityId);
}

}
