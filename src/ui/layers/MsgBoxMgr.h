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

    /// `sMsgData` tells the styles. Handlers are called while the box still shows, and may request the next one.
    void RequestMsgBox(int style, const std::string& text, engine::Slot onOk = {}, std::uint32_t stageId = kCurrentStage);
    void RequestMsgBox(int style, const std::string& text, engine::Slot onOk, engine::Slot onCancel, std::uint32_t stageId = kCurrentStage);
    /// For what is requested again before it shows, by others or a second tap: boxes with the same text don't follow it.
    void RequestOnce(int style, const std::string& text, engine::Slot onOk, engine::Slot onCancel = {},
                     std::uint32_t stageId = kCurrentStage);
    void RequestNews(const std::string& text, engine::Slot onOk);  // the same for `TellNews`
    std::string UnreadNews() const;                                // all that he hasn't answered; empty: none

    /// With OK and Cancel. A game goes on behind it, and takes it back when there is a result to see.
    void AskToLeave(const std::string& text, engine::Slot onOk, engine::Slot onCancel = {});
    void WithdrawLeaveQuestion();  // also from behind another box

    void CloseTopBox();                              // unless it belongs to another stage
    void UpdateMsgBoxText(const std::string& text);  // the line of progress of style 4
    bool IsShowMsgBox() const;                       // or one waits for this stage
    bool HaveStageMsg() const;                       // one waits for this stage
    void ClearAll();
    void Clear(std::uint32_t stageId);

    void Process();                                            // every frame
    void SetNowGameStage(GameStage* stage, std::uint32_t id);  // the stage is a scene
    void SetNowGameStage(std::uint32_t id);                    // another part of the same stage
    engine::Scene* GetNowGameStage() const;                    // for panels above everything: `AddBelowBox`. Null: there is none
    void OnSetLock(bool locked) { m_locked = locked; }         // requests made meanwhile are lost
    virtual bool getDelayShow() const { return m_delayShow; }
    virtual void setDelayShow(bool delay) { m_delayShow = delay; }

private:
    friend class MsgBox;
    struct Queue : Velkor::ConcurrentDeque<sMsgData> {
        bool TakeFirstOf(std::uint32_t stageId, sMsgData& out);  // the others keep their order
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
