#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// The panel with the waits of the local player's hand, each with its tai and its number of unseen copies.
class MjNotify : public engine::Node {
public:
    enum Mode { AtPickedTile, AtTipsButton, AtTipsButtonAtOnce, InPlace };
    static constexpr int kMostEntries = 14;

    bool Init() override;

    void setShowCardNum(int count);
    int getShowCardNum() const { return m_count; }
    void PlayAndPause(int index, int tai, int remaining);
    engine::Node* GetEntry(int index) const;  // null if the panel has no such entry at present

    void Open(int mode);
    void setLocked(bool locked) { m_locked = locked; }  // a locked panel doesn't open
    void End();
    void Clear();
    void closeTinCardTips() { m_tipsPlace->SetVisible(false); }
    bool isReadyToTin() const { return m_cardPlace->IsVisible(); }
    bool isShowTinCardTips() const { return m_tipsPlace->IsVisible(); }

private:
    void MakeEntry();

    engine::Strong<engine::Node> m_block, m_frame, m_head, m_cardPlace, m_tipsPlace;
    std::vector<engine::Strong<engine::Node>> m_entries;  // kept for later use, so there may be more than are shown
    int m_laidOut = 0, m_count = 0;
    engine::Vec2 m_tipsHome;
    bool m_locked = false;
};

}
