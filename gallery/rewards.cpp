// Views that the app never opens: the gift, the invitation to rate the app, and the pop-up calendar. Also the conditions of a contest.
#include "app/gateway/UserApplication.h"
#include "engine/widgets/MenuItem.h"
#include "gallery/Page.h"
#include "gallery/SignIn.h"
#include "lobby/contests/ContestRows.h"
#include "lobby/gifts/GodsendLayer.h"
#include "lobby/gifts/GodsendMenu.h"
#include "lobby/gifts/RatingPrizeLayer.h"
#include "lobby/signin/SignInLayer.h"
#include "models/PokerServiceManager.h"
#include "ui/lists/BaseTableView.h"

namespace gallery {
namespace {

using namespace PvMobile;
using engine::Node;

// The menu is given the layer's RunShow as its callback, and the last line calls the same method
// directly, so the gift opens without a click.
void ShowGift(Node& page) {
    SignIn(page, "lucky");
    GodsendLayer* layer = GodsendLayer::create(page);
    GodsendMenu* menu = GodsendMenu::create({layer, &GodsendLayer::RunShow});
    page.AddChild(menu);
    // Ten times a second the layer does its work first, and then the menu is updated from its own
    // answer whether there is a gift.
    page.Every("gift", 0.1f, {layer, [layer, menu] {
                                  layer->MainProcess();
                                  menu->SetGodsendMenu(menu->IsHaveGodsendGift());
                              }});
    layer->RunShow();
}
const Page s_gift("Gift", ShowGift, 5);

// Returns a build function that holds copies of both arguments, since it runs long after this
// call. `rewards` must be from 0 to 3, because the list is cut down from three.
Page::Build Invitation(std::size_t rewards, bool afterPlay) {
    return [=](Node& page) {
        SignIn(page, "lucky");
        const auto model = Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel();
        model->Init(1, 1, "gallery");
        model->AskHasRatingPrize();
        // The cut below counts from the end of a complete list, so all three rewards must have
        // arrived.
        Await([&] { return model->prizeInfo.rewards.size() == 3; });
        auto& offered = model->prizeInfo.rewards;
        // Keeps the last `rewards` entries. For 1 it erases the first two of three; for 0 it
        // erases them all.
        offered.erase(offered.begin(), offered.end() - static_cast<std::ptrdiff_t>(rewards));
        RatingPrizeLayer* layer = RatingPrizeLayer::Create();
        page.AddChild(layer);
        layer->OnRecvRatingPeizeInfo(afterPlay, true);
    };
}
// Each element registers itself. In the gallery "three" comes before "two", as the map sorts by
// name.
const Page s_invitations[] = {
    {"Rating without a reward", Invitation(0, false), 1.2f},
    {"Rating for one reward, after a play", Invitation(1, true), 1.2f},
    {"Rating for two rewards", Invitation(2, false), 1.2f},
    {"Rating for three rewards, after a play", Invitation(3, true), 1.2f},
};

// Needs no sign-in, because the rows are given here.
const Page s_conditions("Contest conditions", [](Node& page) {
    auto* table = BaseTableView::Create({780, 405}, engine::ScrollDirection::Down);
    ContestConditionCell::FillTable(*table, {{1, L"每贏１ｉ幣", 1}, {2, L"打槍一次", 50}, {3, L"全壘打", 500}, {4, L"中途離桌不計分", 0}},
                                    false);
    Show(page, table, {0, 110});
});

void ShowCalendar(Node& page) {
    SignIn(page, "lucky");
    const auto model = Pv2::PokerServiceManager::Instance()->GetSignInModel();
    model->RequestAttendanceData();
    // The layer is created only after the attendance data is there.
    Await([&] { return model->GetIsHaveSigninData(); });
    SignInLayer* layer = SignInLayer::create(UserApplication::sharedUserApplication()->GetUserClient());
    // The layer joins the page hidden and is then opened by PopUp. Replenish, the make-up sign,
    // follows on the opened layer.
    layer->SetVisible(false);
    page.AddChild(layer);
    layer->PopUp(page);
    layer->Replenish();
}
const Page s_calendar("Pop-up calendar with a make-up sign", ShowCalendar, 1);

}
}
