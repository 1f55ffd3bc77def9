#include "engine/motion/FrameCalls.h"

#include "core/trace/ExceptionCatcher.h"
#include "engine/Loop.h"
#include "engine/tree/Node.h"

namespace engine {
namespace {

struct Entry {
    Node* node;  // null once removed
    std::uint64_t since;
};

// Never destroyed, since nodes are still deleted while the process ends.
std::vector<Entry>& Entries() {
    static auto& entries = *new std::vector<Entry>;
    return entries;
}

}

void FrameCalls::Add(Node* node) { Entries().push_back({node, Loop::FrameNumber()}); }

void FrameCalls::Remove(Node* node) {
    for (Entry& entry : Entries()) {
        if (entry.node == node) entry.node = nullptr;
    }
}

void FrameCalls::Step(float dt) {
    auto& entries = Entries();
    const std::uint64_t now = Loop::FrameNumber();
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const Strong<Node> node(entries[i].node);
        // A node that was added during this frame gets its first call in the next one.
        if (node && entries[i].since < now) Velkor::ExceptionCatcher([&] { node->OnFrame(dt); });
    }
    std::erase_if(entries, [](const Entry& entry) { return !entry.node; });
}

}
