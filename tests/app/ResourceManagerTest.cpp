#include <gmock/gmock.h>

#include "app/packages/ResourceManager.h"
#include "app/settings/AppConstants.h"
#include "engine/system/Files.h"
#include "engine/system/JavaHost.h"
#include "practice/web/Packages.h"
#include "tests/support/Headless.h"
#include "tests/support/PracticeWeb.h"

using PvMobile::ResourceManager;
using testing::ElementsAre;

namespace {

struct Modules {
    Modules() {
        Velkor::TickClock::RunFaster(10);
        PvMobile::LUA_DYNAMIC_LOADING = 1;
        engine::Files::RemoveFolder("Lua");
        manager.ResetAll();
        engine::JavaHost::Answer("com/orvel/utility/UrlConnect", "getVersion", [](const auto&) { return std::string("2.3.1"); });
        for (const char* name : {"A", "B", "C"})
            packages.Put(name + std::string(".zip"), "1", {{name + std::string("/Start.lua"), std::string(200000, 'x')}});
    }

    ResourceManager::OnSequenceDone Note() {
        return [this](const std::string& result, const std::string& module) { ended.push_back(module + ' ' + result); };
    }

    Headless app{Headless::Running};
    PracticeWeb web;
    practice::web::Packages packages{web.platform, "/rd2/LuaUpdateZyn/Zyn_VER_2_3/"};
    std::vector<std::string> ended;
    ResourceManager& manager = *ResourceManager::Instance();
};

}

TEST(ResourceManager, DownloadsASequenceOneByOne) {
    Modules modules;
    ResourceManager& manager = modules.manager;
    EXPECT_TRUE(manager.IsAllComplete() && manager.IsComplete("A"));
    for (const char* name : {"A", "B", "C"}) {
        manager.AddLoadingFile(name + std::string(".zip"), name);
        manager.StartSequenceDownload(modules.Note(), name);
    }
    EXPECT_TRUE(manager.IsLoading("A") && !manager.IsLoading("B") && !manager.IsComplete("B"));
    manager.Reset("B");
    EXPECT_TRUE(modules.app.RunUntil([&] { return manager.IsAllComplete(); }, std::chrono::seconds(60)));
    EXPECT_THAT(modules.ended, ElementsAre("A Success", "C Success"));
    EXPECT_TRUE(manager.IsRequestedFile("A") && !manager.IsRequestedFile("B"));

    // A module that is reset while it is loading doesn't hold up the others.
    manager.StartSequenceDownload(modules.Note(), "A");
    manager.StartSequenceDownload(modules.Note(), "B");
    manager.Reset("A");
    EXPECT_TRUE(manager.IsLoading("B"));
}

TEST(ResourceManager, ReplacedDownloadDoesNotHoldUpTheNextModule) {
    Modules modules;
    ResourceManager& manager = modules.manager;
    for (const char* name : {"A", "B"}) {
        manager.AddLoadingFile(name + std::string(".zip"), name);
        manager.StartSequenceDownload(modules.Note(), name);
    }
    manager.StartSequenceDownload(modules.Note(), "A");  // replaces the first request
    EXPECT_TRUE(manager.IsLoading("A"));
    EXPECT_TRUE(modules.app.RunUntil([&] { return manager.IsAllComplete(); }, std::chrono::seconds(60)));
    EXPECT_THAT(modules.ended, ElementsAre("A Success", "B Success"));

    // The sequence waits for a download that `StartDownload` has started, and then continues.
    modules.ended.clear();
    manager.StartDownload([](const std::string&) {}, "A", true);
    manager.StartSequenceDownload(modules.Note(), "C");
    EXPECT_TRUE(modules.app.RunUntil([&] { return manager.IsAllComplete(); }, std::chrono::seconds(60)));
    EXPECT_THAT(modules.ended, ElementsAre("C Success"));
}

TEST(ResourceManager, ACallbackMayStartItsModuleAgain) {
    Modules modules;
    ResourceManager& manager = modules.manager;
    std::vector<std::string> results;
    ResourceManager::OnDone again = [&](const std::string& result) {
        results.push_back(result);
        if (results.size() > 2) return;
        manager.AddLoadingFile("A.zip", "A");
        manager.StartDownload(again, "A", true);
    };
    modules.web.platform.Fault({practice::Fault::Refuse, 404, "web", 0, modules.packages.Path("A.zip"), 3});
    manager.AddLoadingFile("A.zip", "A");
    manager.StartDownload(again, "A", true);
    EXPECT_TRUE(modules.app.RunUntil([&] { return results.size() == 3; }, std::chrono::seconds(60)));
    EXPECT_THAT(results, ElementsAre(testing::StartsWith("Download Fail."), "Success", "Success"));
    EXPECT_TRUE(manager.IsComplete("A"));

    // If downloads are switched off, every module is ready at once.
    PvMobile::LUA_DYNAMIC_LOADING = 0;
    results.clear();
    again(manager.IsNowLoading() ? "busy" : "first");
    EXPECT_THAT(results, ElementsAre("first", "Success", "Success"));
    EXPECT_EQ(manager.GetProcessTime("A"), 0);
}
