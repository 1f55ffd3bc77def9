/*
 * Sends a command either through the game or through the owner's function, and logs a failure
 * instead of passing it to the caller.
 */
#include "models/contests/RankingChannel.h"

#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace Pv2 {

// `isOfGame` must be declared before `game`, whose initialiser reads it.
RankingChannel::RankingChannel(IUserClient* userClient, IGameClient* gameClient)
    : isOfGame(userClient && gameClient), game(PassType::Ranking, PassChannel::Queue::kUnbounded, isOfGame ? gameClient : nullptr) {}

void RankingChannel::Send(const Command& command) const {
    // Fixed at construction: if the game is lost later, `sender` isn't tried instead.
    if (isOfGame) {
        if (!game.Send(command)) Velkor::Trace::WriteInfo("RankingCmdSender gameClient left!! Cmd : %d", command.Type());
    } else if (sender && Velkor::ExceptionCatcher<void>(sender, command).IsCaught()) {
        Velkor::Trace::WriteInfo("RankingCmdSender Fail!! Cmd : %d", command.Type());
    }
}

}
