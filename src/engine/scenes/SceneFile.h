#pragma once
#include <string>

namespace engine {

class Node;

/// Trees of nodes read from files; SceneFiles.md describes them.
class SceneFile {
public:
    /// The root of a new tree, a node of the file's size placed by its lower left corner until it is given an anchor.
    /// Null when the file is missing or broken. When the root's size is set, what lies in it keeps its margins or its
    /// shares of it: nothing else is to be called for that. Do it before nodes are put into others.
    static Node* Load(const std::string& path);

    /// A new tree that looks the same, with names, tags, children, colours and places, whatever has been changed since
    /// loading. It runs no actions. Null for null.
    static Node* Copy(Node* node);

    /// Files are read once. One that changed on disk is read anew without this.
    static void ForgetAll();
};

}
