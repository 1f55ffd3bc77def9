/*
 * Draws the two kinds of box mission row at a table: a progress bar with boxes along it, and a
 * single mission with its picture, texts and badge. The base class drives it, calling one Create
 * function once and then ShowProgress or ShowMission with new data. The layout tables give nodes
 * names, by which the Show methods find them in m_view, so each Show method relies on its own
 * Create function having run.
 */
#include "lobby/missions/boxes/BoxMissionCell.h"

#include <algorithm>
#include <cmath>

#include "app/web/WebSprite.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "lobby/missions/MissionShared.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

using namespace PvMobile;
using namespace engine;

namespace {

constexpr char kFolder[] = "CommonResource/Activity/BoxMission/";
constexpr ui::Look kNumber{.font = "CommonResource/BMFont/PvMobileWhiteNumber.fnt"};
constexpr float kBarLength = 840, kNameWidth = 520, kSwapSeconds = 0.1f;
constexpr float kMarkFrom = 0.055f, kMarkTo = 0.94f, kLastBoxAt = 0.923f;  // fractions of the background's width
constexpr float kBarHeight = 0.24f, kNumberHeight = 0.08f;

// clang-format off
const ui::Rows kBar{kFolder, {
    {"",         ui::Fill,       "",                              "background", {0.5f, kBarHeight},      {.colour = {70, 60, 110}, .box = {kBarLength, 12}}},
    {"bar",      ui::Picture,    "BoxMission_Progress_bar.png",   "background", {0.5f, kBarHeight},      {.anchor = ui::kLeft, .offset = {-kBarLength / 2, 0}}},
    {"",         ui::BitmapText, "0",                             "background", {0.04f, kNumberHeight},  kNumber},
    {"",         ui::BitmapText, "100",                           "background", {0.955f, kNumberHeight}, kNumber},
    {"mark",     ui::Picture,    "BoxMission_Progress_Mark.png",  "background", {kMarkFrom, 0.56f},      {.z = 1}},
    {"score",    ui::BitmapText, "0",                             "mark",       {0.5f, 0.55f},           {.font = "CommonResource/BMFont/PvMobileBigNumber.fnt", .scale = 0.75f}},
    {"getBox",   ui::MenuItem,   "BoxMission_Box_Get.png",        "background", {kLastBoxAt, 0},         {.anchor = ui::kBottom, .z = 2, .hidden = true}},
    {"",         ui::Picture,    "BoxMIssion_Font_Get_White.png", "getBox",     {0.5f, 0.32f}},
}};
const ui::Rows kMission{kFolder, {
    {"background", ui::Picture,    "/CommonResource/Activity/PrizeActivity/Activity_Cell_Bg.png", "", {}, {.anchor = ui::kLeftBottom}},
    {"picture",    ui::WebPicture, "BoxMission_Type_Mission.png", "background", {0.015f, 0.5f}, {.anchor = ui::kLeft, .box = {132, 100}}},
    {"name",       ui::Text,       "",                            "background", {0.18f, 0.68f}, {.anchor = ui::kLeft, .size = 36}},
    {"points",     ui::Text,       "",                            "background", {0.18f, 0.27f}, {.anchor = ui::kLeft, .size = 30, .colour = {255, 217, 102}}},
    {"progress",   ui::Text,       "",                            "background", {0.82f, 0.5f},  {.anchor = ui::kRight, .size = 30}},
    {"badge",      ui::Picture,    "/CommonResource/Activity/Activity_Progress_Normal.png", "background", {0.985f, 0.5f}, {.anchor = ui::kRight}},
    {"state",      ui::Text,       "",                            "badge",      ui::kCentre,    {.size = 26}},
}};
// clang-format on

std::string Splitter(std::size_t box) { return "splitter" + std::to_string(box); }
std::string Threshold(std::size_t box) { return "threshold" + std::to_string(box); }

}

// The background comes first because the later rows name it as their parent. The bar starts at
// scale 0 and gets its length in ShowBar. The loop makes kBoxes - 1 = 4 splitters and thresholds,
// as the last box stands at the end of the bar, where kBar has a fixed number.
void BoxMissionCell::CreatePrograssView() {
    const std::string background = Mission::ForTitle("BoxMission_Progress_Bg.png");
    const std::string splitter = Mission::ForTitle("BoxMission_Progress_Splitter.png");
    m_view.Build(*this, {kFolder, {{"background", ui::Picture, background, "", {}, {.anchor = ui::kLeftBottom}}}});
    m_view.Build(*this, kBar);
    m_view.Node("bar").SetScaleX(0);
    m_view.OnClick("getBox", {this, &BoxMissionCell::OnBtnClickGetBox});
    for (std::size_t box = 0; box + 1 < kBoxes; ++box) {
        m_view.Build(*this, {kFolder,
                             {{Splitter(box), ui::Picture, splitter, "background", {0.5f, kBarHeight}, {.hidden = true}},
                              {Threshold(box), ui::BitmapText, "", "background", {0.5f, kNumberHeight}, kNumber}}});
    }
}

