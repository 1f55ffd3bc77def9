#pragma once
#include <cstddef>
#include <string_view>

namespace PvMobile {

/// Gives the name back when the table has it. Otherwise the call doesn't compile, so that a slip of the pen isn't a silent event or a
/// missing file.
template <std::size_t N>
consteval const char* KnownName(const std::string_view (&table)[N], const char* name) {
    for (const std::string_view known : table) {
        if (known == name) return name;
    }
    throw "this name isn't in its table";
}

}
