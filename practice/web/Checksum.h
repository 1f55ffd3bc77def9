#pragma once
#include <boost/crc.hpp>
#include <cstdint>
#include <string_view>

namespace practice::web {

/// The checksum that zip archives and PNG pictures contain.
inline std::uint32_t Crc32(std::string_view bytes) {
    boost::crc_32_type sum;
    sum.process_bytes(bytes.data(), bytes.size());
    return sum.checksum();
}

}
