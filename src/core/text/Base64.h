#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace Velkor {

class SharedBuffer;

std::string Base64Encode(const void* bytes, std::size_t size);
/// White space is skipped; the first character outside the alphabet ends the text.
std::string Base64Decode(std::string_view text);
/// Writes the bytes to the start of the buffer, whose size doesn't change. Throws if it is too small.
void Base64Decode(std::string_view text, SharedBuffer& buffer);

}
