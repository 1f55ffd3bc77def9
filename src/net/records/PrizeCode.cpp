/*
 * Splits a prize code of eight hexadecimal digits into a family and an item, and derives the kind
 * of prize and its ids from them. TryParse does this work for the constructor as well. The
 * functions that build codes format a text and pass it to the constructor, so their results go
 * through the same checks.
 */
#include "net/records/PrizeCode.h"

#include "core/text/Format.h"
#include "core/text/Lexical.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Pv2 {
namespace {

constexpr char kSource[] = "Pavona2/Common/Translate";

// Can't be mistaken for a real item, since four hexadecimal digits reach only 0xFFFF.
constexpr std::uint32_t kAny = 0xFFFFFFFF;

struct Row {
    const char* family;
    std::uint32_t item;
    PrizeKind kind;
};

// The first matching row wins, so rows for single items must stand before their family's kAny row.
// Otherwise 0x34FF and 0x3531 of family 0004 would become WebPrize instead of Cash.
constexpr Row kKinds[] = {
    {"0002", 1, PrizeKind::Money},          {"0002", 2, PrizeKind::Diamond},     {"0002", 3, PrizeKind::BonusPoint},
    {"0002", 4, PrizeKind::RainbowCrystal}, {"0101", kAny, PrizeKind::Vitem},    {"0003", kAny, PrizeKind::Gold},
    {"0004", 0x34FF, PrizeKind::Cash},      {"0004", 0x3531, PrizeKind::Cash},   {"0004", kAny, PrizeKind::WebPrize},
    {"0005", kAny, PrizeKind::ScratchCard}, {"0006", kAny, PrizeKind::Currency}, {"1002", 1, PrizeKind::Kind11},
    {"1002", 2, PrizeKind::Kind12},
};

PrizeKind KindOf(const std::string& family, std::uint32_t item) {
    for (const Row& row : kKinds)
        if (family == row.family && (row.item == kAny || row.item == item)) return row.kind;
    return PrizeKind::None;
}

}

PrizeCode::PrizeCode(const std::string& text) {
    if (TryParse(text)) return;
    Velkor::Trace::Report("FAIL", "PrizeCode", "Invalid input string").Info("  input: %s", text);
    throw Velkor::Exception(__LINE__, kSource, "PrizeCode", "Invalid argument");
}

bool PrizeCode::TryParse(const std::string& text) {
    // Checked before any member is set, so a refused text leaves the former code in place.
    if (text.size() != 8 || text.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos) return false;
    m_family = text.substr(0, 4);
    m_item = text.substr(4);
    std::uint32_t item = 0;
    // The result needs no check, since four hexadecimal digits are known to be there. For
    // "010100FF", the family is 0101 and the item is 255.
    Velkor::Lexical::StringToIntegerConverter(16).Apply(item, m_item);

    m_kind = KindOf(m_family, item);
    m_vitemId = IsVitem() ? item : 0;
    m_webPrizeId = IsWebPrize() ? item : 0;
    return true;
}

// The format pads to four digits but doesn't cut: an id above 0xFFFF makes the text too long, and
// the constructor throws.
PrizeCode PrizeCode::Vitem(std::uint32_t id) { return PrizeCode(Velkor::Sprintf("%s%04X", "0101", id)); }
PrizeCode PrizeCode::WebPrize(std::uint32_t id) { return PrizeCode(Velkor::Sprintf("%s%04X", "0004", id)); }

PrizeCode PrizeCode::CurrencyCode(CurrencyType type) {
    if (type == CurrencyType::Coin) return Icoin();
    if (type == CurrencyType::Diamond) return Diamand();
    // Other types are stored less 2, so 10 gives "00060008". The mask keeps the item at four
    // digits when the subtraction wraps around: 1 gives FFFF.
    return PrizeCode(Velkor::Sprintf("%s%04X", "0006", (static_cast<std::uint32_t>(type) - 2) & 0xFFFF));
}

std::int32_t PrizeCode::GetNumber() const {
    std::int32_t number = 0;
    // Uses the converter's default base, not the 16 that TryParse asks for, so the result can
    // differ from the item's id. An item that doesn't convert throws.
    if (!Velkor::Lexical::StringToIntegerConverter().Apply(number, m_item))
        throw Velkor::Exception(__LINE__, kSource, "GetNumber", "Invalid argument");
    return number;
}

}
