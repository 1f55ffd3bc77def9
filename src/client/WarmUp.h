#pragma once
#include <string>

namespace PvMobile {

/// Has the workers do, while the opening screen shows, what would otherwise lengthen the frame that first needs it.
/// On the main thread, once the search paths are set. The app works the same without.
void WarmUp(const std::string& resources);

}
