#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Decrypts a text that was encrypted with XXTEA as little-endian 32-bit words. The last word holds the length of the text. The key is cut
/// to 16 bytes, or filled up with zeros. Returns no value if the length shows that the key or the data are wrong.
std::optional<std::string> DecryptXxtea(std::string_view bytes, std::string_view key);

}
