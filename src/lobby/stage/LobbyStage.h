#pragma once
#include "core/time/TimedBool.h"
#include "lobby/pages/Questionnaire.h"
#include "lobby/stage/LobbyStageBase.h"
#include "lobby/stage/Reentry.h"
#include "lobby/stage/TelecomMember.h"

namespace PvMobile {

class WaitJoinLayer;

/// The lobby's stage. It connects to the base server, waits for what the first page needs, builds the menu, and returns to the login stage
/// when the connection ends.
class LobbyStage : public LobbyStageBase {
public:
    static LobbyStage* Create();
    LobbyStage();
    ~LobbyStage() override;

    void StageProcess(float dt) override;
    void UpdateUserMoney() override;
    void KeyBackClicked() override;
    void OnAccessDenied() override;

    // Not used
    void OnComment();
    void OpenDeposit();

protected:
    void OnCommandToGame(const Pv2::Command&) override {}
    void AddLobbyEvent() override;
    void RemoveLobbyEvent() override { m_waitJoinEvents.clear(); }
    void OnMoreGameHideEvent() override;
    void OnQueryCommentApp() override;
    void AddCustomLayer(CommonStageMenuEntryV2& entry) override;

private:
    void StateStarting();
    void StateConnecting();
    void StatePreparing();
    void StateLobbySuccess();
    void StateEnded();

    static void Connect();
    void GiveUp();
    static void RequestRefillData();
    void CreateCommonUI();
    void OnMenuShown();
    CommonStageMenuEntryV2 MakeEntry();
    void ShowConnectTip();
    void ShowLobbyMessage();

    engine::Strong<WaitJoinLayer> m_waitJoinLayer;
    bool m_awaitsConnection = false;  // true if this stage has started the connection; false if it was there before
    Reentry m_reentry;
    bool m_isLobbyMessageChecked = false;
    Velkor::TimedBool m_equipWaitLimit;
    Questionnaire m_questionnaire;
    TelecomMember m_telecomMember;
    std::vector<engine::Subscription> m_waitJoinEvents;
};

}
