/*
 * Finds texts and picture names for the player's language. Both ways go through `Refreshed`, which
 * asks the device again at each call, so a change of language takes effect at the next lookup. For
 * a text, the language becomes part of the file name, the file is loaded into the shared state
 * when first needed, and a failed lookup returns the key itself. Picture names depend on the set
 * of resource languages instead, with fallbacks if the current one isn't in it.
 */
#include "app/text/MultiLanguage.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <set>

#include "app/device/DeviceCross.h"
#include "app/names/SharedNames.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"
#include "engine/system/Missing.h"

namespace PvMobile {
namespace {

struct State {
    // The last language the device reported; `Refreshed` keeps it when the device gives none.
    LANGUAGE_TYPE language = LANGUAGE_ENGLISH;
    std::map<std::string, std::map<std::string, std::string>> tables;  // by file name, which contains the language
    // Simplified Chinese isn't in the set at the start, so `GetResourceName` gives it the
    // traditional pictures.
    std::set<LANGUAGE_TYPE> resourceLanguages = {LANGUAGE_TRADITIONAL_CHINESE, LANGUAGE_ENGLISH};
};

State& TheState() {
    // Never deleted, so the state can still be used while other static objects are destroyed at
    // exit.
    static State& state = *new State;
    return state;
}

State& Refreshed() {
    State& state = TheState();
    if (const LANGUAGE_TYPE language = MultiLanguage::GetCurrentLanguage(); language != LANGUAGE_NONE) state.language = language;
    return state;
}

const char* Suffix(LANGUAGE_TYPE language) {
    switch (language) {
        case LANGUAGE_SIMPLIFIED_CHINESE:
            return "_chs";
        case LANGUAGE_ENGLISH:
            return "_en";
        default:
            return "_cht";
    }
}

/// False for a finished text, which callers also pass instead of a key.
bool IsKey(const std::string& text) {
    // The parameter is an `unsigned char` because `isalnum` is undefined for negative values,
    // which bytes of Chinese text can be where `char` is signed.
    const auto fits = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
    // `STRING_GAME_COIN_UNIT` is a key; "Hello" has no underscore, and a sentence has spaces. The
    // answer only decides whether a missing text is reported.
    return text.find('_') != text.npos && std::all_of(text.begin(), text.end(), fits);
}

void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
    // The search goes on behind the inserted text, so a replacement that contains `what` doesn't
    // cause an endless loop.
    for (auto at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size())) text.replace(at, what.size(), with);
}

}

std::string MultiLanguage::LocalizedString(const std::string& key) { return LocalizedStringFromTable(key, LOCALIZABLE_TABLE); }
std::string MultiLanguage::SystemInfoString(const std::string& key) { return LocalizedStringFromTable(key, SYSTEM_INFO_TABLE); }

std::string MultiLanguage::LocalizedStringFromTable(const std::string& key, const std::string& table) {
    // Tables of earlier languages stay loaded under their own file names, so switching back needs
    // no new load.
    const std::string file = GetLocalizedPlistName(table);
    LoadLanguagePlist(file);
    const auto& tables = TheState().tables;
    if (const auto texts = tables.find(file); texts != tables.end()) {
        if (const auto text = texts->second.find(key); text != texts->second.end()) return text->second;
    }
    if (IsKey(key)) engine::ReportMissing("text", key + " in " + file);
    return key;
}

void MultiLanguage::LoadLanguagePlist(const std::string& file) {
    auto& tables = TheState().tables;
    if (tables.contains(file) || !engine::Files::Exists(file)) return;  // a download may bring it later
    const auto entries = engine::PropertyValue::Load(file).entries;
    // Returns before `tables[file]` creates an entry. An empty result therefore doesn't count as
    // loaded, and the next lookup tries again.
    if (entries.empty()) return;
    for (const auto& [key, value] : entries) {
        std::string text = value.text;
        // The files write a line break as a backslash and an n.
        ReplaceAll(text, "\\n", "\n");
        tables[file].emplace(key, std::move(text));
    }
}

