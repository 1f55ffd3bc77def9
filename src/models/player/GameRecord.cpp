/*
 * Stores an account's latest mahjong games as JSON text in the user defaults. UpdateUserGameRecord
 * reads the whole list, appends a game, trims the list and writes it back, so the stored text is
 * replaced each time. The stream operators turn records into JSON and back, and must use the same
 * keys in both directions.
 */
#include "models/player/GameRecord.h"

#include <json/value.h>

#include "app/settings/UserDefault.h"
#include "app/text/JsonValue.h"
#include "core/files/Json.h"
#include "core/records/Fields.h"
#include "core/time/DateTime.h"
#include "core/trace/Trace.h"

namespace PvMobile {
namespace {

using lumomj::JsonValue;
using Velkor::Sprintf;

constexpr std::size_t kKeptGames = 10;

// Each account has its own entry: account 42 uses "LumoraRecord42".
std::string StoreKey(std::uint32_t accountId) { return Sprintf("LumoraRecord%d", accountId); }

}

void GameRecord::operator>>(const JsonValue& to) const {
    const JsonValue object = to.Or("GameRecord");
    date >> object["date"];
    licensing >> object["licensing"];
    // The result is saved as the number of its Result value: 0 for Win, 1 for Loss, 2 for Draw.
    // Reordering the enum would change the meaning of games already stored.
    results >> object["results"];
    money >> object["money"];
}

void GameRecord::operator<<(const JsonValue& from) {
    lumomj::ReadRecord(from, "GameRecord", [this](const JsonValue& object) {
        date << object["date"];
        licensing << object["licensing"];
        results << object["results"];
        money << object["money"];
    });
}

void GameRecord::Fields(Velkor::FieldVisitor& v) {
    v.Text("date", date);
    v.Text("licensing", licensing);
    v.I32("results", results);
    v.I32("money", money);
}

void AllGameRecord::operator>>(const JsonValue& to) const { gameRecords >> to.Or("AllGameRecord")["gameRecords"]; }

void AllGameRecord::operator<<(const JsonValue& from) {
    lumomj::ReadRecord(from, "AllGameRecord", [this](const JsonValue& object) { gameRecords << object["gameRecords"]; });
}

AllGameRecord StoredGameRecords(std::uint32_t accountId) {
    AllGameRecord all;
    const std::string text = UserDefault::Instance()->get<std::string>(StoreKey(accountId), "");
    // An account without stored games gets an empty list and no warning.
    if (text.empty()) return all;
    Json::Value document;
    if (std::string errors; Velkor::ParseJson(text, document, &errors))
        all << JsonValue(document, L"");
    else
        Velkor::Trace::WriteWarning("[%s] the stored games can't be read: %s", "StoredGameRecords", errors);
    return all;
}

void UpdateUserGameRecord(std::uint32_t accountId, const std::string& licensing, int money) {
    const auto now = Velkor::DateTime::Now();
    AllGameRecord all = StoredGameRecords(accountId);
    auto& games = all.gameRecords;
    // The line break puts the time below the date, and the zeros keep the widths equal: five past
    // nine becomes 09:05.
    games.push_back({.date = Sprintf("%4d/%02d/%02d\n%02d:%02d", now.Year(), now.Month(), now.Day(), now.Hour(), now.Minute()),
                     .licensing = licensing,
                     .results = money > 0   ? GameRecord::Win
                                : money < 0 ? GameRecord::Loss
                                            : GameRecord::Draw,
                     .money = money});
    // Drops the oldest games from the front, so an eleventh game removes the first. The size check
    // is needed because with fewer than ten games, end() - kKeptGames would point before the
    // beginning.
    if (games.size() > kKeptGames) games.erase(games.begin(), games.end() - kKeptGames);

    Json::Value document;
    // Writes through the JsonValue into document, which is then saved as text.
    all >> JsonValue(document, L"");
    UserDefault::Instance()->set<std::string>(StoreKey(accountId), Velkor::JsonText(document) + '\n');
}

}
