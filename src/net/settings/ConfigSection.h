#pragma once
#include <memory>
#include <span>

#include "net/settings/ConfigValue.h"

namespace Pv2 {

class ConfigSectionImpl;

/// A named group of settings, whose keys ignore letter case. Copies share the settings, and any thread may read and set them.
class ConfigSection {
public:
    ConfigSection(const std::string& name, std::span<const ConfigTuple> tuples);  // registers the section, unless the name is in use
    explicit ConfigSection(std::shared_ptr<ConfigSectionImpl> section) : m_section(std::move(section)) {}

    const std::string& GetName() const;

    // The getters trace an error and throw if the section has no such key, if the key has no value yet, or if the value has another type.
    bool GetBoolValue(const std::string& key) const;
    std::uint32_t GetUintValue(const std::string& key) const;
    std::int32_t GetSintValue(const std::string& key) const;
    float GetFloatValue(const std::string& key) const;
    std::string GetStringValue(const std::string& key) const;
    std::wstring GetWstringValue(const std::string& key) const;

    // The setters change the value and its type, whatever type was declared. They throw if the section has no such key.
    void SetBoolValue(const std::string& key, bool value);
    void SetUintValue(const std::string& key, std::uint32_t value);
    void SetSintValue(const std::string& key, std::int32_t value);
    void SetFloatValue(const std::string& key, float value);
    void SetStringValue(const std::string& key, const std::string& value);
    void SetWstringValue(const std::string& key, const std::wstring& value);

private:
    template <class T>
    T Get(const char* getter, const std::string& key) const;
    void Set(const std::string& key, ConfigValue::Value value);

    std::shared_ptr<ConfigSectionImpl> m_section;
};

}
