#pragma once
#include "core/records/Fields.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

using Color = std::uint32_t;  // 0xAARRGGBB

/// One line of chat.
struct ThemeChat {
    std::uint32_t value = 0;  // never set by a client
    std::wstring name;        // the speaker; in a whisper that this client sends, the recipient
    Color color = 0;
    std::uint8_t kind = 0;  // chosen by the sender, and passed on unchanged
    ChatType type = ChatType::Room;
    std::wstring text;
    std::uint32_t themeId = 0;
    std::uint8_t last = 2;

    ThemeChat() = default;
    ThemeChat(std::wstring name, Color color, std::uint8_t kind, ChatType type, std::wstring text, std::uint32_t themeId);

    void Fields(Velkor::FieldVisitor& v);
};

using ChatMessage = ThemeChat;

/// A guild's chat channel.
struct ChannelId {
    std::uint32_t type = 0;  // 8 bits on the wire
    std::uint32_t id = 0;

    friend bool operator==(const ChannelId&, const ChannelId&) = default;
    friend bool operator<(const ChannelId& a, const ChannelId& b) { return a.id != b.id ? a.id < b.id : a.type < b.type; }

    void Fields(Velkor::FieldVisitor& v);
};

/// Why a line wasn't delivered.
struct ChatForbidData {
    std::uint32_t value = 0;  // the message service puts the theme id here
    std::uint32_t type = 0;
    std::wstring name;

    void Fields(Velkor::FieldVisitor& v);
};

struct ChatTooFast {
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
