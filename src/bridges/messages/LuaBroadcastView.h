#pragma once
#include "app/gateway/GameClientId.h"
#include "engine/script/ScriptValue.h"
#include "engine/tree/Layer.h"
#include "lobby/notices/BroadcastView.h"

namespace PvMobile {

/// The marquee for scripts. `InitView` creates it: call this function first.
class LuaBroadcastView : public engine::Layer {
public:
    static void RegisterLua();

    void InitView(int showType, int gameId);
    void SetViewPos(float x, float y);  // fractions of the screen
    void SetMessages(const engine::ScriptValue& table);
    void CheckBroadcastMessage();
    void ChangeShowType(int showType);
    void SetBroadcastPassCommand(GameClientId gameClientId);
    void ReSetBroadcastPassCommand(GameClientId gameClientId);

private:
    engine::Strong<BroadcastView> m_view;
};

}
