/*
 * Converts the mail service's binary records to structs and back. The fields pass through one
 * reader or writer in a fixed order, so the order of the calls is the layout itself, and a skipped
 * or swapped field shifts all that follow. Peer names, titles and contents become UTF-8 on reading
 * and Big5 again on writing, while MAIL_USER_NAME keeps its name in Big5 both ways.
 */
#include "models/mail/MailRecords.h"

#include <stdexcept>

#include "core/records/MemoryWriter.h"
#include "core/records/Serialization.h"
#include "core/text/Big5.h"
#include "engine/Loop.h"

namespace PvMobile {
namespace {

constexpr std::size_t kUserField = 16, kPeerField = 15, kTitleField = 22;
constexpr std::size_t kHeadTail = 4;        // unused bytes at the end of a head; in a letter that the player sends, the text begins there
constexpr std::int32_t kContentExtra = 40;  // the part of a content record's size that isn't text

/// Reads a field of fixed width, up to its first zero byte.
std::string ReadField(Velkor::MemoryReader& reader, std::size_t width) {
    const std::string_view field = reader.Take(width);
    return std::string(field.substr(0, field.find('\0')));
}

/// Writes a field of fixed width: as many whole Big5 characters as fit, and at least one zero byte.
void WriteField(Velkor::MemoryWriter& writer, std::string text, std::size_t width) {
    // The cut falls between whole characters: a byte from 0x80 up starts a pair. With a width of
    // 16 and eight pairs, the eighth would end at 16, so the text stops at 14 bytes and two zeros
    // follow.
    std::size_t length = 0;
    while (length < text.size()) {
        const std::size_t next = length + (static_cast<std::uint8_t>(text[length]) < 0x80 ? 1 : 2);
        if (next >= width) break;
        length = next;
    }
    text.resize(length);
    text.resize(width);
    writer.Write(text.data(), width);
}

}

std::string MailTextConvert::ConvertBig5ToUTF8(const std::string& text) {
    try {
        return Velkor::ConvertString_BIG5_TO_UTF8(text);
    } catch (const std::exception&) {
        engine::Log("ConvertBig5ToUTF8_Error:" + text);
        return text;
    }
}

void MAIL_USER_NAME::ReadFromStream(Velkor::MemoryReader& reader) {
    m_name = ReadField(reader, kUserField);
    m_id = reader.ReadObject<std::int32_t>();
}

void MAIL_USER_NAME::WriteToStream(Velkor::MemoryWriter& writer) const {
    WriteField(writer, m_name, kUserField);
    writer.WriteUint32(m_id);
}

void MAIL_INT_DATA::ReadFromStream(Velkor::MemoryReader& reader) {
    m_user.ReadFromStream(reader);
    m_value = reader.ReadObject<std::int32_t>();
}

void MAIL_INT_DATA::WriteToStream(Velkor::MemoryWriter& writer) const {
    m_user.WriteToStream(writer);
    writer.WriteUint32(m_value);
}

void MAIL_DESC_DATA::ReadFromStream(Velkor::MemoryReader& reader) {
    m_user.ReadFromStream(reader);
    m_mailIndex = reader.ReadObject<std::int32_t>();
    m_totalSize = reader.ReadObject<std::int32_t>();
    m_peerName = MailTextConvert::ConvertBig5ToUTF8(ReadField(reader, kPeerField));
    m_mailType = reader.ReadUint8();
    m_isRead = reader.ReadUint8() == 1;
    m_hasAttachment = reader.ReadUint8() == 1;
    m_title = MailTextConvert::ConvertBig5ToUTF8(ReadField(reader, kTitleField));
    m_sendTime = reader.ReadObject<std::int32_t>();
    // Moves past the tail, so that in a list the next head starts at its own first byte.
    ReadField(reader, kHeadTail);
}

void MAIL_DESC_DATA::WriteToStream(Velkor::MemoryWriter& writer) const {
    const std::string content = Velkor::ToBig5(m_content);
    m_user.WriteToStream(writer);
    writer.WriteUint32(m_mailIndex);
    // 72 bytes of fields come before the text and 4 zero bytes after it, so a text of 10 bytes
    // gives 76 + 10 = 86.
    writer.WriteUint32(kSize + static_cast<std::int32_t>(content.size()));
    WriteField(writer, Velkor::ToBig5(m_peerName), kPeerField);
    writer.WriteUint8(m_mailType);
    writer.WriteUint8(m_isRead);
    writer.WriteUint8(m_hasAttachment);
    WriteField(writer, Velkor::ToBig5(m_title), kTitleField);
    writer.WriteUint32(m_sendTime);
    WriteField(writer, content, content.size() + kHeadTail);
}

void MailListPage::ReadFromStream(Velkor::MemoryReader& reader) {
    // The user and number in front are read only to move past them. A count of zero or less adds
    // no heads, and heads from an earlier call stay in the vector.
    MAIL_INT_DATA().ReadFromStream(reader);
    for (std::int32_t count = reader.ReadObject<std::int32_t>(); count > 0; --count) heads.emplace_back().ReadFromStream(reader);
}

void MAIL_CONTENT_DATA::ReadFromStream(Velkor::MemoryReader& reader) {
    m_user.ReadFromStream(reader);
    m_mailIndex = reader.ReadObject<std::int32_t>();
    m_totalSize = reader.ReadObject<std::int32_t>();
    reader.Read(m_opaque.data(), m_opaque.size());
    // This has to come before the cast: a size of 39 would give -1, which turns into a huge
    // unsigned width. A size of 40 means an empty text.
    if (m_totalSize < kContentExtra) throw std::out_of_range("a mail's content has a size below zero");
    m_content = MailTextConvert::ConvertBig5ToUTF8(ReadField(reader, static_cast<std::size_t>(m_totalSize - kContentExtra)));
}

void MAIL_CONTENT_DATA::WriteToStream(Velkor::MemoryWriter& writer) const {
    const std::string content = Velkor::ToBig5(m_content);
    m_user.WriteToStream(writer);
    writer.WriteUint32(m_mailIndex);
    writer.WriteUint32(kContentExtra + static_cast<std::int32_t>(content.size()));
    writer.Write(m_opaque.data(), m_opaque.size());
    // 38 bytes precede the text, and the 2 zero bytes after it make up the 40 of kContentExtra.
    WriteField(writer, content, content.size() + 2);
}

}
