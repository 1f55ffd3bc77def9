/*
 * Builds the three pages of the help from tables of text rows and hands them to `HelpBook`, each
 * with its own scene file. The first two pages are fixed tables, while `ActionRows` computes the
 * third from pairs of term and meaning. Positions are fractions, and a larger y is higher up.
 */
#include "games/blackjack/views/HelpView.h"

#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"

namespace BlackJack {

using namespace PvMobile;

namespace {

constexpr ui::Look KindLabel(float size, engine::Vec2 anchor = ui::kCentre) {
    return {.anchor = anchor, .size = size, .colour = {246, 246, 246}, .outline = engine::Rgb{34, 14, 137}, .outlineWidth = 3};
}

// The two long names are anchored at their left edge, so they start at the same x whatever their
// width.
constexpr ui::Look kKind = KindLabel(28), kLongKind = KindLabel(28, ui::kLeft), kHeading = KindLabel(36);
constexpr ui::Look kLine{.anchor = ui::kLeft, .outline = ui::kBlack};
constexpr ui::Look kTerm{.anchor = ui::kLeft, .colour = {30, 242, 255}, .outline = ui::kBlack};

// clang-format off
const ui::Rows kKinds{"", {
    {"", ui::Text, "一般贏牌",        "", {0.13f, 0.606f}, kKind},
    {"", ui::Text, "過五關",          "", {0.13f, 0.357f}, kKind},
    {"", ui::Text, "三條7",           "", {0.13f, 0.108f}, kKind},
    {"", ui::Text, "Black Jack",      "", {0.55f, 0.606f}, kLongKind},
    {"", ui::Text, "皇家 Black Jack", "", {0.55f, 0.357f}, kLongKind},
    {"", ui::Text, "同花順",          "", {0.62f, 0.108f}, kKind},
}};

// Headings stand further right than the lines below them. A new line needs its own y, since
// nothing here is laid out automatically.
const ui::Rows kRules{"", {
    {"", ui::Text, "莊家",                                                            "", {0.12f, 0.769f}, kHeading},
    {"", ui::Text, "莊家牌面總點數16點以下必須要牌；總點數17點以上不能要牌。",        "", {0.06f, 0.658f}, kLine},
    {"", ui::Text, "特殊",                                                            "", {0.12f, 0.522f}, kHeading},
    {"", ui::Text, "A可當作1點或為11點，2至10以牌面數值計算，J、Q、K 各算為10點。",   "", {0.06f, 0.416f}, kLine},
    {"", ui::Text, "玩家拿到BlackJack或特殊牌型直接獲勝，不需跟莊家比點數",           "", {0.06f, 0.340f}, kLine},
    {"", ui::Text, "同花順：同花色且手牌為6、7、8總和為21點的牌型",                   "", {0.06f, 0.264f}, kLine},
    {"", ui::Text, "皇家21點：手牌為黑桃A、黑桃J",                                    "", {0.06f, 0.188f}, kLine},
}};

// The order here is the order on the page. A line with a null term continues the explanation above
// it, so it must follow that line.
constexpr struct {
    const char* term;  // null if the line belongs to the term above
    const char* meaning;
} kActions[] = {
    {"要牌",  "多拿一張牌"},
    {"停牌",  "不再拿牌"},
    {"分牌",  "首牌為兩張同樣點數，可將牌分成兩墩，多下一墩籌碼"},
    {"加倍",  "發完首兩張牌後選擇加倍，下注金額加倍並須多要一張牌"},
    {"保險",  "莊家明牌拿到A，可購買保險(保險金額為押注的一半)"},
    {nullptr, "結算莊家為BlackJack時，購買保險者可獲得保險金的兩倍"},
    {nullptr, "若非BlackJack則保險金沒收"},
};
// clang-format on

ui::Rows ActionRows() {
    // Seven lines run from 0.664 down to 0.19. Each further line needs another 0.079 of the
    // height.
    constexpr float kFirstLine = 0.664f, kLineStep = 0.079f;
    ui::Rows page{"", {}, {{"", ui::Text, "玩家", "", {0.12f, 0.769f}, kHeading}}};
    float y = kFirstLine;
    for (const auto& [term, meaning] : kActions) {
        // The colon is a row of its own at a fixed x, so the colons line up however long the terms
        // are.
        if (term) {
            page.more.push_back({"", ui::Text, term, "", {0.06f, y}, kTerm});
            page.more.push_back({"", ui::Text, "：", "", {0.12f, y}, kLine});
        }
        page.more.push_back({"", ui::Text, meaning, "", {0.15f, y}, kLine});
        y -= kLineStep;
    }
    return page;
}

}

Table::HelpBook* CreateHelpView() {
    using Table::HelpBook;
    // The order of this list is the order of the pages.
    return HelpBook::Create({HelpBook::MakePage(kKinds, GameFile("HelpView/HelpView_1.csb")),
                             HelpBook::MakePage(kRules, GameFile("HelpView/HelpView_2.csb")),
                             HelpBook::MakePage(ActionRows(), GameFile("HelpView/HelpView_3.csb"))});
}

}
