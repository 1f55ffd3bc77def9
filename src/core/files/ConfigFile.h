#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/text/CainString.h"

namespace Velkor {

struct ConfigFileSectionImpl;
struct ConfigFileImpl;

/// Read access to one section of an INI file. Getters convert the value's text at every call, and throw if the value is missing or can't be
/// converted. Don't use a section after its `ConfigFile` has been destroyed or has loaded another file.
class ConstConfigFileSection {
public:
    explicit ConstConfigFileSection(const ConfigFileSectionImpl* section) : m_section(section) {}

    void GetAllValueNames(std::vector<std::string>& names) const;  // in the order in which they were added
    bool ContainsValue(const std::string& name) const;
    std::string GetStringValue(const std::string& name) const;
    std::wstring GetWstringValue(const std::string& name) const;
    std::uint32_t GetUintValue(const std::string& name) const;  // "0x1f" is hexadecimal
    std::int32_t GetSintValue(const std::string& name) const;
    bool GetBoolValue(const std::string& name) const;  // a number, "t", "true", "ok", "f" or "false"
    float GetFloatValue(const std::string& name) const;

private:
    const ConfigFileSectionImpl* m_section;
};

/// Read and write access to one section of an INI file.
class ConfigFileSection : public ConstConfigFileSection {
public:
    explicit ConfigFileSection(ConfigFileSectionImpl* section) : ConstConfigFileSection(section), m_section(section) {}

    void SetStringValue(const std::string& name, const std::string& value) const;
    void SetWstringValue(const std::string& name, const std::wstring& value) const;
    void SetUintValue(const std::string& name, std::uint32_t value) const;
    void SetSintValue(const std::string& name, std::int32_t value) const;
    void SetBoolValue(const std::string& name, bool value) const;
    void SetFloatValue(const std::string& name, float value) const;

private:
    ConfigFileSectionImpl* m_section;
};

/// An INI file. The case of section and value names doesn't matter; values above the first "[section]" line are in section "". Copies of
/// this object share their contents.
class ConfigFile {
public:
    ConfigFile();
    explicit ConfigFile(const std::string& path);

    void LoadFromFile(const std::string& path);  // ".ini" is added to a path without an extension
    void SaveToFile(const std::string& path);
    std::string GetFileName() const;  // the file that was last loaded or saved

    bool ContainsSection(const std::string& name) const;
    ConfigFileSection GetSection(const std::string& name);
    ConstConfigFileSection GetSection(const std::string& name) const;
    ConfigFileSection InsertSection(const std::string& name);  // returns the existing section if there is one
    void GetAllSectionNames(std::vector<std::string>& names) const;

    std::string GetStringValue(const std::string& section, const std::string& name) const;
    std::wstring GetWstringValue(const std::string& section, const std::string& name) const;
    std::uint32_t GetUintValue(const std::string& section, const std::string& name) const;
    std::int32_t GetSintValue(const std::string& section, const std::string& name) const;
    bool GetBoolValue(const std::string& section, const std::string& name) const;
    float GetFloatValue(const std::string& section, const std::string& name) const;
    void SetStringValue(const std::string& section, const std::string& name, const std::string& value);
    void SetWstringValue(const std::string& section, const std::string& name, const std::wstring& value);
    void SetUintValue(const std::string& section, const std::string& name, std::uint32_t value);
    void SetSintValue(const std::string& section, const std::string& name, std::int32_t value);
    void SetBoolValue(const std::string& section, const std::string& name, bool value);
    void SetFloatValue(const std::string& section, const std::string& name, float value);

private:
    std::shared_ptr<ConfigFileImpl> m_impl;
};

}
