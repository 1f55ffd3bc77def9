#include <limits>

#include "core/records/Serialization.h"
#include "core/records/SharedBuffer.h"
#include "core/time/DateTime.h"
#include "core/trace/Exception.h"

namespace Velkor {
namespace {

constexpr std::size_t kMostUnits = std::numeric_limits<std::uint16_t>::max();

[[noreturn]] void ThrowField(const char* function, const std::string& text) {
    throw Exception(__LINE__, "Velkor/include/Velkor/Fields", function, text);
}

// Reads a record from a MemoryReader. To be quick, most values are read at the visitor's own cursor, m_at. Where the MemoryReader itself
// has to read, `Reader` first moves its cursor to m_at, and `Resume` sets m_at to that cursor afterwards.
class FieldReader : public FieldVisitor {
public:
    explicit FieldReader(MemoryReader& reader) : FieldVisitor(true), m_reader(reader) { Resume(); }
    ~FieldReader() override { Reader(); }

protected:
    bool OnNumber(const char*, FieldNumber number) override {
        // Called only if too few bytes are left, so this read throws.
        MemoryReader& reader = Reader();
        switch (number.Type()) {
            case FieldNumber::U16:
            case FieldNumber::I16:
                reader.ReadUint16();
                break;
            case FieldNumber::U32:
            case FieldNumber::I32:
            case FieldNumber::F32:
                reader.ReadUint32();
                break;
            case FieldNumber::U64:
            case FieldNumber::I64:
            case FieldNumber::F64:
                reader.ReadUint64();
                break;
            default:
                reader.ReadUint8();
                break;
        }
        return false;
    }

    bool OnText(const char*, std::string& text, TextForm form) override {
        const std::string_view bytes = TakeText(form);
        if (form.encoding == Encoding::Utf8)
            text = bytes;
        else if (form.encoding == Encoding::Utf16)
            text = NarrowString(WidenString(bytes, Encoding::Utf16));
        else
            text = ConvertString(bytes, Encoding::Utf8, form.encoding);
        return true;
    }

    bool OnWideText(const char*, std::wstring& text, TextForm form) override {
        const std::string_view bytes = TakeText(form);
        if (form.encoding == Encoding::Utf8 || form.encoding == Encoding::Utf16)
            text = WidenString(bytes, form.encoding);
        else
            text = WidenString(ConvertString(bytes, Encoding::Utf8, form.encoding));
        return true;
    }

    void OnDate(const char*, DateTime& date) override {
        Deserialize(Reader(), date);
        Resume();
    }
    void OnBuffer(const char*, SharedBuffer& buffer) override {
        Deserialize(Reader(), buffer);
        Resume();
    }
    void OnBytes(const char*, std::span<std::uint8_t> bytes) override {
        Reader().Read(bytes.data(), bytes.size());
        Resume();
    }
    void OnGap(std::size_t count) override { Take(count); }

    std::size_t OpenList(const char* name, ListForm form) override {
        if (form.fixed) return form.count;
        const std::size_t count = TakeCount();
        if (count * form.leastWidth > static_cast<std::size_t>(m_end - m_at))
            ThrowField("OpenList", std::string("Read out of range: ") + name);
        return count;
    }

    void OnRefused(const char* name) override { ThrowField("OnRefused", std::string("Value out of range: ") + name); }

private:
    MemoryReader& Reader() {
        if (m_at > m_reader.Current()) m_reader.Take(m_at - m_reader.Current());
        return m_reader;
    }
    void Resume() {
        m_at = const_cast<std::uint8_t*>(m_reader.Current());
        m_end = m_at + m_reader.Left();
    }
    std::string_view Take(std::size_t count) {
        if (count > static_cast<std::size_t>(m_end - m_at)) Reader().Take(count);  // throws
        const std::string_view bytes(reinterpret_cast<const char*>(m_at), count);
        m_at += count;
        return bytes;
    }
    std::size_t TakeCount() {
        if (m_end - m_at < 2) Reader().ReadUint16();  // throws
        const std::size_t count = m_at[0] | m_at[1] << 8;
        m_at += 2;
        return count;
    }
    std::string_view TakeText(TextForm form) {
        const std::size_t unit = form.encoding == Encoding::Utf16 ? 2 : 1;
        if (form.width == 0) return Take(TakeCount() * unit);
        const std::string_view bytes = Take(form.width);
        std::size_t end = 0;
        while (end + unit <= bytes.size() && bytes.substr(end, unit).find_first_not_of('\0') != bytes.npos) end += unit;
        return bytes.substr(0, end);
    }

