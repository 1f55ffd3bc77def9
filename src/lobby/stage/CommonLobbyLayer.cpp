/*
 * Shows one page of the lobby at a time and manages the change to the next. ChangeLayer has
 * CreateLayer make the new page, and only then swaps it in; if none can be made, the old page
 * stays. During a slide two pages exist, m_current coming in and m_previous going out, and
 * MainProcess removes the latter once it is at rest. m_backList holds the types of the pages that
 * lead back, the nearest last, and RestoreWayBack passes that one to the current page.
 */
#include "lobby/stage/CommonLobbyLayer.h"

#include <algorithm>

#include "app/device/AppCross.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/UserPreferences.h"
#include "app/settings/Whitelisting.h"
#include "core/text/Format.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "engine/pictures/Texture.h"
#include "engine/system/Developer.h"
#include "engine/system/Files.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/hosted/LuaCommandMgr.h"
#include "lobby/hosted/LuaLayer.h"
#include "lobby/hosted/LuaPopoverLayer.h"
#include "lobby/ranking/GameRanking.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/stage/GamePages.h"
#include "lobby/stage/LobbyPages.h"
#include "script/LuaConnecter.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/SwitchLayerLua.h"

namespace PvMobile {

using engine::KeyValueStore;

namespace {

// Pages that exist only if `AddCustomLayer` has registered them. If it hasn't, the player gets a message box. A new game needs no row here.
constexpr LOBBY_LAYER_TYPE kCustomLayersOnly[] = {LOBBY_LAYER_AMUSEMENT, LOBBY_LAYER_BLACK_JACK, LOBBY_LAYER_POKER_13,
                                                  LOBBY_LAYER_FAN_TAN,   LOBBY_LAYER_LUMO_MJ,    LOBBY_LAYER_BIG_2};

engine::ScriptValue IsNeedToCheckFile(LOBBY_LAYER_TYPE type) {
    return LuaConnecter::GetInstance()->TryLuaCall("CommonLobby", "IsNeedToCheckFile", type);
}

}

CommonLobbyLayer* CommonLobbyLayer::Create(const CommonStageMenuEntryV2& entry, engine::Node& parent) {
    auto* switcher = MakePage<CommonLobbyLayer>(entry);
    parent.AddChild(switcher);
    return switcher;
}

CommonLobbyLayer::CommonLobbyLayer(CommonStageMenuEntryV2 entry) : m_entry(std::move(entry)) {}
CommonLobbyLayer::~CommonLobbyLayer() = default;

void CommonLobbyLayer::AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, LOBBY_LAYER_TYPE type) {
    m_factories[type] = std::move(factory);
}

void CommonLobbyLayer::AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, std::function<bool()> isReady, LOBBY_LAYER_TYPE type) {
    m_handlers[type] = std::move(isReady);
    AddCustomLayer(std::move(factory), type);
}

// A type without a check counts as ready. A check that throws counts as not ready, because isReady
// is still false then.
bool CommonLobbyLayer::LayerHandlerCheck(LOBBY_LAYER_TYPE type) const {
    const auto handler = m_handlers.find(type);
    if (handler == m_handlers.end()) return true;
    bool isReady = false;
    if (Velkor::ExceptionCatcher<void>([&] { isReady = handler->second(); }).IsCaught())
        Velkor::Trace::WriteWarning("WARNING: %s - %s", "LayerHandlerCheck", "CustomLayerHandlerMap throws");
    return isReady;
}

// Making a page

