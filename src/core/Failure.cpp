/*
 * Turns a failure or a warning into a headline and its detail lines; the two public functions
 * differ only in the word they give Report.
 */
#include "core/Failure.h"

#include "core/Trace.h"

namespace Velkor {
namespace {

void Report(const char* kind, const char* function, const std::string& reason, std::initializer_list<std::string> details) {
    // Held through the loop, so that another thread's report can't split this one.
    std::lock_guard lock(Trace::GetMutex());
    Trace::WriteWarning("%s: %s - %s", kind, function, reason);
    for (const std::string& line : details) Trace::WriteInfo(line);
}

}

void TraceFailure(const char* function, const std::string& reason, std::initializer_list<std::string> details) {
    Report("FAIL", function, reason, details);
}

void TraceWarning(const char* function, const std::string& reason, std::initializer_list<std::string> details) {
    Report("WARNING", function, reason, details);
}

}
