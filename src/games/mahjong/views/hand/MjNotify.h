#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// The panel of the tiles that a ready hand waits for, each with its tai and its unseen copies.
class MjNotify : public engine::Node {
public:
    enum Mode { AtPickedTile, AtTipsButton, AtTipsButtonAtOnce, InPlace };
    static constexpr int kMostEntries = 14;

    bool Init() override;

    void setShowCardNum(int count);
    int getShowCardNum() const { return m_count; }
    void PlayAndPause(int index, int tai, int remaining);
    engine::Node* GetEntry(int index) const;  // null: it isn't laid out

    void Open(int mode);
    void setLocked(bool locked) { m_locked = locked; }  // it doesn't open meanwhile
    void End();
    void Clear();
    void closeTinCardTips() { m_tipsPlace->SetVisible(false); }
    bool isReadyToTin() const { return m_cardPlace->IsVisible(); }
    bool isShowTinCardTips() const { return m_tipsPlace->IsVisible(); }

private:
    void MakeEntry();

    engine::Strong<engine::Node> m_block, m_frame, m_head, m_cardPlace, m_tipsPlace;
    std::vector<engine::Strong<engine::Node>> m_entries;  // all that were ever made
    int m_laidOut = 0, m_count = 0;
    engine::Vec2 m_tipsHome;
    bool m_locked = false;
};

}
