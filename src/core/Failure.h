#pragma once
#include <initializer_list>
#include <string>

namespace Velkor {

/// Traces "FAIL: function - reason" and the details behind it, as one report.
void TraceFailure(const char* function, const std::string& reason, std::initializer_list<std::string> details);
/// The same as "WARNING: function - reason", for what goes on all the same.
void TraceWarning(const char* function, const std::string& reason, std::initializer_list<std::string> details);

}
