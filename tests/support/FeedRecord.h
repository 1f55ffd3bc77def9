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

/// Fills records with anything their field lists allow, sends them over the wire and back, and then feeds the reader with the
/// same bytes cut, stretched and flipped: it must read or throw.
void FeedRecord(const RecordType& type);

/// One line a record: `test::FeedRecord<Table::SeatInfo>();`
template <class T>
void FeedRecord() {
    FeedRecord(
        {typeid(T).name(), [] { return std::make_shared<T>(); }, [](void* record) { return Velkor::RecordRef(*static_cast<T*>(record)); }});
}

}
