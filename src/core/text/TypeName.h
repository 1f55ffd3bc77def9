#pragma once
#include <string>
#include <typeinfo>

namespace Velkor {

/// Returns the demangled name of a type.
std::string TypeName(const std::type_info& type);

}
