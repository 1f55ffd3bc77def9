#include "practice/Service.h"

namespace practice {
namespace {

/// Gives every command back, to try a connection with.
class EchoService : public Service {
public:
    using Service::Service;

private:
    void OnCommand(Player& player, const Message& command) override { Send(player, command); }
};

const Service::Kind s_kind = Service::Kind::Of<EchoService>(Pv2::ServiceType::Test);

}
}
