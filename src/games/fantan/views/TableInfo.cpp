/*
 * Turns the table's data into rows of labels. UpdateTableInfo starts from an empty node, so it
 * also removes a title written by ShowThemeTitle, which itself only adds a label.
 */
#include "games/fantan/views/TableInfo.h"

#include "core/text/Format.h"
#include "engine/Loop.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/wire/Codes.h"

namespace Fantan {

using Velkor::Sprintf;

void TableInfo::UpdateTableInfo(const Table::TableData& table, int round, int rounds, const std::string& title) {
    constexpr std::int64_t kBigHeadPoints = 40;
    // Gives the first text if the table has the rule, and otherwise the second, which is empty by
    // default.
    const auto with = [&](Rule rule, const char* text, const char* without = "") { return table.special & rule ? text : without; };
    // With the big head rule the line shows 40 times the base: a base of 5 gives 200.
    const std::string stake =
        table.special & RULE_BIG_HEAD ? Sprintf("大頭金額：%d", kBigHeadPoints * table.base) : Sprintf("每分金額：%d", table.base);
    RemoveAllChildren();
    AddLine({title, Sprintf("第%d/%d局", round, rounds), stake}, 0.12f);
    // The inner choice only picks the wording of the row bonus; without that bonus the text is
    // empty.
    AddLine({with(RULE_ROW_BONUS, with(RULE_CLOSED_ROWS, "斬龍加分", "接龍加分")), with(RULE_CLEAR_BONUS, "脫手加分"),
             with(RULE_CLOSED_ROWS, "斬龍模式", "接龍模式"), with(RULE_DEVIL_CARDS, "龍魂"), with(RULE_NO_EXTENSION, "禁延長")},
            0.07f);
}

void TableInfo::AddLine(const std::vector<std::string>& texts, float y) {
    const float gap = engine::Screen::Points(18);
    engine::Node* line = Node::Create();
    float x = 0;
    for (const std::string& text : texts) {
        // Skipped texts add no gap, so the rules that apply stay evenly spaced.
        if (text.empty()) continue;
        // The texts are in front of the player's cards, so they need an outline.
        engine::Label* label = ui::MakeText(text, Bold(24, {243, 234, 172}, ui::kBlack));
        label->SetAnchor(ui::kLeft);
        label->SetPosition(x, 0);
        line->AddChild(label);
        x += label->ContentSize().width + gap;
    }
    line->SetPassesOpacity(true);
    // The loop leaves one gap too many in x. Texts of 100 and 60 with a gap of 18 give x = 196, so
    // the line is 178 wide and starts 89 left of the centre.
    line->SetPosition(DisplayFix::Percent({0.5f, y}) - engine::Vec2{(x - gap) / 2, 0});
    AddChild(line);
}

void TableInfo::ShowThemeTitle(const std::string& text) {
    engine::Label* label = ui::MakeText(text, Bold(26));
    label->SetPosition(DisplayFix::Percent({0.1f, 0.026f}));
    AddChild(label);
}

}
