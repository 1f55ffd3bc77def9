/*
 * Builds one row for a claimable prize out of the shared prize columns, a framed picture, the
 * item's name and amount, and a claim button. `Init` places the widgets and then asks for frames.
 * From then on, `OnFrame` keeps the button in step with the client and calls `UpdateInfo` until
 * the name is written.
 */
#include "lobby/finance/FinanceCell.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/widgets/LookItem.h"
#include "lobby/finance/ItemFrame.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {

bool FinanceCell::Init(const FinanceCellEntry& entry) {
    m_entry = entry;
    SetContentSize(entry.m_cellSize);
    const int vitemId = VitemManager::Instance()->GetVitemId(entry.itemCode);
    // A code without an id gives a blank row. Returning false instead would make `Create` return
    // null.
    if (vitemId < 0) return true;
    m_vitemId = static_cast<std::uint32_t>(vitemId);

    entry.AddColumns(*this, {.secondTimeX = 0.76f, .widestSource = "一二三四五六七"});
    // `AddColumns` has already written the date 1900 here, so this has to come after it.
    if (entry.secondTime.Year() == kYearOfNoDeadline) FindOf<engine::Label>("secondTime")->SetText("無期限");
    ItemFrame* const frame = ItemFrame::AddTo(*this, ItemFrame::Small, {0.32f, 0.6f}, 1);
    frame->ShowItem(m_vitemId, ItemFrame::Description);
    // clang-format off
    m_view.Build(*frame, {"", {
        {"name",   ui::Text, "", "", {0.5f, -0.1f}, {.anchor = ui::kTop}},
        {"amount", ui::Text, "", "", {1.1f, 0.5f},  {.anchor = ui::kLeft}},
    }});
    m_view.Build(*this, {kLobbyGameFolder, {
        {"claim", ui::MenuItem, "CommonUI_LobbyGame_YellowSmallBtn{Normal,Selected,Enable}.png", "",      {0.96f, 0.47f}, {.anchor = ui::kRight}},
        {"",      ui::Text,     "領取",                                                          "claim", {0.5f, 0.565f}, {.size = 32, .colour = ui::kBlack}},
    }});
    // clang-format on
    m_view.OnClick("claim", {this, &FinanceCell::DoSendRequestGetPrizeItem});
    WantFrames();
    // Runs once by hand, so that the button and the name are right before the first frame.
    OnFrame(0);
    return true;
}

void FinanceCell::OnFrame(float) {
    // Without a client the button stays disabled, which is why `DoSendRequestGetPrizeItem` can use
    // the pointer unchecked.
    m_view.MenuItem("claim").SetEnabled(m_entry.financeClient && !m_entry.financeClient->IsClaimOpen(m_entry.prizeId));
    if (!m_isNamed) UpdateInfo();  // the item's name may arrive later than the prize
}

void FinanceCell::UpdateInfo() {
    VitemInfo item;
    if (!m_view.Find("name") || !VitemManager::Instance()->FindVitemInfo(m_vitemId, item)) return;
    WriteItemName(m_view, Velkor::NarrowString(item.name));
    m_view.Write("amount", Velkor::Sprintf("X %d", m_entry.count));
    m_isNamed = true;
}

void FinanceCell::DoSendRequestGetPrizeItem() const {
    if (!m_entry.financeClient->GetPrizeItem({{m_entry.prizeId}})) TellOfBusyServer();
}

}
