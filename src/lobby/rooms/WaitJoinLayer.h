#pragma once
#include "engine/tree/Layer.h"
#include "lobby/rooms/WaitJoinInfo.h"
#include "ui/View.h"

class MaskLayer;

namespace PvMobile {

/// Covers the screen while the platform finds the player a table: its rules, how many wait or who sits there, and a way out.
/// Hidden at first. The lobby's own one is driven by the "WAIT_JOIN" events.
class WaitJoinLayer : public engine::Layer {
public:
    static WaitJoinLayer* Create() { return engine::Make<WaitJoinLayer>(); }
    WaitJoinLayer();
    ~WaitJoinLayer() override;
    bool Init() override;

    void SetCancelCallback(engine::Slot onCancel) { m_cancelHandler = std::move(onCancel); }
    void Show(const WaitJoinInfo& info);
    void Hide();
    void UpdatePendingNumber(int players);  // 4: the table is full
    int GetPendingNumber() const { return m_pendingNumber; }
    void UpdatePlayerNames(const WaitJoinPlayerNames& names);
    void SetTableNum(int number);  // below 0: nothing changes

    // How long the wait took, for the trace: once for each start. The bounds are seconds, ascending.
    static void SetAllocEventData(const WaitJoinInfo& info);
    static void SendAllocEvent(const std::string& event, const std::string& action, const std::vector<int>& bounds);

private:
    void ChangeGameType(WaitJoinType type);
    void ShowNumber(int players);  // 0: none
    void ShowFull(bool isFull);
    void OnCancel(engine::Object* sender) { m_cancelHandler(sender); }

    ui::View m_view;
    engine::Strong<MaskLayer> m_mask;
    engine::Slot m_cancelHandler;
    int m_pendingNumber = 0;
};

}
