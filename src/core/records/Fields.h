#pragma once
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "core/text/Unicode.h"

namespace Velkor {

class DateTime;
class FieldVisitor;
class MemoryReader;
class MemoryWriter;
class SharedBuffer;

/// A record lists its fields in `void Fields(Velkor::FieldVisitor& v)`: one typed call for each field, in the order of the wire format.
template <class T>
concept HasFields = requires(T& record, FieldVisitor& v) { record.Fields(v); };

/// Refers to a record of any type, so that functions that work on all records needn't be templates.
class RecordRef {
public:
    template <HasFields T>
    RecordRef(T& record) : m_record(&record), m_fields([](void* at, FieldVisitor& v) { static_cast<T*>(at)->Fields(v); }) {}
    template <HasFields T>
    RecordRef(const T& record) : RecordRef(const_cast<T&>(record)) {}  // safe: only functions that fill a record change it

    void Fields(FieldVisitor& v) const { m_fields(m_record, v); }

private:
    void* m_record;
    void (*m_fields)(void*, FieldVisitor&);
};

void ReadFields(MemoryReader& reader, RecordRef record);
void WriteFields(MemoryWriter& writer, RecordRef record);
bool SameFields(RecordRef a, RecordRef b);
std::string PrintFields(RecordRef record);  // "{accountId=7, cards=[1, 2]}"
// JsonFields.h converts records to and from JSON.

/// Refers to a number of any type. Visitors that convert numbers, for example to JSON, get them in this form.
class FieldNumber {
public:
    enum Kind : std::uint8_t { U8, U16, U32, U64, I8, I16, I32, I64, F32, F64, Bool };

    FieldNumber(Kind kind, void* at) : m_kind(kind), m_at(at) {}
    template <class T>
    explicit FieldNumber(T& value) : FieldNumber(KindOf<T>(), &value) {}

    Kind Type() const { return m_kind; }
    bool IsReal() const { return m_kind == F32 || m_kind == F64; }
    bool IsSigned() const { return m_kind >= I8 && m_kind <= I64; }
    std::int64_t ToInt() const;
    std::uint64_t ToUint() const;
    double ToReal() const;

    // The setters return false, and change nothing, if the value doesn't fit.
    bool SetInt(std::int64_t value) const;
    bool SetUint(std::uint64_t value) const;
    bool SetReal(double value) const;

    template <class T>
    static constexpr Kind KindOf() {
        static_assert(std::is_arithmetic_v<T>);
        if constexpr (std::is_same_v<T, bool>)
            return Bool;
        else if constexpr (std::is_floating_point_v<T>)
            return sizeof(T) == 4 ? F32 : F64;
        else
            return Kind((sizeof(T) == 1 ? 0 : sizeof(T) == 2 ? 1 : sizeof(T) == 4 ? 2 : 3) + (std::is_signed_v<T> ? 4 : 0));
    }

private:
    Kind m_kind;
    void* m_at;
};

/// The form of a text in the wire format.
struct TextForm {
    Encoding encoding = Encoding::Utf8;
    std::size_t width = 0;  // bytes of a field with a fixed size; 0 if a 16-bit count precedes the text
};

/// Describes a list or an array to a visitor, before its elements.
struct ListForm {
    std::size_t count;       // elements that the record holds now
    std::size_t leastWidth;  // an element takes at least this many bytes
    bool fixed;              // true for an array, whose count isn't written
};

/// Checks the range of a number that was just read into a record: `v.U8("seat", seat).Below(4)`. If it is out of range, the member gets
/// its old value back, and the visitor reports an error. Nothing is checked when a record is written.
template <class T>
class FieldCheck {
public:
    FieldCheck(FieldVisitor& visitor, const char* name, T& member, T before)
        : m_visitor(visitor), m_name(name), m_member(member), m_before(before) {}

