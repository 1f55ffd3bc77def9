/*
 * Builds the help book from tables of texts and pictures. HelpView::Create fixes the order of the
 * pages and has HelpCell::Create make each one: the shared title first, then the rows that kPages
 * holds for that kind. The pay table is the exception, as its bars are added by code on top of its
 * rows. Wording and layout can therefore be changed in the tables alone.
 */
#include "games/niuniu/views/HelpView.h"

#include "games/niuniu/views/Assets.h"

namespace NiuNiu {
namespace {

namespace ui = PvMobile::ui;
using engine::Rgb;

constexpr ui::Look Line(float size, Rgb colour = ui::kWhite) {
    return {.size = size, .colour = colour, .outline = Rgb{6, 0, 1}, .align = engine::AlignX::Centre};
}
// A look applies to a whole text, so a sentence with a stressed word is split into three rows.
// Their horizontal places are set by hand and need adjusting when the wording changes.
constexpr ui::Look kLine = Line(34), kStressed = Line(34, {253, 255, 76});
constexpr ui::Look kNote{.size = 28, .outline = Rgb{50, 0, 238}};
constexpr ui::Look kHeader{.size = 30, .colour = {164, 243, 250}, .outline = Rgb{18, 0, 2}};
// Lets one picture serve both sides of a symmetrical page: the copies sit at mirrored places, such
// as 0.365 and 0.635.
constexpr ui::Look kFlipped{.flipX = true};
constexpr char kTenPoints[] = "10、J、Q、K、大小王算是10點";

// clang-format off
const ui::Rows kTitle{"Lua/CrossCommonResource/HelpView/", {
    {"ribbon", ui::Mirrored, "HelpView_Ribbon.png",   "",       {0.5f, 0.85f}},
    {"",       ui::Picture,  "HelpView_Str_Rule.png", "ribbon", ui::kCentre},
}};

// Pages two and three explain the scoring. With J, Q, 10, 7 and 8, the first three make 30, a
// multiple of 10, so there is a bull; the other two make 15, whose last digit gives bull 5. Both
// pages put the same cards in the same places, so that only the bond and the caption move from the
// three cards to the two.
const std::map<HELP_CELL_TYPE, std::vector<ui::Row>> kPages = {
    {HELP_CELL_RULE_ONE, {
        {"", ui::Text,    "莊閒各發5張牌",         "", {0.500f, 0.725f}, Line(36)},
        {"", ui::Picture, "NiuCard_Five.png",      "", {0.500f, 0.350f}},
        {"", ui::Text,    kTenPoints,              "", {0.500f, 0.150f}, kNote},
    }},
    {HELP_CELL_RULE_TWO, {
        {"", ui::Text,    "任意3張牌之和為",       "", {0.350f, 0.725f}, kLine},
        {"", ui::Text,    "10",                    "", {0.525f, 0.725f}, kStressed},
        {"", ui::Text,    "的倍數為有妞",          "", {0.675f, 0.725f}, kLine},
        {"", ui::Picture, "NiuCard_LeftThree.png", "", {0.300f, 0.350f}},
        {"", ui::Picture, "BlueBond.png",          "", {0.300f, 0.4275f}},
        {"", ui::Picture, "HasNiu.png",            "", {0.300f, 0.175f}},
        {"", ui::Picture, "NiuCard_RightTwo.png",  "", {0.750f, 0.350f}},
    }},
    {HELP_CELL_RULE_THREE, {
        {"", ui::Text,    "其餘兩張牌加總",        "", {0.335f, 0.725f}, kLine},
        {"", ui::Text,    "個位數",                "", {0.550f, 0.725f}, kStressed},
        {"", ui::Text,    "即為牌型",              "", {0.700f, 0.725f}, kLine},
        {"", ui::Picture, "NiuCard_LeftThree.png", "", {0.300f, 0.350f}},
        {"", ui::Picture, "NiuCard_RightTwo.png",  "", {0.750f, 0.350f}},
        {"", ui::Picture, "RedBond.png",           "", {0.750f, 0.4275f}},
        {"", ui::Picture, "NiuFive.png",           "", {0.750f, 0.175f}},
    }},
    {HELP_CELL_RULE_FOUR, {
        {"", ui::Text,    "所有牌加總無法湊出10的倍數為無妞", "", {0.500f, 0.725f}, kLine},
        {"", ui::Picture, "NoNiu.png",             "", {0.500f, 0.400f}},
        {"", ui::Text,    kTenPoints,              "", {0.500f, 0.125f}, kNote},
    }},
    {HELP_CELL_RULE_FIVE, {
        {"", ui::Text,    "莊家一一與閒家比牌\n牌型大者為贏家，並依牌型倍率贏得彩金\n更多牌型倍率請點選牌桌上方倍率表", "", {0.5f, 0.625f}, kLine},
        {"", ui::Picture, "MoneyMountain.png",     "", {0.300f, 0.250f}},
        {"", ui::Picture, "MoreOdds.png",          "", {0.700f, 0.250f}},
    }},
    {HELP_CELL_ODDS_TABLE, {
        {"", ui::Picture, "OddsBgUp.png",          "", {0.365f, 0.680f}},
        {"", ui::Picture, "OddsBgUp.png",          "", {0.635f, 0.680f}, kFlipped},
        {"", ui::Picture, "OddBull.png",           "", {0.200f, 0.700f}},
        {"", ui::Picture, "OddBull.png",           "", {0.800f, 0.700f}, kFlipped},
        {"", ui::Picture, "OddsBgDown.png",        "", {0.200f, 0.275f}},
        {"", ui::Picture, "OddsBgDown.png",        "", {0.800f, 0.275f}, kFlipped},
        {"", ui::Picture, "OddTitle.png",          "", {0.500f, 0.575f}},
        {"", ui::Text,    "牌型",                  "", {0.225f, 0.575f}, kHeader},
        {"", ui::Text,    "倍率",                  "", {0.425f, 0.575f}, kHeader},
        {"", ui::Text,    "牌型",                  "", {0.575f, 0.575f}, kHeader},
        {"", ui::Text,    "倍率",                  "", {0.800f, 0.575f}, kHeader},
    }},
};
// clang-format on

constexpr Table::OddsLayout kChart{.rows = 4, .first = {0.32f, 0.475f}, .step = {0.365f, -0.1f}, .figureX = 0.925f, .nameSize = 30};

}

engine::Node* HelpCell::Create(HELP_CELL_TYPE kind) {
    engine::Node* page = Table::HelpBook::MakePage(kTitle);
    // A kind without rows still gives a page, with the title alone. The empty field is the one in
    // which kTitle lists its rows directly; rows taken from the map go in the field after it.
    if (const auto rows = kPages.find(kind); rows != kPages.end()) ui::View().Build(*page, {GameFile("HelpView/"), {}, rows->second});
    // Added after the rows, which include the background the bars lie on. The first bar, at 0.475,
    // is one step of 0.1 below the headers at 0.575, so moving one means moving the other.
    if (kind == HELP_CELL_ODDS_TABLE) AddOddsBars(*page, kChart);
    return page;
}

Table::HelpBook* HelpView::Create() {
    std::vector<engine::Node*> pages;
    // This list sets the order of the pages, not the enum, where the pay table comes last.
    for (const HELP_CELL_TYPE kind :
         {HELP_CELL_ODDS_TABLE, HELP_CELL_RULE_ONE, HELP_CELL_RULE_TWO, HELP_CELL_RULE_THREE, HELP_CELL_RULE_FOUR})
        pages.push_back(HelpCell::Create(kind));
    return Table::HelpBook::Create(pages, {0.5f, 0.475f});
}

}
