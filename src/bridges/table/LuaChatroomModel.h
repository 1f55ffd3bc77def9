#pragma once
#include <memory>

#include "engine/tree/Layer.h"
#include "script/LuaBridges.h"

namespace Pv2 {
class ChatroomModel;
}

namespace PvMobile {

/// The chat of a joined game for scripts. Each `InitModel` keeps it alive, in the tree or not, until a `Destrory`.
class LuaChatroomModel : public engine::Layer {
public:
    static void RegisterLua();

private:
    void InitModel(int gameClientId);
    engine::ScriptValue GetIfHasMessage();
    void Destrory();

    std::shared_ptr<Pv2::ChatroomModel> m_model;
    std::vector<engine::Strong<LuaChatroomModel>> m_holds;
};

}
