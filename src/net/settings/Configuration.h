#pragma once
#include "net/settings/ConfigSection.h"

/// The settings of `src/net`: typed values with built-in defaults. Only tests change them.
namespace Pv2::Configuration {

ConfigSection GetSection(const std::string& name);  // throws for an unknown name

[[noreturn]] void LoadFromFile(const std::string& path);  // not implemented: always throws

}
