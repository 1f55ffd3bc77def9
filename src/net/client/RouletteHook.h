#pragma once
#include <functional>
#include <memory>

namespace Pv2 {

class Command;
class IGameClient;
class IUserClient;
class RouletteModel;

/// Functions that create a game client's roulette model and pass commands to it. `src/models`, a higher layer, sets them at start-up.
struct RouletteHook {
    std::function<std::shared_ptr<RouletteModel>(IUserClient*, IGameClient*)> create;
    std::function<void(RouletteModel&, const Command&)> onCommand;

    static RouletteHook& Get();
};

}
