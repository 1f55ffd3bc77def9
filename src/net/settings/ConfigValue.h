#pragma once
#include <cstdint>
#include <string>
#include <variant>

namespace Pv2 {

enum class ConfigValueType : std::uint32_t { Bool = 1, Uint = 2, Sint = 3, Float = 4, String = 5, Wstring = 6 };

/// One row of a table of built-in settings. Types 0 to 5 declare a bool, uint, sint, float, text or wide text without a value, 6 to 11
/// declare the same types with a default value.
struct ConfigTuple {
    std::uint32_t type;
    const char* key;
    union {
        std::uint32_t word = 0;  // a bool, an integer, or the bits of a float
        const char* text;
        const wchar_t* wideText;
    };
};

/// A named setting, which may be declared but not defined yet.
class ConfigValue {
public:
    using Value = std::variant<bool, std::uint32_t, std::int32_t, float, std::string, std::wstring>;

    static ConfigValue OfBool(const std::string& key) { return {key, false, false}; }
    static ConfigValue OfUint(const std::string& key) { return {key, std::uint32_t{}, false}; }
    static ConfigValue OfSint(const std::string& key) { return {key, std::int32_t{}, false}; }
    static ConfigValue OfFloat(const std::string& key) { return {key, float{}, false}; }
    static ConfigValue OfString(const std::string& key) { return {key, std::string{}, false}; }
    static ConfigValue OfWstring(const std::string& key) { return {key, std::wstring{}, false}; }
    static ConfigValue OfTuple(const ConfigTuple& tuple);  // throws for an unknown type

    ConfigValue() = default;
    ConfigValue(std::string key, Value value, bool defined = true) : m_key(std::move(key)), m_defined(defined), m_value(std::move(value)) {}

    const std::string& Key() const { return m_key; }
    ConfigValueType Type() const { return static_cast<ConfigValueType>(m_value.index() + 1); }
    bool IsDefined() const { return m_defined; }
    const Value& Get() const { return m_value; }

private:
    std::string m_key;
    bool m_defined = false;
    Value m_value;
};

}
