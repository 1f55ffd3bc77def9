/*
 * Builds the node tree of a scene file, or gives null when its data can't be loaded.
 */
#include "engine/SceneFile.h"

#include "core/Trace.h"
#include "engine/SceneRoot.h"

namespace engine {

Node* SceneFile::Load(const std::string& path) {
    constexpr int kMostLevels = 20;
    static int levels = 0;  // files may hold others, but not themselves
    // Nested loads run at levels 0 to 19; one more gives null, which ends endless nesting.
    if (levels >= kMostLevels) {
        Velkor::Trace::WriteWarning("SceneFile::Load: %s holds itself", path);
        return nullptr;
    }
    auto data = SceneData::Load(path);
    if (!data) return nullptr;
    ++levels;
    Node* root = SceneRoot::Create(std::move(data));
    --levels;
    return root;
}

void SceneFile::ForgetAll() { SceneData::ForgetAll(); }

}
