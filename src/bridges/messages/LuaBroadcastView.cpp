/*
 * A node through which scripts show broadcast messages in a native `BroadcastView`. `InitView`
 * must come first, since the functions that position, fill or show the view do nothing without
 * one. `SetMessages` builds a native message from a Lua table and shows it at once. The two
 * functions for pass commands don't use the view, but connect a game with the shared broadcast
 * model.
 */
#include "bridges/messages/LuaBroadcastView.h"

#include "app/gateway/UserApplication.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "models/PokerServiceManager.h"
#include "script/LuaBridges.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

constexpr std::uint32_t kFontSize = 26;

// `act` is a pointer to a method of the model, so setting and resetting share the lookups. If the
// model or the game is missing, nothing happens.
template <class Act>
void WithGame(GameClientId gameClientId, Act act) {
    const auto model = Pv2::PokerServiceManager::Instance()->GetBroadcastModel();
    const auto game = UserApplication::sharedUserApplication()->GetGameClient(gameClientId);
    if (model && game) (model.get()->*act)(game.get());
}

}

void LuaBroadcastView::RegisterLua() {
    using Self = LuaBroadcastView;
    OpenLuaNode<Self>("LuaBroadcastView")
        .Has({
            {"InitView", &Self::InitView},
            {"SetViewPos", &Self::SetViewPos},
            {"SetMessages", &Self::SetMessages},
            {"CheckBroadcastMessage", &Self::CheckBroadcastMessage},
            {"ChangeShowType", &Self::ChangeShowType},
            {"SetBroadcastPassCommand", &Self::SetBroadcastPassCommand},
            {"ReSetBroadcastPassCommand", &Self::ReSetBroadcastPassCommand},
        });
}

void LuaBroadcastView::InitView(int showType, int gameId) {
    // A repeated call replaces the view, so two of them don't lie on top of each other. Messages
    // have to be set again afterwards.
    if (m_view) m_view->RemoveFromParent();
    m_view = BroadcastView::Create(static_cast<Pv2::BroadcastShowType>(showType), static_cast<std::uint16_t>(gameId));
    // This is the default place. A script that wants another must call `SetViewPos` after each
    // `InitView`.
    SetViewPos(0.5f, 0.8f);
    AddChild(m_view);
}

void LuaBroadcastView::SetViewPos(float x, float y) {
    if (m_view) m_view->SetPosition(DisplayFix::Percent({x, y}));
}

void LuaBroadcastView::SetMessages(const engine::ScriptValue& table) {
    if (!m_view) return;
    Pv2::BroadcastMessage message;
    const engine::ScriptValue units = table.Get("units");
    // This list follows Lua's custom and starts at 1, so an element at key 0 would be skipped.
    // Each element is a table with its text under `messages`, and becomes one white unit.
    for (int i = 1; i <= units.Length(); ++i) {
        const std::string text = units.Get(i).Get("messages").ToText();
        engine::Log("MESSAGE:" + text);
        message.units.push_back({Pv2::MsgColor::White, Velkor::WidenString(text), kFontSize});
    }
    m_view->SetBroadcastMessages(message);
    m_view->ShowBroadcastView();
}

void LuaBroadcastView::CheckBroadcastMessage() {
    if (m_view) m_view->ShowBroadcastView();
}

void LuaBroadcastView::ChangeShowType(int showType) {
    if (m_view) m_view->SetShowType(static_cast<Pv2::BroadcastShowType>(showType));
}

void LuaBroadcastView::SetBroadcastPassCommand(GameClientId gameClientId) {
    WithGame(gameClientId, &Pv2::BroadcastModel::SetPassCommandHandler);
}
void LuaBroadcastView::ReSetBroadcastPassCommand(GameClientId gameClientId) {
    WithGame(gameClientId, &Pv2::BroadcastModel::ResetPassCommandHandler);
}

}
