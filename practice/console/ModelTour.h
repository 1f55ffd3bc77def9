#pragma once
#include <functional>
#include <memory>

namespace Pv2 {
class IGameClient;
class IUserClient;
}

namespace practice {

/// Goes once through each model that no screen reads, and prints what it holds. Throws when an answer doesn't come.
/// `game` has joined a room with a ticket and a monster ranking; `playRound` wins a round there, if it can.
void TourModels(const std::shared_ptr<Pv2::IUserClient>& user, Pv2::IGameClient& game, const std::function<void()>& playRound);

}
