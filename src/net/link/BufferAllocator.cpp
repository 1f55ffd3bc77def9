/*
 * Lends out buffers from an array that never grows, so pointers to them stay valid as long as the
 * pool exists. A stack of free ids, guarded by a mutex, records which are available.
 */
#include "net/link/BufferAllocator.h"

#include <numeric>

namespace PvMobile {

BufferAllocator::BufferAllocator(std::size_t count) : m_elements(count), m_freeIds(count) {
    std::iota(m_freeIds.begin(), m_freeIds.end(), 0u);
    for (std::uint32_t id = 0; id < count; ++id) {
        m_elements[id].id = id;
        Clear(m_elements[id]);
    }
}

BufferElem* BufferAllocator::Allocate() {
    std::lock_guard lock(m_mutex);
    if (m_freeIds.empty()) return nullptr;
    BufferElem* const element = &m_elements[m_freeIds.back()];
    m_freeIds.pop_back();
    return element;
}

bool BufferAllocator::Release(BufferElem* element) {
    if (!element) return false;
    std::lock_guard lock(m_mutex);
    Clear(*element);
    // Each buffer must be released only once per allocation. A second entry of its id would hand
    // the same buffer to two users.
    m_freeIds.push_back(element->id);
    return true;
}

std::size_t BufferAllocator::Free() const {
    std::lock_guard lock(m_mutex);
    return m_freeIds.size();
}

// Overwrites the data, since it may have contained a password.
void BufferAllocator::Clear(BufferElem& element) {
    element.data.fill('0');
    element.next = nullptr;
    element.read = element.frame = element.write = element.data.data();
}

}
