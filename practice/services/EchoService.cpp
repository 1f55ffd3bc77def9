/*
 * Returns each command to its sender, so that a client can test its connection.
 */
#include "net/link/LinkCommands.h"
#include "practice/Player.h"
#include "practice/Service.h"
#include "practice/wire/Lag.h"

namespace practice {
namespace {

/// Sends every command back, for testing connections.
class EchoService : public Service {
public:
    using Service::Service;

private:
    void OnCommand(Player& player, const Message& command) override {
        if (command.type != Lag::kNoLag) return Send(player, command);
        // This echo is wrapped by hand instead of by the service's Send, because `overtakes` must
        // be set on the outer message.
        Message echo = Message::Of(Pv2::B2U_SERVICE_COMMAND, static_cast<std::uint32_t>(Pv2::ServiceType::Test), command);
        echo.overtakes = true;
        player.Send(echo);
    }
};

const Service::Kind s_kind = Service::Kind::Of<EchoService>(Pv2::ServiceType::Test);

}
}