void MultiLanguage::TranslateCoinUnit(std::string& input) {
    const std::string unit = LocalizedString("STRING_GAME_COIN_UNIT");
    for (std::size_t at = 0; at < input.size();) {
        const std::string_view rest = std::string_view(input).substr(at);
        // The first name that fits wins. If one name is the beginning of another, the longer must
        // come first in `COIN_UNIT_NAMES`, or it is never matched.
        const auto name = std::find_if(std::begin(COIN_UNIT_NAMES), std::end(COIN_UNIT_NAMES),
                                       [rest](std::string_view candidate) { return rest.starts_with(candidate); });
        if (name == std::end(COIN_UNIT_NAMES)) {
            ++at;
            continue;
        }
        input.replace(at, name->size(), unit);
        // Steps over the inserted unit, which may itself begin with one of the names and would
        // then be replaced again without end.
        at += unit.size();
        Velkor::Trace::WriteInfo(" void MultiLanguage::TranslateCoinUnit( std::string& input ) ");
    }
}

std::string MultiLanguage::GetResourceName(const std::string& name) {
    const State& state = Refreshed();
    const auto has = [&state](LANGUAGE_TYPE language) { return state.resourceLanguages.contains(language); };
    if (has(state.language)) return GetLocalizedResourceName(name, state.language);
    const bool traditional = has(LANGUAGE_TRADITIONAL_CHINESE);
    // Simplified Chinese prefers traditional pictures to English ones. Other languages get them
    // only if English isn't in the set; if neither is, the name stays unchanged.
    if (traditional && (state.language == LANGUAGE_SIMPLIFIED_CHINESE || !has(LANGUAGE_ENGLISH)))
        return GetLocalizedResourceName(name, LANGUAGE_TRADITIONAL_CHINESE);
    return has(LANGUAGE_ENGLISH) ? GetLocalizedResourceName(name, LANGUAGE_ENGLISH) : name;
}

std::string MultiLanguage::GetLocalizedResourceName(const std::string& name, LANGUAGE_TYPE language) {
    if (language != LANGUAGE_TRADITIONAL_CHINESE && language != LANGUAGE_SIMPLIFIED_CHINESE && language != LANGUAGE_ENGLISH) return name;
    std::string localized = name;
    // The suffix goes before the last dot: `logo.png` becomes `logo_en.png`. Without a dot,
    // `rfind` returns `npos` and `min` turns it into the end, so `logo` becomes `logo_en`.
    return localized.insert(std::min(name.rfind('.'), name.size()), Suffix(language));
}

// Affects only `GetResourceName`; the text tables don't use this set.
void MultiLanguage::AddResourceLanguage(LANGUAGE_TYPE language) { TheState().resourceLanguages.insert(language); }
void MultiLanguage::RemoveResourceLanguage(LANGUAGE_TYPE language) { TheState().resourceLanguages.erase(language); }

LANGUAGE_TYPE MultiLanguage::GetCurrentLanguage() {
    const std::int32_t number = GetLanguageWithJava();
    // A negative number means that no language is known. Any other number except the two Chinese
    // ones counts as English.
    if (number < 0) return LANGUAGE_NONE;
    if (number == LANGUAGE_TRADITIONAL_CHINESE || number == LANGUAGE_SIMPLIFIED_CHINESE) return LANGUAGE_TYPE(number);
    return LANGUAGE_ENGLISH;
}

bool MultiLanguage::IsChineseLanguage() {
    // Asks the device, not the stored language, so the answer is false while the device gives
    // none, even if the last known language was Chinese.
    const LANGUAGE_TYPE language = GetCurrentLanguage();
    return language == LANGUAGE_TRADITIONAL_CHINESE || language == LANGUAGE_SIMPLIFIED_CHINESE;
}

std::string MultiLanguage::GetLocalizedPlistName(const std::string& table) { return table + Suffix(Refreshed().language) + ".plist"; }

}
