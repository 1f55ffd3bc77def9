#pragma once
#include <vector>

#include "engine/Object.h"

namespace engine {

class Node;

/// Nodes in drawing order. Copying the list is cheap, and a copy never changes. To call functions that may change the tree, iterate over a
/// copy, which also keeps its nodes alive.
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
    void Add(Node* node);  // adds the node after those with the same z, so that it is drawn on top of them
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
