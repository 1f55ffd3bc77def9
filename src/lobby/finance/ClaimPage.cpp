/*
 * Lists the prizes that wait to be claimed and handles the answers to claims.
 * `RebuildAllFinanceCellEntries` turns the client's prizes into entries for the table. After a
 * successful claim, `GetItemCallBack` removes just that entry, without asking for the list again.
 */
#include "lobby/finance/ClaimPage.h"

#include <map>

#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "lobby/finance/ItemFrame.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

constexpr float kTitleHeight = 48;

// clang-format off
const ui::Rows kBar{kLobbyGameFolder, {
    {"titles", ui::NineSlice, "CommonUI_LobbyGame_TitleBlock.png", "", ui::kTop, {.anchor = ui::kTop}},
}};

// Each line stands midway between two titles: 0.21 lies between 0.10 and 0.32.
const ui::Rows kTitles{kLobbyGameFolder, {
    {"", ui::Text,    "獲得時間",                         "", {0.10f, 0.5f}},
    {"", ui::Text,    "道具名稱",                         "", {0.32f, 0.5f}},
    {"", ui::Text,    "獲得來源",                         "", {0.54f, 0.5f}},
    {"", ui::Text,    "領取期限",                         "", {0.76f, 0.5f}},
    {"", ui::Picture, "CommonUI_LobbyGame_TitleLine.png", "", {0.21f, 0.5f}},
    {"", ui::Picture, "CommonUI_LobbyGame_TitleLine.png", "", {0.43f, 0.5f}},
    {"", ui::Picture, "CommonUI_LobbyGame_TitleLine.png", "", {0.65f, 0.5f}},
}};

const std::map<int, const char*> kRefusals = {
    {Pv2::GET_PRIZE_ITEM_CHEST_IS_FULL,  "收納空間不足\n\n請空出收納空間或是購買收納盒"},
    {Pv2::GET_PRIZE_ITEM_INVALID_INDEX,  "該物品已超過領取期限！"},
    {Pv2::GET_PRIZE_ITEM_ALREADY_GOTTEN, "該物品已領取！"},
};
// clang-format on

}

bool ClaimPage::Init(engine::Size size, std::shared_ptr<IFinanceClient> finance) {
    m_finance = std::move(finance);
    SetContentSize(size);
    const float titleHeight = engine::Screen::Points(kTitleHeight);
    ui::View view;
    view.Build(*this, kBar);
    // The bar gets its size before the titles are built into it, as their positions are fractions
    // of the bar.
    view.Node("titles").SetContentSize({size.width, titleHeight});
    view.Build(view.Node("titles"), kTitles);
    m_table = Table::Create({size.width, size.height - titleHeight}, engine::ScrollDirection::Down);
    AddChild(m_table);
    return true;
}

void ClaimPage::RebuildAllFinanceCellEntries() {
    std::vector<Pv2::PrizeItemContent> prizes;
    if (!m_finance->GetVItemList(prizes)) TellPlayer("領取專區目前未開放");
    // Prizes that don't expire get the first day of `FinanceCell::kYearOfNoDeadline` as their
    // deadline, so each entry has a date.
    const auto never = Velkor::DateTime::FromDate(FinanceCell::kYearOfNoDeadline, 1, 1);
    m_entries.clear();
    for (const Pv2::PrizeItemContent& prize : prizes) m_entries.emplace_back(prize, prize.expires ? prize.expireTime : never, m_finance);
    m_table->SetEntries(m_entries);
}

void ClaimPage::GetItemCallBack(std::uint8_t result, std::uint32_t prizeId) {
    // A missing answer is handled first, or it would be reported as a refusal.
    if (result == IFinanceClient::kNoAnswer) return TellOfNoAnswer();
    if (result != Pv2::GET_PRIZE_ITEM_SUCCESS) {
        // Results without a text of their own get the general message that the system is busy.
        TellPlayer(kRefusals.contains(result) ? kRefusals.at(result) : "系統忙碌中，請待會再試！");
        return Velkor::Trace::WriteInfo("[領取虛寶失敗 result(%d) idx(%d)]", result, prizeId);
    }
    const auto entry = std::ranges::find(m_entries, prizeId, &FinanceCellEntry::prizeId);
    // The prize may no longer be listed, for instance if the entries were rebuilt in the meantime.
    if (entry == m_entries.end()) return;
    const VitemManager& catalogue = *VitemManager::Instance();
    if (VitemInfo item; catalogue.FindVitemInfo(static_cast<std::uint32_t>(catalogue.GetVitemId(entry->itemCode)), item))
        TellPlayer(Velkor::Sprintf("領取「%s」%d顆 成功", Velkor::NarrowString(item.name), entry->count));
    // Comes after the message, which still reads the entry's code and count. If the item's name
    // isn't known, the entry goes without a message.
    m_entries.erase(entry);
    m_table->SetEntries(m_entries);
}

}
