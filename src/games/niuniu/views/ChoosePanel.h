#pragma once
#include "engine/tree/Layer.h"
#include "games/niuniu/room/CommandMgr.h"
#include "ui/View.h"

namespace NiuNiu {

/// Asks whether the player wants to hold the bank or to play against it, and asks the server for such a seat.
class ChoosePanel : public engine::Layer {
public:
    static ChoosePanel* Create(CommandMgr* commandMgr) { return engine::Make<ChoosePanel>(commandMgr); }
    using Layer::Init;
    bool Init(CommandMgr* commandMgr);

    void ShowChoose();
    void HideChoose() { SetVisible(false); }

private:
    void OnClickBanker() { Choose(true); }
    void OnClickPlayer() { Choose(false); }
    void Choose(bool isBanker);

    engine::Strong<CommandMgr> m_commandMgr;
    PvMobile::ui::View m_view;
};

}
