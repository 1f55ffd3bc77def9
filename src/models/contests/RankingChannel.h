#pragma once
#include <functional>

#include "models/base/PassChannel.h"

namespace Pv2 {

class IUserClient;
using RankingCmdSender = std::function<void(const Command&)>;

/// The way out for ranking commands: a game connection, or else whatever its owner gives it.
class RankingChannel {
public:
    RankingChannel(IUserClient* userClient, IGameClient* gameClient);

    void Send(const Command& command) const;

    const bool isOfGame;
    PassChannel game;
    RankingCmdSender sender;  // called on the worker thread too
};

}
