#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>

#include "app/packages/LuaLoader.h"
#include "app/settings/AppConstants.h"
#include "engine/system/Files.h"
#include "practice/web/Packages.h"
#include "tests/support/Headless.h"
#include "tests/support/PracticeWeb.h"

using engine::Files;
using PvMobile::LuaLoader;
using testing::HasSubstr;
using testing::StartsWith;
using namespace std::chrono_literals;

namespace {

const practice::web::Fields kFirst = {{"Lobby/Start.lua", "one"}, {"Lobby/Old.lua", "old"}}, kSecond = {{"Lobby/Start.lua", "two"}};

struct Downloads {
    Downloads() {
        Velkor::TickClock::RunFaster(10);
        PvMobile::LUA_DYNAMIC_LOADING = 1;
        Files::RemoveFolder("Lua");
    }

    std::string Update(std::vector<std::string> files, bool force = true) {
        std::vector<std::string> results;
        const auto loader = engine::Strong<LuaLoader>::Adopt(new LuaLoader);
        loader->UpdateVersion(packages.Url(), std::move(files), [&](const std::string& result) { results.push_back(result); }, force);
        float progress = 0;
        app.RunUntil(
            [&] {
                EXPECT_GE(loader->GetProcessTime(), results.empty() ? progress : 0);
                progress = loader->GetProcessTime();
                return !results.empty();
            },
            60s);
        app.Run(300ms);
        EXPECT_EQ(results.size(), 1u);
        return results.empty() ? "" : results.front();
    }

    static std::string Installed(const std::string& path) { return Files::Read(LuaLoader::GetSaveFolderPath(path)).value_or("none"); }

    Headless app{Headless::Running};
    PracticeWeb web;
    practice::web::Packages packages{web.platform, "/packages/"};
};

}

TEST(Packages, AreInstalledUpgradedAndDropped) {
    Downloads downloads;
    downloads.packages.Put("Lobby.zip", "1", kFirst);
    downloads.packages.Put("Games/Fantan.zip", "a", {{"Games/Table.lua", "fantan"}});
    EXPECT_EQ(downloads.Update({"Lobby.zip", "Games/Fantan.zip"}), "Success");
    EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "one");
    EXPECT_EQ(downloads.Installed("Games/Table.lua"), "fantan");

    downloads.web.TakeAsked();
    downloads.packages.Put("Lobby.zip", "2", kSecond);
    EXPECT_EQ(downloads.Update({"Lobby.zip", "Games/Fantan.zip"}), "Success");
    EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "two");
    EXPECT_EQ(downloads.web.TakeAsked(), (std::map<std::string, int>{{"/packages/Version.json", 1}, {"/packages/Lobby.zip", 1}}));

    const auto written = std::filesystem::last_write_time(LuaLoader::RemoteVersionPath());
    EXPECT_EQ(downloads.Update({"Lobby.zip"}), "Success");
    EXPECT_EQ(std::filesystem::last_write_time(LuaLoader::RemoteVersionPath()), written)
        << "an unchanged list isn't written again: the opening page would wait for the disk";

    downloads.packages.Drop("Lobby.zip");
    EXPECT_EQ(downloads.Update({"Games/Fantan.zip"}), "Success");
    EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "none");
    EXPECT_EQ(downloads.Installed("Games/Table.lua"), "fantan");
    EXPECT_EQ(downloads.Installed("LocalVersion.json"), R"({"/Games/Fantan.zip":"a"})");
}

