#pragma once
#include <algorithm>

namespace Pv2 {

/// Copies the map's value for the key to `out`. Returns false and leaves `out` unchanged if there is none.
template <class Map>
bool CopyEntry(const Map& map, const typename Map::key_type& key, typename Map::mapped_type& out) {
    const auto found = map.find(key);
    if (found != map.end()) out = found->second;
    return found != map.end();
}

/// The first record of a list whose member has this value; null if there is none.
template <class List, class Record, class Value>
auto* FindBy(List& list, Value Record::* member, const std::type_identity_t<Value>& value) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const Record& record) { return record.*member == value; });
    return found == list.end() ? nullptr : &*found;
}

}
