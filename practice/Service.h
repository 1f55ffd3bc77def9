#pragma once
#include "practice/Module.h"

namespace practice {

/// A service whose commands come unwrapped. A new one is one file: a class like this, and its entry
/// `const Service::Kind s_kind = Service::Kind::Of<EchoService>(Pv2::ServiceType::Test);`.
class Service : public ServicePart {
public:
    using Kind = Registry<Pv2::ServiceType, Service, Hub&, Pv2::ServiceType>;

    Service(Hub& hub, Pv2::ServiceType type) : ServicePart(hub, {type}) {}

    virtual void OnPassCommand(Player&, const Message&) {}
};

}
