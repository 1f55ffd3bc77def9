#pragma once
#include <any>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/Callback.h"

namespace engine {

/// What a listener hears: a name, and a payload of the type that the name declares, or none.
class Event {
public:
    Event(std::string_view name, std::any payload) : m_name(name), m_payload(std::move(payload)) {}
    std::string_view Name() const { return m_name; }
    bool IsEmpty() const { return !m_payload.has_value(); }
    /// Null when there is no payload or one of another type.
    template <class T>
    const T* As() const {
        return std::any_cast<T>(&m_payload);
    }
    template <class T>
    T Or(T otherwise) const {
        const T* value = As<T>();
        return value ? *value : otherwise;
    }
    const std::any& Payload() const { return m_payload; }

private:
    std::string m_name;
    std::any m_payload;
};

/// Ends its one listener when it goes. Keep it as a member.
class Subscription {
public:
    Subscription() = default;
    Subscription(Subscription&& o) noexcept : m_id(std::exchange(o.m_id, 0)) {}
    Subscription& operator=(Subscription&& o) noexcept {
        std::swap(m_id, o.m_id);
        return *this;
    }
    ~Subscription() { End(); }
    void End();
    explicit operator bool() const { return m_id != 0; }

private:
    friend class Events;
    explicit Subscription(std::uint64_t id) : m_id(id) {}
    std::uint64_t m_id = 0;
};

/// Named events of the whole program; scripts send and hear the same names.
/// Listeners are called at once, in order of adding; one that is added meanwhile hears the next event.
class Events {
public:
    using Listener = Callback<void(const Event&)>;

    static void Send(std::string_view name) { Dispatch(Event(name, {})); }
    /// Payloads are copied. A pointer to an object is only good while the listeners run.
    template <class T>
    static void Send(std::string_view name, T payload) {
        Dispatch(Event(name, std::any(std::move(payload))));
    }
    [[nodiscard]] static Subscription Listen(std::string_view name, Listener listener);

private:
    static void Dispatch(const Event& event);
};

}
