/*
 * Keeps nodes sorted by z in a vector that copies of the list share until one of them changes.
 * `Add` and `Remove` go through `Own`, which first splits off a private vector if there are other
 * holders, so a copy taken for a walk keeps its contents.
 */
#include "engine/tree/ChildList.h"

#include "engine/tree/Node.h"

namespace engine {

const std::vector<Strong<Node>>& ChildList::None() {
    static const auto& none = *new std::vector<Strong<Node>>;  // never destroyed, since nodes use it while the process ends
    return none;
}

std::vector<Strong<Node>>& ChildList::Own() {
    if (!m_shared) {
        m_shared = new Shared;
    } else if (m_shared->holders > 1) {
        auto* copy = new Shared{m_shared->nodes};
        --m_shared->holders;
        m_shared = copy;
    }
    return m_shared->nodes;
}

void ChildList::Add(Node* node) {
    auto& nodes = Own();
    const auto above =
        std::upper_bound(nodes.begin(), nodes.end(), node->LocalZ(), [](int z, const Node* other) { return z < other->LocalZ(); });
    nodes.insert(above, Strong<Node>(node));
}

void ChildList::Remove(Node* node) {
    const auto& present = Nodes();
    const auto found = std::find(present.begin(), present.end(), node);
    if (found == present.end()) return;
    const auto index = found - present.begin();
    // `Own` may switch to another vector, which is why the position was saved as an index.
    auto& nodes = Own();
    const Strong<Node> keep(node);  // destroyed last, since its destructor may use this list
    nodes.erase(nodes.begin() + index);
}

}
