#pragma once
#include <atomic>
#include <cstdint>
#include <string>

#include "core/Singleton.h"
#include "core/guarded/ConcurrentSequence.h"

namespace PvMobile {

/// The kind of a notice; it chooses the icons.
enum MessageType : std::int32_t {
    MESSAGE_TYPE_PRIZE_ACTIVITY = 1,
    MESSAGE_TYPE_BOX_MISSION = 2,
    MESSAGE_TYPE_MISSION = 3,
    MESSAGE_TYPE_STAR = 4,
    MESSAGE_TYPE_EMOTICON = 5,
    MESSAGE_TYPE_ICOIN = 6,
    MESSAGE_TYPE_DIAMOND = 7,
    MESSAGE_TYPE_BOX = 8,
    MESSAGE_TYPE_GOLDEN_POINT = 9,
};

struct ActivityMessageEntry {
    MessageType type{};
    std::string message;
    std::string state;    // a second text, at the right
    std::string picture;  // picture file, for the kinds of notices that show one
    std::int32_t value = 0;
    float duration = 3;  // seconds between fading in and fading out
};

/// The queue of short notices for the strip near the top of the screen. Any thread may add one.
class ActivityMessage {
public:
    static ActivityMessage* Instance() { return Velkor::Singleton<ActivityMessage>::Instance(); }

    void AddMessage(const ActivityMessageEntry& entry);  // drops the oldest notice if 31 are waiting
    void AddMessage(MessageType type, const std::string& message, const std::string& state, const std::string& picture, std::int32_t value,
                    float duration) {
        AddMessage({type, message, state, picture, value, duration});
    }
    bool GetMessage(ActivityMessageEntry& out) { return m_entries.TryPopFront(out); }  // takes the oldest notice; false if there is none
    bool IsEmpty() const { return m_entries.IsEmpty(); }
    void ClearMessage() { m_entries.Clear(); }

    /// While showing is disabled, notices wait. One that is being shown fades out, and is shown again later.
    void SetEnableShow(bool enable) { m_enableShow = enable; }
    bool GetEnableShow() const { return m_enableShow; }
    /// While the queue is held, notices wait, but one that is being shown stays for its full time.
    void Hold(bool hold) { m_isHeld = hold; }
    bool IsHeld() const { return m_isHeld; }

private:
    Velkor::ConcurrentDeque<ActivityMessageEntry> m_entries;
    std::atomic<bool> m_enableShow{false}, m_isHeld{false};
};

}
