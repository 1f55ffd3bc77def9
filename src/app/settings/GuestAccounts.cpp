/*
 * Keeps one JSON object under a single key, with an entry of account and nickname for each
 * product. Saving replaces the entry of the product named under "SelectGuestAccount" and writes
 * the whole object back, so the other entries survive.
 */
#include "app/settings/GuestAccounts.h"

#include <json/value.h>

#include "app/names/SharedNames.h"
#include "core/files/Json.h"
#include "engine/system/Files.h"

namespace PvMobile {
namespace {

using engine::KeyValueStore;

constexpr const char* kDataKey = GuestAccountKey("GuestAccountData");

Json::Value LoadData() {
    Json::Value data(Json::objectValue), stored;
    const std::string text = KeyValueStore::GetText(kDataKey);
    // Text that isn't a JSON object counts as no data, and the next save overwrites it.
    if (!text.empty() && Velkor::ParseJson(text, stored) && stored.isObject()) data = stored;
    return data;
}

}

void SaveGuestAccountData(const std::string& account, const std::string& nickname) {
    Json::Value data = LoadData();
    Json::Value& entry = data[KeyValueStore::GetText(GuestAccountKey("SelectGuestAccount"))] = Json::Value(Json::objectValue);
    entry["Account"] = account;
    entry["Nickname"] = nickname;
    KeyValueStore::SetText(kDataKey, Velkor::StyledJsonText(data));
    KeyValueStore::Flush();
}

GuestAccount GetGuestAccountData(const std::string& product) {
    const Json::Value data = LoadData()[product];
    // For an unknown product `data` is null, so its type is checked before a member is looked up.
    const auto text = [&](const char* name) { return data.isObject() && data[name].isString() ? data[name].asString() : std::string(); };
    return {text("Account"), text("Nickname")};
}

}
