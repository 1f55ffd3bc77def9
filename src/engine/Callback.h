#pragma once
#include <functional>
#include <memory>
#include <tuple>
#include <type_traits>

#include "core/Alive.h"
#include "engine/Object.h"

namespace engine {

template <class Signature>
class Callback;

/// A function that is called later by other code. It holds its owner weakly, and does nothing once the owner is gone.
///   {owner, &Class::Method}      an engine object and its method
///   {owner, [this] { … }}        an engine object and a function
///   {alive, [this] { … }}        the `Velkor::Alive` member of an owner that is no engine object
///   [] { … }                     a function that needs no owner
/// The function may take fewer arguments than it is called with: none, or the first ones.
/// May be stored and copied on any thread; call it on the main thread.
template <class R, class... Args>
class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Owner, class Class, class Result, class... Params>
        requires std::is_base_of_v<Class, Owner>
    Callback(Owner* owner, Result (Class::*method)(Params...)) : m_owner(AsObject(owner)), m_owned(true) {
        if (owner)
            m_function = Adapt([owner, method](Params... params) -> Result { return (owner->*method)(static_cast<Params>(params)...); });
    }

    template <class Owner, class Class, class Result, class... Params>
        requires std::is_base_of_v<Class, Owner>
    Callback(Owner* owner, Result (Class::*method)(Params...) const) : m_owner(AsObject(owner)), m_owned(true) {
        if (owner)
            m_function = Adapt([owner, method](Params... params) -> Result { return (owner->*method)(static_cast<Params>(params)...); });
    }

    template <class Owner, class F>
        requires std::is_base_of_v<Object, Owner> && (!std::is_member_function_pointer_v<F>)
    Callback(Owner* owner, F function) : m_owner(owner), m_owned(true), m_function(Adapt(std::move(function))) {}

    template <class F>
    Callback(const Velkor::Alive& owner, F function) : m_alive(owner.GetWatch()), m_watched(true), m_function(Adapt(std::move(function))) {}

    template <class F>
        requires(!std::is_same_v<std::decay_t<F>, Callback>) && (!std::is_null_pointer_v<F>) && std::is_class_v<std::decay_t<F>>
    Callback(F&& function) : m_function(Adapt(std::forward<F>(function))) {}

    /// True if there is a function and its owner still exists.
    explicit operator bool() const { return m_function && (!m_owned || m_owner.Get()) && (!m_watched || !m_alive.expired()); }

    R operator()(Args... args) const {
        if (!*this) return R();
        // Keep the owner alive during the call. Also keep the function, since the call may replace this callback.
        Strong<Object> keep(m_owned ? m_owner.Get() : nullptr);
        const std::shared_ptr<Function> function = m_function;
        return (*function)(static_cast<Args>(args)...);
    }

private:
    using Function = std::function<R(Args...)>;

    template <class Owner>
    static Object* AsObject(Owner* owner) {
        static_assert(std::is_base_of_v<Object, Owner>, "an owner that is no engine object passes its Velkor::Alive member");
        return owner;
    }

    template <class F>
    static std::shared_ptr<Function> Adapt(F function) {
        if constexpr (std::is_invocable_v<F&, Args...>) {
            return std::make_shared<Function>(
                [function = std::move(function)](Args... args) mutable -> R { return R(function(static_cast<Args>(args)...)); });
        } else {
            return AdaptShorter<F, sizeof...(Args)>(std::move(function));
        }
    }

    template <class F, std::size_t N>
    static std::shared_ptr<Function> AdaptShorter(F function) {
        if constexpr (N == 0) {
            static_assert(N > 0, "the function doesn't fit the callback's arguments");
        } else if constexpr (TakesFirst<F>(std::make_index_sequence<N - 1>())) {
            return std::make_shared<Function>([function = std::move(function)](Args... args) mutable -> R {
                return CallFirst(function, std::make_index_sequence<N - 1>(), std::tuple<Args&&...>(static_cast<Args&&>(args)...));
            });
        } else {
            return AdaptShorter<F, N - 1>(std::move(function));
        }
    }

    template <class F, std::size_t... I>
    static constexpr bool TakesFirst(std::index_sequence<I...>) {
        return std::is_invocable_v<F&, std::tuple_element_t<I, std::tuple<Args...>>...>;
    }

    template <class F, std::size_t... I, class Tuple>
    static R CallFirst(F& function, std::index_sequence<I...>, Tuple&& args) {
        return R(function(static_cast<std::tuple_element_t<I, std::tuple<Args...>>>(std::get<I>(args))...));
    }

    Weak<Object> m_owner;
    Velkor::Alive::Watch m_alive;
    bool m_owned = false, m_watched = false;
    std::shared_ptr<Function> m_function;  // shared by copies
};

/// The usual type of callback, for example of buttons. Its argument is the sender, which may be null.
using Slot = Callback<void(Object*)>;

}
