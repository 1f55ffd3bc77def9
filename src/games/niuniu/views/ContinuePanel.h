#pragma once
#include "engine/tree/Layer.h"
#include "games/niuniu/room/CommandMgr.h"
#include "ui/effects/CountDownBar.h"

namespace NiuNiu {

/// Asks whether the player wants another round. No answer within the time limit counts as yes.
class ContinuePanel : public engine::Layer {
public:
    static ContinuePanel* Create(CommandMgr* commandMgr) { return engine::Make<ContinuePanel>(commandMgr); }
    using Layer::Init;
    bool Init(CommandMgr* commandMgr);

    void ShowContinue();
    void HideContinue();  // also stops the countdown
    void OnClickCancel();

private:
    void OnClickContinue();

    engine::Strong<CommandMgr> m_commandMgr;
    engine::Strong<PvMobile::CountDownBar> m_countdown;
};

}
