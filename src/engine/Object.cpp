#include "engine/Object.h"

#include <vector>

namespace engine {
namespace {

// Never destroyed, since objects are still released while the process ends.
std::vector<Object*>& Waiting() {
    static auto& waiting = *new std::vector<Object*>;
    return waiting;
}
int s_pools = 0;

}

Object::~Object() {
    if (detail::WeakBlock* block = m_weak.load(std::memory_order_acquire)) {
        block->object.store(nullptr, std::memory_order_release);
        block->Drop();
    }
}

void Object::Release() {
    if (--m_count == 0) delete this;
}

void Object::ReleaseLater() {
    if (m_count < kDying) Waiting().push_back(this);
}

detail::WeakBlock* Object::GetWeakBlock() const {
    detail::WeakBlock* block = m_weak.load(std::memory_order_acquire);
    if (block) return block;
    auto* fresh = new detail::WeakBlock;
    fresh->object = m_count < kDying ? const_cast<Object*>(this) : nullptr;
    if (m_weak.compare_exchange_strong(block, fresh, std::memory_order_acq_rel)) return fresh;
    delete fresh;
    return block;
}

void Object::operator delete(Object* object, std::destroying_delete_t) {
    // Destructors may pass the object around. Retaining and releasing it there must not delete it again.
    object->m_count = kDying;
    if (detail::WeakBlock* block = object->m_weak.load(std::memory_order_acquire)) block->object.store(nullptr, std::memory_order_release);
    void* memory = dynamic_cast<void*>(object);  // start of the memory, which differs if `Object` isn't the first base class
    object->~Object();
    ::operator delete(memory);
}

FramePool::FramePool() : m_start(s_pools++ == 0 ? 0 : Waiting().size()) {}

FramePool::~FramePool() {
    auto& waiting = Waiting();
    // Not a range-based loop: an object that is deleted here may add others to the list.
    for (std::size_t i = m_start; i < waiting.size(); ++i) waiting[i]->Release();
    waiting.resize(m_start);
    --s_pools;
}

}
