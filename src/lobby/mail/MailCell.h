#pragma once
#include "ui/lists/BaseCell.h"

namespace PvMobile {

struct MailCellEntry {
    bool m_isRead = false;
    bool m_isSelected = false;  // true if the letter is ticked for deletion
    std::int32_t m_mailIndex = 0;
    std::int32_t m_sendTime = 0;
    std::string m_peerName;
    std::string m_title;
    engine::Size m_cellSize;
    engine::Callback<void(BaseCell*)> m_onClick;  // called after a tap anywhere in the row, also on the tick box
};

/// A row of the mailbox: unread mark, tick box, date, sender and title.
class MailCell : public BaseCell {
public:
    static constexpr float kHeight = 120;

    static MailCell* Create(const MailCellEntry& entry) { return engine::Make<MailCell>(entry); }
    using BaseCell::Init;
    bool Init(const MailCellEntry& entry);
    engine::Size GetCellSize() override { return ContentSize(); }

    static std::string DateText(std::int32_t sendTime);
};

}