    void Below(std::uint64_t limit) const { Require(Number() < limit); }
    void Between(std::int64_t least, std::int64_t most) const {
        Require(static_cast<std::int64_t>(Number()) >= least && static_cast<std::int64_t>(Number()) <= most);
    }

private:
    std::uint64_t Number() const { return static_cast<std::uint64_t>(m_member); }  // negative numbers become greater than any limit
    void Require(bool holds) const;

    FieldVisitor& m_visitor;
    const char* m_name;
    T& m_member;
    T m_before;
};

/// Checks every element of a list like `FieldCheck`, but sets an element that is out of range to 0.
template <class T>
class ListCheck {
public:
    ListCheck(FieldVisitor& visitor, const char* name, T* items, std::size_t count)
        : m_visitor(visitor), m_name(name), m_items(items), m_count(count) {}

    void Below(std::uint64_t limit) const {
        for (std::size_t i = 0; i < m_count; ++i) FieldCheck<T>(m_visitor, m_name, m_items[i], T()).Below(limit);
    }

private:
    FieldVisitor& m_visitor;
    const char* m_name;
    T* m_items;
    std::size_t m_count;
};

/// Visits all fields of a record. A record's `Fields` calls the public functions. Classes that read, write or print records override the
/// virtual ones. `U8` and so on name the type in the wire format; the member may be wider, or an enumeration: `v.U8("kind", kind)`.
class FieldVisitor {
public:
    virtual ~FieldVisitor() = default;

    template <class T>
    FieldCheck<T> U8(const char* name, T& member) {
        return Number<std::uint8_t>(name, member);
    }
    template <class T>
    FieldCheck<T> U16(const char* name, T& member) {
        return Number<std::uint16_t>(name, member);
    }
    template <class T>
    FieldCheck<T> U32(const char* name, T& member) {
        return Number<std::uint32_t>(name, member);
    }
    template <class T>
    FieldCheck<T> U64(const char* name, T& member) {
        return Number<std::uint64_t>(name, member);
    }
    template <class T>
    FieldCheck<T> I8(const char* name, T& member) {
        return Number<std::int8_t>(name, member);
    }
    template <class T>
    FieldCheck<T> I16(const char* name, T& member) {
        return Number<std::int16_t>(name, member);
    }
    template <class T>
    FieldCheck<T> I32(const char* name, T& member) {
        return Number<std::int32_t>(name, member);
    }
    template <class T>
    FieldCheck<T> I64(const char* name, T& member) {
        return Number<std::int64_t>(name, member);
    }
    void F32(const char* name, float& member) { Number<float>(name, member); }
    void F64(const char* name, double& member) { Number<double>(name, member); }
    void Bool(const char* name, bool& member) {  // one byte; true unless 0
        if (m_at == m_end) {
            OnNumber(name, FieldNumber(member));
            return;
        }
        std::uint8_t* const at = m_at++;
        if (m_reads)
            member = *at != 0;
        else
            *at = member ? 1 : 0;
    }

    // Stored as a 16-bit count of bytes, and the text in the encoding `wire`. Without `wire`, the bytes of a std::string aren't converted.
    void Text(const char* name, std::string& member, Encoding wire = Encoding::Utf8) { OnText(name, member, {wire, 0}); }
    void Text(const char* name, std::wstring& member, Encoding wire = Encoding::Utf8) { OnWideText(name, member, {wire, 0}); }
    // Stored as a 16-bit count of UTF-16 units, and the text in UTF-16.
    void WideText(const char* name, std::wstring& member) { OnWideText(name, member, {Encoding::Utf16, 0}); }
    void WideText(const char* name, std::string& member) { OnText(name, member, {Encoding::Utf16, 0}); }
    // Always stored in `width` bytes. Reading ends at the first zero character; writing cuts the text so that a zero fits behind it.
    void FixedText(const char* name, std::string& member, std::size_t width, Encoding wire = Encoding::Utf8) {
        OnText(name, member, {wire, width});
    }
    void FixedText(const char* name, std::wstring& member, std::size_t width, Encoding wire = Encoding::Utf8) {
        OnWideText(name, member, {wire, width});
    }

