#pragma once
#include <initializer_list>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>

#include "engine/Object.h"

namespace engine {

/// Thrown if a script fails, or if a script's value has the wrong kind. If it leaves native code that a script has called, it becomes an
/// error of that script.
class ScriptError : public std::runtime_error {
public:
    explicit ScriptError(const std::string& text) : std::runtime_error(text) {}
    /// For a script that failed. `text` contains the file and line, `calls` is the script's call stack.
    ScriptError(const std::string& text, std::string calls) : std::runtime_error(text), m_calls(std::move(calls)) {}
    const std::string& Calls() const { return m_calls; }

private:
    std::string m_calls;
};

/// Scripts know two kinds of object: those of the program's own classes, and those of the module `engine`.
enum class ObjectKind : std::uint8_t { Program, Engine };

/// A Lua value that native code holds; nil by default. Copies of a table refer to the same table.
/// Main thread only, but it may be destroyed on any thread. Tables, functions and objects become nil when the script engine is closed.
class ScriptValue {
public:
    enum class Kind { Nil, Bool, Number, Text, Table, Function, Object, Other };
    using Field = std::pair<std::string_view, ScriptValue>;

    ScriptValue() = default;
    ScriptValue(std::nullptr_t) {}
    template <class T>
        requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
    ScriptValue(T value) {
        if constexpr (std::is_same_v<T, bool>)
            m_value = value;
        else
            m_value = static_cast<double>(value);
    }
    ScriptValue(std::string text) : m_value(std::move(text)) {}
    ScriptValue(std::string_view text) : m_value(std::string(text)) {}
    ScriptValue(const char* text) : m_value(std::string(text)) {}
    /// Makes a weak reference to the object, or nil if `object` is null.
    ScriptValue(Object* object, ObjectKind kind = ObjectKind::Program);
    static ScriptValue NewTable(std::initializer_list<Field> fields = {});
    template <class List>
    static ScriptValue NewArray(const List& items, int firstKey = 1) {
        ScriptValue table = NewTable();
        for (const auto& item : items) table.Set(firstKey++, ScriptValue(item));
        return table;
    }

    Kind GetKind() const;
    bool IsNil() const { return GetKind() == Kind::Nil; }
    explicit operator bool() const { return !IsNil(); }

    // Conversions. All but `ToBool` throw a ScriptError if the value can't be converted.
    bool ToBool() const;             // false for nil and false only
    double ToNumber() const;         // also converts numeric texts
    std::int64_t ToInteger() const;  // cuts off the fraction
    int ToInt() const { return static_cast<int>(ToInteger()); }
    float ToFloat() const { return static_cast<float>(ToNumber()); }
    std::string ToText() const;  // also converts numbers
    /// Returns the object, or null for nil. Throws a ScriptError if the object has been destroyed or belongs to another class.
    template <class T>
    T* To(ObjectKind kind = ObjectKind::Program) const {
        Object* object = ToObject(kind);
        T* wanted = dynamic_cast<T*>(object);
        if (object && !wanted) RaiseKind("an object of another class");
        return wanted;
    }
    bool IsObject(ObjectKind kind) const;

    // Fields of a table. `Get` and `Set` respect metatables, as scripts do; `RawSet` ignores them.
    ScriptValue Get(const ScriptValue& key) const;
    void Set(const ScriptValue& key, const ScriptValue& value) const;
    void RawSet(const ScriptValue& key, const ScriptValue& value) const;
    int Length() const;  // 0 for nil

    /// Calls a function with up to four arguments and returns its first result. Throws a ScriptError if the script fails. If this value is
    /// nil, does nothing and returns nil.
    template <class... Arguments>
    ScriptValue Call(const Arguments&... arguments) const {
        static_assert(sizeof...(Arguments) <= 4);
        const ScriptValue values[] = {ScriptValue(arguments)..., nullptr};
        return CallWith({values, sizeof...(Arguments)});
    }
    /// Like `Call`, but if the script fails, logs the error with file and line and returns nil.
    template <class... Arguments>
    ScriptValue TryCall(const Arguments&... arguments) const {
        static_assert(sizeof...(Arguments) <= 4);
        const ScriptValue values[] = {ScriptValue(arguments)..., nullptr};
        return TryCallWith({values, sizeof...(Arguments)});
    }

private:
    friend class ScriptValueAccess;
    struct Reference;

    ScriptValue CallWith(std::span<const ScriptValue> arguments) const;
    ScriptValue TryCallWith(std::span<const ScriptValue> arguments) const;
    Object* ToObject(ObjectKind kind) const;
    [[noreturn]] void RaiseKind(const char* needed) const;

    std::variant<std::monostate, bool, double, std::string, std::shared_ptr<const Reference>> m_value;
};

}
