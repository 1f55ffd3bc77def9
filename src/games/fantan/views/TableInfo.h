#pragma once
#include "games/table/wire/Seating.h"
#include "ui/View.h"

namespace Fantan {

/// The text about the table and its rules, in the lower part of the screen.
class TableInfo : public engine::Node {
public:
    static TableInfo* Create() { return engine::Make<TableInfo>(); }

    /// Writes two centred lines: the room, the round and the stake, and below them the rules.
    void UpdateTableInfo(const Table::TableData& table, int round, int rounds, const std::string& title);

    // `ShowThemeTitle` and `ShowTableInfo` write only a title, in the lower left corner.
    void ShowThemeTitle(const std::string& text);
    void ShowTableInfo(const std::string& text) { ShowThemeTitle(text); }

private:
    void AddLine(const std::vector<std::string>& texts, float y);
};

}