    void Date(const char* name, DateTime& member) { OnDate(name, member); }                  // stored in 7 bytes
    void Buffer(const char* name, SharedBuffer& member) { OnBuffer(name, member); }          // stored as a 16-bit count and the bytes
    void Bytes(const char* name, std::span<std::uint8_t> member) { OnBytes(name, member); }  // always as many bytes as the member has
    void Gap(std::size_t count) { OnGap(count); }                                            // `count` unused bytes

    template <HasFields T>
    void Record(const char* name, T& member) {
        if (!OpenRecord(name)) return;
        member.Fields(*this);
        CloseRecord();
    }

    // Stored as a 16-bit count and the elements. `Value` says how an element is stored.
    template <class T>
    ListCheck<T> List16(const char* name, std::vector<T>& member);
    // Stored as a 16-bit count and the elements. `each` says how an element is stored:
    // `[](auto& v, auto& card) { v.U8("", card).Below(52); }`.
    template <class T, class Each>
    void List16(const char* name, std::vector<T>& member, Each each) {
        Elements(name, member, 1, each);
    }
    // A std::array or T[N], stored as its elements without a count.
    template <class A>
    auto Array(const char* name, A& member);
    template <class A, class Each>
    void Array(const char* name, A& member, Each each);

    /// A field whose C++ type alone decides how it is stored.
    template <class T>
    void Value(const char* name, T& member);

    /// True if this visitor puts values into the record. `Fields` needs to know this if a field depends on another one, or if it must clear
    /// a member first.
    bool Reads() const { return m_reads; }

protected:
    explicit FieldVisitor(bool reads) : m_reads(reads) {}

    // The functions that visitors override. `name` is empty for elements of lists. OnNumber and the text functions return true if they have
    // put a value into the member.
    virtual bool OnNumber(const char* name, FieldNumber number) = 0;
    virtual bool OnText(const char* name, std::string& text, TextForm form) = 0;
    virtual bool OnWideText(const char* name, std::wstring& text, TextForm form);  // by default calls OnText with UTF-8
    virtual void OnDate(const char* name, DateTime& date) = 0;
    virtual void OnBuffer(const char* name, SharedBuffer& buffer) = 0;
    virtual void OnBytes(const char* name, std::span<std::uint8_t> bytes) = 0;
    virtual void OnGap(std::size_t) {}
    virtual bool OpenRecord(const char*) { return true; }  // returns false to skip the record's fields
    virtual void CloseRecord() {}
    // Returns how many elements to visit, or kLeaveList to skip the list.
    virtual std::size_t OpenList(const char* name, ListForm form) = 0;
    virtual void CloseList() {}
    // Called after a number was out of range and has been reset.
    virtual void OnRefused(const char* name) = 0;

    static constexpr std::size_t kLeaveList = SIZE_MAX;

    // The next byte to read or write, and the end of the buffer. Only visitors of the wire format set them: they visit most numbers without
    // a virtual call.
    std::uint8_t* m_at = nullptr;
    std::uint8_t* m_end = nullptr;

private:
    template <class T>
    friend class FieldCheck;

    template <class Wire>
    bool Move(const char* name, Wire& value) {
        std::uint8_t* const at = m_at;
        if (m_end - at < static_cast<std::ptrdiff_t>(sizeof value)) [[unlikely]]
            return OnNumber(name, FieldNumber(value));
        m_at = at + sizeof value;
        if (m_reads) {
            // Don't copy directly into `value`: the compiler would have to assume that this may change m_at.
            Wire read;
            std::memcpy(&read, at, sizeof read);
            value = read;
        } else {
            std::memcpy(at, &value, sizeof value);
        }
        return m_reads;
    }
    template <class Wire, class T>
    FieldCheck<T> Number(const char* name, T& member) {
        const T before = member;
        if constexpr (std::is_same_v<Wire, T>) {
            Move(name, member);
        } else {
            Wire wire = static_cast<Wire>(member);
            if (Move(name, wire)) member = static_cast<T>(wire);
        }
        return {*this, name, member, before};
    }
    template <class T, class Each>
    void Elements(const char* name, std::vector<T>& member, std::size_t leastWidth, Each each);
    bool MoveBlock(void* bytes, std::size_t size);  // copies all numbers of a list at once; returns false if it can't

