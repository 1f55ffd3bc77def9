#pragma once
#include <vector>

#include "engine/Object.h"

namespace engine {

class Node;

/// Nodes in the order in which they draw. A copy costs nothing and never changes: whoever walks one may change the tree,
/// and the nodes on it stay alive meanwhile.
class ChildList {
public:
    ChildList() = default;
    ChildList(const ChildList& o) : m_shared(o.m_shared) {
        if (m_shared) ++m_shared->holders;
    }
    ChildList& operator=(const ChildList&) = delete;
    ~ChildList() {
        if (m_shared && --m_shared->holders == 0) delete m_shared;
    }

    const std::vector<Strong<Node>>& Nodes() const { return m_shared ? m_shared->nodes : None(); }
    bool IsEmpty() const { return !m_shared || m_shared->nodes.empty(); }
    void Add(Node* node);  // on top of those with the same z
    void Remove(Node* node);

private:
    struct Shared {
        std::vector<Strong<Node>> nodes;
        std::uint32_t holders = 1;
    };
    static const std::vector<Strong<Node>>& None();
    std::vector<Strong<Node>>& Own();

    Shared* m_shared = nullptr;
};

}
