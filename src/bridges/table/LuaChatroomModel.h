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

/// The chat of a joined game for scripts. `InitModel` keeps this object alive, even outside the tree, until `Destrory` is called.
class LuaChatroomModel : public engine::Layer {
public:
    static void RegisterLua();

private:
    void InitModel(GameClientId gameClientId);
    engine::ScriptValue GetIfHasMessage();
    void Destrory();

    std::shared_ptr<Pv2::ChatroomModel> Model() const;  // null if the player has left the game

    // If a script forgets to call `Destrory`, m_game doesn't keep the player's connection open, and m_holds ends with the script engine.
    std::weak_ptr<Pv2::IGameClient> m_game;
    std::vector<engine::ScriptValue> m_holds;
};

}
