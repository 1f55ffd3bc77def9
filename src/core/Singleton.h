#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>

namespace Velkor {
namespace Detail {

/// What has to be destroyed at exit, and when: smaller longevities go first.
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

/// Has the tracker deleted at exit, in the order of longevities; among equals the last added goes first.
void TrackLifetime(std::unique_ptr<LifetimeTracker> tracker);

}

/// The one object of class T: made at its first use, destroyed at exit, where smaller longevities go first.
template <class T, std::uint32_t L = 0>
class Singleton {
public:
    Singleton() = delete;

    /// Null once the object has been destroyed: code that runs at exit reaches only what lives longer than itself.
    static T* Instance() {
        if (T* instance = m_instance.load(std::memory_order_acquire)) [[likely]]
            return instance;
        // A lock and a flag in place of std::call_once, which the thread sanitizer hangs on after a constructor's exception.
        std::lock_guard lock(m_creation);
        if (!m_created) {
            Create();
            m_created = true;
        }
        return m_instance.load(std::memory_order_acquire);
    }

private:
    static void Create() {
        std::unique_ptr<T> object(new T);  // a private constructor may have this class as its friend
        Detail::TrackLifetime(std::make_unique<Detail::ConcreteLifetimeTracker<T, void (*)(T*)>>(L, object.get(), &Destroy));
        m_instance.store(object.release(), std::memory_order_release);
    }
    static void Destroy(T*) {
        delete m_instance.load();  // its destructor may still ask for itself
        m_instance = nullptr;
    }

    static inline std::atomic<T*> m_instance{nullptr};
    static inline std::mutex m_creation;
    static inline bool m_created = false;
};

}
