#pragma once
#include <cstdint>

namespace Pv2 {

class Command;

/// Wraps a command for a game or a service: the game's index or the service's type (32 bits), then the command itself.
Command OutputRedirectCommand(std::uint8_t type, std::uint32_t index, const Command& inner);

/// Unwraps a command from a game or a service. Throws if the content of `outer` is too short.
Command InputRedirectCommand(const Command& outer, std::uint32_t& index);

}
