#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <utility>

#include "core/threads/Mutex.h"

namespace Velkor {

/// A thread-safe smart pointer. One thread may replace it while others still use the object that it pointed to.
template <class P, class M = SpinMutex>
class InterlockedSmartPtr {
public:
    InterlockedSmartPtr() = default;
    InterlockedSmartPtr(P pointer) : m_pointer(std::move(pointer)) {}
    InterlockedSmartPtr(const InterlockedSmartPtr& other) : m_pointer(other.Share()) {}
    InterlockedSmartPtr& operator=(const InterlockedSmartPtr& other) { return *this = other.Share(); }
    InterlockedSmartPtr& operator=(P pointer) {
        {
            std::lock_guard lock(m_mutex);
            std::swap(m_pointer, pointer);
        }
        return *this;  // `pointer` now releases the old object, after unlocking
    }
    void Reset() { *this = P(); }
    /// Returns the previous pointer.
    P Exchange(P pointer) {
        std::lock_guard lock(m_mutex);
        std::swap(m_pointer, pointer);
        return pointer;
    }
    template <class T>
    void Reset(T* object) {
        *this = P(object);
    }

    P Share() const {
        std::lock_guard lock(m_mutex);
        return m_pointer;
    }
    operator P() const { return Share(); }
    /// The returned pointer keeps the object alive until the call is over.
    P operator->() const { return Share(); }

    template <class Method>
    void CallIfExists(Method method) const {
        if (const P pointer = Share()) std::invoke(method, *pointer);
    }

private:
    mutable M m_mutex;
    P m_pointer;
};

template <class T>
using InterlockedSharedPtr = InterlockedSmartPtr<std::shared_ptr<T>>;

}
