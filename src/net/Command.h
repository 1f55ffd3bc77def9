#pragma once
#include <functional>
#include <optional>
#include <typeinfo>

#include "core/records/Serialization.h"
#include "core/records/SharedBuffer.h"

namespace Pv2 {

/// What every part of the system sends to and gets from the platform: a type code, whose meaning depends on the channel, and a content.
/// A value: copies share nothing. One thread at a time.
class Command {
public:
    static constexpr std::size_t kCapacity = 2056;

    Command() = default;                                           // type 0, no room
    explicit Command(std::uint8_t type);                           // room for kCapacity bytes
    Command(std::uint8_t type, const void* bytes, std::size_t n);  // exactly these bytes
    template <class T>
    Command(std::uint8_t type, const T& value) : Command(type) {
        WriteContent(value);
    }

    Command(const Command& other);
    Command(Command&& other) noexcept { Swap(other); }
    Command& operator=(Command other) noexcept {
        Swap(other);
        return *this;
    }

    /// Appends a value or record. What doesn't fit is traced and thrown, and the content stays as it was.
    template <class T>
    void WriteContent(const T& value) {
        Append(typeid(T), [&value](Velkor::MemoryWriter& writer) {
            using Velkor::Serialize;
            Serialize(writer, value);
        });
    }

    /// Takes the next value or record. Throws when the bytes don't suffice, and then takes nothing.
    /// On a command built here it is the room that bounds the reading, not the content.
    template <class T>
    T ReadContent() const {
        using Velkor::Deserialize;
        T value{};
        Velkor::MemoryReader reader = Reader();
        Deserialize(reader, value);
        m_readOffset += static_cast<std::uint32_t>(reader.Consumed());
        return value;
    }

    std::uint8_t Type() const { return m_type; }
    std::uint32_t ContentLength() const { return m_length; }
    std::span<const std::uint8_t> Content() const { return Room().first(m_length); }
    std::string ToString() const;

    // As a record inside other bytes: type, 16-bit length, content. The same layout as a frame.
    void ReadFromStream(Velkor::MemoryReader& reader);
    void WriteToStream(Velkor::MemoryWriter& writer) const;

private:
    void Append(const std::type_info& type, const std::function<void(Velkor::MemoryWriter&)>& write);
    void Swap(Command& other) noexcept;
    std::span<std::uint8_t> Room() const { return m_buffer ? m_buffer->Bytes() : std::span<std::uint8_t>(); }
    Velkor::MemoryReader Reader() const { return Velkor::MemoryReader(Room().subspan(m_readOffset)); }

    std::uint8_t m_type = 0;
    std::optional<Velkor::SharedBuffer> m_buffer;
    std::uint32_t m_length = 0;
    mutable std::uint32_t m_readOffset = 0;  // received commands are handed on as const
};

}
