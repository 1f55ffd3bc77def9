#include "script/LuaRegistry.h"

#include "core/trace/Trace.h"

namespace PvMobile {

LuaRegistration LuaRegistryBase::Add(const std::string& name, std::shared_ptr<const void> value, bool replacesLiving) {
    if (replacesLiving) Velkor::Trace::WriteInfo(" %s %s Already exist!!", m_kind, name);
    std::lock_guard lock(m_mutex);
    Entry& entry = m_entries[name];
    std::swap(entry.value, value);  // the old one goes outside the lock
    entry.id = ++m_lastId;
    return {this, name, entry.id};
}

std::shared_ptr<const void> LuaRegistryBase::Get(const std::string& name) const {
    std::lock_guard lock(m_mutex);
    const auto found = m_entries.find(name);
    return found == m_entries.end() ? nullptr : found->second.value;
}

void LuaRegistryBase::Remove(const std::string& name, std::uint64_t id) {
    std::shared_ptr<const void> old;
    std::lock_guard lock(m_mutex);
    const auto found = m_entries.find(name);
    if (found == m_entries.end() || found->second.id != id) return;
    old = std::move(found->second.value);
    m_entries.erase(found);
}

void LuaRegistration::End() {
    if (LuaRegistryBase* registry = std::exchange(m_registry, nullptr)) registry->Remove(m_name, m_id);
}

}
