#pragma once
#include <memory>

#include "core/records/Fields.h"
#include "core/records/SharedBuffer.h"
#include "net/PlatformEnums.h"

namespace Velkor {
class MemoryReader;
class MemoryWriter;
}

namespace Pv2 {

enum class ServiceEventType : std::uint32_t { Roulette = 2, Contest = 5, Plain7 = 7, Plain8 = 8, Plain11 = 11, Fake = 254 };

/// Something that happened at a service, pushed to the user by the base server.
class ServiceEvent {
public:
    ServiceEventType type = ServiceEventType::Fake;
    ServiceType service = ServiceType::None;
    Velkor::SharedBuffer data;

    static std::shared_ptr<ServiceEvent> CreateFake();

    virtual void Fields(Velkor::FieldVisitor& v);
    virtual ~ServiceEvent() = default;
};

class RouletteEvent : public ServiceEvent {
public:
    std::uint16_t value = 0;

    void Fields(Velkor::FieldVisitor& v) override;
};

class ContestEvent : public ServiceEvent {
public:
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::int32_t value3 = 0;
    std::uint32_t value4 = 0;
    std::uint32_t value5 = 0;

    void Fields(Velkor::FieldVisitor& v) override;
};

using ServiceEventPtr = std::shared_ptr<ServiceEvent>;

void Serialize(Velkor::MemoryWriter& writer, const ServiceEventPtr& event);

/// An event of an unknown type becomes null and isn't read. In a list, all events after it become null, too.
void Deserialize(Velkor::MemoryReader& reader, ServiceEventPtr& event);
void Deserialize(Velkor::MemoryReader& reader, std::vector<ServiceEventPtr>& events);

}
