#pragma once
#include <string>

namespace engine {

class Node;

/// Makes trees of nodes from scene files, which SceneFiles.md describes.
class SceneFile {
public:
    /// Returns the root of a new tree, or null if the file is missing or broken. The root has the size that the file gives. Setting another
    /// size also lays out the nodes below, by the margins and fractions that the file gives them. Do so before you move nodes to other
    /// parents.
    static Node* Load(const std::string& path);

    /// Returns a copy of a loaded tree as it looks now, with its names and tags. The copy runs no actions. Null if `node` is null.
    static Node* Copy(Node* node);

    /// Empties the cache of scene files. A file that has changed on disk is read again even without this.
    static void ForgetAll();
};

}
