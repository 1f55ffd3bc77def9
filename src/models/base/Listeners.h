#pragma once
#include <algorithm>
#include <vector>

#include "core/Alive.h"

// The listeners of a model. Their interface T derives from `Velkor::Watched`, so a destroyed listener is never called, and listeners
// needn't unsubscribe. Main thread only. A listener may add and remove any listener while it is being called.
namespace Pv2 {

template <class T>
class Listener {
public:
    void Set(T* listener) { m_listener = listener; }
    /// Does nothing if another listener has taken this one's place.
    void Remove(const T* listener) {
        if (Get() == listener) m_listener = nullptr;
    }
    T* Get() const { return m_listener.Get(); }

    template <class Method, class... Arguments>
    void Tell(Method method, Arguments&&... arguments) const {
        if (T* const listener = Get()) (listener->*method)(std::forward<Arguments>(arguments)...);
    }

private:
    Velkor::WatchedPtr<T> m_listener;
};

template <class T>
class Listeners {
public:
    /// Adding a listener again has no effect.
    void Add(T* listener) {
        Remove(nullptr);  // removes destroyed listeners
        if (listener && !Contains(listener)) m_listeners.emplace_back(listener);
    }
    void Remove(const T* listener) {
        std::erase_if(m_listeners, [&](const auto& entry) { return entry.Get() == listener; });
    }
    void Clear() { m_listeners.clear(); }
    bool Contains(const T* listener) const {
        return std::any_of(m_listeners.begin(), m_listeners.end(), [&](const auto& entry) { return entry.Get() == listener; });
    }

    /// Calls the listeners in the order in which they were added. A listener that is added meanwhile isn't called until the next time.
    template <class Method, class... Arguments>
    void Tell(Method method, const Arguments&... arguments) const {
        for (const auto& entry : std::vector(m_listeners)) {
            if (T* const listener = entry.Get(); listener && Contains(listener)) (listener->*method)(arguments...);
        }
    }

private:
    std::vector<Velkor::WatchedPtr<T>> m_listeners;
};

/// Base of a model that one view listens to.
template <class T>
class HasCallBackDelegate {
public:
    void SetCallBackDelegate(T* listener) { m_listener.Set(listener); }
    /// For a view that stops listening without being destroyed. Does nothing if another view has taken its place, unlike
    /// `SetCallBackDelegate(nullptr)`.
    void RemoveCallBackDelegate(const T* listener) { m_listener.Remove(listener); }

protected:
    Listener<T> m_listener;
};

/// Does the same as `HasCallBackDelegate`, for models whose functions have other names.
template <class T>
class HasCallback {
public:
    void SetCallback(T* listener) { m_listener.Set(listener); }
    void ResetCallback() { m_listener.Set(nullptr); }  // removes any listener, also another view's
    void RemoveCallback(const T* listener) { m_listener.Remove(listener); }

protected:
    Listener<T> m_listener;
};

}
