#pragma once
#include <functional>
#include <optional>
#include <typeinfo>

#include "core/records/Serialization.h"
#include "core/records/SharedBuffer.h"

namespace Pv2 {

/// A message to or from the platform: a type code, which each server, service and game uses in its own way, and its content as bytes.
/// Copies are independent. Not thread-safe.
class Command {
public:
    static constexpr std::size_t kCapacity = 2056;

    Command() = default;                                           // type 0, no content and no room for any
    explicit Command(std::uint8_t type);                           // no content yet, room for kCapacity bytes
    Command(std::uint8_t type, const void* bytes, std::size_t n);  // a copy of these bytes, no room for more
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

    /// Appends a value or record. If it doesn't fit, traces a warning and throws; the content is unchanged.
    template <class T>
    void WriteContent(const T& value) {
        Append(typeid(T), [&value](Velkor::MemoryWriter& writer) {
            using Velkor::Serialize;
            Serialize(writer, value);
        });
    }

    /// Reads the next value or record. If too few bytes are left, throws, and the next call reads from the same place. A command that was
    /// received ends with its content. One that the app has built can be read up to its capacity.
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

    // Read and write the command as a part of other bytes: type, 16-bit length, content. Frames have the same layout.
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
    mutable std::uint32_t m_readOffset = 0;  // mutable because received commands are passed on as const
};

}
