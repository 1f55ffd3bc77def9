/*
 * Keeps small settings in one JSON object in memory, backed by a file in the writable folder.
 * Getters and setters go through `Values`, which loads the file when needed; setters only mark a
 * change, and `Flush` hands the text to LateWrites. Nothing is locked, so calls must not overlap
 * on several threads.
 */
#include <json/value.h>

#include <utility>

#include "core/files/Json.h"
#include "engine/system/Files.h"
#include "engine/system/LateWrites.h"

namespace engine {
namespace {

/// True if values have changed since they were last saved.
bool s_changed = false;

std::string StorePath() { return Files::WritablePath() + "Preferences.json"; }

/// Returns the stored values. Loads them at the first call, and again if the writable folder has been changed.
Json::Value& Values() {
    static Json::Value& values = *new Json::Value;
    static std::string& loadedFrom = *new std::string;
    const std::string path = StorePath();
    // Unsaved changes are dropped here, so call `Flush` before changing the folder.
    if (loadedFrom != path) {
        loadedFrom = path;
        s_changed = false;
        LateWrites::Finish(path);
        const auto text = Files::Read(path);
        // A missing or broken file gives an empty object, as the lookups by key need an object.
        if (!text || !Velkor::ParseJson(*text, values) || !values.isObject()) values = Json::Value(Json::objectValue);
    }
    return values;
}

const Json::Value* Find(std::string_view key) { return Values().find(key.data(), key.data() + key.size()); }

void Store(std::string_view key, const Json::Value& value) {
    // Creates a null entry for a new key, which differs from any value stored here, so it counts
    // as a change.
    Json::Value& place = Values()[std::string(key)];
    s_changed = s_changed || place != value;
    place = value;
}

}

bool KeyValueStore::GetBool(std::string_view key, bool otherwise) {
    const Json::Value* value = Find(key);
    return value && value->isConvertibleTo(Json::booleanValue) ? value->asBool() : otherwise;
}

// A stored text gives `otherwise`; without the check, asInt would throw.
int KeyValueStore::GetInt(std::string_view key, int otherwise) {
    const Json::Value* value = Find(key);
    return value && value->isConvertibleTo(Json::intValue) ? value->asInt() : otherwise;
}

float KeyValueStore::GetFloat(std::string_view key, float otherwise) {
    const Json::Value* value = Find(key);
    return value && value->isConvertibleTo(Json::realValue) ? value->asFloat() : otherwise;
}

std::string KeyValueStore::GetText(std::string_view key, std::string_view otherwise) {
    const Json::Value* value = Find(key);
    return value && value->isConvertibleTo(Json::stringValue) ? value->asString() : std::string(otherwise);
}

void KeyValueStore::SetBool(std::string_view key, bool value) { Store(key, value); }
void KeyValueStore::SetInt(std::string_view key, int value) { Store(key, value); }
void KeyValueStore::SetFloat(std::string_view key, float value) { Store(key, value); }
void KeyValueStore::SetText(std::string_view key, std::string_view value) { Store(key, std::string(value)); }
void KeyValueStore::Remove(std::string_view key) {
    if (Values().removeMember(std::string(key), nullptr)) s_changed = true;
}

void KeyValueStore::Flush() {
    const std::string path = StorePath();
    const Json::Value& values = Values();
    // `Values` must run before this, because loading resets `s_changed`. A failed write is tried
    // again even without new changes.
    if (std::exchange(s_changed, false) || LateWrites::HasFailed(path)) LateWrites::Start(path, Velkor::JsonText(values));
}

}
