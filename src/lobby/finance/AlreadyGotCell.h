#pragma once
#include "lobby/finance/PrizeCellEntry.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// A row of the record of claimed prizes.
class AlreadyGotCell : public BaseCell {
public:
    static AlreadyGotCell* Create(const AlreadyGotCellEntry& entry) { return engine::Make<AlreadyGotCell>(entry); }
    using BaseCell::Init;
    bool Init(const AlreadyGotCellEntry& entry);
    engine::Size GetCellSize() override { return ContentSize(); }

    void UpdateInfo();  // names an item that the catalogue didn't know before

protected:
    void OnFrame(float) override { UpdateInfo(); }

private:
    void ShowPrize(const std::string& name, const char* amountPattern);

    ui::View m_view;
    AlreadyGotCellEntry m_entry;
    int m_unnamedItem = -1;
};

}