TEST(Packages, ABadDownloadLeavesWhatWasInstalled) {
    struct Case {
        const char* what;
        std::function<void(Downloads&)> spoil;
        testing::Matcher<std::string> result;
    };
    const std::string archive = practice::web::ZipArchive({{"Lobby/Start.lua", "bad"}, {"Lobby.json", "{}"}});
    const auto put = [](const std::string& bytes) {
        return [bytes](Downloads& downloads) { downloads.packages.PutBytes("Lobby.zip", "2", bytes); };
    };
    const auto fault = [](practice::Fault::Kind kind, std::uint32_t value, const std::string& file) {
        return [=](Downloads& downloads) {
            downloads.packages.Put("Lobby.zip", "2", kSecond);
            downloads.web.platform.Fault({kind, value, "web", 0, downloads.packages.Path(file), 3});
        };
    };
    const auto versions = [](const std::string& answer) {
        return [answer](Downloads& downloads) {
            downloads.web.platform.Page("/packages/Version.json", [answer](const auto&) { return practice::web::Answer{200, answer}; });
        };
    };
    using practice::Fault;
    const Case cases[] = {
        {"torn package", fault(Fault::Cut, 200, "Lobby.zip"), StartsWith("Download Fail.\nFile:[Lobby.zip(2)],\nFrom:[http://127.0.0.1")},
        {"error status", fault(Fault::Refuse, 500, "Lobby.zip"), HasSubstr("Reason:[HTTP status 500]-(orff)")},
        {"error page", put("<html>try later</html>"), "JSON file disappear[ Lobby ]"},
        {"half an archive", put(archive.substr(0, archive.size() / 2)), "JSON file disappear[ Lobby ]"},
        {"archive that leaves its folder",
         put(practice::web::ZipArchive({{"../Escaped", "!"}, {"Lobby/Start.lua", "bad"}, {"Lobby.json", "{}"}})),
         "JSON file disappear[ Lobby ]"},
        {"archive without its list", put(practice::web::ZipArchive({{"Lobby/Start.lua", "bad"}})), "JSON file disappear[ Lobby ]"},
        {"torn version file", fault(Fault::Cut, 80, "Version.json"), StartsWith("Download Fail.\nFile:[Version.json],\nReason:[")},
        {"sign-in page", versions("<html>sign in</html>"), StartsWith("Download Fail.\nFile:[Version.json],\nReason:[* Line 1")},
        {"error in JSON", versions(R"({"error": "busy"})"), StartsWith("Download Fail.\nFile:[Version.json]")},
        {"no answer", versions(""), StartsWith("Download Fail.\nFile:[Version.json]")},
    };
    Downloads downloads;
    for (const Case& bad : cases) {
        SCOPED_TRACE(bad.what);
        downloads.packages.Put("Lobby.zip", "1", kFirst);
        ASSERT_EQ(downloads.Update({"Lobby.zip"}), "Success");

        bad.spoil(downloads);
        EXPECT_THAT(downloads.Update({"Lobby.zip"}), bad.result);
        EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "one");
        EXPECT_EQ(downloads.Installed("Lobby/Old.lua"), "old");
        EXPECT_FALSE(Files::Exists(Files::WritablePath() + "Lua/../Escaped") || Files::Exists("Unpacking"));

        downloads.packages.Put("Lobby.zip", "3", kSecond);
        EXPECT_EQ(downloads.Update({"Lobby.zip"}), "Success");
        EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "two");
    }
}

TEST(Packages, DamagedPackagesAreDownloadedAgain) {
    Downloads downloads;
    downloads.packages.Put("Lobby.zip", "1", kFirst);
    ASSERT_EQ(downloads.Update({"Lobby.zip"}), "Success");
    const std::string list = LuaLoader::GetCheckFolderPath("Lobby.json");
    const std::pair<std::string, std::optional<std::string>> damages[] = {
        {LuaLoader::GetSaveFolderPath("Lobby/Start.lua"), "onE"},
        {LuaLoader::GetSaveFolderPath("Lobby/Start.lua"), "on"},
        {LuaLoader::GetSaveFolderPath("Lobby/Start.lua"), ""},
        {LuaLoader::GetSaveFolderPath("Lobby/Start.lua"), std::string(3, '\0')},
        {LuaLoader::GetSaveFolderPath("Lobby/Start.lua"), std::nullopt},
        {list, std::string(100, '\0')},
        {list, std::nullopt},
        {LuaLoader::LocalVersionPath(), ""},
        {LuaLoader::CheckListPath(), std::string(100, '\0')},
    };
    for (const auto& [path, content] : damages) {
        SCOPED_TRACE(path + ": " + content.value_or("gone"));
        content ? Files::Write(path, *content) : Files::Remove(path);
        EXPECT_EQ(downloads.Update({"Lobby.zip"}, false), "Success");
        EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "one");
        downloads.web.TakeAsked();
        EXPECT_EQ(downloads.Update({"Lobby.zip"}, false), "Success");
        EXPECT_TRUE(downloads.web.TakeAsked().empty()) << "the repaired package isn't downloaded again";
    }

    Files::Write(LuaLoader::GetSaveFolderPath("Lobby/Start.lua"), "");
    downloads.web.platform.Fault({practice::Fault::Refuse, 500, "web", 0, downloads.packages.Path("Lobby.zip"), 3});
    EXPECT_THAT(downloads.Update({"Lobby.zip"}, false), StartsWith("Download Fail."));
    EXPECT_EQ(downloads.Update({"Lobby.zip"}, false), "Success");
    EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "one");

    // A file list without checksums, as earlier versions of the app wrote it. Changes in its scripts can't be found.
    Files::Write(list, R"({"/Lobby/Start.lua":"","/Lobby/Old.lua":"its author's"})");
    Files::Write(LuaLoader::GetSaveFolderPath("Lobby/Start.lua"), "changed");
    EXPECT_EQ(downloads.Update({"Lobby.zip"}), "Success");
    EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "changed");
}

