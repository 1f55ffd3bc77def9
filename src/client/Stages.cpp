/*
 * Maps a stage id to the function that creates the stage.
 */
#include "client/Stages.h"

#include "client/LoadingStage.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/stage/LobbyStage.h"
#include "lobby/stage/NativeGame.h"
#include "login/LoginStage.h"

namespace PvMobile {
namespace {

constexpr struct {
    GAME_STAGE id;
    StageMaker make;
} kStages[] = {
    {STAGE_LOADING, &MakeStage<LoadingStage>},
    {STAGE_LOGIN, &MakeStage<LoginStage>},
    {STAGE_LOBBY, &MakeStage<LobbyStage>},
};

}

StageMaker FindStage(GAME_STAGE id) {
    // The play stage has no row in the table, because its class depends on the game that is joined
    // at the time of the call.
    if (id == STAGE_PLAY) {
        const NativeGame* game = FindNativeGame(CrossGame::Instance()->GetJoinedGameClientId());
        return game ? game->makePlayStage : nullptr;
    }
    for (const auto& row : kStages) {
        if (row.id == id) return row.make;
    }
    return nullptr;
}

}
