#pragma once
#include <cstdint>
#include <mutex>
#include <string>

#include "net/chat/ThemeChat.h"

namespace Pv2 {

/// The user's restrictions in the chat of an `IChatClient`: until when they are muted, the chat line that tells them so, and until when
/// they should write less often. Times are ticks. Any thread may call it.
class MasterDataInfo {
public:
    void SetMute(std::uint64_t expiry);  // mutes the user until `expiry`; a time in the past ends the muting
    void ResetMute();
    bool IsMute();
    std::uint64_t GetMuteExpiredTime() const;

    void SetMuteBy(const std::wstring& administrator);
    void SetMuteMessage(const ThemeChat& line);
    ThemeChat GetMuteMessage() const;

    void SetLoud(std::uint64_t expiry);  // until `expiry`, the user should write less often
    bool IsLoud() const;

private:
    mutable std::mutex m_mutex;
    bool m_mute = false;
    std::uint64_t m_muteExpiry = 0;
    std::uint64_t m_loudExpiry = 0;
    std::wstring m_muteBy;
    ThemeChat m_muteMessage;
};

}
