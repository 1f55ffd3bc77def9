#pragma once
#include <cstring>
#include <memory>

#include "core/threads/Mutex.h"

namespace PvMobile {

/// Allocates memory blocks of one size. Malloc and Free take no lock: if several threads use it, they must hold GetLock().
class OrvelAllocatorBase {
public:
    virtual void* Malloc(unsigned size) = 0;  // null if `size` is too large or no block is free
    virtual void* Calloc(unsigned size, char fill) = 0;
    virtual void Free(void* block) = 0;
    virtual bool IsEmpty() const = 0;  // true if every block is free
    virtual unsigned FreeSize() const = 0;
    virtual Velkor::Mutex& GetLock() = 0;
    virtual ~OrvelAllocatorBase() = default;
};

/// A block. While it is free, its memory holds the link to the next free one.
template <class T>
union OrvelMemPoolNode {
    OrvelMemPoolNode* next;
    T block;
};

/// A stack of free blocks.
template <class Node>
class OrvelFreeList {
public:
    void Add(Node* node) {
        node->next = m_head;
        m_head = node;
        ++m_size;
    }
    Node* Remove() {
        Node* node = m_head;
        if (!node) return nullptr;
        m_head = node->next;
        --m_size;
        return node;
    }
    unsigned Size() const { return m_size; }
    Velkor::Mutex& GetLock() { return m_lock; }

private:
    Node* m_head = nullptr;
    unsigned m_size = 0;
    Velkor::Mutex m_lock;
};

/// A fixed pool of blocks of type T in one piece of memory.
template <class T>
class OrvelAllocator : public OrvelAllocatorBase {
public:
    explicit OrvelAllocator(unsigned blocks) : m_nodes(new Node[blocks]), m_blocks(blocks) {
        while (blocks > 0) m_free.Add(&m_nodes[--blocks]);
    }

    void* Malloc(unsigned size) override {
        Node* node = size <= sizeof(T) ? m_free.Remove() : nullptr;
        return node ? &node->block : nullptr;
    }
    void* Calloc(unsigned size, char fill) override {
        void* block = Malloc(size);
        return block ? std::memset(block, fill, sizeof(T)) : nullptr;
    }
    void Free(void* block) override {
        if (block) m_free.Add(static_cast<Node*>(block));
    }
    bool IsEmpty() const override { return m_free.Size() == m_blocks; }
    unsigned FreeSize() const override { return m_free.Size(); }
    Velkor::Mutex& GetLock() override { return m_free.GetLock(); }

private:
    using Node = OrvelMemPoolNode<T>;

    std::unique_ptr<Node[]> m_nodes;
    OrvelFreeList<Node> m_free;
    unsigned m_blocks;
};

}
