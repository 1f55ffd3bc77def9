/*
 * Turns a table of page descriptions into the nodes of a help book. `CreateHelpView` passes the
 * entries of `kPages` one by one to `MakePage`, which collects the rows of a page and lets the
 * book build them. The pages are handed over in the order of the table.
 */
#include "games/dragon/views/HelpView.h"

#include "games/dragon/views/Assets.h"

namespace DragonShoot {

namespace ui = PvMobile::ui;

namespace {

struct HelpPage {
    // The file name of a picture, since titles are drawn and not written as text.
    const char* title;
    float size;
    bool isCentred, hasBullets;
    std::vector<const char*> lines;
    std::vector<std::pair<const char*, engine::Vec2>> pictures;
};

// clang-format off
const HelpPage kPages[] = {
    {"/Lua/CrossCommonResource/HelpView/HelpView_Str_Rule.png", 28, false, true,
     {"第三張牌介於前兩張牌差距內即為射龍門", "前兩張牌相同，將以第三張比「大」或比「小」", "前兩張牌相鄰，退回所有下注金"},
     {{"HelpView_Page1_Pic_L.png", {0.27f, 0.32f}}, {"HelpView_Page1_Pic_R.png", {0.69f, 0.32f}}}},
    {"HelpView_Str_JP.png", 30, false, false,
     {"前兩張牌花色相同且各為J、K", "第三張牌為Q且花色一致可獨得所有巨額JP彩金"},
     {{"HelpView_Page2_Pic.png", {0.5f, 0.35f}}}},
    {"HelpView_Str_Flush_Fever.png", 28, true, false,
     {"玩家押注金額符合進入同花派對", "射中龍門且三張牌花色皆相同", "可進入同花派對免費贈獎遊戲"},
     {{"HelpView_Page3_Pic_L.png", {0.3f, 0.32f}}, {"HelpView_Page3_Pic_R.png", {0.7f, 0.32f}}}},
    {"HelpView_Str_Box.png", 30, false, false,
     {"撞柱後撲克牌與累積金額會標註於龍柱寶盒上", "獎勵依據累積五張牌型後大小決定倍數加總送給您"},
     {{"HelpView_Page4_Pic.png", {0.5f, 0.35f}}}},
};
// clang-format on

engine::Node* MakePage(const HelpPage& page) {
    std::vector<ui::Row> rows = {
        {"ribbon", ui::Mirrored, "/Lua/CrossCommonResource/HelpView/HelpView_Ribbon.png", "", {0.5f, 0.85f}},
        {"title", ui::Picture, page.title, "ribbon", ui::kCentre},
    };
    // A centred line is anchored in its middle at x 0.5. The others start at 0.15, which leaves
    // room for the bullets at 0.1.
    const ui::Look look{.anchor = page.isCentred ? ui::kCentre : ui::kLeft, .size = page.size, .outline = engine::Rgb{6, 0, 1}};
    float y = 0.74f;
    for (const char* line : page.lines) {
        rows.push_back({"line", ui::Text, line, "", {page.isCentred ? 0.5f : 0.15f, y}, look});
        if (page.hasBullets)
            rows.push_back({"bullet", ui::Picture, "/Lua/CrossCommonResource/Info/Icon_Star.png", "", {0.1f, y}, {.scale = 0.8f}});
        // Three lines come to lie at 0.74, 0.665 and 0.59, above the example pictures, which are
        // placed at 0.35 or lower.
        y -= 0.075f;
    }
    for (const auto& [picture, place] : page.pictures) rows.push_back({"example", ui::Picture, picture, "", place});
    return Table::HelpBook::MakePage({GameFile("HelpView/"), {}, rows});
}

}

Table::HelpBook* CreateHelpView() {
    std::vector<engine::Node*> pages;
    for (const HelpPage& page : kPages) pages.push_back(MakePage(page));
    return Table::HelpBook::Create(pages);
}

}
