#pragma once
#include <cstddef>

namespace engine {

class Action;
class ActionList;
class Node;

/// Runs the actions of the nodes that are entered. Nodes without actions cost nothing.
class ActionRunner {
public:
    static Action* Run(Node& node, Action* action);
    static void Stop(Node& node, Action* action);
    static void StopAll(Node& node);
    static Action* ByTag(const Node& node, int tag);
    static std::size_t Count(const Node& node);

    // What happens to the node.
    static void Wake(Node& node);
    static void Rest(Node& node);
    static void Forget(Node& node);

    static void Step(float dt);
    /// Just before drawing: what began in this frame takes its starting state, so that a fade-in doesn't flash.
    static void StartFresh();

private:
    static void End(ActionList& list, std::size_t index);
    static void Tidy(ActionList& list);
    static void StepList(ActionList& list, float dt);
};

}