void BoxMissionCell::ShowProgress(const Progress& progress) {
    m_view.Write("score", std::to_string(progress.score));
    // ShowBar reads awards.back(), which needs at least one award.
    if (progress.awards.empty()) return;
    ShowBar(progress);

    int index = 0;
    const bool hasBox = IsHaveBoxToGet(index);
    ShowGetBox(hasBox);
    if (!hasBox) return;
    const auto box = static_cast<std::size_t>(index);
    const bool hasSplitter = box + 1 < std::min(kBoxes, progress.awards.size());
    // ShowBar must run before this, because it places the splitters. With 5 awards, boxes 0 to 3
    // take the x of their splitter and box 4 takes kLastBoxAt; with 3 awards, box 2 already takes
    // kLastBoxAt.
    m_view.Node("getBox").SetX(hasSplitter ? m_view.Node(Splitter(box)).Position().x : ContentSize().width * kLastBoxAt);
}

void BoxMissionCell::ShowBar(const Progress& progress) {
    const std::uint32_t last = progress.awards.back().score;
    const auto lengthOf = [&](std::uint32_t score) {
        // The comparison also keeps a last score of 0 out of the division. With a last score of
        // 100, a score of 40 gives 0.4 of the bar's length and 120 gives the full length.
        const float share = score >= last ? 1 : static_cast<float>(score) / static_cast<float>(last);
        return std::floor(Screen::Points(kBarLength) * share);
    };
    Node& bar = m_view.Node("bar");
    const float start = bar.Position().x, width = ContentSize().width;
    // The bar is anchored at its left, so scaling on x moves only its right end. The lower limit
    // of 1 prevents a division by zero.
    bar.SetScaleX(lengthOf(progress.score) / std::max(bar.ContentSize().width, 1.0f));
    m_view.Node("mark").SetX(std::clamp(start + lengthOf(progress.score), width * kMarkFrom, width * kMarkTo));

    for (std::size_t box = 0; box + 1 < kBoxes; ++box) {
        const bool exists = box + 1 < progress.awards.size();
        m_view.Show(Splitter(box), exists && !progress.IsClaimed(box));
        m_view.Show(Threshold(box), exists);
        if (!exists) continue;
        const std::uint32_t score = progress.awards[box].score;
        m_view.Write(Threshold(box), std::to_string(score));
        for (const std::string& name : {Splitter(box), Threshold(box)}) m_view.Node(name).SetX(start + lengthOf(score));
    }
}

// Swaps the two nodes one after the other: the first shrinks for 0.1 s and hides, while the second
// waits 0.1 s at scale 0, then shows and grows. Running actions are stopped first, or the end of
// an earlier swap could hide the node that is now coming in.
void BoxMissionCell::ShowGetBox(bool show) {
    Node& coming = m_view.Node(show ? "getBox" : "mark");
    Node& going = m_view.Node(show ? "mark" : "getBox");
    going.StopAllActions();
    going.RunAction(Sequence({ScaleTo(kSwapSeconds, 0), HideNode()}));
    coming.StopAllActions();
    coming.SetScale(0);
    coming.RunAction(Sequence({Delay(kSwapSeconds), ShowNode(), ScaleTo(kSwapSeconds, 1)}));
}

void BoxMissionCell::CreateMissionView() { m_view.Build(*this, kMission); }

void BoxMissionCell::ShowMission(const BoxMissionCellEntry& entry) {
    // The name and the progress text share one width. The base class has written both before this
    // call, so the progress text can be measured here; if it takes 120 of 520, the name must fit
    // into 400.
    ShrinkToWidth(m_view.Node("name"), Screen::Points(kNameWidth) - m_view.Node("progress").ContentSize().width);
    m_view.Show("badge", entry.done || entry.state == Pv2::TASK_STATE_TAKEN);
    // A finished mission gets the complete badge even if its state is still TASK_STATE_TAKEN.
    m_view.Picture("badge").SetPicture(entry.done ? Mission::kCompleteBadge : Mission::kRunningBadge);
    m_view.Write("state", entry.done ? "完成" : "進行中");
    const bool consumes = entry.state == Pv2::TASK_STATE_CONSUME;
    // The tag remembers the state for which the local picture was last set. Only a change into or
    // out of TASK_STATE_CONSUME swaps the file, so taking or giving up a mission leaves the
    // picture alone. The base class asks for the web picture after this.
    if (consumes != (m_view.Node("picture").Tag() == Pv2::TASK_STATE_CONSUME)) {
        m_view.Node("picture").SetTag(static_cast<int>(entry.state));
        m_view.WebPicture("picture").SetTextureWithFile(std::string(kFolder) +
                                                        (consumes ? "BoxMission_Type_Consume.png" : "BoxMission_Type_Mission.png"));
    }
}

std::string BoxMissionCell::PictureName(const BoxMissionCellEntry& entry) const {
    if (entry.state == Pv2::TASK_STATE_CONSUME) return Mission::IsVip() ? "Vip_Consume" : "Normal_Consume";
    return Mission::IsVip() ? "Vip" : "Normal";
}
