#pragma once
#include <memory>

namespace Velkor {

/// Lets callbacks find out whether its owner, the object that has this member, still exists. Declare it last, so that it is destroyed
/// first.
class Alive {
public:
    using Watch = std::weak_ptr<const void>;

    Alive() : m_token(std::make_shared<char>()) {}
    // A copied or moved owner is a new object: callbacks that watch the old one don't watch it.
    Alive(const Alive&) : Alive() {}
    Alive& operator=(const Alive&) { return *this; }

    /// The returned watch expires when the owner is destroyed.
    operator Watch() const { return m_token; }
    Watch GetWatch() const { return m_token; }

private:
    std::shared_ptr<const char> m_token;
};

/// Base class of listener interfaces, so that `WatchedPtr` can point to a listener.
class Watched {
public:
    const Alive& GetAlive() const { return m_alive; }

private:
    Alive m_alive;
};

/// A pointer to a listener, which becomes null when the listener is destroyed.
template <class T>
class WatchedPtr {
public:
    WatchedPtr(T* listener = nullptr) : m_listener(listener) {
        if (listener) m_watch = listener->GetAlive();
    }
    T* Get() const { return m_watch.expired() ? nullptr : m_listener; }
    T* operator->() const { return Get(); }
    explicit operator bool() const { return Get() != nullptr; }

private:
    T* m_listener;
    Alive::Watch m_watch;
};

}
