#pragma once

namespace engine {

class Node;

/// Calls `OnFrame` of the entered nodes that want it.
class FrameCalls {
public:
    static void Add(Node* node);
    static void Remove(Node* node);
    static void Step(float dt);
};

}
