#pragma once
#include <memory>

namespace Velkor {

/// A member by which callbacks know whether their owner still lives. Declare it last, so that it goes first.
class Alive {
public:
    using Watch = std::weak_ptr<const void>;

    Alive() : m_token(std::make_shared<char>()) {}
    // A copied or moved owner is another one: what watches the first doesn't watch the second.
    Alive(const Alive&) : Alive() {}
    Alive& operator=(const Alive&) { return *this; }

    /// Expired as soon as the owner is gone.
    operator Watch() const { return m_token; }
    Watch GetWatch() const { return m_token; }

private:
    std::shared_ptr<const char> m_token;
};

/// Base of interfaces whose listeners others keep.
class Watched {
public:
    const Alive& GetAlive() const { return m_alive; }

private:
    Alive m_alive;
};

/// Such a listener. Null once it is gone.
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
