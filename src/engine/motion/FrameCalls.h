#pragma once

namespace engine {

class Node;

/// The entered nodes that want `OnFrame`.
class FrameCalls {
public:
    static void Add(Node* node);
    static void Remove(Node* node);
    static void Step(float dt);
};

}
