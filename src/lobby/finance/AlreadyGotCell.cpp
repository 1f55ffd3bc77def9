/*
 * Builds a row for a prize that was already claimed. Currencies have fixed names and are written
 * at once, while other items are looked up in `VitemManager`, again on each frame until their name
 * is found. `m_unnamedItem` holds the item's id during that time.
 */
#include "lobby/finance/AlreadyGotCell.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/tree/Layer.h"
#include "lobby/finance/ItemFrame.h"

namespace PvMobile {
namespace {

const std::map<std::string, const char*> kMoneyNames = {{"00020001", "ｉ幣"}, {"00020002", "鑽石"}, {"00030001", "金幣"}};

}

bool AlreadyGotCell::Init(const AlreadyGotCellEntry& entry) {
    m_entry = entry;
    SetContentSize(entry.m_cellSize);
    AddChild(engine::ColourLayer::Create({0, 0, 0, 100}, entry.m_cellSize));
    const auto money = kMoneyNames.find(entry.itemCode);
    if (money == kMoneyNames.end()) m_unnamedItem = VitemManager::Instance()->GetVitemId(entry.itemCode);
    // A code that is neither a currency nor a known item leaves a row with just its background.
    if (money == kMoneyNames.end() && m_unnamedItem < 0) return true;

    entry.AddColumns(*this, {.secondTimeX = 0.81f, .widestSource = "一二三四五六七八九"});
    // clang-format off
    m_view.Build(*this, {"", {
        {"name",   ui::Text, "", "", {0.3f, 0.70f}, {.anchor = ui::kTop}},
        {"amount", ui::Text, "", "", {0.3f, 0.45f}, {.anchor = ui::kTop}},
    }});
    // clang-format on
    if (money != kMoneyNames.end()) ShowPrize(money->second, "%d枚");
    // The texts must have been built by now, because a name that is already known is written
    // immediately.
    UpdateInfo();
    if (m_unnamedItem >= 0) WantFrames();  // the item's name may arrive later than the prize
    return true;
}

void AlreadyGotCell::UpdateInfo() {
    VitemInfo item;
    if (m_unnamedItem < 0 || !VitemManager::Instance()->FindVitemInfo(static_cast<std::uint32_t>(m_unnamedItem), item)) return;
    // Ends the search, so later frames return at the first test.
    m_unnamedItem = -1;
    ShowPrize(Velkor::NarrowString(item.name), "%d顆");
}

void AlreadyGotCell::ShowPrize(const std::string& name, const char* amountPattern) {
    WriteItemName(m_view, name);
    m_view.Write("amount", Velkor::Sprintf(amountPattern, m_entry.count));
}

}
