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

    // Called when the node enters, exits and is deleted.
    static void Wake(Node& node);
    static void Rest(Node& node);
    static void Forget(Node& node);

    static void Step(float dt);
    /// Called just before drawing. Starts the actions that were added in this frame, so that a node that fades in isn't drawn opaque first.
    static void StartFresh();

private:
    static void End(ActionList& list, std::size_t index);
    static void Tidy(ActionList& list);
    static void StepList(ActionList& list, float dt);
};

}
