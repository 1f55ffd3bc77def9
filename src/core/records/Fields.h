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

/// A type that lists its fields: `void Fields(Velkor::FieldVisitor& v)`, one typed call a field, in the order of the wire.
template <class T>
concept HasFields = requires(T& record, FieldVisitor& v) { record.Fields(v); };

/// Any record, so that what works on all of them needs no template.
class RecordRef {
public:
    template <HasFields T>
    RecordRef(T& record) : m_record(&record), m_fields([](void* at, FieldVisitor& v) { static_cast<T*>(at)->Fields(v); }) {}
    template <HasFields T>
    RecordRef(const T& record) : RecordRef(const_cast<T&>(record)) {}  // only visitors that read put anything into a record

    void Fields(FieldVisitor& v) const { m_fields(m_record, v); }

private:
    void* m_record;
    void (*m_fields)(void*, FieldVisitor&);
};

void ReadFields(MemoryReader& reader, RecordRef record);
void WriteFields(MemoryWriter& writer, RecordRef record);
bool SameFields(RecordRef a, RecordRef b);
std::string PrintFields(RecordRef record);  // "{accountId=7, cards=[1, 2]}"
// JSON: JsonFields.h

/// A number of any width, for visitors that don't copy bytes.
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

    // False, and nothing changed: the number doesn't fit.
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

/// How a text stands on the wire.
struct TextForm {
    Encoding encoding = Encoding::Utf8;
    std::size_t width = 0;  // of a field that ends at its first zero byte; 0: a 16-bit count stands in front
};

/// What is to come of a list or an array.
struct ListForm {
    std::size_t count;       // of the elements that the record holds now
    std::size_t leastWidth;  // bytes that an element takes at least
    bool fixed;              // an array: its count stands nowhere
};

/// What a number must be. It is checked when something puts a number into the record, and refused there.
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
    std::uint64_t Number() const { return static_cast<std::uint64_t>(m_member); }  // negative ones are above every limit
    void Require(bool holds) const;

    FieldVisitor& m_visitor;
    const char* m_name;
    T& m_member;
    T m_before;
};

/// The same for every element of a list.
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

/// Walks over the fields of a record. Records make the typed calls; whoever reads, writes or prints them answers the virtual ones.
/// Members may be wider than the wire, or enumerations: `v.U8("kind", kind)`.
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
    void Bool(const char* name, bool& member) {  // one byte; any but 0 is true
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

    // A 16-bit count and the bytes. A narrow member holds UTF-8, or the wire's own bytes where no encoding is given.
    void Text(const char* name, std::string& member, Encoding wire = Encoding::Utf8) { OnText(name, member, {wire, 0}); }
    void Text(const char* name, std::wstring& member, Encoding wire = Encoding::Utf8) { OnWideText(name, member, {wire, 0}); }
    // A 16-bit count of UTF-16 units and those units.
    void WideText(const char* name, std::wstring& member) { OnWideText(name, member, {Encoding::Utf16, 0}); }
    void WideText(const char* name, std::string& member) { OnText(name, member, {Encoding::Utf16, 0}); }
    // Always `width` bytes. Reading ends at the first zero byte; writing cuts the text so that one fits behind it.
    void FixedText(const char* name, std::string& member, std::size_t width, Encoding wire = Encoding::Utf8) {
        OnText(name, member, {wire, width});
    }
    void FixedText(const char* name, std::wstring& member, std::size_t width, Encoding wire = Encoding::Utf8) {
        OnWideText(name, member, {wire, width});
    }

    void Date(const char* name, DateTime& member) { OnDate(name, member); }                  // 7 bytes
    void Buffer(const char* name, SharedBuffer& member) { OnBuffer(name, member); }          // a 16-bit count and the bytes
    void Bytes(const char* name, std::span<std::uint8_t> member) { OnBytes(name, member); }  // always as many as the member has
    void Gap(std::size_t count) { OnGap(count); }                                            // bytes that nobody reads

    template <HasFields T>
    void Record(const char* name, T& member) {
        if (!OpenRecord(name)) return;
        member.Fields(*this);
        CloseRecord();
    }

    // A 16-bit count and the elements, each as Value() has it.
    template <class T>
    ListCheck<T> List16(const char* name, std::vector<T>& member);
    // The same with elements that stand on the wire in another way: `[](auto& v, auto& card) { v.U8("", card).Below(52); }`.
    template <class T, class Each>
    void List16(const char* name, std::vector<T>& member, Each each) {
        Elements(name, member, 1, each);
    }
    // std::array or T[N]: the elements without a count.
    template <class A>
    auto Array(const char* name, A& member);
    template <class A, class Each>
    void Array(const char* name, A& member, Each each);

    /// A field in the form that its C++ type has on the wire.
    template <class T>
    void Value(const char* name, T& member);

    /// Whether this visitor puts values into the record. For fields that depend on others, and for members to clear first.
    bool Reads() const { return m_reads; }

protected:
    explicit FieldVisitor(bool reads) : m_reads(reads) {}

    // What a visitor answers. Elements of lists have an empty name. The bool says that a value was put into the member.
    virtual bool OnNumber(const char* name, FieldNumber number) = 0;
    virtual bool OnText(const char* name, std::string& text, TextForm form) = 0;
    virtual bool OnWideText(const char* name, std::wstring& text, TextForm form);  // unless overridden: OnText in UTF-8
    virtual void OnDate(const char* name, DateTime& date) = 0;
    virtual void OnBuffer(const char* name, SharedBuffer& buffer) = 0;
    virtual void OnBytes(const char* name, std::span<std::uint8_t> bytes) = 0;
    virtual void OnGap(std::size_t) {}
    virtual bool OpenRecord(const char*) { return true; }  // false: leave its fields alone
    virtual void CloseRecord() {}
    virtual std::size_t OpenList(const char* name, ListForm form) = 0;  // how many elements to walk over, or kLeaveList
    virtual void CloseList() {}
    virtual void OnRefused(const char* name) = 0;  // the number just put was out of range and is taken back

    static constexpr std::size_t kLeaveList = SIZE_MAX;

    // Where the next bytes are, set by visitors of the wire only: numbers then need no virtual call.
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
            Wire read;  // in one piece and by its type, so that the compiler knows that m_at stays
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
    bool MoveBlock(void* bytes, std::size_t size);  // plain numbers at one go, where the wire allows it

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
        if (i == member.size()) member.emplace_back();  // one by one: a lying count costs no more memory than its bytes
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
