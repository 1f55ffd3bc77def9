#pragma once
#include <memory>

#include "models/PokerServiceType.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

class IServiceClientForUser;
class PokerServiceModel;
class PokerServiceModelHost;

/// All that is fixed about one service. Its model's commands travel inside commands of a service of the platform.
struct PokerServiceRow {
    PokerServiceType type = PokerServiceType::None;
    ServiceType carrier = ServiceType::None;  // the platform's service; None: only scripts know
    std::uint8_t sent = 0, received = 0;      // the commands around the model's own; 0: none
    std::shared_ptr<PokerServiceModel> (*make)(std::shared_ptr<IServiceClientForUser>, PokerServiceType, PokerServiceModelHost*) = nullptr;
    const char* name = nullptr;  // for players
};

/// An empty row, if there is none.
PokerServiceRow FindPokerService(PokerServiceType type);
PokerServiceRow FindPokerServiceByCommand(int received);

}
