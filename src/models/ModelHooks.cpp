/*
 * Installs the factories that build the ranking and roulette models for a game, and the handler of
 * roulette commands; a ranking model requests its lists before it is handed out.
 */
#include "models/ModelHooks.h"

#include "app/AppHooks.h"
#include "models/contests/RankingMultipleModel.h"
#include "models/table/RouletteModel.h"
#include "net/client/RouletteHook.h"

namespace Pv2 {

void FillModelHooks() {
    PvMobile::GetAppHooks().makeRankingModel = [](IUserClient* user, IGameClient* game) {
        const auto model = std::make_shared<RankingMultipleModel>(user, game);
        model->RequestAllRankingList();
        return model;
    };
    RouletteHook::Get() = {[](IUserClient* user, IGameClient* game) { return std::make_shared<RouletteModel>(user, game); },
                           &RouletteModel::OnCommand};
}

}
