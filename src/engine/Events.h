#pragma once
#include <any>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/Callback.h"

namespace engine {

/// An event's name and payload, declared once:
///     inline constexpr engine::Event<int, std::string> kSeated{"EVENT_SEATED"};
///     Events::Send(kSeated, seat, nickname);
///     m_seated = Events::Listen(kSeated, {this, &Table::OnSeated});  // void OnSeated(int seat, const std::string& nickname)
/// A listener may take fewer parameters: none, or the first ones. Pointers in the payload may be null.
/// Scripts can send the event and listen to it by its name. Of its payload, they get only bools,
/// strings, nodes, and numbers of up to 32 bits.
template <class... Payload>
struct Event {
    using Listener = Callback<void(const Payload&...)>;

    /// An event with the same payload and another name, for names that are made at run time. `other` must outlive the result.
    constexpr Event Named(std::string_view other) const { return {other}; }

    std::string_view name;
};

/// Returned by `Events::Listen`. The listener is removed when this object is destroyed, so keep it as a member.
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

/// The program's event bus. `Send` calls all listeners immediately, in the order in which they were added. A listener that is added during
/// an event only gets later events.
class Events {
public:
    /// Doesn't keep the payload's objects alive. A listener that stores a pointer to one needs a `Strong` or `Weak`.
    template <class... Payload>
    static void Send(Event<Payload...> event, const std::type_identity_t<Payload>&... payload) {
        const Value values[] = {Pack(payload)..., {}};
        SendByName(event.name, std::span(values, sizeof...(Payload)));
    }
    template <class... Payload>
    [[nodiscard]] static Subscription Listen(Event<Payload...> event, typename Event<Payload...>::Listener listener) {
        return ListenByName(event.name, [listener = std::move(listener)](Values values) {
            std::tuple<Payload...> payload{};
            std::size_t next = 0;
            const auto unpack = [&](Payload&... part) { return ((next >= values.size() || Unpack(values[next++], part)) && ...); };
            if (!std::apply(unpack, payload)) return false;
            std::apply(listener, payload);
            return true;
        });
    }

    // The functions below are for scripts, which don't have the declarations of events. Values that scripts leave out arrive as 0, empty or
    // null. If a value has the wrong type, the listener isn't called, and an error is traced.
    using Value = std::variant<std::monostate, bool, double, std::string, Object*, std::any>;
    using Values = std::span<const Value>;
    static void SendByName(std::string_view name, Values values);
    /// `hear` returns false if the values have the wrong types.
    [[nodiscard]] static Subscription ListenByName(std::string_view name, std::function<bool(Values)> hear);

private:
    template <class T>
    static constexpr bool kIsNumber = std::is_enum_v<T> || (std::is_arithmetic_v<T> && sizeof(T) <= 4 && !std::is_same_v<T, bool>);

    template <class T>
    static Value Pack(const T& part) {
        if constexpr (kIsNumber<T>)
            return static_cast<double>(part);
        else if constexpr (std::is_convertible_v<T, Object*>)
            return static_cast<Object*>(part);
        else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>)
            return part;
        else
            return std::any(part);
    }

    template <class T>
    static bool Unpack(const Value& value, T& part) {
        if (std::holds_alternative<std::monostate>(value)) return true;
        if constexpr (kIsNumber<T>) {
            const double* number = std::get_if<double>(&value);
            if (!number || !(*number >= -0x1p31 && *number < 0x1p32)) return false;
            part = std::is_floating_point_v<T> ? static_cast<T>(*number) : static_cast<T>(static_cast<std::int64_t>(*number));
            return true;
        } else if constexpr (std::is_convertible_v<T, Object*>) {
            Object* const* object = std::get_if<Object*>(&value);
            return object && ((part = dynamic_cast<T>(*object)) || !*object);
        } else {
            const T* held = nullptr;
            if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>)
                held = std::get_if<T>(&value);
            else
                held = std::any_cast<T>(std::get_if<std::any>(&value));
            if (held) part = *held;
            return held;
        }
    }
};

}
