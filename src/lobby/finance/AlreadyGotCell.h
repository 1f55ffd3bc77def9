#pragma once
#include "lobby/finance/PrizeCellEntry.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// A row of the list of claimed prizes.
class AlreadyGotCell : public BaseCell {
public:
    static AlreadyGotCell* Create(const AlreadyGotCellEntry& entry) { return engine::Make<AlreadyGotCell>(entry); }
    using BaseCell::Init;
    bool Init(const AlreadyGotCellEntry& entry);
    engine::Size GetCellSize() override { return ContentSize(); }

    void UpdateInfo();  // writes the item's name as soon as `VitemManager` knows it

protected:
    void OnFrame(float) override { UpdateInfo(); }

private:
    void ShowPrize(const std::string& name, const char* amountPattern);

    ui::View m_view;
    AlreadyGotCellEntry m_entry;
    int m_unnamedItem = -1;  // the item whose name isn't known yet, or -1
};

}
