#include "login/guest/SelectGuest.h"

#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/settings/GuestAccounts.h"
#include "engine/Events.h"
#include "engine/system/Files.h"
#include "ui/layers/LoadingView.h"
#include "ui/layout/SceneNodes.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {
namespace {

constexpr char kMahjong[] = "Mj", kBigTwo[] = "Ruv2";

}

SelectGuest::SelectGuest() {
    SetVisible(false);
    engine::Node* view = MossCreater::GetMossView("CommonResource/SelectGuest/SelectGuest.csb");
    if (!view) return;
    AddChild(view);
    const auto onClick = [&](const char* name, engine::Slot handler) {
        if (auto* button = view->FindOf<engine::Widget>(name)) button->OnClick(std::move(handler));
    };
    onClick("Button_1", {this, [this] { Choose(&GuestRequest::LoginMjGuest, kMahjong); }});
    onClick("Button_2", {this, [this] { Choose(&GuestRequest::LoginRuv2Guest, kBigTwo); }});
    onClick("Button_3", {this, &SelectGuest::OnCloseClick});
}

void SelectGuest::Show() {
    SetVisible(true);
    if (!m_mask) {
        m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 200});
        AddChild(m_mask, -1);
    }
    SetButtonData("Button_1", kMahjong);
    SetButtonData("Button_2", kBigTwo);
}

void SelectGuest::Hide() {
    SetVisible(false);
    if (m_mask) m_mask->RemoveFromParent();
    m_mask = nullptr;
}

void SelectGuest::SetButtonData(const char* button, const char* product) {
    engine::Node* node = Find(button);
    if (!node) return;
    const GuestAccount data = GetGuestAccountData(product);
    WriteText(*node, "Account", data.account);
    WriteText(*node, "Nickname", data.nickname);
}

void SelectGuest::Choose(void (GuestRequest::*login)(), const char* product) {
    if (GuestRequest* request = m_request) (request->*login)();
    Hide();
    LoadingView::Instance()->AlphaLoading();  // the login stage hides it if the login fails
    engine::KeyValueStore::SetText(GuestAccountKey("SelectGuestAccount"), product);
    engine::KeyValueStore::Flush();
}

void SelectGuest::OnCloseClick() {
    Hide();
    engine::Events::Send(PvMobile::LobbyEvent::kResetLoginState);
}

}
