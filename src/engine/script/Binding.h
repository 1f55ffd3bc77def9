#pragma once
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/Geometry.h"
#include "engine/script/ScriptValue.h"

struct lua_State;

// Registers native classes and functions for scripts:
//
//     ScriptNamespace("PvMobile").Class<LuaBox>("LuaBox").Has({
//         Constructor<LuaBox>(),                                               // PvMobile.LuaBox()
//         Static("GetInstance", &LuaBox::GetInstance),                         // PvMobile.LuaBox.GetInstance()
//         {"Close", [] { Boxes().CloseTop(); }},                               // box:Close()
//         {"SetText", [](const std::string& text) { Boxes().SetText(text); }},
//         {"Ask", [](LuaBox& box, int style, ScriptValue onOk) { … }},         // a non-const reference is the object before the colon
//         {"IsLocked", &LuaBox::IsLocked},
//     });
//
// Parameters can have these types:
// - numbers, enumerations and `bool`
// - texts; nil becomes an empty text
// - `Vec2` from a table with the fields `x` and `y`, and `Size` from one with `width` and `height`
// - `std::vector`, and `std::optional` for a value that may be nil
// - pointers to objects; nil becomes null, but `Required` refuses it
// - value classes, by const reference: registered classes that aren't derived from `Object`
// - `ScriptValue` for any value
// If a script passes a value of the wrong kind, it gets a script error and the function isn't called. An exception of the function becomes
// a script error, too.
//
// If a function returns a plain pointer, the script gets a weak reference: a call on an object that has been destroyed is a script error.
// But if it returns a `Strong` pointer or is a constructor, the script's reference keeps the object alive.

namespace engine {

/// Type of a parameter that must be an object: nil is a script error.
template <class T>
class Required {
public:
    Required(T* object) : m_object(object) {
        if (!object) throw ScriptError("an object is needed, not nil");
    }
    operator T*() const { return m_object; }
    T* operator->() const { return m_object; }

private:
    T* m_object;
};
/// Type of a parameter that must be a text: nil is a script error.
template <>
class Required<std::string> {
public:
    explicit Required(const ScriptValue& value) : m_text(value.ToText()) {}
    operator const std::string&() const { return m_text; }

private:
    std::string m_text;
};

/// Converts a script's value to T, as for a parameter of a native function. Throws a ScriptError if the value has the wrong kind. For a
/// value class, returns a reference to the value that the script holds.
template <class T>
decltype(auto) FromScript(const ScriptValue& value, ObjectKind kind = ObjectKind::Program);

template <class T>
ScriptValue ToScript(const T& value, ObjectKind kind = ObjectKind::Program);

/// A script's call of a native function. Slot 1 is the first argument. But it is the object if the call is `object:Function(…)`, and the
/// class if the call is `Class(…)`.
class ScriptCall {
public:
    /// Returns the innermost call that is running. Throws a ScriptError if there is none.
    static const ScriptCall& Current();
    int Count() const;
    ScriptValue Value(int slot) const;
    ObjectKind Kind() const { return m_kind; }

    /// Returns null for nil. Throws a ScriptError if the slot holds anything else than an existing object.
    Object* ObjectAt(int slot) const;
    /// Returns the object of `object:Function(…)`, or null if it belongs to a value class.
    Object* Self() const;
    /// Returns the address of a value of a value class. Throws a ScriptError if the slot holds no value of this type.
    void* BoxAt(int slot, const std::type_info& type) const;

    /// Sets the result of the call. If it is an object and `owned` is true, the script's reference keeps the object alive.
    void Give(const ScriptValue& result);
    void Give(Object* result, bool owned);

private:
    friend struct ScriptCallEntry;
    ScriptCall(lua_State* state, ObjectKind kind) : m_state(state), m_kind(kind) {}

    lua_State* m_state;
    ObjectKind m_kind;
    int m_results = 0;
};

/// A native function and the name that scripts call it by. It is made from a function, a method or a lambda without captures.
class ScriptFunction {
public:
    enum class Form : std::uint8_t { Method, Static, Constructor, Creator };

    template <class F>
    ScriptFunction(const char* name, F function, Form form = Form::Method) : m_name(name), m_form(form) {
        if constexpr (std::is_class_v<F>)
            Take(+function);
        else
            Take(function);
    }

private:
    friend struct ScriptCallEntry;

    template <class F>
    F Target() const {
        F function;
        std::memcpy(&function, m_target, sizeof function);
        return function;
    }
    template <class F>
    void Keep(F function) {
        static_assert(sizeof function <= sizeof m_target);
        std::memcpy(m_target, &function, sizeof function);
    }

