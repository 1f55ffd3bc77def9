#pragma once
#include <map>
#include <memory>
#include <span>

#include "core/guarded/ConcurrentMap.h"
#include "core/text/CainString.h"
#include "core/threads/Mutex.h"
#include "net/settings/ConfigValue.h"

namespace Pv2 {

inline constexpr char kConfigSource[] = "Pavona2/Common/Configuration";

using ConfigValueCollection = Velkor::ConcurrentMap<Velkor::CainString, ConfigValue>;

/// A section's data, which all its handles (ConfigSection) share.
class ConfigSectionImpl {
public:
    ConfigSectionImpl(std::string name, std::span<const ConfigTuple> tuples);

    const std::string& GetName() const { return m_name; }
    ConfigValue GetValue(const std::string& key) const;  // throws if the section has no such key, or no value for it yet
    void SetValue(const std::string& key, ConfigValue::Value value);

private:
    [[noreturn]] static void ThrowNoValue(const std::string& key, const char* reason);

    std::string m_name;
    ConfigValueCollection m_values;
};

/// All sections of the process by name. Any thread may call it.
class ConfigManager {
public:
    static ConfigManager& Instance();

    /// Registers a new section and returns it. If the name is in use, the new section isn't registered and belongs to the caller alone.
    std::shared_ptr<ConfigSectionImpl> CreateSection(const std::string& name, std::span<const ConfigTuple> tuples);
    std::shared_ptr<ConfigSectionImpl> GetSection(const std::string& name) const;  // throws for an unknown name

private:
    mutable Velkor::Mutex m_mutex;
    std::map<Velkor::CainString, std::shared_ptr<ConfigSectionImpl>> m_sections;
};

}
