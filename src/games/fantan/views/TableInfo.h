#pragma once
#include "games/table/wire/Seating.h"
#include "ui/View.h"

namespace Fantan {

/// The words about the table, in its lower part.
class TableInfo : public engine::Node {
public:
    static TableInfo* Create() { return engine::Make<TableInfo>(); }

    /// Two centred lines: room, hand and stake, and below them the rules.
    void UpdateTableInfo(const Table::TableData& table, int round, int rounds, const std::string& title);

    // Or just a title, in the corner.
    void ShowThemeTitle(const std::string& text);
    void ShowTableInfo(const std::string& text) { ShowThemeTitle(text); }

private:
    void AddLine(const std::vector<std::string>& texts, float y);
};

}
