#pragma once
#include <string>
#include <typeinfo>

namespace Velkor {

/// As it stands in the source, for the trace.
std::string TypeName(const std::type_info& type);

}
