#include "script/LuaRegistry.h"

#include "core/trace/Trace.h"

namespace PvMobile {

LuaRegistration LuaRegistryBase::Add(const std::string& name, std::shared_ptr<const void> value, bool replacesLiving) {
    if (replacesLiving) Velkor::Trace::WriteInfo(" %s %s Already exist!!", m_kind, name);
    std::lock_guard lock(m_mutex);
    m_entries[name].push_back({++m_lastId, std::move(value)});
    return {this, name, m_lastId};
}

std::shared_ptr<const void> LuaRegistryBase::Get(const std::string& name, IsAlive isAlive) const {
    std::lock_guard lock(m_mutex);
    const auto found = m_entries.find(name);
    if (found == m_entries.end()) return nullptr;
    const auto last =
        std::find_if(found->second.rbegin(), found->second.rend(), [=](const Entry& each) { return isAlive(each.value.get()); });
    return last == found->second.rend() ? nullptr : last->value;
}

void LuaRegistryBase::Remove(const std::string& name, std::uint64_t id) {
    std::shared_ptr<const void> old;  // destroyed after unlocking
    std::lock_guard lock(m_mutex);
    std::vector<Entry>& entries = m_entries[name];
    const auto entry = std::ranges::find(entries, id, &Entry::id);
    old = std::move(entry->value);
    entries.erase(entry);
    if (entries.empty()) m_entries.erase(name);
}

void LuaRegistration::End() {
    if (LuaRegistryBase* registry = std::exchange(m_registry, nullptr)) registry->Remove(m_name, m_id);
}

}
