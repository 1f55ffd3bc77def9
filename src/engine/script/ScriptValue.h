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

/// A script that failed, or a value of a kind that its reader can't use. Raised in native code that a script has called, it becomes
/// an error of that script.
class ScriptError : public std::runtime_error {
public:
    explicit ScriptError(const std::string& text) : std::runtime_error(text) {}
    /// A failed script's text names file and line; `calls` lists the calls that led there.
    ScriptError(const std::string& text, std::string calls) : std::runtime_error(text), m_calls(std::move(calls)) {}
    const std::string& Calls() const { return m_calls; }

private:
    std::string m_calls;
};

/// Scripts know two kinds of object: those of the program's own classes, and those of the module `engine`.
enum class ObjectKind : std::uint8_t { Program, Engine };

/// One value of the scripts in native hands; nil at first. Copies of a table mean the same table.
/// Main thread only, except that the last copy may go anywhere. Tables and functions are nil once the script engine has been closed.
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
    /// A reference that owns nothing; nil for null.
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

    // The one set of conversions. What doesn't convert raises a ScriptError.
    bool ToBool() const;             // false for nil and false only
    double ToNumber() const;         // numeric text too
    std::int64_t ToInteger() const;  // without the fraction
    int ToInt() const { return static_cast<int>(ToInteger()); }
    float ToFloat() const { return static_cast<float>(ToNumber()); }
    std::string ToText() const;  // numbers too
    /// Null for nil.
    template <class T>
    T* To(ObjectKind kind = ObjectKind::Program) const {
        Object* object = ToObject(kind);
        T* wanted = dynamic_cast<T*>(object);
        if (object && !wanted) RaiseKind("an object of another class");
        return wanted;
    }
    bool IsObject(ObjectKind kind) const;

    // Fields of a table; `Get` and `Set` as a script does it, `RawSet` past all metatables.
    ScriptValue Get(const ScriptValue& key) const;
    void Set(const ScriptValue& key, const ScriptValue& value) const;
    void RawSet(const ScriptValue& key, const ScriptValue& value) const;
    int Length() const;  // 0 for nil

    /// Calls a function with up to four arguments and gives its first result. Raises a ScriptError when the script fails.
    template <class... Arguments>
    ScriptValue Call(const Arguments&... arguments) const {
        static_assert(sizeof...(Arguments) <= 4);
        const ScriptValue values[] = {ScriptValue(arguments)..., nullptr};
        return CallWith({values, sizeof...(Arguments)});
    }
    /// The same for callers that must go on: a failure is traced, with file and line, and gives nil. Nil calls nothing.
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
