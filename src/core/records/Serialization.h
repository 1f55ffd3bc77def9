#pragma once
#include <concepts>
#include <limits>
#include <string>
#include <type_traits>
#include <vector>

#include "core/records/Fields.h"
#include "core/records/MemoryReader.h"
#include "core/records/MemoryWriter.h"

namespace Velkor {

// Reads and writes single values, lists and records. Their C++ type decides how they are stored. A record needs `Fields` (see Fields.h),
// or `ReadFromStream(reader)` and `WriteToStream(writer) const`. Other types need overloads of `Deserialize` and `Serialize`.

void Deserialize(MemoryReader& reader, std::string& value);
void Deserialize(MemoryReader& reader, std::wstring& value);
void Deserialize(MemoryReader& reader, SharedBuffer& value);
void Deserialize(MemoryReader& reader, DateTime& value);
void Serialize(MemoryWriter& writer, const std::string& value);
void Serialize(MemoryWriter& writer, const std::wstring& value);
void Serialize(MemoryWriter& writer, const SharedBuffer& value);
void Serialize(MemoryWriter& writer, const DateTime& value);

template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T>
void Deserialize(MemoryReader& reader, T& value) {
    if constexpr (std::is_same_v<T, bool>)
        value = reader.ReadUint8() != 0;
    else if constexpr (std::is_same_v<T, float>)
        value = reader.ReadFloat();
    else if constexpr (std::is_same_v<T, double>)
        value = reader.ReadDouble();
    else if constexpr (sizeof(T) == 1)
        value = static_cast<T>(reader.ReadUint8());
    else if constexpr (sizeof(T) == 2)
        value = static_cast<T>(reader.ReadUint16());
    else if constexpr (sizeof(T) == 4)
        value = static_cast<T>(reader.ReadUint32());
    else
        value = static_cast<T>(reader.ReadUint64());
}

template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T>
void Serialize(MemoryWriter& writer, T value) {
    if constexpr (std::is_same_v<T, bool>)
        writer.WriteBool(value);
    else if constexpr (std::is_same_v<T, float>)
        writer.WriteFloat(value);
    else if constexpr (std::is_same_v<T, double>)
        writer.WriteDouble(value);
    else if constexpr (sizeof(T) == 1)
        writer.WriteUint8(static_cast<std::uint8_t>(value));
    else if constexpr (sizeof(T) == 2)
        writer.WriteUint16(static_cast<std::uint16_t>(value));
    else if constexpr (sizeof(T) == 4)
        writer.WriteUint32(static_cast<std::uint32_t>(value));
    else
        writer.WriteUint64(static_cast<std::uint64_t>(value));
}

template <HasFields T>
void Deserialize(MemoryReader& reader, T& record) {
    ReadFields(reader, record);
}

template <HasFields T>
void Serialize(MemoryWriter& writer, const T& record) {
    WriteFields(writer, record);
}

template <class T>
    requires(!HasFields<T>) && requires(T& record, MemoryReader& reader) { record.ReadFromStream(reader); }
void Deserialize(MemoryReader& reader, T& record) {
    record.ReadFromStream(reader);
}

template <class T>
    requires(!HasFields<T>) && requires(const T& record, MemoryWriter& writer) { record.WriteToStream(writer); }
void Serialize(MemoryWriter& writer, const T& record) {
    record.WriteToStream(writer);
}

/// A list is stored as a 16-bit count and the elements.
template <class T>
void Deserialize(MemoryReader& reader, std::vector<T>& items) {
    const std::size_t count = reader.ReadUint16();
    for (std::size_t i = 0; i < count; ++i) {
        if (i == items.size()) items.emplace_back();  // added one by one, so that a wrong count can't use up the memory
        Deserialize(reader, items[i]);
    }
    items.resize(count);
}

[[noreturn]] void ThrowTooManyItems();

template <class T>
void Serialize(MemoryWriter& writer, const std::vector<T>& items) {
    if (items.size() > std::numeric_limits<std::uint16_t>::max()) ThrowTooManyItems();
    writer.WriteUint16(static_cast<std::uint16_t>(items.size()));
    for (const T& item : items) Serialize(writer, item);
}

namespace Detail {

/// Reads the elements of an array, which is stored without a count.
template <class T>
struct ArraySerializer_Default {
    template <class Reader, std::size_t N>
    static void ApplyDeserialize(Reader& reader, T (&items)[N]) {
        for (T& item : items) Deserialize(reader, item);
    }
};

}

template <class T, std::size_t N>
void Deserialize(MemoryReader& reader, T (&items)[N]) {
    Detail::ArraySerializer_Default<T>::ApplyDeserialize(reader, items);
}

template <class T>
T MemoryReader::ReadObject() {
    T value{};
    Deserialize(*this, value);
    return value;
}

}
