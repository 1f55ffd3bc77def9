#pragma once
#include "core/records/Serialization.h"
#include "practice/wire/Stream.h"

namespace practice {

/// A command: on a link, or inside another one for a game or a service.
struct Message {
    static constexpr std::size_t kMost = 2560;  // bytes of content that a link carries

    Message() = default;
    explicit Message(std::uint8_t type) : type(type) {}
    Message(std::uint8_t type, Bytes content) : type(type), content(std::move(content)) {}

    /// The values one after the other, as their records write them.
    template <class... Values>
    static Message Of(std::uint8_t type, const Values&... values) {
        Message message(type, Bytes(2 * kMost));
        Velkor::MemoryWriter writer(message.content);
        using Velkor::Serialize;
        (Serialize(writer, values), ...);
        message.content.resize(writer.Written());
        return message;
    }

    /// Keeps the content out of what is printed and noted.
    Message Secret() const {
        Message secret = *this;
        secret.isSecret = true;
        return secret;
    }

    Velkor::MemoryReader Read() const { return Velkor::MemoryReader(content); }

    // Inside the content of another command.
    void WriteToStream(Velkor::MemoryWriter& writer) const {
        writer.WriteUint8(type);
        writer.WriteUint16(static_cast<std::uint16_t>(content.size()));
        writer.Write(content.data(), content.size());
    }
    void ReadFromStream(Velkor::MemoryReader& reader) {
        type = reader.ReadUint8();
        content.resize(reader.ReadUint16());
        reader.Read(content.data(), content.size());
    }

    std::uint8_t type = 0;
    Bytes content;
    bool isSecret = false;
    bool overtakes = false;  // on a link, what isn't due yet
};

}
