#pragma once
#include <string>

#include "core/guarded/ConcurrentSequence.h"
#include "ui/layers/MsgBox.h"

namespace PvMobile {

class GameStage;

/// Shows the program's message boxes: one at a time, and each only in the stage that it was requested for.
/// `RequestMsgBox` may be called from any thread, everything else on the main thread.
class MsgBoxMgr {
public:
    static constexpr std::uint32_t kCurrentStage = ~0u;

    static MsgBoxMgr* GetInstance();
    MsgBoxMgr() = default;
    virtual ~MsgBoxMgr();

    /// `sMsgData` lists the styles. `onOk` and `onCancel` are called while the box is still visible, and may request another one.
    void RequestMsgBox(int style, const std::string& text, engine::Slot onOk = {}, std::uint32_t stageId = kCurrentStage);
    void RequestMsgBox(int style, const std::string& text, engine::Slot onOk, engine::Slot onCancel, std::uint32_t stageId = kCurrentStage);
    /// Shows a message box only once, even if it is requested again before the player sees it, for example by a double tap.
    void RequestOnce(int style, const std::string& text, engine::Slot onOk, engine::Slot onCancel = {},
                     std::uint32_t stageId = kCurrentStage);
    void RequestNews(const std::string& text, engine::Slot onOk);  // called by `TellNews`
    std::string UnreadNews() const;                                // texts of `TellNews` that are shown or wait

    /// Asks with OK and Cancel whether to leave a page. A game continues meanwhile, and can withdraw the question, for example to show a
    /// result.
    void AskToLeave(const std::string& text, engine::Slot onOk, engine::Slot onCancel = {});
    void WithdrawLeaveQuestion();  // also withdraws a question that still waits behind another box

    void CloseTopBox();                              // does nothing if the box belongs to another stage
    void UpdateMsgBoxText(const std::string& text);  // changes the line of progress, which only boxes of style 4 have
    bool IsShowMsgBox() const;                       // true if a box is visible or waits for the current stage
    bool HaveStageMsg() const;                       // true if a box waits for the current stage
    void ClearAll();
    void Clear(std::uint32_t stageId);

    void Process();                                            // called by the game loop
    void SetNowGameStage(GameStage* stage, std::uint32_t id);  // `stage` must also be an `engine::Scene`
    void SetNowGameStage(std::uint32_t id);                    // changes only the id, for a table inside the lobby's stage
    engine::Scene* GetNowGameStage() const;                    // the current stage, for example for `AddBelowBox`; may be null
    void OnSetLock(bool locked) { m_locked = locked; }         // while locked, new requests are dropped
    // While the delay is on, requested boxes wait, for example until a web page is closed.
    virtual bool getDelayShow() const { return m_delayShow; }
    virtual void setDelayShow(bool delay) { m_delayShow = delay; }

private:
    friend class MsgBox;
    struct Queue : Velkor::ConcurrentDeque<sMsgData> {
        bool TakeFirstOf(std::uint32_t stageId, sMsgData& out);  // the other requests keep their order
        void EraseIf(const std::function<bool(const sMsgData&)>& isMeant);
    };
    void Request(sMsgData request);
    void OnBoxHidden() { m_ready = true; }

    engine::Strong<MsgBox> m_box;
    std::atomic<std::uint32_t> m_stageId{kCurrentStage};
    engine::Weak<engine::Scene> m_stage;
    std::atomic<bool> m_locked{false};
    bool m_ready = true;
    bool m_delayShow = false;
    MsgObjData m_look;
    Queue m_queue;
};

}