    // Stores the function, and a lambda that depends only on the signature, so that functions with the same signature share its code.
    template <class R, class... P>
    void Take(R (*function)(P...)) {
        Keep(function);
        m_run = [](const ScriptFunction& self, ScriptCall& call) {
            self.Run<R, P...>(call, self.Target<R (*)(P...)>(), std::index_sequence_for<P...>());
        };
    }
    template <class C, class R, class... P>
    void Take(R (C::*method)(P...)) {
        TakeMethod<C, R, P...>(method);
    }
    template <class C, class R, class... P>
    void Take(R (C::*method)(P...) const) {
        TakeMethod<C, R, P...>(method);
    }
    template <class C, class R, class... P, class M>
    void TakeMethod(M method) {
        Keep(method);
        m_run = [](const ScriptFunction& self, ScriptCall& call) {
            const auto bound = [method = self.Target<M>()](C& object, P... parameters) -> R {
                return (object.*method)(static_cast<P>(parameters)...);
            };
            self.Run<R, C&, P...>(call, bound, std::make_index_sequence<sizeof...(P) + 1>());
        };
    }

    template <class P>
    static constexpr bool kIsSelf = std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>;

    template <class R, class... P, class Function, std::size_t... I>
    void Run(ScriptCall& call, Function function, std::index_sequence<I...>) const {
        constexpr bool takesSelf = sizeof...(P) > 0 && (kIsSelf<P> || ...);
        const int first = m_form == Form::Static || takesSelf ? 1 : 2;
        if constexpr (std::is_void_v<R>)
            function(Parameter<P>(call, first + static_cast<int>(I))...);
        else
            Give(call, function(Parameter<P>(call, first + static_cast<int>(I))...));
    }

    template <class P>
    static decltype(auto) Parameter(const ScriptCall& call, int slot) {
        using T = std::remove_cvref_t<P>;
        if constexpr (kIsSelf<P>) {
            T* const object = dynamic_cast<T*>(call.Self());
            return object ? *object : *static_cast<T*>(call.BoxAt(slot, typeid(T)));
        } else if constexpr (std::is_pointer_v<T>) {
            Object* const object = call.ObjectAt(slot);
            const T wanted = dynamic_cast<T>(object);
            if (object && !wanted) call.BoxAt(slot, typeid(std::remove_pointer_t<T>));  // raises the error
            return wanted;
        } else {
            return FromScript<T>(call.Value(slot), call.Kind());
        }
    }

    template <class R>
    void Give(ScriptCall& call, const R& result) const {
        if constexpr (std::is_pointer_v<R> && std::is_convertible_v<R, const Object*>)
            call.Give(const_cast<Object*>(static_cast<const Object*>(result)), m_form == Form::Constructor);
        else
            call.Give(ToScript(result, call.Kind()));
    }

    const char* m_name;
    void (*m_run)(const ScriptFunction&, ScriptCall&) = nullptr;
    alignas(void*) std::byte m_target[2 * sizeof(void*)] = {};
    Form m_form;
};

/// A function that scripts call on the class: `Class.Function(…)`.
template <class F>
ScriptFunction Static(const char* name, F function) {
    return {name, function, ScriptFunction::Form::Static};
}
/// The function that scripts call as `Class(…)`. The script owns the object that it returns.
template <class F>
ScriptFunction Constructor(F function) {
    return {"", function, ScriptFunction::Form::Constructor};
}
template <class T>
ScriptFunction Constructor() {
    if constexpr (std::is_base_of_v<Object, T>)
        return Constructor([] { return Strong<T>::Adopt(new T); });
    else
        return Constructor([] { return T(); });
}

/// Offers one function in two ways. `Class.Create(…)` returns a weak reference: the object lives only as long as something else holds it,
/// such as the node tree. `Class(…)` returns an object that the script owns.
template <class F>
ScriptFunction Creator(const char* name, F function) {
    return {name, function, ScriptFunction::Form::Creator};
}

/// Type information about a native class that scripts use.
struct ScriptType {
    const std::type_info& type;
    bool (*isA)(Object*);    // true if the object belongs to the class; null for a value class
    void (*destroy)(void*);  // calls the destructor of a value; null for classes derived from Object

    template <class T>
    static const ScriptType& Of() {
        if constexpr (std::is_base_of_v<Object, T>) {
            static const ScriptType type{typeid(T), [](Object* object) { return dynamic_cast<T*>(object) != nullptr; }, nullptr};
            return type;
        } else {
            static const ScriptType type{typeid(T), nullptr, [](void* value) { static_cast<T*>(value)->~T(); }};
            return type;
        }
    }
};

/// A class that is registered for scripts.
class ScriptClass {
public:
    /// Adds functions. A function replaces an existing one of the same name.
    void Has(std::initializer_list<ScriptFunction> functions) const;

private:
    friend class ScriptNamespace;
    ScriptClass(const void* known, ObjectKind kind) : m_known(known), m_kind(kind) {}

