#pragma once

namespace Pv2 {

/// False, and `out` stays as it is: the map has no such key.
template <class Map>
bool CopyFound(const Map& map, const typename Map::key_type& key, typename Map::mapped_type& out) {
    const auto found = map.find(key);
    if (found != map.end()) out = found->second;
    return found != map.end();
}

}
