/*
 * Keeps a list of actions for each node that has some, and steps the lists of entered nodes once
 * per frame. Run adds an entry, Wake and Rest put the list into the running ones or take it out,
 * and StepList starts, steps and ends the actions. Action code may call back into this class at
 * nearly any point, so entries and slots are set to null first and erased later, when no loop is
 * using them. Stop, StopAll, ByTag, Count, Wake, Rest and Forget need a node whose m_actions is
 * set.
 */
#include "engine/motion/ActionRunner.h"

#include "core/trace/ExceptionCatcher.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/tree/Node.h"

namespace engine {

/// The actions of one node.
class ActionList {
public:
    struct Entry {
        Strong<Action> action;  // null once stopped
        // Frame in which the action was added, or in which the node entered if the action hadn't
        // started by then.
        std::uint64_t since;
        bool started = false;
    };
    static constexpr std::size_t kResting = static_cast<std::size_t>(-1);

    std::vector<Entry> entries;
    Node* node = nullptr;
    std::size_t slot = kResting;  // index in `Running()`
    // While true, Tidy neither erases entries nor deletes the list, so the indices of the running
    // loop stay valid.
    bool stepping = false;
};

namespace {

// Never destroyed, since nodes are still deleted while the process ends.
std::vector<ActionList*>& Running() {
    static auto& running = *new std::vector<ActionList*>;
    return running;
}
bool s_fresh = false;  // true if `StartFresh` may have an action to start

void TakeOut(ActionList& list) {
    // Only cleared, not erased: the other lists keep their slots and a loop in Step keeps its
    // place. Step closes the gaps later.
    if (list.slot != ActionList::kResting) Running()[list.slot] = nullptr;
    list.slot = ActionList::kResting;
}

/// The entry of a running action; null when it has been stopped or was never there.
ActionList::Entry* Find(ActionList& list, const Action* action) {
    for (auto& entry : list.entries) {
        if (entry.action == action) return &entry;
    }
    return nullptr;
}

}

// Returns the action that really runs, which is a clone if the given one is busy or part of
// another action. Pass this result to Stop, not the argument. Returns null if a clone is needed
// and there is none.
Action* ActionRunner::Run(Node& node, Action* action) {
    Strong<Action> own(action);
    if (action->m_running || action->m_isPart) {  // one object runs on one node at a time
        action = action->Clone();
        if (!action) return nullptr;
        // The Clone methods build a new object from its own parameters, so the tag has to be
        // carried over here.
        action->SetTag(own->Tag());
    }
    action->m_running = true;
    if (!node.m_actions) {
        node.m_actions = new ActionList;
        node.m_actions->node = &node;
        if (node.m_entered) Wake(node);
    }
    node.m_actions->entries.push_back({Strong<Action>(action), Loop::FrameNumber()});
    s_fresh = true;
    action->Attach(&node);
    return action;
}

// Clears the entry before calling Stop on the action. Stop may run code that adds actions, and the
// vector may then move, so `entry` must not be used after it. The local reference keeps the action
// alive until the end. Callers tidy up afterwards.
void ActionRunner::End(ActionList& list, std::size_t index) {
    auto& entry = list.entries[index];
    const Strong<Action> action = std::move(entry.action);
    const bool started = entry.started;
    entry.action = nullptr;
    action->m_running = false;
    if (started) action->Stop();
}

// May delete the list, so callers must not touch it afterwards.
void ActionRunner::Tidy(ActionList& list) {
    if (list.stepping) return;
    std::erase_if(list.entries, [](const auto& entry) { return !entry.action; });
    if (!list.entries.empty()) return;
    TakeOut(list);
    list.node->m_actions = nullptr;
    delete &list;
}

void ActionRunner::Stop(Node& node, Action* action) {
    ActionList& list = *node.m_actions;
    if (auto* entry = Find(list, action)) {
        const Strong<Node> keep(&node);
        End(list, static_cast<std::size_t>(entry - list.entries.data()));
        // Ending the action may already have tidied and deleted the list, so it is compared with
        // the node's pointer before use.
        if (node.m_actions == &list) Tidy(list);
    }
}

void ActionRunner::StopAll(Node& node) {
    const Strong<Node> keep(&node);
    ActionList& list = *node.m_actions;
    const bool outer = !std::exchange(list.stepping, true);  // ending an action may stop or run others
    // The count is fixed first: actions that are added while others end are kept.
    for (std::size_t i = 0, count = list.entries.size(); i < count; ++i) {
        if (list.entries[i].action) End(list, i);
    }
    // In a nested call the outer loop still needs the entries and does the tidying itself.
    if (!outer) return;
    list.stepping = false;
    Tidy(list);
}

Action* ActionRunner::ByTag(const Node& node, int tag) {
    for (const auto& entry : node.m_actions->entries) {
        if (entry.action && entry.action->Tag() == tag) return entry.action;
    }
    return nullptr;
}

std::size_t ActionRunner::Count(const Node& node) {
    const auto& entries = node.m_actions->entries;
    return static_cast<std::size_t>(
        std::count_if(entries.begin(), entries.end(), [](const auto& entry) { return entry.action != nullptr; }));
}

void ActionRunner::Wake(Node& node) {
    ActionList& list = *node.m_actions;
    if (list.slot != ActionList::kResting) return;
    list.slot = Running().size();
    Running().push_back(&list);
    // Actions that were added before the node entered begin now.
    for (auto& entry : list.entries) {
        if (!entry.started) entry.since = Loop::FrameNumber();
    }
    s_fresh = true;
}

// The entries keep their state, so started actions continue where they were once the node enters
// again.
void ActionRunner::Rest(Node& node) { TakeOut(*node.m_actions); }

void ActionRunner::Forget(Node& node) {
    ActionList* list = node.m_actions;
    TakeOut(*list);
    for (auto& entry : list->entries) {
        if (!entry.action) continue;
        entry.action->m_running = false;
        if (entry.started) entry.action->Stop();
    }
    node.m_actions = nullptr;
    delete list;
}

void ActionRunner::StepList(ActionList& list, float dt) {
    const Strong<Node> node(list.node);
    const std::uint64_t now = Loop::FrameNumber();
    list.stepping = true;
    // Actions added during the loop wait, and the loop ends as soon as one of them takes the node
    // out of the scene.
    for (std::size_t i = 0, count = list.entries.size(); i < count && node->m_entered; ++i) {
        const Strong<Action> action = list.entries[i].action;
        if (!action) continue;
        // For an action that was added during this frame, no time has passed yet.
        const float passed = list.entries[i].since < now ? dt : 0;
        const bool starts = !std::exchange(list.entries[i].started, true);
        // If the call throws before it assigns a result, this stays 0 and the action is ended
        // below instead of failing again in each frame.
        float left = 0;
        Velkor::ExceptionCatcher([&] {
            if (starts) action->Start(node);
            left = action->Step(passed);
        });
        // The action may have stopped itself, which has cleared its entry already.
        if (left >= 0 && list.entries[i].action == action) End(list, i);
    }
    list.stepping = false;
    Tidy(list);
}

void ActionRunner::Step(float dt) {
    auto& running = Running();
    for (std::size_t i = 0, count = running.size(); i < count; ++i) {
        if (running[i]) StepList(*running[i], dt);
    }
    std::erase(running, nullptr);
    // Erasing moved the lists, and TakeOut relies on each slot being the current index.
    for (std::size_t i = 0; i < running.size(); ++i) running[i]->slot = i;
}

void ActionRunner::StartFresh() {
    if (!std::exchange(s_fresh, false)) return;
    // Both loops read the size anew each time, so actions that are added by a starting action are
    // started in the same pass.
    for (std::size_t i = 0; i < Running().size(); ++i) {
        ActionList* list = Running()[i];
        if (!list) continue;
        const Strong<Node> node(list->node);
        list->stepping = true;
        for (std::size_t j = 0; j < list->entries.size() && node->m_entered; ++j) {
            const Strong<Action> action = list->entries[j].action;
            if (!action || std::exchange(list->entries[j].started, true)) continue;
            Velkor::ExceptionCatcher([&] { action->Start(node); });
        }
        list->stepping = false;
        Tidy(*list);
    }
}

}
