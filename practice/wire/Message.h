#pragma once
#include "core/records/Serialization.h"
#include "practice/wire/Stream.h"

namespace practice {

/// A command of the platform's protocol. Commands of games and services travel inside the content of another one.
struct Message {
    static constexpr std::size_t kMost = 2560;  // most bytes of content in one frame

    Message() = default;
    explicit Message(std::uint8_t type) : type(type) {}
    Message(std::uint8_t type, Bytes content) : type(type), content(std::move(content)) {}

    /// Makes a command whose content is these values, one after the other.
    template <class... Values>
    static Message Of(std::uint8_t type, const Values&... values) {
        Message message(type, Bytes(2 * kMost));
        Velkor::MemoryWriter writer(message.content);
        using Velkor::Serialize;
        (Serialize(writer, values), ...);
        message.content.resize(writer.Written());
        return message;
    }

    /// Returns a copy whose content is neither printed nor recorded.
    Message Secret() const {
        Message secret = *this;
        secret.isSecret = true;
        return secret;
    }

    Velkor::MemoryReader Read() const { return Velkor::MemoryReader(content); }

    // `WriteToStream` and `ReadFromStream` write and read a command that is inside the content of another one.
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
    bool overtakes = false;  // true if the command is sent ahead of everything that a delay still holds back
};

}
