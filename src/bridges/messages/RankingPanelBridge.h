#pragma once
#include "lobby/ranking/RankingPanelV2.h"

namespace PvMobile {

/// Base class of LuaRankingPanel and LuaRankingPanelV2. Its functions do nothing if there is no panel.
class RankingPanelBridge {
public:
    bool IsShowIcon() const { return Panel() && Panel()->IsShowIcon(); }
    void SetPanelAnchor(const engine::ScriptValue& point);
    void SetPanelPosition(const engine::ScriptValue& point);
    void SetPanelScale(float scale);
    void SetPanelVisible(bool visible);

protected:
    ~RankingPanelBridge() = default;
    virtual RankingPanelV2* Panel() const = 0;
};

}
