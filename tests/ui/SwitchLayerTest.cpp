/*
 * Drives lobby pages through a headless app and checks what they let through while they slide,
 * when the back key is pressed, and when a script may have to be downloaded first. Two small
 * subclasses replace a page's real work with counters and a log, which the tests read after they
 * have let time pass. Where a page slides, it is added to the app first, then told to move, and
 * its final state is checked only after enough frames have run.
 */
#include "ui/layers/SwitchLayer.h"

#include <gtest/gtest.h>

#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "engine/system/JavaHost.h"
#include "practice/web/Packages.h"
#include "support/Headless.h"
#include "support/PracticeWeb.h"
#include "support/Resources.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layers/SwitchLayerLua.h"

using namespace PvMobile;
using engine::Event;
using engine::Events;
using engine::Node;

namespace {

constexpr LOBBY_LAYER_TYPE kMain{0}, kMission{5}, kSystem{13};

class Page : public SwitchLayer {
public:
    // Init is called in the constructor's body, when the base is complete, so virtual calls made
    // from it already reach the overrides of this class. They wouldn't reach those of a class
    // derived from it.
    explicit Page(std::string name, LOBBY_LAYER_TYPE type = kMission) : SwitchLayer(std::move(name), type) { SwitchLayer::Init(); }
    int updates = 0;

protected:
    void Create() override { addChildDynamicLayer(Node::Create()); }
    void Update(float) override { ++updates; }
};

template <class T, class... Args>
engine::Strong<T> Made(Args&&... args) {
    return engine::Strong<T>::Adopt(new T(std::forward<Args>(args)...));
}

}

TEST(SwitchLayer, SlidesInAndOut) {
    Headless app;
    auto page = Made<Page>("Page"), other = Made<Page>("Page");  // the same name, but their events must not be mixed up
    app.Add(page.Get());
    app.Add(other.Get());
    page->SetVisible(false);
    other->SetVisible(false);
    page->RunShow();
    page->RunHide();  // ignored during a slide
    app.Step();
    // The window is 1136 wide, so after one frame the page is still outside its right edge.
    // Updates start only once the page has arrived.
    EXPECT_GT(page->Position().x, 1136);
    EXPECT_EQ(page->updates, 0);
    app.Run(std::chrono::milliseconds(400));
    EXPECT_EQ(page->Position(), engine::Vec2());
    EXPECT_GT(page->updates, 0);
    EXPECT_EQ(page->GetDynamicLayer()->ChildCount(), 1u);

    int left = 0;
    // Adds 1 only if the event carries this very page. Both pages have the same name and so the
    // same event name, which means that the argument alone tells them apart.
    const auto listening = Events::Listen(Event<Node*>{"PageEVENT_OUT_SCREEN"}, [&](Node* layer) { left += layer == page.Get(); });
    page->RunHide();
    app.Run(std::chrono::milliseconds(400));
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(page->IsVisible());
    EXPECT_EQ(page->GetDynamicLayer()->ChildCount(), 0u);
    // The second page was never told to show itself, so an update here would mean that it reacted
    // to the first page's events.
    EXPECT_EQ(other->updates, 0);
}

TEST(SwitchLayer, PageThatSlidesOutGetsNoTouches) {
    Headless app;
    auto going = Made<Page>("Going"), coming = Made<Page>("Coming");
    app.Add(going.Get()).Show();
    int taps = 0;
    auto* button = engine::TouchListener::Create();
    button->claimsSeveral = true;
    button->began = [] { return true; };
    button->ended = [&] { ++taps; };
    engine::Input::Add(button, going->GetDynamicLayer());

    // Finger 0 is pressed before the slide, and fingers 1 and 2 during it. All are released
    // afterwards, so the test covers both a touch that must be dropped and touches that must not
    // begin.
    app.Press({100, 100}, 0);  // this finger was already down before the change
    going->RunHide();
    app.Add(coming.Get()).RunShow();
    for (int finger : {1, 2}) app.Press({100, 100}, finger);
    for (int finger : {0, 1, 2}) app.Release({100, 100}, finger);
    EXPECT_EQ(taps, 0);
}

