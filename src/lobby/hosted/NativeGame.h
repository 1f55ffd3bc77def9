#pragma once
#include <memory>
#include <span>

#include "app/gateway/GameClientId.h"
#include "app/names/LobbyLayerType.h"
#include "lobby/hosted/ICommandMgr.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/stage/LobbyPages.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

class StageBase;

/// A game that native code plays. The lobby hosts those that its catalogue lists: it registers the command manager with `CrossGame` and
/// opens the layer, which it hands the same manager.
struct NativeGame {
    GameClientId gameClientId;
    LOBBY_LAYER_TYPE layerType;
    engine::Strong<ICommandMgr> (*makeCommandMgr)();
    std::unique_ptr<LayerFacadeInterface> (*makeLayer)(std::shared_ptr<Pv2::IUserClient>, const engine::Strong<ICommandMgr>&);
    StageBase* (*makePlayStage)() = nullptr;  // null: it is played inside the lobby
    std::span<const LobbyPage> pages{};       // besides the layer
};

/// The client's table, which `src/client` sets at start-up.
std::span<const NativeGame> NativeGames();
void SetNativeGames(std::span<const NativeGame> games);
const NativeGame* FindNativeGame(GameClientId gameClientId);  // null: there is none

}
