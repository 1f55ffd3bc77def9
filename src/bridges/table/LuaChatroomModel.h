#pragma once
#include <memory>

#include "app/gateway/GameClientId.h"
#include "engine/tree/Layer.h"
#include "script/LuaBridges.h"

namespace Pv2 {
class ChatroomModel;
class IGameClient;
}

namespace PvMobile {

/// The chat of a joined game for scripts. Each successful call of `InitModel` keeps this object alive, even outside the tree, until a call
/// of `Destrory`.
class LuaChatroomModel : public engine::Layer {
public:
    static void RegisterLua();

private:
    void InitModel(GameClientId gameClientId);
    engine::ScriptValue GetIfHasMessage();
    void Destrory();

    std::shared_ptr<Pv2::ChatroomModel> Model() const;  // null if the game client doesn't exist (any more)

    std::weak_ptr<Pv2::IGameClient> m_game;  // weak, so that a script that forgets `Destrory` doesn't keep the user client alive
    /// References that keep this object alive, one for each successful call of `InitModel`. They are script values, so they end at the
    /// latest with the script engine.
    std::vector<engine::ScriptValue> m_holds;
};

}
