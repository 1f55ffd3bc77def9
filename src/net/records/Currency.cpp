/*
 * Describes currencies and balances field by field to a visitor, looks them up in lists and
 * converts amounts between currencies. The lookups share two linear searches, which return the
 * first match or the list's end. The public functions turn that end into their own answers: false,
 * None, null or an exception. Conversion needs no list, only the rates of the two balances.
 */
#include "net/records/Currency.h"

#include <algorithm>
#include <limits>

#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Pv2 {
namespace {

constexpr char kSource[] = "Pavona2/Common/Currency";

// The list may be const or not, and the iterator follows suit. That lets both FindIterator
// overloads and both record types use one search.
template <class List>
auto FindType(List& list, CurrencyType type) {
    return std::find_if(list.begin(), list.end(), [type](const auto& entry) { return entry.type == type; });
}

template <class List>
auto FindCode(List& list, const std::string& code) {
    return std::find_if(list.begin(), list.end(), [&code](const auto& entry) { return entry.code == code; });
}

}

void CurrencyDetail::Fields(Velkor::FieldVisitor& v) {
    v.U32("type", type);
    v.WideText("name", name);
    v.Text("code", code);
    v.U32("value", value);
    v.F64("rate", rate);
}

bool CurrencyDetail::IsCurrency(const std::vector<CurrencyDetail>& list, const std::string& code) {
    return FindCode(list, code) != list.end();
}

CurrencyType CurrencyDetail::GetCurrencyType(const std::vector<CurrencyDetail>& list, const std::string& code) {
    const auto found = FindCode(list, code);
    return found == list.end() ? CurrencyType::None : found->type;
}

// The pointer leads into the caller's vector, so it is good only until the vector changes or goes
// away.
const CurrencyDetail* CurrencyDetail::Find(const std::vector<CurrencyDetail>& list, CurrencyType type) {
    const auto found = FindType(list, type);
    return found == list.end() ? nullptr : &*found;
}

void CurrencySetting::Fields(Velkor::FieldVisitor& v) { v.List16("details", details); }

void Currency::Fields(Velkor::FieldVisitor& v) {
    v.U32("type", type);
    v.WideText("name", name);
    v.Text("code", code);
    v.U32("amount", amount);
    v.U32("value", value);
    v.F64("rate", rate);
    v.Date("date", date);
}

Currency::List::iterator Currency::FindIterator(List& list, CurrencyType type) { return FindType(list, type); }
Currency::List::const_iterator Currency::FindIterator(const List& list, CurrencyType type) { return FindType(list, type); }

const Currency& Currency::Find(const List& list, CurrencyType type) {
    // Only there to satisfy the other overload, which sets it before it returns and throws
    // otherwise.
    std::uint32_t index;
    return Find(list, type, index);
}

// `index` is set only if the type is found; when this throws, it keeps its former value.
const Currency& Currency::Find(const List& list, CurrencyType type, std::uint32_t& index) {
    const auto found = FindType(list, type);
    if (found == list.end()) {
        Velkor::Trace::Report("FAIL", "Find", "CurrencyType does not exist").Info("  CurrencyType: %d", type);
        throw Velkor::Exception(__LINE__, kSource, "Find", "Invalid argument");
    }
    index = static_cast<std::uint32_t>(found - list.begin());
    return *found;
}

bool Currency::IsCurrency(const List& list, const std::string& code) { return FindCode(list, code) != list.end(); }

std::int32_t Currency::IsAbout(const Currency& target, std::int32_t amount) const {
    // Written as a negation so that a NaN rate is refused too, along with zero and negative rates.
    if (!(target.rate > 0)) throw Velkor::Exception(__LINE__, kSource, "IsAbout", "Check failed \"target.rate > 0.0f\"");
    // `amount` is the parameter, not the balance's own field. For example, 100 at rate 2 becomes
    // 50 in a target with rate 4. The product is a double, so it can't overflow as an integer
    // would.
    const double about = amount * rate / target.rate;
    constexpr double kLeast = std::numeric_limits<std::int32_t>::min(), kMost = std::numeric_limits<std::int32_t>::max();
    // Only NaN differs from itself, for example after dividing infinity by infinity; it gives 0.
    // Clamping must come before the cast, which is undefined for numbers outside the target type.
    // The cast drops the fraction, so 3.5 becomes 3.
    return about == about ? static_cast<std::int32_t>(std::clamp(about, kLeast, kMost)) : 0;
}

}
