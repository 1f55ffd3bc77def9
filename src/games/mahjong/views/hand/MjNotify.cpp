/*
 * Lays out a panel of waits as a grid of entries and shows it in one of two places, by the picked
 * tile or by the tips button. A caller sets the number of entries, fills them by index and then
 * opens the panel. Entries are copies of the first one and are kept for reuse, so the number that
 * exist, the number laid out and the number filled are tracked apart.
 */
#include "games/mahjong/views/hand/MjNotify.h"

#include "engine/scenes/SceneFile.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Scene.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

using engine::Vec2;
using PvMobile::WriteText;

namespace {

constexpr int kColumns = 7;

}

bool MjNotify::Init() {
    Node& root = AddCentredScene(*this, GameFile("Csd/Play/MjNotify/MjNotifyLayer.csb"));
    m_cardPlace = NodeIn(root, "ClickCardNode");
    m_tipsPlace = NodeIn(root, "ClickTipsNode");
    m_tipsHome = m_tipsPlace->Position();
    m_block = NodeIn(root, "Notify");
    m_frame = NodeIn(root, "Frame");
    m_head = NodeIn(root, "HuRef");
    m_entries.push_back(NodeIn(root, "Notify_0"));
    // Must come before the copies are made, since the label is written to the first entry alone.
    WriteText(*m_entries.front(), "fan", PlayDataMgr::Instance()->getGameType() != 0 ? "番" : "台");
    setShowCardNum(kMostEntries);
    Clear();
    return true;
}

void MjNotify::MakeEntry() {
    Node& first = *m_entries.front();
    const int index = static_cast<int>(m_entries.size());
    // Index 9 goes to column 2 of row 1, one entry height below the first row.
    const int column = index % kColumns, row = index / kColumns;
    Node* entry = engine::SceneFile::Copy(&first);
    entry->SetPosition(first.Position() + first.ContentSize().At(static_cast<float>(column), static_cast<float>(-row)));
    m_head->AddChild(entry, 0, "Notify_" + std::to_string(index));
    m_entries.push_back(entry);
}

void MjNotify::setShowCardNum(int count) {
    m_count = m_laidOut = std::max(count, 0);
    while (std::ssize(m_entries) < m_laidOut) MakeEntry();
    for (int index = 0; index < std::ssize(m_entries); ++index) m_entries[index]->SetVisible(index < m_laidOut);

    // For 9 entries this gives 7 columns and 1 further row. 7 entries still need no further row,
    // as 6 / 7 is 0.
    const int columns = std::min(m_laidOut, kColumns), moreRows = std::max(m_laidOut - 1, 0) / kColumns;
    const Vec2 size =
        m_head->ContentSize().At(1, 1) + m_entries.front()->ContentSize().At(static_cast<float>(columns), static_cast<float>(moreRows));
    m_frame->SetContentSize({size.x, size.y});
    m_head->SetPosition(-size.x / 2, size.y);
    m_tipsPlace->SetPosition(m_tipsHome - Vec2{size.x / 2, 0});  // the right edge stays where it is
}

// A negative number or an index that isn't laid out changes nothing. The count becomes index + 1,
// so entries must be filled in rising order for getShowCardNum to be right.
void MjNotify::PlayAndPause(int index, int tai, int remaining) {
    Node* entry = index < kMostEntries && tai >= 0 && remaining >= 0 ? GetEntry(index) : nullptr;
    if (!entry) return;
    m_count = index + 1;
    WriteText(*entry, "fanNum", std::to_string(tai));
    WriteText(*entry, "cardNum", std::to_string(remaining));
}

engine::Node* MjNotify::GetEntry(int index) const { return index >= 0 && index < m_laidOut ? m_entries[index].Get() : nullptr; }

void MjNotify::Open(int mode) {
    if (m_locked) return;
    for (int index = 0; index < m_laidOut; ++index) m_entries[index]->SetVisible(true);
    if (mode == InPlace) return;
    const bool atTile = mode == AtPickedTile;
    m_cardPlace->SetVisible(atTile);
    m_tipsPlace->SetVisible(!atTile);
    (atTile ? m_cardPlace : m_tipsPlace)->AddChild(m_block);
    if (mode == AtTipsButton) m_tipsPlace->RunAction(engine::FadeIn(0.1f));
}

// Keeps m_laidOut, so Open can show the same entries again without a new layout.
void MjNotify::End() {
    for (const auto& entry : m_entries) entry->SetVisible(false);
    m_cardPlace->SetVisible(false);
    m_tipsPlace->SetVisible(false);
}

void MjNotify::Clear() {
    End();
    m_count = m_laidOut = 0;
}

}
