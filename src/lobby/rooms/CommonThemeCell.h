#pragma once
#include "lobby/rooms/ThemeCellEntries.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// A cell of a game's room list: one room at one stake. If the player can't enter the room, the cell is darkened and says why.
class CommonThemeCell : public BaseCell, public ThemeHolder {
public:
    static CommonThemeCell* Create(const CommonThemeCellEntry& entry) { return engine::Make<CommonThemeCell>(entry); }
    using BaseCell::Init;
    bool Init(const CommonThemeCellEntry& entry);

    const CommonThemeCellEntry& GetEntry() const { return m_entry; }
    BasicThemeData getThemeData() const override { return m_entry.themeData; }

    engine::Size GetCellSize() override { return ContentSize(); }
    void Selected() override { Press(0.96f); }
    void UnSelected() override { Press(1); }

private:
    void InitCell();
    void AddIcons();
    void AddLock();
    void Press(float scale);

    CommonThemeCellEntry m_entry;
    ui::View m_view;
};

}
