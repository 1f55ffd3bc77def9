/*
 * Draws the same two kinds of row for the lobby, where each box has a slot of its own instead of a
 * place on a bar. CreatePrograssView makes all the slots hidden, and ShowProgress reveals as many
 * as there are awards and picks the look of each. Every slot has its own view, so the node names
 * of kBox can repeat without a clash. A mission row dims as a whole once the mission is done.
 */
#include "lobby/missions/boxes/BoxMissionCellV2.h"

#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "lobby/missions/MissionShared.h"
#include "lobby/prizes/PrizeLook.h"
#include "ui/texts/TextFit.h"

using namespace PvMobile;
using engine::Screen;

namespace {

// The tables below use this string while they are initialised, so it must stay above them: objects
// in one source file are initialised in the order of their definitions.
const std::string kFolder = "CommonResource/Activity/BoxMission/";
constexpr float kNameWidth = 320, kAwardWidth = 160, kBesideBox = -10;
constexpr int kFinishedOpacity = 100;

// clang-format off
const ui::Rows kPoints{kFolder, {
    {"background", ui::Node,       "",                    "",           {},            {.anchor = ui::kLeftBottom, .box = {1136, 215}}},
    {"",           ui::Picture,    Mission::kLine,        "background", {},            {.anchor = ui::kLeft, .box = {1136, 0}}},
    {"badge",      ui::Picture,    "MissionComplete.png", "background", {0.08f, 0.6f}},
    {"score",      ui::BitmapText, "0",                   "badge",      {0.5f, 0.6f},  {.font = "CommonResource/BMFont/PvMobileBigNumber.fnt"}},
    {"",           ui::Text,       "每日中午12:00重置",   "background", {0.08f, 0.15f}, {.size = 19, .colour = {185, 176, 220}}},
}};
// Built once for each slot, which is the parent of these nodes. The threshold and the button share
// one spot, so ShowProgress shows at most one of them.
const ui::Rows kBox{kFolder, {
    {"box",        ui::Picture,    "MissionGreen.png",    "",    {0.5f, 0.48f}},
    {"icon",       ui::WebPicture, "",                    "",    {0.5f, 0.78f}, {.box = {84, 84}}},
    {"threshold",  ui::BitmapText, "",                    "",    {0.5f, 0.48f}, {.offset = {kBesideBox, 0}, .font = "CommonResource/BMFont/PvMobileSmallNumber.fnt"}},
    {"award",      ui::Text,       "",                    "",    {0.5f, 0.2f},  {.offset = {kBesideBox, 0}, .size = 23, .align = engine::AlignX::Centre}},
    {"getBox",     ui::MenuItem,   Mission::kClaimButton, "",    {0.5f, 0.48f}, {.offset = {kBesideBox, 0}, .scale = 0.85f, .hidden = true}},
}};
const ui::Rows kMission{kFolder, {
    {"background", ui::Node,       "",                    "",           {},             {.anchor = ui::kLeftBottom, .box = {1136, 110}}},
    {"",           ui::Picture,    Mission::kLine,        "background", {},             {.anchor = ui::kLeft, .box = {1136, 0}}},
    {"main",       ui::Node,       "",                    "background", ui::kCentre,    {.box = {1136, 110}}},
    {"picture",    ui::WebPicture, "BOX_MISSION_TYPE_DEFAULT.png", "main", {0.08f, 0.5f}, {.box = {132, 100}}},
    {"name",       ui::Text,       "",                    "main",       {0.17f, 0.5f},  {.anchor = ui::kLeft, .size = 34}},
    {"progress",   ui::Text,       "",                    "main",       {0.6f, 0.5f},   {.size = 32}},
    {"points",     ui::Text,       "",                    "main",       {0.78f, 0.5f},  {.size = 34, .colour = {255, 217, 102}}},
    {"finished",   ui::Picture,    "MissionFinish.png",   "background", {0.91f, 0.5f}},
}};
// clang-format on

}

