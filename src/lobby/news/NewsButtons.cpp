#include "lobby/news/NewsButtons.h"

#include "app/device/WebCorss.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/UserPreferences.h"
#include "lobby/news/NewsController.h"
#include "ui/Sounds.h"

namespace PvMobile {
namespace {

using Data = const std::string&;
using Host = const NewsButtonHost&;
using WebType = NewsController::WebType;

void OpenWeb(Data address, Host host) {
    if (host.soundsBeforeWeb) PlayButtonSound();
    WebCorss::Instance()->LoadWebFullScreen(address);
}

void LaunchApp(Data app, Host host) {
    UserPreferences::Instance()->transferData = app;
    host.leaveForApp();
}

// In the order of `NewsButton::Type`.
// clang-format off
const struct {
    const char* label;
    void (*follow)(Data, Host);
} kKinds[] = {
    {"NewsButton_NORMAL",           [](Data, Host) {}},
    {"NewsButton_Deposit",          [](Data, Host) { engine::Events::Send(LobbyEvent::kDeposit); }},
    {"NewsButton_Slot",             [](Data, Host) { engine::Events::Send(LobbyEvent::kPokerSlot); }},
    {"NewsButton_RefillWheel",      [](Data, Host) { engine::Events::Send(LobbyEvent::kRefillWheel); }},
    {"NewsButton_Web",              OpenWeb},
    {"NewsButton_Contest",          [](Data, Host host) { host.openContest(); }},
    {"NewsButton_LaunchAppAndroid", LaunchApp},
    {"NewsButton_LaunchAppIos",     LaunchApp},
    {"NewsButton_Amusement_Game",   [](Data layerType, Host host) { host.openLayer(layerType); }},
    {"NewsButton_Amusement",        [](Data, Host) { engine::Events::Send(LobbyEvent::kAmusement); }},
    {"NewsButton_Web_Register",     [](Data, Host host) { host.loginCode = NewsController::RequestLCWeb(WebType::Register); }},
    {"NewsButton_Web_Verify",       [](Data, Host host) { host.loginCode = NewsController::RequestLCWeb(WebType::Verify); }},
};
// clang-format on

bool IsKnown(std::int32_t kind) { return kind >= 0 && kind < std::ssize(kKinds); }

}

void FollowNewsButton(const NewsButton& button, const NewsButtonHost& host) {
    if (IsKnown(button.newsType)) kKinds[button.newsType].follow(button.newsData, host);
}

const char* NewsButtonLabel(std::int32_t kind) { return IsKnown(kind) ? kKinds[kind].label : ""; }

}
