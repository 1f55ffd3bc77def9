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

/// The chat of a joined game for scripts. Each `InitModel` keeps it alive, in the tree or not, until a `Destrory`.
class LuaChatroomModel : public engine::Layer {
public:
    static void RegisterLua();

private:
    void InitModel(GameClientId gameClientId);
    engine::ScriptValue GetIfHasMessage();
    void Destrory();

    std::shared_ptr<Pv2::ChatroomModel> Model() const;  // null: the game is gone

    // A script that forgets `Destrory` must not keep the player's link open, nor this object beyond the scripts' end.
    std::weak_ptr<Pv2::IGameClient> m_game;
    std::vector<engine::ScriptValue> m_holds;
};

}
