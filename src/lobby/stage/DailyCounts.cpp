/*
 * Keeps counters for each account in the user preferences, under keys that contain the account's
 * id. `CountLobbyEntry` sets the page counters to 0 on a new day, so `CountVisit` gives daily
 * numbers only if it runs after it.
 */
#include "lobby/stage/DailyCounts.h"

#include <map>
#include <string>

#include "app/names/SharedNames.h"
#include "app/settings/UserPreferences.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "core/time/DateTime.h"

namespace PvMobile::DailyCounts {
namespace {

const std::map<LOBBY_LAYER_TYPE, const char*> kVisits = {
    {LOBBY_LAYER_SHOPPING_MALL, "ShoppingEnter"},
    {LOBBY_LAYER_GOLD_POINT, "GoldPointEnter"},
    {LOBBY_LAYER_ROULETTE, "RouletteEnter"},
    {LOBBY_LAYER_DIAMOND_TREASURE, "DiamondTreasureEnter"},
};

}

bool CountLobbyEntry(std::int32_t accountId) {
    constexpr int kEntries = 100;  // the stored number is YYYYMMDD, then two digits that count the entries after the first
    UserPreferences& preferences = *UserPreferences::Instance();
    const std::string key = EventTag("LOGIN_TIMES") + std::to_string(accountId);
    const Velkor::DateTime now = Velkor::DateTime::Now();
    const auto today = static_cast<int>(now.Year() * 10000 + now.Month() * 100 + now.Day());
    const int stored = preferences.GetKeyAndInteger(key);

    // The day's first entry stores the day and 00, the second makes it 01, and the count stops at
    // 99, because one more would carry into the day. If the clock was set back, the stored day is
    // later than today, and nothing is written.
    if (stored / kEntries >= today) {
        if (stored / kEntries == today && stored % kEntries < kEntries - 1) preferences.SetKeyAndInteger(key, stored + 1);
        return false;
    }
    preferences.SetKeyAndInteger(key, today * kEntries);
    for (const auto& [page, name] : kVisits) preferences.SetKeyAndInteger(std::to_string(accountId) + name, 0);
    return true;
}

void CountVisit(std::int32_t accountId, LOBBY_LAYER_TYPE page) {
    constexpr int kNotCounted = -1, kToldEvery = 5, kToldUpTo = 30;
    const auto visit = kVisits.find(page);
    if (visit == kVisits.end()) return;
    const std::string key = std::to_string(accountId) + visit->second;
    const int stored = UserPreferences::Instance()->GetKeyAndInteger(key);
    // A stored -1 switches the page's counter off until the day's first lobby entry writes 0.
    if (stored == kNotCounted) return;
    const int count = stored + 1;
    // Visits 5, 10, 15, 20, 25 and 30 are sent. From 31 on the count still grows, but nothing is
    // sent.
    if (count % kToldEvery == 0 && count <= kToldUpTo)
        GoogleAnalyticsCross::Instance()->SendEvent("Lobby", visit->second, std::to_string(count), 0);
    UserPreferences::Instance()->SetKeyAndInteger(key, count);
}

}
