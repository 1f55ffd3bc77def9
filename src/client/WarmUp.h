#pragma once
#include <string>

namespace PvMobile {

/// Starts work on other threads that would otherwise delay the frame that first needs it. With glibc, also makes the
/// program keep freed memory. Call this on the main thread, after the engine's search paths are set. The app also works
/// without it.
void WarmUp(const std::string& resources);

}
