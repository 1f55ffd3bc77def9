#pragma once
#include "engine/tree/Layer.h"
#include "games/niuniu/room/CommandMgr.h"
#include "ui/View.h"

namespace NiuNiu {

/// Asks whether the player wants to be the banker or to play against one, and requests such a seat from the server.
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
