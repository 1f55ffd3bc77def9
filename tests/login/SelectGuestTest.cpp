/*
 * Saves guest accounts under the product chosen at the time, opens the picker, and checks its
 * texts and what its buttons do. The stored choice decides where an account is saved, and a tap on
 * a guest changes that choice, so the order of the steps matters.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "app/settings/GuestAccounts.h"
#include "engine/Events.h"
#include "engine/widgets/TextWidget.h"
#include "engine/widgets/Widget.h"
#include "login/guest/SelectGuest.h"
#include "support/Headless.h"
#include "support/HostAnswers.h"
#include "support/Resources.h"
#include "ui/layers/LoadingView.h"

using namespace PvMobile;
using engine::KeyValueStore;
using testing::ElementsAre;

TEST(SelectGuest, ShowsEachProductsGuestAndRemembersTheChoice) {
    HostAnswers host;
    Headless app;
    Resources resources;
    SaveGuestAccountData("nobody", "nobody");  // nothing has been chosen yet
    KeyValueStore::SetText("SelectGuestAccount", "Mj");
    SaveGuestAccountData("mahjong1", "阿麻");
    // A second account for the same product replaces the first.
    SaveGuestAccountData("mahjong2", "阿麻");
    KeyValueStore::SetText("SelectGuestAccount", "Ruv2");

    SelectGuest& picker = app.Add(SelectGuest::Create());
    const auto shown = [&] {
        std::vector<std::string> texts;
        for (const char* button : {"Button_1", "Button_2"}) {
            for (const char* text : {"Account", "Nickname"}) texts.push_back(picker.Find(button)->FindOf<engine::TextWidget>(text)->Text());
        }
        return texts;
    };
    EXPECT_FALSE(picker.IsVisible());
    picker.Show();
    EXPECT_THAT(shown(), ElementsAre("mahjong2", "阿麻", "", ""));
    // Saved under the product chosen last, and shown only once the picker opens again.
    SaveGuestAccountData("big2", "阿大");
    picker.Show();
    EXPECT_THAT(shown(), ElementsAre("mahjong2", "阿麻", "big2", "阿大"));

    app.Tap(*picker.Find("Button_1"));
    EXPECT_FALSE(picker.IsVisible());
    EXPECT_TRUE(LoadingView::Instance()->getIsLoading());
    // The choice was the other product until this tap.
    EXPECT_EQ(KeyValueStore::GetText("SelectGuestAccount"), "Mj");

    LoadingView::Instance()->UnLoading();
    int resets = 0;
    const auto subscription = engine::Events::Listen(LobbyEvent::kResetLoginState, [&] { ++resets; });
    picker.Show();
    // This button leaves without a guest: the picker closes and the login state is reset once.
    app.Tap(*picker.Find("Button_3"));
    EXPECT_FALSE(picker.IsVisible());
    EXPECT_EQ(resets, 1);
}
