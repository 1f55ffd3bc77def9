#pragma once
#include <functional>
#include <memory>

namespace Pv2 {
class IGameClient;
class IUserClient;
}

namespace practice {

/// Requests the data of each model that no screen of the app uses, and prints it. Throws if an answer doesn't come. `game` must have joined
/// a room with a ticket ranking and a monster ranking. `playRound` makes the player win a round there, if that is possible.
void TourModels(const std::shared_ptr<Pv2::IUserClient>& user, Pv2::IGameClient& game, const std::function<void()>& playRound);

}