    const void* m_known;
    ObjectKind m_kind;
};

/// A global Lua table that holds native classes and functions. It is created when something is added to it.
class ScriptNamespace {
public:
    explicit ScriptNamespace(const char* name, ObjectKind kind = ObjectKind::Program) : m_name(name), m_kind(kind) {}

    /// Returns a class, and registers it at the first call. Its base class must have been registered before.
    template <class T, class Base = Object>
    ScriptClass Class(const char* name) const {
        // In Lua's memory, a value is stored directly behind a header with this alignment: `Box` in Binding.cpp.
        static_assert(alignof(T) <= alignof(std::uint64_t) || std::is_base_of_v<Object, T>);
        return Open(name, ScriptType::Of<T>(), typeid(Base));
    }
    void Has(std::initializer_list<ScriptFunction> functions) const;
    void Set(const char* name, const ScriptValue& value) const;

private:
    ScriptClass Open(const char* name, const ScriptType& type, const std::type_info& base) const;

    const char* m_name;
    ObjectKind m_kind;
};

namespace detail {

template <class T>
inline constexpr bool kIsList = false;
template <class T>
inline constexpr bool kIsList<std::vector<T>> = true;
template <class T>
inline constexpr bool kIsOptional = false;
template <class T>
inline constexpr bool kIsOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool kIsRequired = false;
template <class T>
inline constexpr bool kIsRequired<Required<T>> = true;
template <class T>
inline constexpr bool kIsStrong = false;
template <class T>
inline constexpr bool kIsStrong<Strong<T>> = true;

void* BoxIn(const ScriptValue& value, const std::type_info& type);
ScriptValue MakeBox(const std::type_info& type, std::size_t size, const void* value, void (*copy)(void* to, const void* from));
ScriptValue MakeOwned(Object* object, ObjectKind kind);

}

template <class T>
decltype(auto) FromScript(const ScriptValue& value, ObjectKind kind) {
    if constexpr (std::is_same_v<T, bool>) {
        return value.ToBool();
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        return static_cast<T>(value.ToInteger());
    } else if constexpr (std::is_floating_point_v<T>) {
        return static_cast<T>(value.ToNumber());
    } else if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view>) {
        return value.IsNil() ? std::string() : value.ToText();
    } else if constexpr (std::is_same_v<T, ScriptValue>) {
        return ScriptValue(value);
    } else if constexpr (std::is_same_v<T, Vec2>) {
        return Vec2{value.Get("x").ToFloat(), value.Get("y").ToFloat()};
    } else if constexpr (std::is_same_v<T, Size>) {
        return Size{value.Get("width").ToFloat(), value.Get("height").ToFloat()};
    } else if constexpr (detail::kIsOptional<T>) {
        return value.IsNil() ? T() : T(FromScript<typename T::value_type>(value, kind));
    } else if constexpr (detail::kIsList<T>) {
        T list;
        for (int i = 1; i <= value.Length(); ++i) list.push_back(FromScript<typename T::value_type>(value.Get(i), kind));
        return list;
    } else if constexpr (std::is_pointer_v<T>) {
        return value.To<std::remove_pointer_t<T>>(kind);
    } else if constexpr (std::is_same_v<T, Required<std::string>>) {
        return T(value);
    } else if constexpr (detail::kIsRequired<T>) {
        return T(FromScript<decltype(std::declval<T>().operator->())>(value, kind));
    } else {
        return static_cast<const T&>(*static_cast<T*>(detail::BoxIn(value, typeid(T))));
    }
}

template <class T>
ScriptValue ToScript(const T& value, ObjectKind kind) {
    if constexpr (std::is_pointer_v<T> && std::is_convertible_v<T, const Object*>) {
        return ScriptValue(const_cast<Object*>(static_cast<const Object*>(value)), kind);
    } else if constexpr (std::is_convertible_v<const T&, ScriptValue>) {
        return value;
    } else if constexpr (std::is_same_v<T, Vec2>) {
        return ScriptValue::NewTable({{"x", value.x}, {"y", value.y}});
    } else if constexpr (std::is_same_v<T, Size>) {
        return ScriptValue::NewTable({{"width", value.width}, {"height", value.height}});
    } else if constexpr (detail::kIsStrong<T>) {
        return detail::MakeOwned(value.Get(), kind);
    } else if constexpr (detail::kIsOptional<T>) {
        return value ? ToScript(*value, kind) : ScriptValue();
    } else if constexpr (detail::kIsList<T>) {
        const ScriptValue table = ScriptValue::NewTable();
        int key = 1;
        for (const auto& item : value) table.Set(key++, ToScript(item, kind));
        return table;
    } else {
        return detail::MakeBox(typeid(T), sizeof(T), &value, [](void* to, const void* from) { new (to) T(*static_cast<const T*>(from)); });
    }
}

}
