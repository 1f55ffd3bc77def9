/*
 * Draws a row of the item list as a left and a right half, each of which holds a stack of items or
 * the summary of the used space. `Init` adds the stacks first and then the summary, if the entry
 * has one. Buttons that start a trade are collected in `m_buttons` together with that trade, and
 * `OnFrame` enables or disables them as the inventory allows. Clicks go to the callbacks in the
 * entry.
 */
#include "lobby/finance/VitemCell.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/widgets/LookItem.h"
#include "lobby/finance/ItemFrame.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using Velkor::Sprintf;

namespace {

// The height of a left or right half, not half of a height. It is less than the row height of 135
// that `TreasurePage` sets, which leaves a gap between rows.
constexpr float kHalfHeight = 120;
// The space is 19 slots plus 10 for each box, so 2 boxes give 39 and the full 50 give 519.
constexpr std::uint32_t kFreeSlots = 19, kSlotsPerBox = 10, kMostBoxes = 50;

// clang-format off
const ui::Rows kStack{kLobbyGameFolder, {
    {"count", ui::Text,     "",                                                              "",     {0.28f, 0.50f}},
    {"name",  ui::Text,     "",                                                              "",     {0.35f, 0.66f},  {.anchor = ui::kLeft}},
    {"",      ui::Picture,  "/CommonResource/Finance/Icoin36X36.png",                        "",     {0.35f, 0.33f},  {.anchor = ui::kLeft, .scale = 0.8f}},
    {"price", ui::Text,     "0",                                                             "",     {0.43f, 0.33f},  {.anchor = ui::kLeft}},
    {"sell",  ui::MenuItem, "CommonUI_LobbyGame_YellowSmallBtn{Normal,Selected,Enable}.png", "",     {0.88f, 0.47f}},
    {"",      ui::Text,     "販賣",                                                          "sell", {0.50f, 0.565f}, {.size = 32, .colour = ui::kBlack}},
}};

const ui::Rows kBuyBox{kLobbyGameFolder, {
    {"buyBox", ui::MenuItem, "CommonUI_LobbyGame_YollowBigBtn{Normal,Selected,Selected}.png", "",       {0.28f, 0.47f}},
    {"",       ui::Picture,  "/CommonResource/CommonUI/UserInfo/CommonUI_User_Diamond.png",   "buyBox", {0.144f, 0.57f}},
    {"",       ui::Text,     "購買收納盒",                                                    "buyBox", {0.57f, 0.565f}, {.size = 28, .colour = ui::kBlack}},
}};
// clang-format on

}

bool VitemCell::Init(const VitemCellEntry& entry) {
    // Must be set before `OnFrame` runs below, which asks the inventory about each button.
    m_inventory = entry.inventory;
    SetContentSize(entry.m_cellSize);
    for (const Pv2::VitemData& stack : entry.stacks) InitializeCellOfItemTable(stack, entry);
    if (entry.summary) AddSummary(*entry.summary, entry.onBuyBox);
    WantFrames();
    OnFrame(0);
    return true;
}

void VitemCell::OnFrame(float) {
    for (const auto& [button, trade] : m_buttons) button->SetEnabled(m_inventory->CanTrade(trade));
}

engine::Node& VitemCell::AddHalf(const char* picture) {
    // The first half added is the left one and the next the right one. This only works as long as
    // the cell has no children besides its halves.
    const bool isRight = ChildCount() > 0;
    Node* const half = ui::Make({"", ui::NineSlice, picture, "", {}, {.anchor = ui::kLeftBottom}}, kLobbyGameFolder);
    half->SetContentSize({ContentSize().width / 2, DisplayFix::Points(engine::Size{0, kHalfHeight}).height});
    half->SetPosition(DisplayFix::Percent(this, {isRight ? 0.501f : 0.001f, 0}));
    AddChild(half, isRight ? 0 : 1);  // the left half is in front, because the bubble of its `ItemFrame` reaches over the right half
    return *half;
}

void VitemCell::InitializeCellOfItemTable(const Pv2::VitemData& stack, const VitemCellEntry& entry) {
    Node& half = AddHalf("CommonUI_LobbyGame_RedBlock.png");
    ItemFrame::AddTo(half, ItemFrame::Big, {0.11f, 0.5f}, 1)->ShowItem(stack.vitemId, ItemFrame::StackDescription);
    ui::View view;
    view.Build(half, kStack);
    view.Write("count", Sprintf("X %d", stack.count));
    // The callback keeps copies of the slot and the stack, so it doesn't depend on the entry,
    // which is only passed by reference.
    view.OnClick("sell", [onSell = entry.onSell, stack] { onSell(stack); });
    // Changes only the node's name. `view` still finds the button under "sell" below.
    view.Node("sell").SetName(Sprintf("sell%d", stack.vitemId));
    m_buttons.emplace_back(&view.MenuItem("sell"), ItemTrade{ItemTrade::Sell, stack.vitemId});

    VitemInfo item;  // stays empty if the item is unknown
    VitemManager::Instance()->FindVitemInfo(stack.vitemId, item);
    WriteItemName(view, Velkor::NarrowString(item.name));
    view.Write("price", std::to_string(item.value));
    // The button is hidden, not removed, so the pointer in `m_buttons` stays valid for `OnFrame`.
    view.Show("sell", item.byte2 != 0);
}

void VitemCell::AddSummary(const VitemCellEntry::Summary& summary, const engine::Slot& onBuyBox) {
    Node& half = AddHalf("CommonUI_LobbyGame_RedBlock_Pure.png");
    const bool canBuy = summary.boxes < kMostBoxes;
    // The buy button takes up the left part, so the text starts to the right of it at 0.55. With
    // 50 boxes there is no button, and the text is centred.
    const float x = canBuy ? 0.55f : 0.5f;
    const ui::Look look{.anchor = canBuy ? ui::kLeft : ui::kCentre};
    ui::View view;
    // clang-format off
    view.Build(half, {"", {
        {"", ui::Text, Sprintf("使用格數：%d/%d", summary.stacks, kFreeSlots + kSlotsPerBox * summary.boxes), "", {x, 0.66f}, look},
        {"", ui::Text, Sprintf("收納盒：%d", summary.boxes),                                                  "", {x, 0.33f}, look},
    }});
    // clang-format on
    if (!canBuy) return;
    view.Build(half, kBuyBox);
    view.OnClick("buyBox", onBuyBox);
    m_buttons.emplace_back(&view.MenuItem("buyBox"), ItemTrade{ItemTrade::BuyBox});
}

}
