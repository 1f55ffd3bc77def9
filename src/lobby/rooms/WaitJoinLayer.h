#pragma once
#include "engine/tree/Layer.h"
#include "lobby/rooms/WaitJoinInfo.h"
#include "ui/View.h"

class MaskLayer;

namespace PvMobile {

/// Covers the screen while the player waits for opponents. It shows the table's rules, a number of players or their
/// names, and a cancel button. Hidden at first. The lobby has a `WaitJoinLayer` that the `kWaitJoin…` events of
/// LobbyEvents.h control.
class WaitJoinLayer : public engine::Layer {
public:
    static WaitJoinLayer* Create() { return engine::Make<WaitJoinLayer>(); }
    WaitJoinLayer();
    ~WaitJoinLayer() override;
    bool Init() override;

    void SetCancelCallback(engine::Slot onCancel) { m_cancelHandler = std::move(onCancel); }
    void Show(const WaitJoinInfo& info);
    void Hide();
    void UpdatePendingNumber(int players);  // 4 means that the table is full
    int GetPendingNumber() const { return m_pendingNumber; }
    void UpdatePlayerNames(const WaitJoinPlayerNames& names);
    void SetTableNum(int number);  // a negative number is ignored

    // Measures how long the player waits. Whole minutes are dropped: 70 seconds count as 10. `SetAllocEventData` starts the measurement,
    // and the next `SendAllocEvent` writes the result to the trace. `bounds` are ascending seconds that divide the results into ranges; the
    // trace only names the range.
    static void SetAllocEventData(const WaitJoinInfo& info);
    static void SendAllocEvent(const std::string& event, const std::string& action, const std::vector<int>& bounds);

private:
    void ChangeGameType(WaitJoinType type);
    void ShowNumber(int players);  // 0 hides the number
    void ShowFull(bool isFull);
    void OnCancel(engine::Object* sender) { m_cancelHandler(sender); }

    ui::View m_view;
    engine::Strong<MaskLayer> m_mask;
    engine::Slot m_cancelHandler;
    int m_pendingNumber = 0;
};

}
