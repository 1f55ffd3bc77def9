#pragma once
#include <memory>

#include "models/PokerServiceType.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

class IServiceClientForUser;
class PokerServiceModel;
class PokerServiceModelHost;

/// The fixed facts about one of the lobby's services. Several of them share one `ServiceType`, the carrier: their commands are sent inside
/// its commands.
struct PokerServiceRow {
    PokerServiceType type = PokerServiceType::None;
    /// None for most services that only scripts use, and for `DepositFavorModel`, which sends its commands unwrapped.
    ServiceType carrier = ServiceType::None;
    std::uint8_t sent = 0, received = 0;  // the numbers of the commands that wrap the service's own commands; 0 if there are none
    std::shared_ptr<PokerServiceModel> (*make)(std::shared_ptr<IServiceClientForUser>, PokerServiceType, PokerServiceModelHost*) = nullptr;
    const char* name = nullptr;  // the service's name; may be null
};

/// These functions return an empty row if there is no such service.
PokerServiceRow FindPokerService(PokerServiceType type);
PokerServiceRow FindPokerServiceByCommand(int received);

}
