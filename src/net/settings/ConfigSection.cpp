/*
 * Stores a section's settings and gives typed access to them. ConfigSection is a thin handle: its
 * getters and setters pass through one template and one Set, which forward to the shared
 * ConfigSectionImpl. The keys are fixed when the section is built; later calls only replace
 * values.
 */
#include "net/settings/ConfigSection.h"

#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "net/settings/ConfigManager.h"

namespace Pv2 {

ConfigSectionImpl::ConfigSectionImpl(std::string name, std::span<const ConfigTuple> tuples) : m_name(std::move(name)) {
    for (const ConfigTuple& tuple : tuples) m_values.Insert(std::string(tuple.key), ConfigValue::OfTuple(tuple));
}

// Returns a copy, so a later SetValue doesn't change what the caller holds. A key that was
// declared without a default counts as an error until it is set.
ConfigValue ConfigSectionImpl::GetValue(const std::string& key) const {
    ConfigValue value;
    const bool found = m_values.Find(key, value);
    if (found && value.IsDefined()) return value;
    ThrowNoValue(key, found ? "Value not defined yet" : "Value not found");
}

// Contains and InsertOrUpdate are two separate steps, but no method here removes a key, so one
// that was found is still there for the update. The new ConfigValue counts as defined, which also
// completes a key that was only declared.
void ConfigSectionImpl::SetValue(const std::string& key, ConfigValue::Value value) {
    if (!m_values.Contains(key)) ThrowNoValue(key, "Value not found");
    m_values.InsertOrUpdate(key, ConfigValue(key, std::move(value)));
}

// The key and the reason go to the trace, because the exception carries neither.
void ConfigSectionImpl::ThrowNoValue(const std::string& key, const char* reason) {
    Velkor::Trace::Report("FAIL", "GetValue", reason).Info("  valueName: %s", key);
    throw Velkor::Exception(__LINE__, kConfigSource, "GetValue", "Invalid operation");
}

ConfigSection::ConfigSection(const std::string& name, std::span<const ConfigTuple> tuples)
    : m_section(ConfigManager::Instance().CreateSection(name, tuples)) {}

const std::string& ConfigSection::GetName() const { return m_section->GetName(); }

// The stored type must be exactly T, as std::get doesn't convert: GetSintValue throws for a uint
// setting, even if its value is 1.
template <class T>
T ConfigSection::Get(const char* getter, const std::string& key) const {
    // Stays outside the try block, since GetValue has already traced its own failure.
    const ConfigValue value = m_section->GetValue(key);
    try {
        return std::get<T>(value.Get());
    } catch (const std::bad_variant_access&) {
        // One lock spans both lines, so that output from other threads doesn't come between them.
        std::lock_guard lock(Velkor::Trace::GetMutex());
        Velkor::Trace::WriteWarning("FAIL: %s", getter);
        Velkor::Trace::WriteInfo("  sectionName: %s, valueName: %s", GetName(), key);
        throw;
    }
}

bool ConfigSection::GetBoolValue(const std::string& key) const { return Get<bool>("GetBoolValue", key); }
std::uint32_t ConfigSection::GetUintValue(const std::string& key) const { return Get<std::uint32_t>("GetUintValue", key); }
std::int32_t ConfigSection::GetSintValue(const std::string& key) const { return Get<std::int32_t>("GetSintValue", key); }
float ConfigSection::GetFloatValue(const std::string& key) const { return Get<float>("GetFloatValue", key); }
std::string ConfigSection::GetStringValue(const std::string& key) const { return Get<std::string>("GetStringValue", key); }
std::wstring ConfigSection::GetWstringValue(const std::string& key) const { return Get<std::wstring>("GetWstringValue", key); }

// The argument's C++ type picks the variant's alternative, and thereby the setting's new type.
void ConfigSection::Set(const std::string& key, ConfigValue::Value value) { m_section->SetValue(key, std::move(value)); }

void ConfigSection::SetBoolValue(const std::string& key, bool value) { Set(key, value); }
void ConfigSection::SetUintValue(const std::string& key, std::uint32_t value) { Set(key, value); }
void ConfigSection::SetSintValue(const std::string& key, std::int32_t value) { Set(key, value); }
void ConfigSection::SetFloatValue(const std::string& key, float value) { Set(key, value); }
void ConfigSection::SetStringValue(const std::string& key, const std::string& value) { Set(key, value); }
void ConfigSection::SetWstringValue(const std::string& key, const std::wstring& value) { Set(key, value); }

}
