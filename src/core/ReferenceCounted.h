/*
 * Keeps an object alive through a count stored in the object itself. Each non-null IntrusivePtr
 * holds one reference, and the release that takes the count from 1 to 0 calls Dispose, which
 * deletes the object unless overridden.
 */
#pragma once
#include <atomic>
#include <compare>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>

namespace Velkor {

/// Base class of objects that several threads hold through `IntrusivePtr`.
class ReferenceCounted {
public:
    ReferenceCounted() = default;
    ReferenceCounted(const ReferenceCounted&) {}  // a copy starts without references
    // The count belongs to this object's holders, so assigning a new value must not change it.
    ReferenceCounted& operator=(const ReferenceCounted&) { return *this; }
    virtual ~ReferenceCounted() = default;

    virtual void Dispose() { delete this; }

    friend void intrusive_ptr_add_ref(const ReferenceCounted* object) { object->m_references.fetch_add(1, std::memory_order_relaxed); }
    friend void intrusive_ptr_release(const ReferenceCounted* object) {
        // acq_rel makes what other threads wrote before their release visible to the one that
        // disposes of the object.
        if (object->m_references.fetch_sub(1, std::memory_order_acq_rel) == 1) const_cast<ReferenceCounted*>(object)->Dispose();
    }

private:
    mutable std::atomic<std::uint32_t> m_references{0};
};

template <class T>
class IntrusivePtr {
public:
    IntrusivePtr() = default;
    IntrusivePtr(std::nullptr_t) {}
    IntrusivePtr(T* object) : m_object(object) {
        if (m_object) intrusive_ptr_add_ref(m_object);
    }
    IntrusivePtr(const IntrusivePtr& other) : IntrusivePtr(other.m_object) {}
    IntrusivePtr(IntrusivePtr&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    IntrusivePtr(const IntrusivePtr<U>& other) : IntrusivePtr(other.get()) {}
    ~IntrusivePtr() {
        if (m_object) intrusive_ptr_release(m_object);
    }
    // The parameter already holds its own reference and releases the old object in its destructor,
    // so self-assignment can't drop the last reference too early.
    IntrusivePtr& operator=(IntrusivePtr other) noexcept {
        std::swap(m_object, other.m_object);
        return *this;
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    explicit operator bool() const { return m_object != nullptr; }

    friend auto operator<=>(const IntrusivePtr&, const IntrusivePtr&) = default;

private:
    T* m_object = nullptr;
};

}
