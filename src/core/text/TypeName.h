#pragma once
#include <string>
#include <typeinfo>

namespace Velkor {

/// Returns the name of a type as it is in the source code, for the trace.
std::string TypeName(const std::type_info& type);

}
