/*
 * Shows the player's emote packets as a scrolling list and reports a touched row through a
 * callback. setData asks a Lua script for the packets and sorts them into m_packets, which the
 * cells and the owner of the list both read by row, so a row number holds only until the next
 * setData. A touch doesn't move the blue frame by itself: the owner has to answer with MarkRow.
 */
#include "games/mahjong/views/hud/EmotionIconSelectLayer.h"

#include <algorithm>

#include "core/time/DateTime.h"
#include "models/StarAgent.h"
#include "script/LuaJson.h"
#include "ui/View.h"

namespace LumoMJ {

using namespace engine;
namespace ui = PvMobile::ui;

namespace {

struct EmoteUserInfo {
    Velkor::DateTime deadLine = Velkor::DateTime::Now();
    int emoteId = 1;
    std::string emoteName = "i寶寶";

    void Fields(Velkor::FieldVisitor& v) {
        v.Date("deadLine", deadLine);
        v.I32("emoteId", emoteId);
        v.Text("emoteName", emoteName);
    }
};

struct EmoteUserInfoList {
    // The 1 is a count, not an id: the list starts with one element that has the defaults above,
    // which is packet 1.
    std::vector<EmoteUserInfo> emoteUserInfoList{1};  // everybody has the first packet

    void Fields(Velkor::FieldVisitor& v) { v.List16("emoteUserInfoList", emoteUserInfoList); }
};

// clang-format off
const ui::Rows kCell{"Lua/StarAgentResource/", {
    {"ground", ui::Picture, "buy_select.png",            "", {}, {.anchor = ui::kBottom, .offset = {90, 0}}},
    {"chosen", ui::Picture, "Emotionicon_Blueframe.png", "", {}, {.offset = {83, 32}, .tag = 10}},
    {"title",  ui::Text,    "",                          "", {}, {.offset = {80, 32}, .size = 32, .box = {220, 70}, .align = AlignX::Centre, .alignY = AlignY::Centre, .tag = 20}},
}};
// clang-format on

}

bool EmotionIconSelectLayer::Init(Callback<void(int)> onSelChange) {
    constexpr Size kList{180, 237};
    m_onSelChange = std::move(onSelChange);
    m_list = TableView::Create(this, kList);
    m_list->SetDirection(ScrollDirection::Down);
    m_list->SetTableDelegate(this);
    // The point is meant for the middle of the list's top edge, so half the width and the full
    // height come off, which gives (18, 13).
    m_list->SetPosition(Vec2{108, 250} - kList.At(0.5f, 1));
    AddChild(m_list);
    return true;
}

void EmotionIconSelectLayer::setData() {
    EmoteUserInfoList owned;
    PvMobile::AskLuaJson("MallModel", "GetSelfEmoteInfo", nullptr, "EmoteUserInfoList", owned);
    m_packets.clear();
    for (const EmoteUserInfo& packet : owned.emoteUserInfoList) m_packets.push_back({packet.emoteId, true});
    // Compares downwards by the pair, so enabled packets come first and higher ids precede lower
    // ones: 1, 3, 2 becomes 3, 2, 1.
    std::ranges::sort(m_packets, std::greater(), [](const EmotionInfoData& row) { return std::pair(row.enabled, row.packetId); });
    // The selected row isn't reset here, so a caller should follow up with MarkRow.
    m_list->ReloadData();
}

// Only cells in view are changed. Rows that scroll in later get their frame from m_selected in
// CellAt.
void EmotionIconSelectLayer::MarkRow(std::size_t row) {
    m_selected = row;
    for (const auto& cell : m_list->CellsInView()) cell->Child("chosen")->SetVisible(cell->Index() == row);
}

TableCell* EmotionIconSelectLayer::CellAt(TableView* table, std::size_t row) {
    // A reused cell still has the text, colour and frame of its former row, so all three are set
    // below for every cell, new or not.
    TableCell* cell = table->FreeCell();
    if (!cell) {
        cell = TableCell::Create();
        ui::View().Build(*cell, kCell);
        cell->Child("chosen")->SetScaleX(0.7f);
    }
    auto* title = cell->ChildOf<Label>("title");
    // Titles are looked up from 0 while packet ids start at 1, so packet 3 asks for title 2.
    title->SetText(PvMobile::StarAgent::Instance()->GetTitleByEmotionIconPacketIndex(m_packets[row].packetId - 1));
    title->SetColour(m_packets[row].enabled ? kWhite : kGrey);
    cell->Child("chosen")->SetVisible(row == m_selected);
    return cell;
}

void EmotionIconSelectLayer::OnCellTouched(TableView*, TableCell* cell) {
    if (cell->Index() < m_packets.size()) m_onSelChange(static_cast<int>(cell->Index()));
}

}
