/*
 * Compares two numbers about the player with limits from the preferences. `IsOpen` needs both to
 * be within their limits. If `IS_OFFICIAL_WEBSITE_DOWNLOADED` is set, the numbers don't matter:
 * `HasData` is true and `IsOpen` false.
 */
#include "app/settings/Whitelisting.h"

#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"

namespace PvMobile::Whitelisting {
namespace {

std::int32_t s_depositValue = kUnknown;
std::int32_t s_loginCount = kUnknown;

/// An unknown value (-1) exceeds every limit, because it is compared as an unsigned number.
bool IsWithin(std::int32_t value, const char* limit) {
    // The limit itself is still within: with a limit of 3, the values 0 to 3 pass, while -1
    // becomes 4294967295 and doesn't.
    return static_cast<std::uint32_t>(value) <= static_cast<std::uint32_t>(UserPreferences::Instance()->GetKeyAndInteger(limit));
}

}

void SetDepositValue(std::int32_t value) { s_depositValue = value; }
void SetLoginCount(std::int32_t count) { s_loginCount = count; }

bool HasData() { return (s_depositValue != kUnknown && s_loginCount != kUnknown) || IS_OFFICIAL_WEBSITE_DOWNLOADED; }

bool IsOpen() {
    return UserPreferences::Instance()->FindIsBoolEnabled("IsOpenWhitelisting") && !IS_OFFICIAL_WEBSITE_DOWNLOADED &&
           IsWithin(s_depositValue, "WhitelistingDepositValues") && IsWithin(s_loginCount, "WhitelistingLoginCount");
}

}
