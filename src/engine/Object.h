#pragma once
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <new>
#include <utility>

namespace engine {

class Object;

namespace detail {
/// Outlives its object as long as anyone looks at it weakly.
struct WeakBlock {
    std::atomic<Object*> object{nullptr};
    std::atomic<std::uint32_t> holders{1};
    void Hold() { holders.fetch_add(1, std::memory_order_relaxed); }
    void Drop() {
        if (holders.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }
};
}

/// Base of everything that is counted. `new` gives its maker the first count; `Create(...)` functions hand that count
/// to the frame, so that an object which nobody keeps goes at the end of it. Counts change on the main thread only.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    void Retain() { ++m_count; }
    void Release();
    std::uint32_t ReferenceCount() const { return m_count; }

    /// Gives one count to the frame: it is released when the frame (or the innermost `FramePool`) ends.
    void ReleaseLater();

    detail::WeakBlock* GetWeakBlock() const;  // made on first use, on the main thread or by the object's maker

    /// `delete` empties the weak references before any destructor runs, whatever class it is called on.
    static void operator delete(Object* object, std::destroying_delete_t);

private:
    static constexpr std::uint32_t kDying = 1u << 30;

    std::uint32_t m_count = 1;
    mutable std::atomic<detail::WeakBlock*> m_weak{nullptr};
};

/// What `ReleaseLater` gave goes when the innermost pool ends. The loop has one a frame; without a loop objects wait for the next pool.
class FramePool {
public:
    FramePool();
    ~FramePool();
    FramePool(const FramePool&) = delete;
    FramePool& operator=(const FramePool&) = delete;

private:
    std::size_t m_start;
};

/// Owns a count of its object. For members.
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

    /// Takes over the count that `new` gave.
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

/// Knows its object only while it lives. Copies may be made on any thread; ask for the object on the main thread.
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

/// The usual body of a class's `Create`: makes a T, runs `Init` with the arguments, and gives null when that fails.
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
