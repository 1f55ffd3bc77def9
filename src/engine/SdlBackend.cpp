#include "engine/Backend.h"

namespace engine {

// No display yet: the loop runs headless.
std::unique_ptr<Backend> MakeWindow(const std::string&, Size) { return nullptr; }
std::unique_ptr<Backend> MakeOffscreen(Size) { return nullptr; }

}
