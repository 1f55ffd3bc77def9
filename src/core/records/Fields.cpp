/*
 * Converts numbers between the type of a record's member and the widest types, and holds the parts
 * of FieldVisitor that needn't be templates. WithType turns a kind and an untyped pointer back
 * into a typed reference; the getters take a copy of the number, and the setters write through the
 * reference after a range check.
 */
#include "core/records/Fields.h"

#include <cmath>
#include <limits>
#include <utility>

namespace Velkor {
namespace {

// Calls `use` with the number in its own type.
template <class Use>
auto WithType(FieldNumber::Kind kind, void* at, Use use) {
    switch (kind) {
        case FieldNumber::U8:
            return use(*static_cast<std::uint8_t*>(at));
        case FieldNumber::U16:
            return use(*static_cast<std::uint16_t*>(at));
        case FieldNumber::U32:
            return use(*static_cast<std::uint32_t*>(at));
        case FieldNumber::U64:
            return use(*static_cast<std::uint64_t*>(at));
        case FieldNumber::I8:
            return use(*static_cast<std::int8_t*>(at));
        case FieldNumber::I16:
            return use(*static_cast<std::int16_t*>(at));
        case FieldNumber::I32:
            return use(*static_cast<std::int32_t*>(at));
        case FieldNumber::I64:
            return use(*static_cast<std::int64_t*>(at));
        case FieldNumber::F32:
            return use(*static_cast<float*>(at));
        case FieldNumber::F64:
            return use(*static_cast<double*>(at));
        case FieldNumber::Bool:
            break;
    }
    // Bool is handled behind the switch, so that each path returns a value.
    return use(*static_cast<bool*>(at));
}

template <class Value>
bool SetInteger(FieldNumber::Kind kind, void* at, Value value) {
    return WithType(kind, at, [value](auto& number) {
        using T = std::remove_reference_t<decltype(number)>;
        if constexpr (std::is_same_v<T, bool>) {
            // A bool accepts any number. It needs its own branch because std::in_range doesn't
            // allow bool.
            number = value != 0;
        } else {
            if constexpr (std::is_integral_v<T>)
                if (!std::in_range<T>(value)) return false;
            number = static_cast<T>(value);
        }
        return true;
    });
}

}

std::int64_t FieldNumber::ToInt() const {
    // A real number loses its fraction, and must lie within the range of the result, or the cast
    // is undefined.
    return WithType(m_kind, m_at, [](auto value) { return static_cast<std::int64_t>(value); });
}

std::uint64_t FieldNumber::ToUint() const {
    return WithType(m_kind, m_at, [](auto value) { return static_cast<std::uint64_t>(value); });
}

double FieldNumber::ToReal() const {
    return WithType(m_kind, m_at, [](auto value) { return static_cast<double>(value); });
}

bool FieldNumber::SetInt(std::int64_t value) const { return SetInteger(m_kind, m_at, value); }
bool FieldNumber::SetUint(std::uint64_t value) const { return SetInteger(m_kind, m_at, value); }

bool FieldNumber::SetReal(double value) const {
    if (m_kind == F64) {
        *static_cast<double*>(m_at) = value;
    } else if (m_kind == F32) {
        // Infinity and NaN exist in a float too and pass; 1e39 is finite but too large and is
        // refused.
        if (std::isfinite(value) && std::abs(value) > std::numeric_limits<float>::max()) return false;
        *static_cast<float*>(m_at) = static_cast<float>(value);
    } else {
        // An integer member gets the value without its fraction. A value outside 64 bits fits no member.
        if (value > -9.3e18 && value < 9.2e18) return SetInt(static_cast<std::int64_t>(value));
        // Reached by numbers too large for the signed path: 1e19 fits a U64 but no I64. NaN fails
        // each comparison and is refused.
        if (value > 0 && value < 1.8e19) return SetUint(static_cast<std::uint64_t>(value));
        return false;
    }
    return true;
}

bool FieldVisitor::OnWideText(const char* name, std::wstring& text, TextForm form) {
    // A visitor that reads replaces the text, so converting the old one would be wasted.
    std::string narrow = m_reads ? std::string() : NarrowString(text);
    // On false, the member stays untouched, so writing or printing never sends it through a
    // conversion and back.
    if (!OnText(name, narrow, form)) return false;
    text = WidenString(narrow);
    return true;
}

bool FieldVisitor::MoveBlock(void* bytes, std::size_t size) {
    // Without a buffer both pointers are null and 0 bytes are left, so the caller has to visit the
    // elements one by one. Nothing is moved in part.
    if (static_cast<std::size_t>(m_end - m_at) < size) return false;
    // An empty vector may give a null pointer, which memcpy mustn't get even for 0 bytes.
    if (size == 0) return true;
    if (m_reads)
        std::memcpy(bytes, m_at, size);
    else
        std::memcpy(m_at, bytes, size);
    m_at += size;
    return true;
}

}