    template <class T>
    static constexpr std::size_t LeastWidth();
    template <class T>
    static constexpr bool kPlain = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;

    const bool m_reads;
};

template <class T>
void FieldCheck<T>::Require(bool holds) const {
    if (holds || !m_visitor.Reads()) return;
    m_member = m_before;
    m_visitor.OnRefused(m_name);
}

template <class T>
void FieldVisitor::Value(const char* name, T& member) {
    if constexpr (std::is_same_v<T, bool>)
        Bool(name, member);
    else if constexpr (std::is_arithmetic_v<T>)
        Move(name, member);
    else if constexpr (std::is_enum_v<T>)
        Number<std::underlying_type_t<T>>(name, member);
    else if constexpr (std::is_same_v<T, std::string>)
        Text(name, member);
    else if constexpr (std::is_same_v<T, std::wstring>)
        WideText(name, member);
    else if constexpr (std::is_same_v<T, DateTime>)
        Date(name, member);
    else if constexpr (std::is_same_v<T, SharedBuffer>)
        Buffer(name, member);
    else if constexpr (HasFields<T>)
        Record(name, member);
    else
        List16(name, member);
}

template <class T>
constexpr std::size_t FieldVisitor::LeastWidth() {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
        return sizeof(T);
    else if constexpr (std::is_same_v<T, DateTime>)
        return 7;
    else if constexpr (HasFields<T>)
        return std::is_empty_v<T> ? 0 : 1;
    else
        return 2;
}

template <class T>
ListCheck<T> FieldVisitor::List16(const char* name, std::vector<T>& member) {
    if constexpr (kPlain<T>) {
        const std::size_t count = OpenList(name, {member.size(), sizeof(T), false});
        if (count != kLeaveList) {
            if (m_reads) member.resize(count);
            if (!MoveBlock(member.data(), count * sizeof(T)))
                for (T& item : member) Move("", item);
            CloseList();
        }
    } else {
        Elements(name, member, LeastWidth<T>(), [](FieldVisitor& v, T& item) { v.Value("", item); });
    }
    return {*this, name, member.data(), member.size()};
}

template <class T, class Each>
void FieldVisitor::Elements(const char* name, std::vector<T>& member, std::size_t leastWidth, Each each) {
    const std::size_t count = OpenList(name, {member.size(), leastWidth, false});
    if (count == kLeaveList) return;
    for (std::size_t i = 0; i < count; ++i) {
        if (i == member.size()) member.emplace_back();  // added one by one, so that a wrong count can't use up the memory
        each(*this, member[i]);
    }
    if (m_reads) member.resize(count);
    CloseList();
}

template <class A>
auto FieldVisitor::Array(const char* name, A& member) {
    using T = std::remove_reference_t<decltype(member[0])>;
    if constexpr (kPlain<T>) {
        if (!MoveBlock(std::data(member), sizeof member)) Array(name, member, [](FieldVisitor& v, T& item) { v.Move("", item); });
    } else {
        Array(name, member, [](FieldVisitor& v, T& item) { v.Value("", item); });
    }
    return ListCheck<T>(*this, name, std::data(member), std::size(member));
}

template <class A, class Each>
void FieldVisitor::Array(const char* name, A& member, Each each) {
    const std::size_t count = OpenList(name, {std::size(member), 0, true});
    if (count == kLeaveList) return;
    for (std::size_t i = 0; i < count && i < std::size(member); ++i) each(*this, member[i]);
    CloseList();
}

}
