#pragma once
#include "models/wire/contests/ContestRecords.h"
#include "ui/lists/BaseCell.h"

class BaseTableView;

/// The row of one award: the places that win it, and what they win.
class ContestAwardCell : public BaseCell {
public:
    static ContestAwardCell* create(const Pv2::AwardDescription& award, const std::string& background) {
        return engine::Make<ContestAwardCell>(award, background);
    }
    using BaseCell::Init;
    bool Init(const Pv2::AwardDescription& award, const std::string& background);

    engine::Size GetCellSize() override { return ContentSize(); }
};

/// A row of the table of a contest's conditions: one condition with its points, or the upper or lower edge of the table. A compact row is
/// half as wide as the screen and has no picture.
class ContestConditionCell : public BaseCell {
public:
    static ContestConditionCell* create(const std::string& picture, bool compact = false) {
        return engine::Make<ContestConditionCell>(nullptr, picture, compact);
    }
    static ContestConditionCell* create(const Pv2::ConditionDescription& condition, const std::string& picture, bool compact = false) {
        return engine::Make<ContestConditionCell>(&condition, picture, compact);
    }
    static void FillTable(BaseTableView& table, const Pv2::ConditionDescriptionGroup& conditions, bool compact);
    using BaseCell::Init;
    bool Init(const Pv2::ConditionDescription* condition, const std::string& picture, bool compact);

    engine::Size GetCellSize() override { return ContentSize(); }
};

namespace PvMobile::Contest {

inline constexpr char kRowPicture[] = "CommonResource/ContestDetailPanel/Condition/Contest_CellBg.png";

void Underline(engine::Node& row);  // adds a line at the row's lower edge

}
