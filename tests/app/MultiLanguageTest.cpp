#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "app/names/SharedNames.h"
#include "app/text/MultiLanguage.h"
#include "engine/system/Files.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"

using PvMobile::MultiLanguage;

namespace {

class MultiLanguageTest : public testing::Test {
protected:
    void SetLanguage(int number) { host["MultiLanguage.GetLanguageWithJava"] = number; }

    static void WriteTable(const std::string& file, const std::string& entries) {
        const std::string path = engine::Files::WritablePath() + file;
        engine::Files::MakeFolder(std::filesystem::path(path).parent_path().string());
        engine::Files::Write(path, "<plist><dict>" + entries + "</dict></plist>");
    }

    Headless app;
    HostAnswers host;
};

std::string Directives(const std::string& text) {
    std::string found;
    for (auto at = text.find('%'); at != text.npos; at = text.find('%', at + 1)) found += text.substr(at, 2);
    return found;
}

}

TEST_F(MultiLanguageTest, TextsFollowTheDevicesLanguage) {
    const std::string table = PvMobile::SYSTEM_INFO_TABLE;
    EXPECT_EQ(MultiLanguage::SystemInfoString("HELLO"), "HELLO");
    WriteTable(table + "_cht.plist", "<key>HELLO</key><string>您好\\n&amp;歡迎</string>");  // as if it had been downloaded
    WriteTable(table + "_en.plist", "<key>HELLO</key><string>Hello</string>");
    EXPECT_EQ(MultiLanguage::SystemInfoString("HELLO"), "您好\n&歡迎");
    for (const auto& [language, text] :
         {std::pair(3, "HELLO"), std::pair(0, "Hello"), std::pair(-1, "Hello"), std::pair(2, "您好\n&歡迎")}) {
        SetLanguage(language);
        EXPECT_EQ(MultiLanguage::LocalizedString("HELLO", table), text) << language;
    }
}

TEST_F(MultiLanguageTest, LanguageWithoutPicturesUsesThoseOfAnother) {
    const auto names = [this] {
        std::string all;
        for (const int language : {2, 3, 8}) {
            SetLanguage(language);
            all += MultiLanguage::GetResourceName("a.b/Title.png") + " ";
        }
        return all;
    };
    EXPECT_EQ(names(), "a.b/Title_cht.png a.b/Title_cht.png a.b/Title_en.png ");
    MultiLanguage::RemoveResourceLanguage(PvMobile::LANGUAGE_TRADITIONAL_CHINESE);
    EXPECT_EQ(names(), "a.b/Title_en.png a.b/Title_en.png a.b/Title_en.png ");
    MultiLanguage::RemoveResourceLanguage(PvMobile::LANGUAGE_ENGLISH);
    EXPECT_EQ(names(), "a.b/Title.png a.b/Title.png a.b/Title.png ");
    MultiLanguage::AddResourceLanguage(PvMobile::LANGUAGE_TRADITIONAL_CHINESE);
    EXPECT_EQ(names(), "a.b/Title_cht.png a.b/Title_cht.png a.b/Title_cht.png ");
}

TEST_F(MultiLanguageTest, CoinsHaveOneName) {
    WriteTable(std::string(PvMobile::LOCALIZABLE_TABLE) + "_cht.plist", "<key>STRING_GAME_COIN_UNIT</key><string>枚iCoins</string>");
    std::string text = "10ｉ幣、20iCoins";
    MultiLanguage::TranslateCoinUnit(text);
    EXPECT_EQ(text, "10枚iCoins、20枚iCoins");
}

/// If a language lacks a key, the player sees the key instead of a text.
TEST(StringTables, AllLanguagesHaveTheSameTexts) {
    const auto resources = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../resources";
    int tables = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(resources)) {
        const std::string path = entry.path().string();
        const auto suffix = path.find("_cht.plist");
        if (suffix == path.npos) continue;
        ++tables;
        const auto chinese = engine::PropertyValue::Load(path).entries;
        EXPECT_FALSE(chinese.empty()) << path;
        for (const char* language : {"_chs.plist", "_en.plist"}) {
            const auto other = engine::PropertyValue::Load(path.substr(0, suffix) + language).entries;
            EXPECT_EQ(other.size(), chinese.size()) << path << language;
            for (const auto& [key, text] : chinese) {
                const auto found = other.find(key);
                ASSERT_TRUE(found != other.end()) << key << language;
                EXPECT_EQ(Directives(found->second.text), Directives(text.text)) << key << language;
            }
        }
    }
    EXPECT_GE(tables, 3);
}
