#pragma once
#include <algorithm>
#include <vector>

#include "core/Alive.h"

// Whom a model tells. The interface T derives from Velkor::Watched, so a listener that has gone is never called and needn't take leave.
// Main thread only; a listener may add and remove any listener inside a call.
namespace Pv2 {

template <class T>
class Listener {
public:
    void Set(T* listener) { m_listener = listener; }
    /// Does nothing when another has come meanwhile.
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
    /// Once, however often it is added.
    void Add(T* listener) {
        Remove(nullptr);  // those that have gone
        if (listener && !Contains(listener)) m_listeners.emplace_back(listener);
    }
    void Remove(const T* listener) {
        std::erase_if(m_listeners, [&](const auto& entry) { return entry.Get() == listener; });
    }
    void Clear() { m_listeners.clear(); }
    bool Contains(const T* listener) const {
        return std::any_of(m_listeners.begin(), m_listeners.end(), [&](const auto& entry) { return entry.Get() == listener; });
    }

    /// In the order of adding. Who is added meanwhile hears the next call.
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
    /// For a view that leaves and lives on. Unlike setting null, it leaves the view alone that came after it.
    void RemoveCallBackDelegate(const T* listener) { m_listener.Remove(listener); }

protected:
    Listener<T> m_listener;
};

/// The same under the names that other models have for it.
template <class T>
class HasCallback {
public:
    void SetCallback(T* listener) { m_listener.Set(listener); }
    void ResetCallback() { m_listener.Set(nullptr); }  // whoever it is; a view that leaves calls RemoveCallback
    void RemoveCallback(const T* listener) { m_listener.Remove(listener); }

protected:
    Listener<T> m_listener;
};

}
