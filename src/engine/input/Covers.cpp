/*
 * Keeps one list of covers for the whole process and gives each added one a new number, so a
 * changed cover differs from its predecessor.
 */
#include "engine/input/Covers.h"

#include <algorithm>

#include "engine/tree/Node.h"

namespace engine {
namespace {

struct Cover {
    unsigned number;
    Weak<Node> node;
    Callback<bool(Vec2)> covers;
};

// Never destroyed, so that it can still be used while the process ends.
std::vector<Cover>& All() {
    static auto& all = *new std::vector<Cover>;
    return all;
}

}

void Covers::Add(Node& node, Callback<bool(Vec2)> covers) {
    static unsigned s_added = 0;
    // Also drops covers whose nodes are gone.
    std::erase_if(All(), [&](const Cover& cover) { return !cover.node || cover.node == &node; });
    // Growing numbers at the end keep the list sorted, as `std::ranges::includes` in `Input.cpp`
    // needs.
    All().push_back({++s_added, Weak<Node>(&node), std::move(covers)});
}

std::vector<unsigned> Covers::At(Vec2 world) {
    std::vector<unsigned> numbers;
    for (const Cover& cover : All()) {
        const Node* const node = cover.node;
        if (node && node->IsEntered() && node->IsWholeChainVisible() && cover.covers(world)) numbers.push_back(cover.number);
    }
    return numbers;
}

}
