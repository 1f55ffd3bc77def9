#pragma once
#include <functional>

#include "models/base/PassChannel.h"

namespace Pv2 {

class IUserClient;
using RankingCmdSender = std::function<void(const Command&)>;

/// Sends ranking commands through a joined game. If there is none, it calls the function that its owner has set.
class RankingChannel {
public:
    RankingChannel(IUserClient* userClient, IGameClient* gameClient);

    void Send(const Command& command) const;

    const bool isOfGame;
    PassChannel game;
    RankingCmdSender sender;  // may also be called on the user client's worker thread
};

}
