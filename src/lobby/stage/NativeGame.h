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

/// A game that is written in C++, not in scripts. If the lobby's catalogue lists the game, the lobby creates its command manager, registers
/// it with `CrossGame`, and passes it to the game's layer.
struct NativeGame {
    GameClientId gameClientId;
    LOBBY_LAYER_TYPE layerType;
    engine::Strong<ICommandMgr> (*makeCommandMgr)();
    std::unique_ptr<LayerFacadeInterface> (*makeLayer)(std::shared_ptr<Pv2::IUserClient>, const engine::Strong<ICommandMgr>&);
    StageBase* (*makePlayStage)() = nullptr;  // null if the game is played inside the lobby
    std::span<const LobbyPage> pages{};       // the game's other pages, besides that of `makeLayer`
};

/// The list of all native games, which `src/client` sets at start-up.
std::span<const NativeGame> NativeGames();
void SetNativeGames(std::span<const NativeGame> games);
const NativeGame* FindNativeGame(GameClientId gameClientId);  // null if there is none

}
