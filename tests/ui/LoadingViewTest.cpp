/*
 * Drives the shared loading view in a headless app: taps are held back while it is up, a delayed
 * end belongs to one loading only, the percentage climbs to the reported value, and a game's
 * picture or the news is shown. The view is a singleton whose state passes from test to test, so
 * each test ends its loading with UnLoading and the picture test also resets the layer type.
 */
#include "ui/layers/LoadingView.h"

#include <gtest/gtest.h>

#include "engine/system/Files.h"
#include "engine/text/BitmapText.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "support/Headless.h"
#include "support/Resources.h"

using namespace PvMobile;

namespace {

class LoadingViews : public testing::Test {
protected:
    LoadingViews() { app.Add(engine::ColourLayer::Create({})); }

    // Taps a temporary button of 1136 x 640 points at its centre. The result is 1 if the tap got
    // through and 0 if it was held back. The button must go before the return because its callback
    // refers to the local counter.
    int TouchesBehind() {
        int touches = 0;
        auto* button = engine::Menu::Create(
            {engine::LookItem::Create(engine::ColourLayer::Create({}, {1136, 640}), nullptr, nullptr, [&] { ++touches; })});
        button->SetPosition(568, 320);
        app.Add(button, 1000);
        app.Tap({568, 320});
        button->RemoveFromParent();
        return touches;
    }

    Headless app;
    const Resources resources;
    LoadingView& view = *LoadingView::Instance();
};

}

TEST_F(LoadingViews, LetNoTouchThrough) {
    EXPECT_EQ(TouchesBehind(), 1);
    view.AlphaLoading();
    EXPECT_EQ(TouchesBehind(), 0);
    view.UnLoading();
    EXPECT_EQ(TouchesBehind(), 1);
    view.Loading();
    EXPECT_EQ(TouchesBehind(), 0);
    view.UnLoading();
}

TEST_F(LoadingViews, EndAfterADelayOnlyOnce) {
    view.Loading();
    view.UnLoadingDelay(0.3f);
    view.UnLoadingDelay(5);  // ignored
    // 400 ms is past the first delay but far short of 5 s, so only the first can have ended the
    // loading.
    app.Run(std::chrono::milliseconds(400));
    EXPECT_FALSE(view.getIsLoading());

    view.Loading();
    view.UnLoadingDelay(0.3f);
    view.UnLoading();
    view.AlphaLoading();
    app.Run(std::chrono::milliseconds(400));
    EXPECT_TRUE(view.getIsLoading());  // the delay belonged to the previous loading view
    view.UnLoading();
}

TEST_F(LoadingViews, PercentageFollowsTheDownload) {
    view.Loading();
    view.DownloadLoading();
    view.UpdateDownloadPercent(2);
    // A lower report after a higher one must not pull the text back from 2%.
    view.UpdateDownloadPercent(1);
    app.Run(std::chrono::seconds(20));
    const auto* percent = dynamic_cast<engine::BitmapText*>(view.Find("Percent"));
    ASSERT_TRUE(percent);
    EXPECT_EQ(percent->Text(), "2%");
    EXPECT_FALSE(view.IsLoadingCompelete());
    view.UpdateDownloadPercent(100);
    app.Run(std::chrono::milliseconds(600));  // the percentage rises by 3 in each frame
    EXPECT_EQ(percent->Text(), "100%");
    EXPECT_TRUE(view.IsLoadingCompelete());
    view.UnLoading();
}

TEST_F(LoadingViews, ShowThePictureOfAGame) {
    const std::string folder = engine::Files::WritablePath() + "Lua/LuaResource/Loading/";
    ASSERT_TRUE(engine::Files::MakeFolder(folder));
    ASSERT_TRUE(engine::Files::Write(folder + "LoadingConfig.json",
                                     R"({"LayerType": {"31": "CommonResource/Loading/DefaultAD.jpg", "32": "Missing.png", "33": 5}})"));
    const auto shows = [&](const char* name) { return view.Find(name)->IsVisible(); };
    const struct {
        int type;
        bool game;
    } kCases[] = {{31, true}, {99, true}, {32, false}, {33, false}};  // 99 isn't in the list, so the previous picture stays
    // The order matters because 99 keeps what 31 loaded. A missing file (32) and a number instead
    // of a path (33) both lead to the news.
    for (const auto& [type, game] : kCases) {
        view.SetLayerType(type);
        view.Loading();
        EXPECT_EQ(shows("GameAd"), game) << type;
        EXPECT_EQ(shows("NewsLayer"), !game) << type;
        view.UnLoading();
    }
    view.ResetLayerType();
}