    MemoryReader& m_reader;
};

class FieldWriter : public FieldVisitor {
public:
    explicit FieldWriter(MemoryWriter& writer) : FieldVisitor(false), m_writer(writer) { Resume(); }
    ~FieldWriter() override { Writer(); }

protected:
    bool OnNumber(const char*, FieldNumber number) override {
        // Called only if too little room is left, so this write throws.
        MemoryWriter& writer = Writer();
        switch (number.Type()) {
            case FieldNumber::U16:
            case FieldNumber::I16:
                writer.WriteUint16(0);
                break;
            case FieldNumber::U32:
            case FieldNumber::I32:
            case FieldNumber::F32:
                writer.WriteUint32(0);
                break;
            case FieldNumber::U64:
            case FieldNumber::I64:
            case FieldNumber::F64:
                writer.WriteUint64(0);
                break;
            default:
                writer.WriteUint8(0);
                break;
        }
        return false;
    }

    bool OnText(const char*, std::string& text, TextForm form) override {
        if (form.encoding == Encoding::Utf8)
            PutText(text, form);
        else if (form.encoding == Encoding::Utf16)
            PutText(NarrowString(WidenString(text), Encoding::Utf16), form);
        else
            PutText(ConvertString(text, form.encoding, Encoding::Utf8), form);
        return false;
    }

    bool OnWideText(const char*, std::wstring& text, TextForm form) override {
        if (form.encoding == Encoding::Utf8 || form.encoding == Encoding::Utf16)
            PutText(NarrowString(text, form.encoding), form);
        else
            PutText(ConvertString(NarrowString(text), form.encoding, Encoding::Utf8), form);
        return false;
    }

    void OnDate(const char*, DateTime& date) override {
        Serialize(Writer(), date);
        Resume();
    }
    void OnBuffer(const char*, SharedBuffer& buffer) override {
        Serialize(Writer(), buffer);
        Resume();
    }
    void OnBytes(const char*, std::span<std::uint8_t> bytes) override {
        Writer().Write(bytes.data(), bytes.size());
        Resume();
    }
    // Fills the gap with zeros: the buffer may have been used before, and its old bytes mustn't be sent.
    void OnGap(std::size_t count) override { PutZeros(count); }

    std::size_t OpenList(const char*, ListForm form) override {
        if (form.fixed) return form.count;
        if (form.count > kMostUnits) ThrowTooManyItems();
        if (m_end - m_at < 2) Writer().WriteUint16(0);  // throws
        PutCount(form.count);
        return form.count;
    }

    void OnRefused(const char*) override {}

private:
    MemoryWriter& Writer() {
        if (m_at > m_writer.Current()) m_writer.SeekForward(m_at - m_writer.Current());
        return m_writer;
    }
    void Resume() {
        m_at = m_writer.Current();
        m_end = m_at + m_writer.Room();
    }
    void PutCount(std::size_t count) {
        m_at[0] = static_cast<std::uint8_t>(count);
        m_at[1] = static_cast<std::uint8_t>(count >> 8);
        m_at += 2;
    }
    void PutZeros(std::size_t count) {
        std::uint8_t* const from = Writer().Current();
        m_writer.SeekForward(count);
        std::fill_n(from, count, std::uint8_t(0));
        Resume();
    }
    void PutText(std::string_view bytes, TextForm form) {
        const std::size_t unit = form.encoding == Encoding::Utf16 ? 2 : 1;
        if (form.width == 0) {
            const std::size_t units = bytes.size() / unit;
            if (units > kMostUnits || bytes.size() + 2 > static_cast<std::size_t>(m_end - m_at))
                Writer().WriteText(bytes, units);  // throws
            PutCount(units);
            std::memcpy(m_at, bytes.data(), bytes.size());
            m_at += bytes.size();
            return;
        }
        bytes = CutText(bytes, form.width - std::min(unit, form.width), form.encoding);
        std::uint8_t* const from = Writer().Current();
        PutZeros(form.width);
        std::copy(bytes.begin(), bytes.end(), from);
    }

    MemoryWriter& m_writer;
};

}

void ReadFields(MemoryReader& reader, RecordRef record) {
    FieldReader visitor(reader);
    record.Fields(visitor);
}

void WriteFields(MemoryWriter& writer, RecordRef record) {
    FieldWriter visitor(writer);
    record.Fields(visitor);
}

}
