#pragma once
#include "games/mahjong/room/TableWait.h"
#include "lobby/pages/CommonLayer.h"
#include "lobby/pages/ScriptHost.h"

namespace PvMobile {

/// The page of the mahjong contests. The script "MjContest" draws it; its package has come with that of the rooms.
class MjContest : public CommonLayer {
public:
    static MjContest* create();  // null without the game's manager
    explicit MjContest(engine::Strong<LumoMJ::CommandMgr> manager);
    bool Init() override;
    void OnBackGame(engine::Object* sender) override;

protected:
    void Update(float dt) override;
    void OnCloseClick(engine::Object* sender) override;
    void OnMemoClick(engine::Object*) override {}
    void OnExit() override;

private:
    void ShowWeb(const engine::ScriptValue& page);
    void OnClickContest(const engine::ScriptValue& choice);

    LumoMJ::TableWait m_wait;
    ScriptHost m_script;
};

}
