#pragma once
#include "games/mahjong/room/TableWait.h"
#include "lobby/pages/CommonLayer.h"
#include "lobby/pages/ScriptHost.h"

namespace PvMobile {

/// The page of the mahjong contests. The script "MjContest" draws it. Its package is downloaded together with that of the room list.
class MjContest : public CommonLayer {
public:
    static MjContest* create();  // null if there is no `CommandMgr` or the script fails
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
