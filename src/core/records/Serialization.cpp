#include "core/records/Serialization.h"

#include "core/records/SharedBuffer.h"
#include "core/time/DateTime.h"
#include "core/trace/Exception.h"

namespace Velkor {

void ThrowTooManyItems() {
    throw Exception(__LINE__, "Velkor/include/Velkor/Serialization", "Serialize", "Check failed \"MAX_UINT16 >= items.size()\"");
}

void Deserialize(MemoryReader& reader, std::string& value) { value = reader.ReadString(); }
void Deserialize(MemoryReader& reader, std::wstring& value) { value = reader.ReadWstring(); }

void Deserialize(MemoryReader& reader, SharedBuffer& value) {
    SharedBuffer buffer(reader.ReadUint16());
    reader.Read(buffer.Data(), buffer.Size());
    value = buffer;
}

void Deserialize(MemoryReader& reader, DateTime& value) {
    const unsigned year = reader.ReadUint16();
    const unsigned month = reader.ReadUint8();
    const unsigned day = reader.ReadUint8();
    const std::chrono::hours hours(reader.ReadUint8());
    const std::chrono::minutes minutes(reader.ReadUint8());
    const std::chrono::seconds seconds(reader.ReadUint8());
    value = DateTime(DateTime::FromDate(year, month, day), hours + minutes + seconds);
}

void Serialize(MemoryWriter& writer, const std::string& value) { writer.WriteString(value); }
void Serialize(MemoryWriter& writer, const std::wstring& value) { writer.WriteWstring(value); }

void Serialize(MemoryWriter& writer, const SharedBuffer& value) {
    writer.WriteUint16(static_cast<std::uint16_t>(value.Size()));
    writer.Write(value.Data(), value.Size());
}

void Serialize(MemoryWriter& writer, const DateTime& value) {
    writer.WriteUint16(static_cast<std::uint16_t>(value.Year()));
    for (const unsigned part : {value.Month(), value.Day(), value.Hour(), value.Minute(), value.Second()})
        writer.WriteUint8(static_cast<std::uint8_t>(part));
}

}
