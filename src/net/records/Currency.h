#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

/// The name and value of a currency, without the user's balance.
struct CurrencyDetail {
    CurrencyType type = CurrencyType::None;
    std::wstring name;
    std::string code;
    std::uint32_t value = 0;
    double rate = 0;

    static bool IsCurrency(const std::vector<CurrencyDetail>& list, const std::string& code);
    static CurrencyType GetCurrencyType(const std::vector<CurrencyDetail>& list, const std::string& code);  // None if unknown
    static const CurrencyDetail* Find(const std::vector<CurrencyDetail>& list, CurrencyType type);          // null if unknown

    void Fields(Velkor::FieldVisitor& v);
};

struct CurrencySetting {
    std::vector<CurrencyDetail> details;

    void Fields(Velkor::FieldVisitor& v);
};

/// A user's balance in one currency.
struct Currency {
    CurrencyType type = CurrencyType::None;
    std::wstring name;
    std::string code;
    std::uint32_t amount = 0;
    std::uint32_t value = 0;
    double rate = 0;
    Velkor::DateTime date = Velkor::DateTime::MinValue();

    using List = std::vector<Currency>;
    static List::iterator FindIterator(List& list, CurrencyType type);  // end() if there is none
    static List::const_iterator FindIterator(const List& list, CurrencyType type);
    static const Currency& Find(const List& list, CurrencyType type);  // throws when there is none
    static const Currency& Find(const List& list, CurrencyType type, std::uint32_t& index);
    static bool IsCurrency(const List& list, const std::string& code);

    /// Converts `amount` of this currency to the target currency.
    std::int32_t IsAbout(const Currency& target, std::int32_t amount) const;

    void Fields(Velkor::FieldVisitor& v);
};

}