TEST(SwitchLayer, PlayerMustConfirmBeforeTheBackKeyLeavesAPage) {
    Headless app;
    const Resources resources;
    class Stage : public StageBase, public GameStage {};
    auto stage = Made<Stage>();
    engine::Loop::RunScene(stage);
    app.Step();
    MsgBoxMgr& boxes = *MsgBoxMgr::GetInstance();
    boxes.SetNowGameStage(stage, 3);

    // A page that asks must send its event only after the player's answer. One that doesn't ask
    // must send it at once. The main page ends in a logout, the other two in a change of layer.
    const struct {
        LOBBY_LAYER_TYPE type;
        bool asks;
        const char* event;
    } kCases[] = {{kMain, true, "COMMON_LOBBY_EVENT_LOGOUT"},
                  {kMission, true, "COMMON_LOBBY_EVENT_SWITCH_LAYER"},
                  {kSystem, false, "COMMON_LOBBY_EVENT_SWITCH_LAYER"}};
    for (const auto& [type, asks, event] : kCases) {
        auto page = Made<Page>("Page", type);
        int told = 0;
        const auto listening = Events::Listen(Event<>{event}, [&] { ++told; });
        // The page's type is part of the event's name: a mission page listens to the name that
        // ends in "CLICKED5". A key press for another type wouldn't reach it.
        const auto pressBack = [&] { Events::Send(Event<>{"COMMON_LOBBY_EVENT_KEY_BACK_CLICKED" + std::to_string(type)}); };
        pressBack();
        EXPECT_EQ(told, !asks);
        boxes.Process();
        if (!asks) continue;
        pressBack();  // the question is already on the screen
        // Process has already taken the first question out of the queue, so a message waiting here
        // could only come from the second press.
        EXPECT_FALSE(boxes.HaveStageMsg());
        app.Run(std::chrono::milliseconds(500));  // so that the tap doesn't count as a double tap
        // This tap answers the question, and only then does `told` go from 0 to 1.
        app.Tap({569, 145});
        EXPECT_EQ(told, 1) << event;
    }
}

// --- Pages of scripts

namespace {

class ScriptPage : public SwitchLayerLua {
public:
    ScriptPage() : SwitchLayerLua("ScriptPage", kMission, "Lua/", "Start.lua") { SwitchLayer::Init(); }
    // Runs are appended, so in a comparison of the whole text a second run would show up as a
    // longer string.
    std::string ran;
    int frames = 0;

protected:
    void RegisterAndExecuteLua(const std::string& path, const std::string& result) override { ran += path + " " + result; }
    void LayerProcess(float) override { ++frames; }
};

}

TEST(SwitchLayerLua, RunsItsScriptAfterTheDownloadWhetherItFailedOrNot) {
    Headless app(Headless::Running);
    Velkor::TickClock::RunFaster(10);
    const Resources resources;
    LUA_DYNAMIC_LOADING = 1;
    // The folder below contains the first two parts of this version, so change the two together.
    engine::JavaHost::Answer("com/orvel/utility/UrlConnect", "getVersion", [](const auto&) { return std::string("2.3.1"); });
    PracticeWeb web;
    practice::web::Packages packages(web.platform, "/rd2/LuaUpdateZyn/Zyn_VER_2_3/");
    packages.Put("Page.zip", "1", {{"Start.lua", "return 1"}});

    for (const bool fails : {true, false}) {
        // The second round expects the same file to arrive, so the fault has to be used up by the
        // end of the first.
        if (fails) web.platform.Fault({practice::Fault::Refuse, 404, "web", 0, packages.Path("Page.zip"), 3});
        auto page = Made<ScriptPage>();
        app.Add(page.Get());
        page->AddLoadFile("Page.zip");
        page->StartDownload();
        EXPECT_TRUE(LoadingView::Instance()->getIsLoading());
        page->RunShow();
        EXPECT_TRUE(app.RunUntil([&] { return page->frames > 0; }, std::chrono::seconds(60)));
        EXPECT_EQ(ScriptPage::HasFailed(page->GetAllFileResult()), fails) << page->GetAllFileResult();
        // The script runs in both rounds and is told how the download went, so a failure doesn't
        // leave the page empty.
        EXPECT_TRUE(page->ran.ends_with("Start.lua " + page->GetAllFileResult())) << page->ran;
        EXPECT_FALSE(LoadingView::Instance()->getIsLoading());
        page->RemoveFromParent();
    }
    // The setting is global and would otherwise stay on for the tests that run later in this
    // process.
    LUA_DYNAMIC_LOADING = 0;
}

TEST(SwitchLayerLua, RunsItsScriptAtOnceWhenItNeedsNoDownload) {
    Headless app;
    const Resources resources;
    auto page = Made<ScriptPage>();
    app.Add(page.Get());
    // This has to come before StartDownload. The listed file is then not waited for, and the
    // script still gets "Success" as its result.
    page->SetNeedsDownload(false);
    page->AddLoadFile("Page.zip");
    page->StartDownload();
    page->RunShow();
    app.Run(std::chrono::milliseconds(500));
    EXPECT_FALSE(LoadingView::Instance()->getIsLoading());
    EXPECT_EQ(page->ran, "Lua/Start.lua Success");
    EXPECT_GT(page->frames, 0);
}
