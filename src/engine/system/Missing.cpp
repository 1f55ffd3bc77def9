/*
 * Sends one line to the trace and, if the environment asks for it, appends it to a file that keeps
 * earlier lines.
 */
#include "engine/system/Missing.h"

#include <cstdlib>
#include <fstream>

#include "core/trace/Trace.h"

namespace engine {

void ReportMissing(std::string_view kind, std::string_view name) {
    const std::string line = std::string(kMissingMark).append(kind).append(": ").append(name);
    Velkor::Trace::WriteWarning(line);
    if (const char* file = std::getenv("SORVANTA_MISSING")) std::ofstream(file, std::ios::app) << line + '\n';
}

}
