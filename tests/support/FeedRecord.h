#pragma once
#include <functional>
#include <memory>

#include "core/records/Fields.h"

namespace test {

struct RecordType {
    const char* name;
    std::function<std::shared_ptr<void>()> make;
    std::function<Velkor::RecordRef(void*)> fields;
};

/// Tests the field list of a record type. Fills records with random values, writes them in the wire format and reads them back. Then feeds
/// the reader with the same bytes truncated, extended and changed: it must either read them or throw.
void FeedRecord(const RecordType& type);

/// One line tests a record type: `test::FeedRecord<Table::SeatInfo>();`
template <class T>
void FeedRecord() {
    FeedRecord(
        {typeid(T).name(), [] { return std::make_shared<T>(); }, [](void* record) { return Velkor::RecordRef(*static_cast<T*>(record)); }});
}

}
