/*
 * Keeps two separate tables, one with the descriptions of items and one with the amounts the
 * player owns. The descriptions are read and changed under a mutex, while the amounts have no lock
 * and are rebuilt as a whole from the depot's stacks.
 */
#include "models/items/VitemManager.h"

#include "net/records/PrizeCode.h"

namespace PvMobile {

VitemInfo::VitemInfo(const Pv2::VitemAttribute& attribute)
    : byte1(attribute.byte1),
      byte2(attribute.byte2),
      value(attribute.value),
      vitemId(attribute.vitemId),
      name(attribute.name),
      text2(attribute.text2),
      text3(attribute.text3),
      date(attribute.date) {}

void VitemManager::AddVitemInfo(const VitemInfo& info) {
    std::lock_guard lock(m_mutex);
    m_infos.try_emplace(info.vitemId, info);
}

void VitemManager::UpdateVitemInfo(std::uint32_t id, const VitemInfo& info) {
    std::lock_guard lock(m_mutex);
    if (const auto found = m_infos.find(id); found != m_infos.end())
        found->second = info;
    else
        m_infos.try_emplace(info.vitemId, info);
}

bool VitemManager::RemoveVitemInfo(std::uint32_t id) {
    std::lock_guard lock(m_mutex);
    return m_infos.erase(id) > 0;
}

bool VitemManager::FindVitemInfo(std::uint32_t id, VitemInfo& out) const {
    std::lock_guard lock(m_mutex);
    const auto found = m_infos.find(id);
    if (found == m_infos.end()) return false;
    // Copies the record while the lock is held, so the caller's copy stays valid when another
    // thread changes or removes the entry.
    out = found->second;
    return true;
}

bool VitemManager::IsVitemInfoExisted(std::uint32_t id) const {
    std::lock_guard lock(m_mutex);
    return m_infos.contains(id);
}

int VitemManager::GetVitemId(const std::string& prizeCode) const {
    Pv2::PrizeCode code;
    return code.TryParse(prizeCode) && code.IsVitem() ? static_cast<int>(code.GetVitemId()) : -1;
}

// Replaces all earlier counts, so items missing from `stacks` drop to 0. Several stacks of one
// item are added up: stacks of 3 and 5 give 8.
void VitemManager::UpdateVitemCount(const std::vector<Pv2::VitemData>& stacks) {
    m_counts.clear();
    for (const Pv2::VitemData& stack : stacks) m_counts[stack.vitemId] += stack.count;
}

int VitemManager::GetVitemCount(std::uint32_t id) const {
    const auto found = m_counts.find(id);
    return found == m_counts.end() ? 0 : found->second;
}

}