void BoxMissionCellV2::CreatePrograssView() {
    m_view.Build(*this, kPoints);
    Node& background = m_view.Node("background");
    const Node& badge = m_view.Node("badge");
    const float badgeWidth = badge.ContentSize().width;
    // The slots need the width of a box before their own pictures exist, so a temporary sprite is
    // measured.
    const float boxWidth = engine::Sprite::Create(kFolder + "MissionGreen.png")->ContentSize().width;
    // The width left beside the badge and the five boxes is split into seven gaps. With a visible
    // width of 1136, a badge of 146 and boxes of 100, each gap is 490 / 7 = 70.
    const float gap = (Screen::VisibleSize().width - badgeWidth - kBoxes * boxWidth) / (kBoxes + 2);
    for (std::size_t i = 0; i < kBoxes; ++i) {
        Node* slot = Node::Create();
        slot->SetContentSize({boxWidth, background.ContentSize().height});
        slot->SetAnchor(ui::kBottom);
        slot->SetX(badge.Position().x + static_cast<float>(i + 1) * (gap + (i == 0 ? badgeWidth : boxWidth)));
        // Stays hidden until ShowProgress finds an award for this slot.
        slot->SetVisible(false);
        background.AddChild(slot);
        m_boxes[i].view.Build(*slot, kBox);
        m_boxes[i].view.OnClick("getBox", {this, &BoxMissionCellV2::OnBtnClickGetBox});
    }
}

void BoxMissionCellV2::ShowProgress(const Progress& progress) {
    m_view.Write("score", std::to_string(progress.score));
    int toGet = 0;
    const bool hasBox = IsHaveBoxToGet(toGet);
    for (std::size_t i = 0; i < kBoxes; ++i) {
        ui::View& view = m_boxes[i].view;
        view.Node("box").Parent()->SetVisible(i < progress.awards.size());
        if (i >= progress.awards.size()) continue;
        ShowAward(m_boxes[i], progress.awards[i]);
        // `toGet` starts at 0, so without `hasBox` the first box would look claimable when none
        // is. With 70 points, awards at 20, 40, 60, 80 and 100 and only the first claimed, box 0
        // is red without a button, box 1 has the button, and box 2 stays green with its threshold
        // although it is reached.
        const bool isClaimed = progress.IsClaimed(i), isNext = hasBox && static_cast<std::size_t>(toGet) == i;
        // The last box uses the end picture as soon as it can be claimed, the others only after
        // they are claimed.
        const bool isEnd = isClaimed || (isNext && i + 1 == kBoxes);
        view.Picture("box").SetPicture(kFolder + (isEnd ? "MissionRedEnd.png" : isNext ? "MissionRed.png" : "MissionGreen.png"));
        view.Show("threshold", !isClaimed && !isNext);
        view.Show("getBox", isNext);
    }
}

void BoxMissionCellV2::ShowAward(Box& box, const Pv2::NewBoxAwardData& award) {
    const PrizeLook& look = PrizeLook::Of(award.prizeCode);
    const std::string name = Velkor::NarrowString(award.name);
    box.view.Write("threshold", std::to_string(award.score));
    // An amount puts the number first, as in "500" above the name; other prizes put the name above
    // "x500", and Kind12 shows no count.
    box.view.Write("award", look.isAmount                         ? Velkor::Sprintf("%d\n%s", award.count, name)
                            : look.kind == Pv2::PrizeKind::Kind12 ? name
                                                                  : Velkor::Sprintf("%s\nx%d", name, award.count));
    ShrinkWithMargin(box.view.Node("award"), Screen::Points(kAwardWidth));
    // Stores the new code and compares the old one, so the icon is set again only when the prize
    // changes. The texts above are refreshed each time.
    if (std::exchange(box.prizeCode, award.prizeCode) == award.prizeCode) return;

    WebSprite& icon = box.view.WebPicture("icon");
    icon.ResetStatus();
    icon.SetVisible(*look.inBox);
    if (*look.inBox) icon.SetTextureWithFile(look.inBox);
    // Runs last because for a Vitem the result of LoadItemPicture overrides the visibility set
    // from `inBox`.
    if (look.kind == Pv2::PrizeKind::Vitem) icon.SetVisible(LoadItemPicture(icon, award.prizeCode));
}

void BoxMissionCellV2::CreateMissionView() {
    m_view.Build(*this, kMission);
    // Lets the opacity set in ShowMission reach the picture and the texts. The "finished" picture
    // hangs on the background instead, so it keeps its full opacity.
    m_view.Node("main").SetPassesOpacity(true);
}

void BoxMissionCellV2::ShowMission(const BoxMissionCellEntry& entry) {
    ShrinkWithMargin(m_view.Node("name"), Screen::Points(kNameWidth));
    m_view.Show("finished", entry.done);
    // The value is set in both cases, so a row that next shows an unfinished mission becomes
    // opaque again.
    m_view.Node("main").SetOpacity(entry.done ? kFinishedOpacity : 255);
}

std::string BoxMissionCellV2::PictureName(const BoxMissionCellEntry& entry) const {
    return Velkor::Sprintf("BOX_MISSION_TYPE_%d", static_cast<int>(entry.missionType));
}
