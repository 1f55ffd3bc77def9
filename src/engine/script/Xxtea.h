#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// XXTEA over little-endian words, the length of the text in the last one. Keys are cut or filled with zeros to 16 bytes.
/// Empty when the bytes weren't made with this key.
std::optional<std::string> DecryptXxtea(std::string_view bytes, std::string_view key);

}
