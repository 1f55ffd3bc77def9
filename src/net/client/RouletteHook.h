#pragma once
#include <functional>
#include <memory>

namespace Pv2 {

class Command;
class IGameClient;
class IUserClient;
class RouletteModel;

/// The roulette model of a game client belongs to the models above; whoever has them fills this in at the start.
struct RouletteHook {
    std::function<std::shared_ptr<RouletteModel>(IUserClient*, IGameClient*)> create;
    std::function<void(RouletteModel&, const Command&)> onCommand;

    static RouletteHook& Get();
};

}
