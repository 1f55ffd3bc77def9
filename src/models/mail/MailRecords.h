#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace Velkor {
class MemoryReader;
class MemoryWriter;
}

// The mail service's records have fixed offsets, and their texts are Big5. Reading throws if there are too few bytes.
namespace PvMobile {

// clang-format off
namespace MailCode {
enum Request : std::uint8_t { AskList = 221, AskContent = 222, AskCount = 223, MarkRead = 224, Delete = 225, Send = 226 };
enum Answer : std::uint8_t { List = 228, Content = 229, Count = 230, Pushed = 231, Result = 232, OtherResult = 233 };
}
// clang-format on

namespace MailTextConvert {
std::string ConvertBig5ToUTF8(const std::string& text);  // returns the text unchanged if it isn't Big5
}

struct MAIL_USER_NAME {
    std::int32_t m_id = 0;
    std::string m_name;  // Big5; only whole characters within the first 15 bytes are sent

    void ReadFromStream(Velkor::MemoryReader& reader);
    void WriteToStream(Velkor::MemoryWriter& writer) const;
};

/// The content of all requests except for sending a letter, and of the answers that are a single number.
struct MAIL_INT_DATA {
    std::int32_t m_value = 0;
    MAIL_USER_NAME m_user;

    void ReadFromStream(Velkor::MemoryReader& reader);
    void WriteToStream(Velkor::MemoryWriter& writer) const;
};

/// A letter's head. When the player sends a letter, its text is in here, too.
struct MAIL_DESC_DATA {
    static constexpr std::int32_t kSize = 76;
    // Limits for a letter that the player sends, in Big5 bytes
    static constexpr std::size_t kMostName = 14, kMostTitle = 20, kMostContent = 200;

    bool m_isRead = false;
    bool m_hasAttachment = false;
    std::uint8_t m_mailType = 0;  // 1 to 5: the content has the number of one of the `MAIL_PRIZE_TEMPLATES`, and the values for it
    std::int32_t m_mailIndex = 0;
    std::int32_t m_sendTime = 0;  // seconds since 1970
    std::string m_peerName;       // the sender, or the receiver of a letter that the player sends
    std::string m_title;
    std::string m_content;
    MAIL_USER_NAME m_user;
    std::int32_t m_totalSize = 0;

    void ReadFromStream(Velkor::MemoryReader& reader);
    void WriteToStream(Velkor::MemoryWriter& writer) const;
};

struct MailListPage {
    std::vector<MAIL_DESC_DATA> heads;

    void ReadFromStream(Velkor::MemoryReader& reader);
};

struct MAIL_CONTENT_DATA {
    std::int32_t m_mailIndex = 0;
    std::array<std::uint8_t, 10> m_opaque = {};
    std::string m_content;
    MAIL_USER_NAME m_user;
    std::int32_t m_totalSize = 0;

    void ReadFromStream(Velkor::MemoryReader& reader);
    void WriteToStream(Velkor::MemoryWriter& writer) const;  // unused
};

}