SwitchLayer* CommonLobbyLayer::CreateLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, int tab) {
    if (KeyValueStore::GetBool("HomeBtnTheme") && KeyValueStore::GetBool("HomeBtnGold")) {
        KeyValueStore::SetBool("HomeBtnTheme", false);
        KeyValueStore::SetBool("HomeBtnGold", false);
    }

    // The new type is set before the page is made, so code that runs meanwhile already reads it. A
    // failure puts back both the type and the game id, so that they match the page that stays.
    std::int32_t& shownType = UserApplication::sharedUserApplication()->m_lobbyLayerType;
    const std::int32_t typeBefore = std::exchange(shownType, type);
    const std::uint16_t gameBefore = ThemeInfoManager::Instance()->GetGameId();
    SwitchLayer* layer = MakeLayer(sender, type, tab);
    if (!layer) {
        shownType = typeBefore;
        ThemeInfoManager::Instance()->SetGameId(gameBefore);
        return nullptr;
    }

    if (GamePageOf(type).leadsToTables) {
        for (const char* check : {"checkStarUserInfo", "checkEmotionIcon"}) LuaConnecter::GetInstance()->TryLuaCall("MallModel", check);
    }
    SetDownloadFlag(*layer, type);
    return layer;
}

// The first source that knows the type decides: the table of lobby pages, then the registered
// factories, then the list of new games. A page whose mayOpen refuses gives null at once, without
// a try at the later ones.
SwitchLayer* CommonLobbyLayer::MakeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, int tab) {
    if (const LobbyPage* page = FindLobbyPage(type))
        return !page->mayOpen || page->mayOpen() ? page->make({m_entry, sender, tab}) : nullptr;

    if (type == LOBBY_LAYER_AMUSEMENT && !LayerHandlerCheck(type)) return nullptr;
    if (type == LOBBY_LAYER_LUMO_MJ && !CrossGame::Instance()->CheckGameThemeInfo(Pv2::PlatformGame::Mahjong)) return nullptr;
    if (const auto factory = m_factories.find(type); factory != m_factories.end()) return factory->second->CreateLayer();

    if (!std::ranges::count(kCustomLayersOnly, type)) return MakeNewGameLayer(type);
    TellPlayer(Velkor::Sprintf("Unknown LOBBY_LAYER Type: %d", static_cast<int>(type)));
    return nullptr;
}

SwitchLayer* CommonLobbyLayer::MakeNewGameLayer(LOBBY_LAYER_TYPE type) const {
    CrossGame& games = *CrossGame::Instance();
    for (const GameClientId id : games.GetNewGameClientIdList()) {
        if (games.GetLobbyType(id) != type) continue;
        // Created only if the game has none yet, so later visits share the same manager.
        if (!games.ContainsCommandMgr(id)) games.AddCommandMgr(id, LuaCommandMgr::Create(id, games.IsJson(id)));
        auto* manager = dynamic_cast<LuaCommandMgr*>(games.GetCommandMgr(id).Get());
        return manager ? LuaLayer::create(m_entry.userClient, manager, type) : nullptr;
    }
    engine::TellDeveloper("No page for " + Translate(type) + ": a native page needs a row in src/lobby/stage/LobbyPages.cpp");
    return nullptr;
}

// m_current is still the page being left, because ChangeLayer replaces it only after CreateLayer.
// Going to the main page asks the script about the page being left. Going from the main page to
// another sets true, and from other pages except the news, false. From the news, the script is
// asked about the new page, and nil counts as yes.
void CommonLobbyLayer::SetDownloadFlag(SwitchLayer& layer, LOBBY_LAYER_TYPE type) const {
    auto* scripted = dynamic_cast<SwitchLayerLua*>(&layer);
    if (!scripted) return;
    if (type == LOBBY_LAYER_MAIN) return scripted->SetNeedsDownload(m_current && IsNeedToCheckFile(m_current->getSelfLayerType()).ToBool());
    if (!m_current) return;
    const LOBBY_LAYER_TYPE from = m_current->getSelfLayerType();
    if (from != LOBBY_LAYER_NEWS) return scripted->SetNeedsDownload(from == LOBBY_LAYER_MAIN);
    const engine::ScriptValue answer = IsNeedToCheckFile(type);
    scripted->SetNeedsDownload(answer.IsNil() || answer.ToBool() || Whitelisting::IsOpen());
}

LuaPopoverLayer* CommonLobbyLayer::CreatePopoverLayer(LOBBY_LAYER_TYPE type) {
    PopoverLayerObject record;
    return CrossGame::Instance()->GetPopoverLayerObject(type, record) ? LuaPopoverLayer::create(record) : nullptr;
}

