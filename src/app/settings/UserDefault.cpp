/*
 * Holds all pairs in memory and mirrors them in one JSON file. `set` only marks the store as
 * unsaved; once the save time has come, the whole text goes to a background write, while `save`
 * writes it directly. A pending background write has to be finished before the file is read or
 * written directly.
 */
#include "app/settings/UserDefault.h"

#include <json/value.h>

#include <algorithm>

#include "app/text/JsonValue.h"
#include "core/files/Json.h"
#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"
#include "engine/system/LateWrites.h"

namespace PvMobile {
namespace {

constexpr std::uint64_t kSaveInterval = 1000;

}

void UserDefault::Value::operator>>(const lumomj::JsonValue& to) const {
    const auto object = to.Or("Value");
    key >> object["key"];
    value >> object["value"];
}

void UserDefault::Value::operator<<(const lumomj::JsonValue& from) {
    lumomj::ReadRecord(from, "Value", [this](const lumomj::JsonValue& object) {
        key << object["key"];
        value << object["value"];
    });
}

UserDefault::UserDefault() : m_path(engine::Files::WritablePath() + "UserDefault") {
    engine::LateWrites::Finish(m_path);
    Json::Value document;
    if (const auto text = engine::Files::Read(m_path); text && Velkor::ParseJson(*text, document))
        *this << lumomj::JsonValue(document, L"");
}

UserDefault::~UserDefault() { SaveUnsaved(); }

template <>
std::string UserDefault::get<std::string>(const std::string& key, const std::string& fallback) {
    // Clearing the time lets the next change wait again. Example: a change at tick 5000 is due at
    // 6000, and a `set` at 6500 writes at once. After a `get` at 6600, a `set` at 6700 waits until
    // 7700.
    if (IsDue()) {
        m_saveTime.reset();
        if (m_unsaved) SaveSoon();
    }
    const auto found = find(key);
    return found == m_values.end() ? fallback : found->value;
}

template <>
void UserDefault::set<std::string>(const std::string& key, const std::string& value) {
    if (const auto found = find(key); found != m_values.end())
        found->value = value;
    else
        m_values.push_back({key, value});
    m_unsaved = true;
    if (!m_saveTime) m_saveTime = Velkor::TickClock::Now() + kSaveInterval;
    if (IsDue()) SaveSoon();
}

// Searches from the front and stops at the first match. A `set` that adds a key can invalidate the
// returned iterator.
std::vector<UserDefault::Value>::iterator UserDefault::find(const std::string& key) {
    return std::find_if(m_values.begin(), m_values.end(), [&key](const Value& entry) { return entry.key == key; });
}

std::string UserDefault::Text() const {
    const lumomj::JsonValue document;
    *this >> document;
    return Velkor::StyledJsonText(document.Place());
}

void UserDefault::SaveSoon() {
    engine::LateWrites::Start(m_path, Text());
    // Cleared before the outcome is known. `SaveUnsaved` learns of a failed write from `Finish`,
    // and then saves again.
    m_unsaved = false;
}

void UserDefault::save() {
    // Otherwise an older text that is still being written could replace the new one.
    engine::LateWrites::Finish(m_path);
    // After a failure the changes stay marked, so a later due call or `SaveUnsaved` tries again.
    m_unsaved = !engine::Files::Write(m_path, Text());
    if (m_unsaved) Velkor::Trace::WriteWarning("UserDefault::save - %s can't be written", m_path);
}

void UserDefault::SaveUnsaved() {
    if (m_unsaved || !engine::LateWrites::Finish(m_path)) save();
}

void UserDefault::operator>>(const lumomj::JsonValue& to) const { m_values >> to.Or("UserDefault")["m_values"]; }

void UserDefault::operator<<(const lumomj::JsonValue& from) {
    lumomj::ReadRecord(from, "UserDefault", [this](const lumomj::JsonValue& object) { m_values << object["m_values"]; });
}

bool UserDefault::IsDue() const { return m_saveTime && Velkor::TickClock::Now() >= *m_saveTime; }

}
