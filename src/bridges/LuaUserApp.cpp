/*
 * Gives scripts the player's data and actions by forwarding to shared objects such as `User()`,
 * `CrossGame` and the service manager. Values like money are read afresh at each call, so scripts
 * get the present state. The one thing this object keeps is a list of treasure pictures, which
 * `SetTreasurePic` fills and `ClearTreasurePic` empties. The models for sign-in and avatars can be
 * absent, and are checked before use.
 */
#include "bridges/LuaUserApp.h"

#include "app/device/WebCorss.h"
#include "app/gateway/ServerTime.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/settings/Whitelisting.h"
#include "app/text/Common.h"
#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/tree/Layer.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/notices/TimeOutItems.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"
#include "models/StarAgent.h"
#include "models/player/AvatarChangerModel.h"
#include "models/player/SignInModel.h"
#include "net/records/UserRecords.h"
#include "script/LuaConnecter.h"
#include "ui/WebPicture.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
using Velkor::NarrowString;

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }

int GetMoney() { return User().GetUserClient()->GetMoney(Pv2::CurrencyType::Coin); }
int GetDiamond() { return User().GetUserClient()->GetDiamond(); }
std::string Thousands(int amount) { return Service::Common::ThousandNormalize(std::to_string(amount)); }
int GetIdentity() {
    return Pv2::Poker::PokerCommon::GetPlayerIdentity(User().GetUserProfile(), User().GetUserStatus(), User().GetIsAlias());
}

// Takes the question as a pointer to a member function, so that both sign-in functions share one
// check for the model. Without a model the answer is false, which scripts can't tell from a real
// "no".
bool AskSignIn(bool (Pv2::SignInModel::*question)() const) {
    const auto model = Services().GetSignInModel();
    return model && (*model.*question)();
}

// The preference takes precedence over `CONFIG_DOMAIN`.
std::string GetEnvironment() { return UserPreferences::Instance()->FindIsBoolEnabled("IsAppleTest") ? "ExternalTest" : CONFIG_DOMAIN; }

// The script names the game and the theme in a table. The release version is looked up here, so
// scripts don't have to know it.
void JoinGame(const ScriptValue& table) {
    const std::string themeName = table.Get("themeName").ToText();
    const GameClientId id{table.Get("GameClientId").ToInt()};
    User().Join(id, themeName, CrossGame::Instance()->GetGameReleaseVersion(id));
}

float GetTickSecond() {
    static const std::uint64_t start = Velkor::TickClock::Now();
    // The subtraction is done in whole numbers, before the conversion. A float holds whole numbers
    // exactly only up to 16,777,216, so converting the raw ticks first could lose small steps. A
    // start of 10,000 and a present value of 12,500 give 2.5.
    return static_cast<float>(Velkor::TickClock::Now() - start) / 1000;
}

}

// Most entries need no object. `SetTreasurePic` and `ClearTreasurePic` are bound as non-static
// methods because they share `m_treasurePictures`. `GetServerTime` returns a string of digits, not
// a number.
void LuaUserApp::RegisterLua() {
    GetTickSecond();  // the first call sets the time from which it counts
    // clang-format off
    OpenLuaController<LuaUserApp>("LuaUserApp").Has({
        {"GetMoney",                &GetMoney},
        {"GetDiamond",              &GetDiamond},
        {"GetMoneyStr",             [] { return Thousands(GetMoney()); }},
        {"GetDiamondStr",           [] { return Thousands(GetDiamond()); }},
        {"GetNickname",             [] { return NarrowString(User().GetNickname()); }},
        {"GetIdentity",             &GetIdentity},
        {"GetIsTodaySignIn",        [] { return AskSignIn(&Pv2::SignInModel::GetIsTodaySignIn); }},
        {"GetIsHaveSigninData",     [] { return AskSignIn(&Pv2::SignInModel::GetIsHaveSigninData); }},
        {"GetEnvironment",          &GetEnvironment},
        {"OpenWebView",             [](const ScriptValue& url) { WebCorss::Instance()->LoadWebFullScreen(url.ToText()); }},
        {"setAvatarIdFromLua",      &LuaUserApp::setAvatarIdFromLua},
        {"setMultiAvatarIdFromLua", [] {}},
        {"GetThousandNormalize",    &Thousands},
        {"GetAccountId",            [] { return User().GetAccountId(); }},
        {"ClearTreasurePic",        &LuaUserApp::ClearTreasurePic},
        {"SetTreasurePic",          &LuaUserApp::SetTreasurePic},
        {"GetServerTime",           [] { return std::to_string(ServerTime::Instance()->GetTime().ToTimeT()); }},
        {"IsOpenWhitelisting",      &Whitelisting::IsOpen},
        {"SetTimeOutItem",          [](GivenText message, int value, int kind) { SetTimeOutItem(message, value, kind); }},
        {"IsJoined",                [](GameClientId id) { return User().IsJoined(id); }},
        {"JoinGame",                &JoinGame},
        {"LeaveGame",               [](GameClientId id) { User().Leave(id); }},
        {"FindTheme",               [](GameClientId id) { CrossGame::Instance()->FindThemes(id); }},
        {"GetScaleFactor",          &engine::Screen::ContentScale},
        {"GetThemeName",            [](GameClientId id) { return User().GetThemeName(id); }},
        {"GetThemeTitle",           [](GameClientId id) { return NarrowString(User().GetThemeTitle(id)); }},
        {"GetThemeId",              [](GameClientId id) { return User().GetThemeId(id); }},
        {"GetTickSecond",           &GetTickSecond},
    });
    // clang-format on
}

void LuaUserApp::setAvatarIdFromLua(int avatarId) {
    StarAgent::Instance()->SetAvatarId(avatarId);
    const auto model = Services().GetAvatarChangerModel();
    // Without the model, `StarAgent` already has the new outfit, but no event is sent.
    if (!model) return;
    model->SetCurrentAvatarId(static_cast<std::uint32_t>(avatarId));
    // The events come last, so that listeners find the new outfit in both `StarAgent` and the
    // model.
    engine::Events::Send(LobbyEvent::kUpdateStarAvatar, avatarId);
    engine::Events::Send(LobbyEvent::kUpdateAvatarInfo, avatarId);
}

// Adds a picture of an item to a script's layer. If the value isn't a layer, a warning is written
// and nothing is created. With `keep`, a later `ClearTreasurePic` can reach the picture. Without
// it, the picture is left to its parent.
void LuaUserApp::SetTreasurePic(const ScriptValue& layer, int itemId, bool keep) {
    engine::Layer* const parent = LuaConnecter::ConvertLayer({1, layer});
    if (!parent) return Velkor::Trace::WriteWarning("LuaUserApp::SetTreasurePic - there is no layer for item %d", itemId);
    WebSprite* const picture = WebSprite::Create();
    parent->AddChild(picture);
    // The list holds weak references, which become empty when a layer is destroyed with its
    // pictures. Removing them here keeps the list from growing with each page that is opened and
    // closed.
    std::erase_if(m_treasurePictures, [](const auto& kept) { return !kept; });
    if (keep) m_treasurePictures.emplace_back(picture);
    ui::LoadWebPicture(*picture, ui::kItemPictures, std::to_string(itemId));
}

// With `remove` false, the pictures stay on their layers and are merely forgotten, so a later call
// can't remove them either.
void LuaUserApp::ClearTreasurePic(bool remove) {
    // `std::exchange` empties the member first and the loop runs over the old list, so the
    // removals can't disturb the iteration.
    for (const auto& picture : std::exchange(m_treasurePictures, {})) {
        if (remove && picture) picture->RemoveFromParent();
    }
}

}