TEST(Packages, ScriptThatIsInTwoPackagesComesFromTheLastOne) {
    Downloads downloads;
    downloads.packages.Put("Lobby.zip", "1", {{"Shared/Rules.lua", "older"}});
    downloads.packages.Put("Games.zip", "1", {{"Shared/Rules.lua", "newer"}});
    EXPECT_EQ(downloads.Update({"Lobby.zip", "Games.zip"}), "Success");
    downloads.web.TakeAsked();
    EXPECT_EQ(downloads.Update({"Lobby.zip", "Games.zip"}, false), "Success");
    EXPECT_TRUE(downloads.web.TakeAsked().empty());
    EXPECT_EQ(downloads.Installed("Shared/Rules.lua"), "newer");
}

TEST(Packages, PackageWithAMissingFileIsDownloadedOnlyOnceAVisit) {
    Downloads downloads;
    downloads.packages.PutBytes("Lobby.zip", "1", practice::web::ZipArchive({{"Lobby.json", R"({"/Lobby/Start.lua":""})"}}));
    for (int visit = 0; visit < 2; ++visit) {
        downloads.web.TakeAsked();
        // Unknown.zip can't be installed either: the server doesn't have it.
        EXPECT_EQ(downloads.Update({"Lobby.zip", "Unknown.zip"}), "Check file filed[ /Lobby/Start.lua ]");
        EXPECT_EQ(downloads.web.TakeAsked()["/packages/Lobby.zip"], 1);
    }
    EXPECT_EQ(downloads.Update({"Lobby.zip"}, false), "JSON file disappear[ Lobby ]");
    EXPECT_TRUE(downloads.web.TakeAsked().empty()) << "the app has removed the package from its copy of the server's list";
    EXPECT_EQ(downloads.Update({"Unknown.zip"}), "JSON file disappear[ Unknown ]");
}

TEST(Packages, FullDiskIsNotReportedAsANetworkFailure) {
    Downloads downloads;
    downloads.packages.Put("Lobby.zip", "1", {{"Lobby/Start.lua", std::string(100'000, ' ')}});
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    const auto onTooLarge = std::signal(SIGXFSZ, SIG_IGN);
    // The size of the largest file that can be written, in bytes: too small for any file, large enough for the list of versions but not for
    // the package, and large enough for all files.
    for (const rlim_t room : {0, 2'000, 150'000}) {
        const rlimit full{room, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
        const std::string result = downloads.Update({"Lobby.zip"});
        setrlimit(RLIMIT_FSIZE, &before);
        EXPECT_THAT(result, room == 150'000 ? testing::Matcher<std::string>("Success") : StartsWith("Open File Fail.")) << room;
    }
    std::signal(SIGXFSZ, onTooLarge);
    EXPECT_EQ(downloads.Installed("Lobby/Start.lua").size(), 100'000u);
}

TEST(Packages, NamesOfFilesCannotLeadOutOfTheFolder) {
    Downloads downloads;
    Files::Write("Precious", "kept");
    downloads.packages.PutBytes("Lobby.zip", "1",
                                practice::web::ZipArchive({{"Lobby/Start.lua", "one"},
                                                           {"Lobby.json", R"({"/Lobby/Start.lua":"","/../../Precious":""})"},
                                                           {"Lobby_folder.json", R"({"":"","/":"","..":"",".":"","Lobby":""})"}}));
    downloads.packages.PutBytes("../Precious", "1", "stolen");
    EXPECT_EQ(downloads.Update({"Lobby.zip", "../Precious"}), "JSON file disappear[ ../Precious ]");
    downloads.packages.Drop("Lobby.zip");
    EXPECT_EQ(downloads.Update({}), "Success");
    EXPECT_EQ(downloads.Installed("Lobby/Start.lua"), "none");
    EXPECT_EQ(Files::Read("Precious"), "kept");
    EXPECT_TRUE(Files::Exists("Lua/Version.json"));
}

TEST(Packages, CannotReplaceTheLoadersLists) {
    Downloads downloads;
    downloads.packages.PutBytes("Odd.zip", "1",
                                practice::web::ZipArchive({{"checkList", "!"}, {"LocalVersion.json", "!"}, {"Odd.json", "{}"}}));
    downloads.packages.Put("Lobby.zip", "1", kFirst);
    EXPECT_EQ(downloads.Update({"Lobby.zip", "Odd.zip"}), "Success");
}
