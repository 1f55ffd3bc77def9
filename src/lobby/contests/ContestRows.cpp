/*
 * Lays out the rows of the award and condition tables, and the line that rows have along their
 * bottom edge. A condition table is framed by a top and a bottom cell without text. It comes in a
 * full form with background pictures and a compact form for half the screen's width.
 */
#include "lobby/contests/ContestRows.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "lobby/contests/ContestRules.h"
#include "ui/View.h"
#include "ui/lists/BaseTableView.h"
#include "ui/texts/TextFit.h"

using namespace PvMobile;

namespace {

constexpr engine::Rgb kInk{5, 54, 59};
constexpr float kTextShare = 0.68f;  // greatest width of a text beside another one, as a fraction of the row

// clang-format off
const ui::Rows kAward{"", {
    {"rank",   ui::Text, "", "", {0.05f, 0.5f}, {.anchor = ui::kLeft, .size = 32}},
    {"award",  ui::Text, "", "", {0.95f, 0.5f}, {.anchor = ui::kRight, .size = 32, .colour = {255, 223, 58}, .outline = ui::kBlack}},
}};
const ui::Rows kCondition{"", {
    {"text",   ui::Text, "", "", {0.05f, 0.5f}, {.anchor = ui::kLeft, .size = 32}},
    {"points", ui::Text, "", "", {0.95f, 0.5f}, {.anchor = ui::kRight, .size = 36, .colour = ui::kYellow, .outline = ui::kBlack}},
}};
// clang-format on

}

void Contest::Underline(engine::Node& row) {
    // Reads the row's width, so set the content size before calling this. A row 1280 wide gets a
    // line of 1230.
    const float width = row.ContentSize().width - 50;
    ui::View().Build(row, {"CommonResource/CommonUI/LobbyGame/",
                           {{"", ui::Picture, "CommonUI_LobbyGame_Simple_Line.png", "", ui::kBottom, {.box = {width, 0}}}}});
}

bool ContestAwardCell::Init(const Pv2::AwardDescription& award, const std::string& background) {
    SetContentSize({engine::Screen::VisibleSize().width, engine::Sprite::Create(background)->ContentSize().height});
    Contest::Underline(*this);
    ui::View view;
    view.Build(*this, kAward);
    view.Write("rank", Velkor::NarrowString(award.rankDescription));
    view.Write("award", Contest::AwardText(award));
    ShrinkToWidth(view.Node("award"), ContentSize().width * kTextShare);
    return true;
}

void ContestConditionCell::FillTable(BaseTableView& table, const Pv2::ConditionDescriptionGroup& conditions, bool compact) {
    // Adds to whatever the table already holds, and refreshes it once at the end. Even without
    // conditions, the top and bottom cells are there.
    table.AddCell(create("CommonResource/ContestDetailPanel/Condition/Contest_CellBg_Top.png", compact));
    for (const Pv2::ConditionDescription& condition : conditions) table.AddCell(create(condition, Contest::kRowPicture, compact));
    table.AddCell(create("CommonResource/ContestDetailPanel/Condition/Contest_CellBg_Bottom.png", compact));
    table.Refresh();
}

bool ContestConditionCell::Init(const Pv2::ConditionDescription* condition, const std::string& picture, bool compact) {
    if (compact) {
        const engine::Size visible = engine::Screen::VisibleSize();
        // Compact cells ignore the picture and take their height from the screen: four conditions
        // with both end cells fill 4 * 0.1 + 2 * 0.05 = half of it.
        SetContentSize({visible.width / 2, visible.height * (condition ? 0.1f : 0.05f)});
    } else {
        auto* background = engine::Sprite::Create(picture);
        background->SetAnchor(ui::kLeftBottom);
        SetContentSize(background->ContentSize());
        AddChild(background);
    }
    if (!condition) return true;

    ui::View view;
    view.Build(*this, kCondition);
    view.Write("text", Velkor::NarrowString(condition->conditionDescription));
    // The dark ink is for the background picture, which compact cells don't have.
    if (!compact) view.Text("text").SetTextColour(kInk);
    // A condition with a score stops at 0.05 + 0.68 = 0.73 of the row, which leaves the rest for
    // the points. With score 0 the points are hidden, so the text may be wider.
    ShrinkToWidth(view.Node("text"), ContentSize().width * (condition->score ? kTextShare : 0.9f));
    view.Write("points", Velkor::Sprintf("%d分", condition->score));
    view.Show("points", condition->score != 0);
    return true;
}
