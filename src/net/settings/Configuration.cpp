/*
 * Keeps the process's registry of settings sections and fills it with the built-in ones. While
 * static objects are being constructed, each entry of kSections passes its table through
 * ConfigSection to CreateSection, which registers it by name. Later, Configuration::GetSection
 * looks the name up and wraps the same shared data in a new handle. The manager's mutex guards
 * only the map of sections, since the values have a concurrent map of their own.
 */
#include "net/settings/Configuration.h"

#include <mutex>

#include "core/Singleton.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "net/client/UserClientMgr.h"
#include "net/settings/ConfigManager.h"

namespace Pv2 {

ConfigManager& ConfigManager::Instance() {
    // UserClientManager must be destroyed first: its destructor stops the user clients' threads, which read their settings until then.
    if (auto* manager = Velkor::Singleton<ConfigManager, UserClientManager::kLongevity + 1>::Instance()) return *manager;
    throw Velkor::Exception(__LINE__, kConfigSource, "Instance", "Invalid operation");  // the process is ending
}

std::shared_ptr<ConfigSectionImpl> ConfigManager::CreateSection(const std::string& name, std::span<const ConfigTuple> tuples) {
    std::lock_guard lock(m_mutex);
    auto section = std::make_shared<ConfigSectionImpl>(name, tuples);
    // An existing entry is left alone, so handles to the older section and later lookups go on
    // sharing the same data.
    m_sections.try_emplace(name, section);
    return section;
}

std::shared_ptr<ConfigSectionImpl> ConfigManager::GetSection(const std::string& name) const {
    std::lock_guard lock(m_mutex);
    const auto found = m_sections.find(name);
    // The shared pointer is copied while the lock is held, and the section stays alive for as long
    // as the caller keeps it.
    if (found != m_sections.end()) return found->second;
    Velkor::Trace::Report("FAIL", "GetSection", "Section not found").Info("  sectionName: %s", name);
    throw Velkor::Exception(__LINE__, kConfigSource, "GetSection", "Invalid operation");
}

ConfigSection Configuration::GetSection(const std::string& name) { return ConfigSection(ConfigManager::Instance().GetSection(name)); }

void Configuration::LoadFromFile(const std::string&) {
    throw Velkor::Exception(__LINE__, kConfigSource, "LoadFromFile", "Loading from an INI file is not implemented");
}

namespace {

// These are the ConfigTuple types that carry a default value, so each key below can be read before
// anyone sets it.
constexpr std::uint32_t kBool = 6, kUint = 7;

// The inner braces fill the union's first member, word, which is the one that bool and uint rows
// are read from.
constexpr ConfigTuple kBaseTransceiver[] = {
    {kBool, "DisabledFlowControl", {false}},
    {kUint, "ConnectTimeout", {10000}},  // milliseconds
    {kUint, "NumSocketBuffers", {30}},
    {kUint, "NumReceivePackets", {1}},
};
// Each section has its own keys and defaults: NumSocketBuffers is 2 here but 30 in
// BaseTransceiver.
constexpr ConfigTuple kPvLoginTransceiver[] = {
    {kUint, "NumSocketBuffers", {2}},
    {kUint, "ConnectTimeout", {10000}},
};
constexpr ConfigTuple kLoginTransceiver[] = {
    {kUint, "BaseId", {0xFFFFFFFF}},
    {kUint, "NumSocketBuffers", {2}},
    {kUint, "ConnectTimeout", {10000}},
};
constexpr ConfigTuple kUserClient[] = {
    {kUint, "SocketPollingInterval", {1}},  // milliseconds
    {kBool, "DisableKeepAlive", {false}},
    {kBool, "QuietDisconnectTrace", {false}},
};
constexpr ConfigTuple kUserClientManager[] = {{kBool, "EnableGameClientCmdFileLog", {false}}};

// These sections are in the same file as ConfigManager, so that the linker can't leave them out.
const ConfigSection kSections[] = {
    {"BaseTransceiver", kBaseTransceiver}, {"PvLoginTransceiver", kPvLoginTransceiver}, {"LoginTransceiver", kLoginTransceiver},
    {"UserClient", kUserClient},           {"UserClientManager", kUserClientManager},
};

}
}
