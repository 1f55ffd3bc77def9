/*
 * Keeps a mute and a "write less" period as expiry ticks that are compared with the clock on each
 * query, so no timer is needed. Each method takes the same mutex for its whole body.
 */
#include "net/chat/MasterDataInfo.h"

#include "core/time/TickClock.h"

namespace Pv2 {

void MasterDataInfo::SetMute(std::uint64_t expiry) {
    std::lock_guard lock(m_mutex);
    m_muteExpiry = expiry;
    // An expiry equal to the current tick already counts as over.
    m_mute = Velkor::TickClock::Now() < expiry;
}

void MasterDataInfo::ResetMute() {
    std::lock_guard lock(m_mutex);
    // The expiry is kept, so GetMuteExpiredTime still returns the old time.
    m_mute = false;
}

bool MasterDataInfo::IsMute() {
    std::lock_guard lock(m_mutex);
    // Stores the result, so an expired mute stays off until SetMute is called again.
    return m_mute = m_mute && Velkor::TickClock::Now() < m_muteExpiry;
}

std::uint64_t MasterDataInfo::GetMuteExpiredTime() const {
    std::lock_guard lock(m_mutex);
    return m_muteExpiry;
}

void MasterDataInfo::SetMuteBy(const std::wstring& administrator) {
    std::lock_guard lock(m_mutex);
    m_muteBy = administrator;
}

void MasterDataInfo::SetMuteMessage(const ThemeChat& line) {
    std::lock_guard lock(m_mutex);
    m_muteMessage = line;
}

ThemeChat MasterDataInfo::GetMuteMessage() const {
    std::lock_guard lock(m_mutex);
    return m_muteMessage;
}

void MasterDataInfo::SetLoud(std::uint64_t expiry) {
    std::lock_guard lock(m_mutex);
    m_loudExpiry = expiry;
}

bool MasterDataInfo::IsLoud() const {
    std::lock_guard lock(m_mutex);
    return Velkor::TickClock::Now() < m_loudExpiry;
}

}
