/*
 * Follows the player's preferences across restarts of the app: account, secrets, sound switches,
 * volumes, a login handed over by another app, and the flags tied to a version. A restart is
 * imitated by destroying the single instance and asking for a new one, which has to find its state
 * in what was stored. Other tests change values through the key-value store or a script and check
 * that the same instance or the sound controller takes them over.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "app/SoundController.h"
#include "app/settings/LuaUserPreferences.h"
#include "app/settings/UserPreferences.h"
#include "engine/script/ScriptEngine.h"
#include "engine/system/Files.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/TraceLines.h"

using engine::KeyValueStore;
using PvMobile::UserPreferences;

namespace {

class UserPreferencesTest : public testing::Test {
protected:
    /// Returns the preferences as the app finds them when it starts again.
    static UserPreferences& Restart() {
        // The pointer is cleared before the old object is destroyed, so `Instance` has to build a
        // new one. References from earlier calls dangle from here on; use only the newest.
        delete std::exchange(UserPreferences::g_userPreferences, nullptr);
        return *UserPreferences::Instance();
    }

    Headless app;
    HostAnswers host;
    // Collects trace lines down to the verbose level, so a secret in a minor message is noticed
    // too.
    TraceLines lines{Velkor::Trace::Verbose};
};

}

TEST_F(UserPreferencesTest, RemembersTheAccountAndKeepsItsSecrets) {
    UserPreferences& first = Restart();
    first.SetAccount("ana");
    first.SetPassword("s3cret-word");
    first.SetMusic(false);
    first.SetShock(false);
    first.SetTransCheckKey("77665544");

    UserPreferences& second = Restart();
    EXPECT_EQ(second.GetAccount() + second.GetPassword() + second.GetTransCheckKey(), "anas3cret-word77665544");
    // The sound was never switched off, so it must still be on beside the two stored changes.
    EXPECT_EQ(std::tuple(second.IsSoundOn(), second.IsMusicOn(), second.IsShockOn()), std::tuple(true, false, false));
    // Searches all files below the writable folder, whatever their names, for the secrets in plain
    // text. An entry that can't be read as a file, such as a folder, counts as empty.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(engine::Files::WritablePath())) {
        const std::string text = engine::Files::Read(entry.path().string()).value_or("");
        EXPECT_EQ(text.find("s3cret-word"), text.npos) << entry.path();
        EXPECT_EQ(text.find("77665544"), text.npos) << entry.path();
    }
    EXPECT_FALSE(lines.Has("s3cret-word") || lines.Has("77665544"));

    // The music that was switched off above belongs to an account, so it must play again once the
    // account is empty.
    second.SetAccount("");
    EXPECT_TRUE(Restart().IsMusicOn());  // without an account, all sounds are on
}

TEST_F(UserPreferencesTest, TakesOverALoginFromAnotherApp) {
    UserPreferences& preferences = Restart();
    preferences.SetAccount("ana");
    preferences.SetPassword("word");
    preferences.showAccountAndPassword = true;

    // With an empty key there is nothing to take over: "ana" and "word" stay, and the joined text
    // ends with an empty key.
    preferences.SetTransState("bob", "");
    EXPECT_EQ(preferences.GetAccount() + preferences.GetPassword() + preferences.GetTransCheckKey(), "anaword");
    EXPECT_EQ(preferences.GetKeyAndValue("LoginMode"), "PV");
    EXPECT_TRUE(!preferences.transferLogin && preferences.showAccountAndPassword);

    // With a key, the account changes and the old password is dropped: "bob", "" and "1234" give
    // "bob1234".
    preferences.SetTransState("bob", "1234");
    EXPECT_EQ(preferences.GetAccount() + preferences.GetPassword() + preferences.GetTransCheckKey(), "bob1234");
    EXPECT_TRUE(preferences.transferLogin && !preferences.showAccountAndPassword);

    // Null pointers are accepted and end the transfer.
    preferences.SetTransState(nullptr, nullptr);
    EXPECT_EQ(preferences.GetTransCheckKey(), "");
    EXPECT_FALSE(preferences.transferLogin);
}

TEST_F(UserPreferencesTest, AnotherVersionAsksForARatingAgain) {
    UserPreferences& preferences = Restart();
    // The first "1.0" is new and clears both flags, the second is the same version and keeps them,
    // and "1.1" clears them again.
    for (const auto& [version, kept] : {std::pair("1.0", false), std::pair("1.0", true), std::pair("1.1", false)}) {
        // Set anew in each round, because the previous one may have cleared them.
        preferences.SetHasCommentedApp(true);
        preferences.SetKeyAndValue("IsRegisteredAPNSForORVEL", true);
        preferences.SetAppVersion(version);
        EXPECT_EQ(preferences.HasCommentedApp(), kept);
        EXPECT_EQ(preferences.FindIsBoolEnabled("IsRegisteredAPNSForORVEL"), kept);
    }
}

TEST_F(UserPreferencesTest, SlidersSetTheVolumesOfTheNextStart) {
    SoundController& sound = *SoundController::Instance();
    UserPreferences& preferences = Restart();
    // The volumes that apply while no account is set.
    EXPECT_EQ(std::pair(sound.GetBackGroundMusicVolume(), sound.GetSoundVolume()), std::pair(0.3f, 0.5f));
    preferences.SetAccount("ana");
    preferences.SetSound(false);
    // Written past the preferences, straight into the store, so they take effect only with the
    // restart below.
    for (const char* key : {"MusicSountInit", "MusicFirstOpen", "SoundFirstOpen"}) KeyValueStore::SetBool(key, true);
    // Sliders count to 100 and volumes to 1, so 75 becomes 0.75. The sound still ends at 0,
    // because its switch is off.
    for (const char* key : {"MusicSlider", "SoundSlider"}) KeyValueStore::SetFloat(key, 75);
    Restart();
    EXPECT_EQ(std::pair(sound.GetBackGroundMusicVolume(), sound.GetSoundVolume()), std::pair(0.75f, 0.0f));
}

TEST_F(UserPreferencesTest, ScriptsReadAndSetTheSwitches) {
    PvMobile::LuaUserPreferences::RegisterLua();
    // Changes the music through a newly constructed object and reads it through `GetInstance`, so
    // both must lead to the same preferences. A failed `assert` in the script makes `RunText`
    // return false.
    EXPECT_TRUE(engine::ScriptEngine::RunText(R"(
        PvMobile.LuaUserPreferences():SetMusic(false)
        local settings = PvMobile.LuaUserPreferences.GetInstance()
        assert(settings:LuaGetisMusicOn().isMusicOn == false)
        assert(settings:LuaGetisSoundOn().isSoundOn == true)
        settings:SetTransData("from a script")
    )",
                                              "try"));
    EXPECT_FALSE(UserPreferences::Instance()->IsMusicOn());
    EXPECT_EQ(UserPreferences::Instance()->transferData, "from a script");
}
