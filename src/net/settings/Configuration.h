#pragma once
#include "net/settings/ConfigSection.h"

/// The settings of `src/net`: typed values with built-in defaults, which may be changed while the app runs.
namespace Pv2::Configuration {

ConfigSection GetSection(const std::string& name);  // throws for an unknown name

[[noreturn]] void LoadFromFile(const std::string& path);  // not implemented: always throws

}
