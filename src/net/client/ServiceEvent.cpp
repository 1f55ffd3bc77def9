/*
 * Turns service events into bytes and back. Reading looks at the type byte to choose a class, then
 * lets that object's Fields read the whole record; writing goes through the same Fields. This
 * works only as long as the type stays the first field of every class.
 */
#include "net/client/ServiceEvent.h"

#include "core/records/Serialization.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Pv2 {
namespace {

ServiceEventPtr Create(std::uint8_t type) {
    switch (static_cast<ServiceEventType>(type)) {
        case ServiceEventType::Roulette:
            return std::make_shared<RouletteEvent>();
        case ServiceEventType::Contest:
            return std::make_shared<ContestEvent>();
        case ServiceEventType::Plain7:
        case ServiceEventType::Plain8:
        case ServiceEventType::Plain11:
        case ServiceEventType::Fake:
            // These types carry nothing beyond the base fields.
            return std::make_shared<ServiceEvent>();
    }
    Velkor::Trace::Report("WARNING", "Deserialize", "Unknown service event type").Info("  type: %u", type);
    return nullptr;
}

}

ServiceEventPtr ServiceEvent::CreateFake() { return std::make_shared<ServiceEvent>(); }

void ServiceEvent::Fields(Velkor::FieldVisitor& v) {
    v.U8("type", type);
    v.U8("service", service);
    v.Buffer("data", data);
}

void RouletteEvent::Fields(Velkor::FieldVisitor& v) {
    // The base fields must come first, since Deserialize expects the type byte at the start.
    ServiceEvent::Fields(v);
    v.U16("value", value);
}

void ContestEvent::Fields(Velkor::FieldVisitor& v) {
    ServiceEvent::Fields(v);
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.I32("value3", value3);
    v.U32("value4", value4);
    v.U32("value5", value5);
}

void Serialize(Velkor::MemoryWriter& writer, const ServiceEventPtr& event) {
    if (!event) throw Velkor::Exception(__LINE__, "Pavona2/Common/ServiceEvent", "Serialize", "Invalid argument");
    Velkor::WriteFields(writer, *event);
}

void Deserialize(Velkor::MemoryReader& reader, ServiceEventPtr& event) {
    // Reads the type from a copy of the reader, so `reader` still stands at the type byte, which
    // Fields reads again.
    event = Create(Velkor::MemoryReader(reader).ReadUint8());
    if (event) Velkor::ReadFields(reader, *event);
}

void Deserialize(Velkor::MemoryReader& reader, std::vector<ServiceEventPtr>& events) {
    events.clear();
    const std::size_t count = reader.ReadUint16();
    while (events.size() < count) {
        ServiceEventPtr event;
        Deserialize(reader, event);
        events.push_back(event);
        // Filling up with nulls also ends the loop. If the second of 5 events is unknown, the list
        // holds one event and four nulls.
        if (!event) events.resize(count);  // the length of an unknown event is unknown, too
    }
}

}
