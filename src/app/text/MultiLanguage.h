#pragma once
#include <cstdint>
#include <string>

namespace PvMobile {

enum LANGUAGE_TYPE : std::int32_t {
    LANGUAGE_TRADITIONAL_CHINESE = 2,
    LANGUAGE_SIMPLIFIED_CHINESE = 3,
    LANGUAGE_ENGLISH = 8,
    LANGUAGE_NONE = 31,  // the host doesn't report a language
};

/// Texts and pictures in the player's language. For each of them, the host is asked for the language again. Main thread only.
class MultiLanguage {
public:
    /// Returns the text of a key, or the key itself if the table lacks it. `table` is one of the `LOCALE_TABLE_PATHS`. Without this
    /// argument, the table is `LOCALIZABLE_TABLE`.
    static std::string LocalizedString(const std::string& key);
    static std::string LocalizedString(const std::string& key, const std::string& table) { return LocalizedStringFromTable(key, table); }
    static std::string LocalizedStringFromTable(const std::string& key, const std::string& table);
    static std::string SystemInfoString(const std::string& key);

    /// Replaces every name of the platform's currency with the name in the player's language.
    static void TranslateCoinUnit(std::string& input);

    /// Adds the language to the name of a picture or another file: "Title.png" becomes "Title_cht.png".
    static std::string GetResourceName(const std::string& name);
    static std::string GetLocalizedResourceName(const std::string& name, LANGUAGE_TYPE language);
    static void AddResourceLanguage(LANGUAGE_TYPE language);
    static void RemoveResourceLanguage(LANGUAGE_TYPE language);

    static LANGUAGE_TYPE GetCurrentLanguage();
    static bool IsChineseLanguage();
    static std::string GetLocalizedPlistName(const std::string& table);
    static void LoadLanguagePlist(const std::string& file);
};

}
