#pragma once
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <new>
#include <utility>

namespace engine {

class Object;

namespace detail {
/// Shared by all `Weak` references to one object. It exists until the object and all these references are gone.
struct WeakBlock {
    std::atomic<Object*> object{nullptr};
    std::atomic<std::uint32_t> holders{1};
    void Hold() { holders.fetch_add(1, std::memory_order_relaxed); }
    void Drop() {
        if (holders.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }
};
}

/// Base of all engine objects, which are reference-counted. `new` returns an object with a count of 1. `Create(...)` functions leave this
/// count to the frame: if nothing else references the object, it is deleted at the end of the frame. Counts change on the main thread only.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    void Retain() { ++m_count; }
    void Release();
    std::uint32_t ReferenceCount() const { return m_count; }

    /// Releases one count later: when the frame (or the innermost `FramePool`) ends.
    void ReleaseLater();

    /// Returns the object's `WeakBlock`. The first call creates it, and must come from the main thread or from the thread that created the
    /// object.
    detail::WeakBlock* GetWeakBlock() const;

    /// Makes `delete` set all weak references to null before any destructor runs.
    static void operator delete(Object* object, std::destroying_delete_t);

private:
    static constexpr std::uint32_t kDying = 1u << 30;

    std::uint32_t m_count = 1;
    mutable std::atomic<detail::WeakBlock*> m_weak{nullptr};
};

/// Releases the counts of `ReleaseLater` when it is destroyed. Pools nest, and the loop makes one for each frame. Counts that were
/// added while there was no pool are released by the next one.
class FramePool {
public:
    FramePool();
    ~FramePool();
    FramePool(const FramePool&) = delete;
    FramePool& operator=(const FramePool&) = delete;

private:
    std::size_t m_start;
};

/// Smart pointer that owns one count of its object. Members use it to keep an object alive.
template <class T>
class Strong {
public:
    Strong() = default;
    Strong(std::nullptr_t) {}
    Strong(T* object) : m_object(object) {
        if (m_object) m_object->Retain();
    }
    Strong(const Strong& o) : Strong(o.m_object) {}
    template <class U>
    Strong(const Strong<U>& o) : Strong(o.Get()) {}
    Strong(Strong&& o) noexcept : m_object(std::exchange(o.m_object, nullptr)) {}
    ~Strong() {
        if (m_object) std::exchange(m_object, nullptr)->Release();
    }
    Strong& operator=(Strong o) noexcept {
        std::swap(m_object, o.m_object);
        return *this;
    }

    /// Takes over the count with which a new object starts.
    static Strong Adopt(T* object) {
        Strong s;
        s.m_object = object;
        return s;
    }

    T* Get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    operator T*() const { return m_object; }

private:
    T* m_object = nullptr;
};

/// Reference that becomes null when its object is deleted. It may be copied on any thread, but only the main thread may use the object.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    Weak(T* object) : m_pointer(object), m_block(object ? static_cast<const Object*>(object)->GetWeakBlock() : nullptr) {
        if (m_block) m_block->Hold();
    }
    Weak(const Strong<T>& o) : Weak(o.Get()) {}
    Weak(const Weak& o) : m_pointer(o.m_pointer), m_block(o.m_block) {
        if (m_block) m_block->Hold();
    }
    Weak(Weak&& o) noexcept : m_pointer(std::exchange(o.m_pointer, nullptr)), m_block(std::exchange(o.m_block, nullptr)) {}
    ~Weak() {
        if (m_block) m_block->Drop();
    }
    Weak& operator=(Weak o) noexcept {
        std::swap(m_pointer, o.m_pointer);
        std::swap(m_block, o.m_block);
        return *this;
    }

    T* Get() const { return m_block && m_block->object.load(std::memory_order_acquire) ? m_pointer : nullptr; }
    T* operator->() const { return Get(); }
    operator T*() const { return Get(); }

private:
    T* m_pointer = nullptr;
    detail::WeakBlock* m_block = nullptr;
};

/// The usual body of a class's `Create`: makes a T and calls `Init` with the arguments. Returns null if `Init` fails.
template <class T, class... Args>
T* Make(Args&&... args) {
    T* object = new T;
    if (!object->Init(std::forward<Args>(args)...)) {
        object->Release();
        return nullptr;
    }
    object->ReleaseLater();
    return object;
}

}