// Changing the page

bool CommonLobbyLayer::ChangeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, bool keepBackList, int tab) {
    const engine::Strong<SwitchLayer> next = CreateLayer(sender, type, tab);
    if (!next) return false;

    // The ranking panel belongs to the stage, not to the page, so it would stay on the screen.
    if (RankingPanelV2* ranking = GameRanking::Instance()->Panel(); ranking && ranking->IsVisible()) ranking->RemoveFromParent();
    // A change during a slide removes the page still going out, so at most two pages are on the
    // stage.
    DropPrevious();
    m_previous = std::exchange(m_current, next);
    const LOBBY_LAYER_TYPE from = m_previous ? m_previous->getSelfLayerType() : LOBBY_LAYER_NONE;
    // Stays true even if the old page has to be dropped at once: the new one still slides in, and
    // the back list is still updated. The first page, a change from a hidden page and the game
    // menu do without both.
    const bool slides = m_previous && m_previous->IsVisible() && type != LOBBY_LAYER_GAMEMENU;
    if (slides && m_previous->IsAtRest())
        m_previous->RunHide();
    else
        DropPrevious();  // a page that is still sliding in can't slide out

    AddChild(next);
    if (slides) {
        UpdateBackList(from, type, keepBackList);
        RestoreWayBack();
        next->RunShow();
    } else {
        next->Show();
        m_isShowPending = true;
    }
    return true;
}

// Opening A from the main page gives {MAIN}, then B gives {MAIN, A}. Going to A again finds it
// last and takes it off, which counts as going back; going to the main page empties the list.
void CommonLobbyLayer::UpdateBackList(LOBBY_LAYER_TYPE from, LOBBY_LAYER_TYPE to, bool keep) {
    if (to == LOBBY_LAYER_MAIN) return m_backList.clear();
    if (keep) return;
    if (!m_backList.empty() && m_backList.back() == to)
        m_backList.pop_back();
    else
        m_backList.push_back(from);
}

void CommonLobbyLayer::RemoveLayerFromBackList(LOBBY_LAYER_TYPE type) {
    if (m_backList.empty() || m_backList.back() != type) return;
    m_backList.pop_back();
    RestoreWayBack();  // page `type` couldn't be opened; without this, "back" would request it again
}

void CommonLobbyLayer::RestoreWayBack() {
    if (m_current) m_current->setLayerType(m_backList.empty() ? LOBBY_LAYER_MAIN : m_backList.back());
}

void CommonLobbyLayer::DropPrevious() {
    // The local reference keeps the page alive until it is removed, while m_previous is already
    // null for any code that Hide runs.
    const engine::Strong<SwitchLayer> previous = std::exchange(m_previous, nullptr);
    if (!previous) return;
    if (previous->IsVisible()) previous->Hide();
    previous->RemoveFromParent();
}

void CommonLobbyLayer::MainProcess(float) {
    if (m_previous && m_previous->IsAtRest()) {
        DropPrevious();
        // Comes after DropPrevious, because until then the old page still uses its pictures.
        engine::Textures::RemoveUnused();
    }
    // The flag is cleared before the event goes out, so a change of page made by a receiver can
    // set it for the next round.
    if (std::exchange(m_isShowPending, false)) engine::Events::Send(LobbyEvent::kUpdateMenuUi);
}

bool CommonLobbyLayer::IsSwitchRunning() const { return m_current && !m_current->IsAtRest(); }

void CommonLobbyLayer::LaunchApp(const std::string& accountName, const std::string& checkKey) {
    UserPreferences& preferences = *UserPreferences::Instance();
    if (preferences.transferData.empty()) return;
    // The exchange empties transferData, so a second call doesn't launch the other app again with
    // the same data.
    AppCross::Instance()->LaunchApp(std::exchange(preferences.transferData, {}), accountName, checkKey);
    preferences.showAccountAndPassword = true;  // the login stage mustn't sign in by itself: the player goes on in the other app
}

}
