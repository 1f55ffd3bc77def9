#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>

namespace Velkor {
namespace Detail {

/// An object to destroy at exit. Objects with a smaller longevity are destroyed first.
class LifetimeTracker {
public:
    explicit LifetimeTracker(std::uint32_t longevity) : longevity(longevity) {}
    virtual ~LifetimeTracker() = default;

    static bool LongevityGreater(const LifetimeTracker& a, const LifetimeTracker& b) { return a.longevity > b.longevity; }

    const std::uint32_t longevity;
};

template <class T, class Destroyer>
class ConcreteLifetimeTracker : public LifetimeTracker {
public:
    ConcreteLifetimeTracker(std::uint32_t longevity, T* object, Destroyer destroyer)
        : LifetimeTracker(longevity), m_object(object), m_destroyer(destroyer) {}
    ~ConcreteLifetimeTracker() override { m_destroyer(m_object); }

private:
    T* m_object;
    Destroyer m_destroyer;
};

/// Deletes the tracker at exit, in the order of longevities. Of several with the same longevity, the last one added is deleted first.
void TrackLifetime(std::unique_ptr<LifetimeTracker> tracker);

}

/// Holds the only object of class T, which is created at its first use and destroyed at exit. Objects with a smaller longevity `L` are
/// destroyed first. Those of `src/core` have 2147483648 and more, so they outlive all others.
template <class T, std::uint32_t L = 0>
class Singleton {
public:
    Singleton() = delete;

    /// Returns null once the object has been destroyed, which code that runs at exit must expect.
    static T* Instance() {
        if (T* instance = m_instance.load(std::memory_order_acquire)) [[likely]]
            return instance;
        // Not std::call_once: under the thread sanitizer it hangs after a constructor has thrown.
        std::lock_guard lock(m_creation);
        if (!m_created) {
            Create();
            m_created = true;
        }
        return m_instance.load(std::memory_order_acquire);
    }

private:
    static void Create() {
        std::unique_ptr<T> object(new T);  // not make_unique: T's constructor may be private, with this class as a friend
        Detail::TrackLifetime(std::make_unique<Detail::ConcreteLifetimeTracker<T, void (*)(T*)>>(L, object.get(), &Destroy));
        m_instance.store(object.release(), std::memory_order_release);
    }
    static void Destroy(T*) {
        delete m_instance.load();  // before m_instance is cleared, since the destructor may call Instance()
        m_instance = nullptr;
    }

    static inline std::atomic<T*> m_instance{nullptr};
    static inline std::mutex m_creation;
    static inline bool m_created = false;
};

}
