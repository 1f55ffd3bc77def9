#pragma once
#include <functional>
#include <memory>

namespace Pv2 {
class IGameClient;
class IUserClient;
}

namespace practice {

/// Requests the data of several models, and prints it. Throws if it waits for an answer in vain. `game` must have joined a room with
/// rankings. `playRound` makes the player win a round there, if that is possible.
void TourModels(const std::shared_ptr<Pv2::IUserClient>& user, Pv2::IGameClient& game, const std::function<void()>& playRound);

}
