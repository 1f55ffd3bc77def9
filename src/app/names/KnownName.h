#pragma once
#include <cstddef>
#include <string_view>

namespace PvMobile {

/// Returns `name` if `table` contains it. Otherwise the call doesn't compile, so that a typing mistake can't become an unknown event or
/// a missing file.
template <std::size_t N>
consteval const char* KnownName(const std::string_view (&table)[N], const char* name) {
    const std::string_view wanted = name;  // measures the length once, not for each row: saves compile time
    for (const std::string_view known : table) {
        if (known == wanted) return name;
    }
    throw "this name isn't in its table";
}

}
