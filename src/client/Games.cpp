/*
 * Builds the constant table of games with C++ layers and hands it to the lobby. A row holds
 * functions that create the game's manager and its layer, and for some games a play stage and
 * further pages. The template fills in the concrete classes, so whoever uses a row needs only the
 * base types.
 */
#include "client/Games.h"

#include "client/Stages.h"
#include "games/blackjack/room/BlackJackLayer.h"
#include "games/dragon/stage/DragonShootLayer.h"
#include "games/fantan/room/FantanLayer.h"
#include "games/fpk/stage/FPKLayer.h"
#include "games/mahjong/room/LumoMJLayer.h"
#include "games/mahjong/room/LumoMJMainLayer.h"
#include "games/mahjong/room/MjContest.h"
#include "games/mahjong/stage/PlayStage.h"
#include "games/niuniu/stage/NiuNiuLayer.h"
#include "games/ruv2/room/Ruv2Layer.h"
#include "games/ruv2/stage/PlayStage.h"
#include "games/zavir13/room/Zavir13Layer.h"
#include "lobby/stage/NativeGame.h"

namespace PvMobile {
namespace {

using UserClient = std::shared_ptr<Pv2::IUserClient>;

/// Returns a row of `kGames` below, for a game whose layer has a function `create(userClient, manager)`.
template <class Manager, class Layer>
constexpr NativeGame Hosted(GameClientId id, LOBBY_LAYER_TYPE type, StageBase* (*makePlayStage)() = nullptr,
                            std::span<const LobbyPage> pages = {}) {
    const auto makeManager = []() -> engine::Strong<ICommandMgr> { return engine::Strong<Manager>::Adopt(new Manager); };
    const auto makeLayer = [](UserClient client, const engine::Strong<ICommandMgr>& manager) -> std::unique_ptr<LayerFacadeInterface> {
        using Facade = LayerFacade<Layer, UserClient, engine::Strong<Manager>>;
        // The facade is built for this game's own manager class, so the base reference is cast
        // back to it. `manager` must come from `makeManager` of the same row: with an object of an
        // unrelated class the cast throws std::bad_cast.
        return std::make_unique<Facade>(std::move(client), &dynamic_cast<Manager&>(*manager));
    };
    return {id, type, makeManager, makeLayer, makePlayStage, pages};
}

// The row refers to these pages through a span and doesn't copy them, so the array must outlive
// the table.
constexpr LobbyPage kMahjongPages[] = {
    {LOBBY_LAYER_LUMO_MJ_MAIN, nullptr, &MakePlain<LumoMJ::LumoMJMainLayer>},
    {LOBBY_LAYER_MJ_CONTEST, nullptr, &MakePlain<MjContest>},
};

// A row without a play stage keeps null there. For Blackjack, for example, `makePlayStage` is
// null, while BigTwo and Mahjong name a stage.
constexpr NativeGame kGames[] = {
    Hosted<NiuNiu::CommandMgr, NiuNiu::NiuNiuLayer>(GameClient::BullBull, LOBBY_LAYER_NIU_NIU),
    Hosted<DragonShoot::DSCommandMgr, DragonShoot::DragonShootLayer>(GameClient::DragonGate, LOBBY_LAYER_DRAGON_SHOOT),
    Hosted<FPK::CommandMgr, FPK::FPKLayer>(GameClient::VideoPoker, LOBBY_LAYER_FPK),
    Hosted<BlackJack::CommandMgr, BlackJack::BlackJackLayer>(GameClient::Blackjack, LOBBY_LAYER_BLACK_JACK),
    Hosted<Fantan::CommandMgr, Fantan::FantanLayer>(GameClient::Fantan, LOBBY_LAYER_FAN_TAN),
    Hosted<Zavir13::CommandMgr, Zavir13::Zavir13Layer>(GameClient::ThirteenCards, LOBBY_LAYER_POKER_13),
    Hosted<Ruv2::CommandMgr, Ruv2::Ruv2Layer>(GameClient::BigTwo, LOBBY_LAYER_BIG_2, &MakeStage<Ruv2::PlayStage>),
    Hosted<LumoMJ::CommandMgr, LumoMJ::LumoMJLayer>(GameClient::Mahjong, LOBBY_LAYER_LUMO_MJ, &MakeStage<LumoMJ::PlayStage>, kMahjongPages),
};

}

void SetClientGames() { SetNativeGames(kGames); }

}
