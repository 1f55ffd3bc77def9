// How the lobby's menu handles events and its own buttons.
#include <algorithm>

#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "core/trace/Trace.h"
#include "lobby/CommonLobby.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/menus/CommonLobbyMenu.h"
#include "lobby/menus/MoreMenu.h"
#include "lobby/menus/UserInfoMenuV2.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/stage/CommonLobbyLayer.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "lobby/stage/GamePages.h"
#include "lobby/store/DepositFavorMenu.h"
#include "models/PokerServiceManager.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

using engine::Events;
using Velkor::Trace::WriteInfo;
using namespace LobbyEvent;

namespace {

/// An event that requests a page without bars.
struct PageEvent {
    engine::Event<> event;
    LOBBY_LAYER_TYPE type;
    bool isSideGame = false;  // a tap on one side game locks the buttons of all; unlock them if the request is dropped
};

// clang-format off
constexpr PageEvent kPageEvents[] = {
    {kDepositFavor,  LOBBY_LAYER_DEPOSITFAVOR},
    {kPokerSlot,     LOBBY_LAYER_SLOT,           true},
    {kRefillWheel,   LOBBY_LAYER_REFILLWHEEL,    true},
    {kFinance,       LOBBY_LAYER_FINANCE},
    {kAmusement,     LOBBY_LAYER_AMUSEMENT},
    {kShoppingMall,  LOBBY_LAYER_SHOPPING_MALL},
    {kChangeStar,    LOBBY_LAYER_STARAGENT},
    {kChangeAvatar,  LOBBY_LAYER_RECORD},
};
// clang-format on

constexpr LOBBY_LAYER_TYPE kStayAfterTable[] = {LOBBY_LAYER_FINANCE, LOBBY_LAYER_BLACK_JACK,   LOBBY_LAYER_POKER_13,
                                                LOBBY_LAYER_BIG_2,   LOBBY_LAYER_LUMO_MJ_MAIN, LOBBY_LAYER_NEW_FPK};

void UnLockAmusementCell() { LuaConnecter::GetInstance()->TryLuaCall("AmusementLayer", "SetCellLock", false); }

// Lets the script choose the bars for a hosted page, through one function for games and another
// for services. The id is narrowed to eight bits on the way, so values above 255 would arrive
// changed.
CommonStageMenuV2::UI_DISPLAY_STATE GetUIDisplayStage(int id, bool forService) {
    const engine::ScriptValue answer = LuaConnecter::GetInstance()->TryLuaCall(
        "CommonLobby", forService ? "GetUIDisplayStageForService" : "GetUIDisplayStage", static_cast<std::uint8_t>(id));
    // An answer that isn't a number is turned into -1. Any state outside UI_MAIN to UI_GAME falls
    // back to UI_PAGE, so the cast below only sees values within that range.
    const int state = answer.GetKind() == engine::ScriptValue::Kind::Number ? answer.ToInt() : -1;
    const bool isKnown = state >= CommonStageMenuV2::UI_MAIN && state <= CommonStageMenuV2::UI_GAME;
    return isKnown ? static_cast<CommonStageMenuV2::UI_DISPLAY_STATE>(state) : CommonStageMenuV2::UI_PAGE;
}

}

// InitUI calls this before it creates m_lobbyLayer. Most handlers reach that object, through Admit
// or directly, so these events must not be sent until InitUI is done.
void CommonStageMenuV2::Listen() {
    using Menu = CommonStageMenuV2;
    // The payload types are deduced from the event, so this one helper takes member functions as
    // well as lambdas. The result of each Listen call is kept in m_events.
    const auto on = [this]<class... Payload>(engine::Event<Payload...> event, auto handler) {
        m_events.push_back(Events::Listen(event, {this, handler}));
    };
    on(kCreateCrossGame, &Menu::OnCreateCrossGame);
    on(kCreateService, &Menu::OnCreateService);
    on(kSwitchLayer, &Menu::OnLayerEvent);
    on(kNewsCell, &Menu::OnNewsCellEvent);
    on(kSkipLayer, &Menu::SkipDislayLayer);
    on(kContestDetail, &Menu::OnOpenContestDetail);
    on(kDeposit, &Menu::OnOpenDeposit);
    on(kRecord, &Menu::OnOpenRecord);
    on(kButton, &Menu::OnMenuEvent2);
    on(kUpdateMenuUi, &Menu::UpdateMenuUI);
    on(kHideMenuUi, &Menu::HideMenuUI);
    on(kLeftGame, &Menu::OnLeftGame);
    on(kAddPopover, [this](Node* layer) { AddPopoverLayer(dynamic_cast<PopoverLayer*>(layer)); });
    on(kHidePopover, [this](Node* layer) { m_popovers.OnHidden(dynamic_cast<PopoverLayer*>(layer)); });
    // A page that opens without bars needs only a new row in kPageEvents, provided that its event
    // carries no payload. Each handler keeps its own copy of the row.
    for (const PageEvent& row : kPageEvents) {
        on(row.event, [this, row] {
            if (Admit())
                ChangeLayer(nullptr, row.type, UI_PAGE);
            else if (row.isSideGame)
                UnLockAmusementCell();
        });
    }
}

// Tells whether a page request may go ahead, which it may not while pages are sliding. The flag is
// cleared even if the answer is no: any request means that the player is done with the priority
// page, and MainProcess shows the next one only when the flag is false.
bool CommonStageMenuV2::Admit() {
    m_priorityInProgress = false;
    return !IsSwitchRunning();
}

// Requests for a page

void CommonStageMenuV2::OnCreateCrossGame(GameClientId gameClientId) {
    // The tap may have locked the side games' buttons. If the request is dropped, no page opens,
    // so they are unlocked here.
    if (!Admit()) return UnLockAmusementCell();
    ChangeLayer(this, CrossGame::Instance()->GetLobbyType(gameClientId), GetUIDisplayStage(static_cast<int>(gameClientId), false));
}

void CommonStageMenuV2::OnCreateService(int pokerServiceType) {
    if (!Admit()) return UnLockAmusementCell();
    ChangeLayer(this, CommonLobby::Instance()->GetLobbyType(static_cast<Pv2::PokerServiceType>(pokerServiceType)),
                GetUIDisplayStage(pokerServiceType, true));
}

// The card goes along as the sender, so that it is handed on to the creation of the page.
void CommonStageMenuV2::OnOpenContestDetail(Node* card) {
    if (Admit()) ChangeLayer(card, LOBBY_LAYER_CONTEST_DETAIL, UI_PAGE);
}

void CommonStageMenuV2::OnOpenDeposit() {
    // While this is true, MainProcess calls this method again at each step, until no slide is
    // running. Then the flag drops and the page is requested once, whether or not it opens.
    m_isDepositWaiting = !Admit();  // a game's refill button first leaves the game, so a page may still be sliding in
    if (!m_isDepositWaiting) ChangeLayer(nullptr, LOBBY_LAYER_DEPOSIT, UI_PAGE);
}

void CommonStageMenuV2::OnOpenRecord() {
    if (!m_isAppleTest && Admit()) ChangeLayer(nullptr, LOBBY_LAYER_RECORD, UI_PAGE);
}

// Hands a hosted page to the event that creates it. True means that an event was sent, not that
// the page has opened; false means that the type is neither a game nor a service, and the caller
// must open it in another way. Games are asked first, so a type known to both is treated as a
// game.
bool CommonStageMenuV2::RequestHostedLayer(LOBBY_LAYER_TYPE type) {
    const CommonLobby& lobby = *CommonLobby::Instance();
    if (CrossGame::Instance()->ContainsLayerType(type))
        Events::Send(kCreateCrossGame.Named(lobby.GetEventName(type)), CrossGame::Instance()->GetGameClientId(type));
    else if (lobby.ContainsLayerType(type))
        Events::Send(kCreateService, static_cast<int>(lobby.GetPokerServiceType(type)));
    else
        return false;
    return true;
}

// Makes this page the next one that ShowNextPriorityLayer tries. The main page is left out because
// ShowHomeLayer opens it anyway. A page that is already waiting keeps its place: with A and B in
// the queue, a request for B leaves A in front.
void CommonStageMenuV2::QueueInFront(LOBBY_LAYER_TYPE type) {
    if (type != LOBBY_LAYER_MAIN && !std::ranges::count(m_priorityQueue, type)) m_priorityQueue.push_front(type);
}

void CommonStageMenuV2::OnLayerEvent(Node* sender) {
    const auto* layer = dynamic_cast<SwitchLayer*>(sender);
    const auto* popover = dynamic_cast<PopoverLayer*>(sender);
    if (!layer && !popover) return;
    // This must be read before RestoreWayBack, which sets the page's getLayerType again and would
    // wipe out a target chosen for this request only.
    const LOBBY_LAYER_TYPE type = layer ? layer->getLayerType() : popover->getNextLayerType();
    // `getLayerType` is the page that opens next, usually the previous one. The current page may have changed it for this request only. If
    // the request fails, "back" must lead to the previous page again.
    m_lobbyLayer->RestoreWayBack();
    if (!Admit()) return;

    // While priority pages wait, a request doesn't open its target at once. News puts it in front:
    // if A is waiting and News asks for B, the order becomes B, A. Other senders' targets are
    // dropped, but Admit has already let the queue move on.
    if (!m_priorityQueue.empty()) {
        if (layer && layer->GetLayerName() == "News") QueueInFront(type);
    } else if (type == LOBBY_LAYER_MAIN || m_isAppleTest) {
        ChangeLayer(sender, type, UI_MAIN);
    } else if (!RequestHostedLayer(type)) {
        ChangeLayer(sender, type, UI_PAGE);
    }
}

void CommonStageMenuV2::OnNewsCellEvent(int number) {
    const LOBBY_LAYER_TYPE type{number};
    // Admit comes first, so that choosing the main page also releases the queue, although nothing
    // else happens here.
    if (!Admit() || type == LOBBY_LAYER_MAIN) return;
    if (m_priorityQueue.empty())
        RequestHostedLayer(type);
    else
        QueueInFront(type);
}

// Buttons

void CommonStageMenuV2::OnMenuEvent(engine::Object* sender) {
    // This asks IsSwitchRunning and not Admit, because Admit would also clear m_priorityInProgress
    // and let the next priority page open.
    if (IsSwitchRunning()) return;
    if (CrossGame::Instance()->IsJoined()) return WriteInfo("OnMenuEvent IsJoined() return");
    if (!m_menuClicks.Pass()) return;
    if (dynamic_cast<DepositFavorMenu*>(sender)) {
        ChangeLayer(sender, LOBBY_LAYER_DEPOSITFAVOR, UI_PAGE);
        return;
    }
    // A button can be in either menu, so both are asked. A sender that neither knows is ignored.
    TOP_BUTTON_TYPE button = m_topMenu->GetObjectType(sender);
    if (button == TOP_BUTTON_NONE) button = m_moreMenu->GetObjectType(sender);
    if (button != TOP_BUTTON_NONE) OnToolButton(sender, button);
}

// The button may be in the top menu or in the "more" menu, depending on the tool list, so the dot
// is hidden in both.
void CommonStageMenuV2::RestDot(TOP_BUTTON_TYPE button) {
    if (button == TOP_BUTTON_MAIL) m_moreMenu->mailOpened = true;
    m_moreMenu->SetAddExtraStateVisible(button, ITEM_IMAGE_STATE_DOT, false);
    m_topMenu->SetAddExtraStateVisible(button, ITEM_IMAGE_STATE_DOT, false);
}

void CommonStageMenuV2::OnToolButton(engine::Object* sender, TOP_BUTTON_TYPE button) {
    const CommonLobby& lobby = *CommonLobby::Instance();
    const LOBBY_LAYER_TYPE type = lobby.GetLayerType(button);
    // The dot goes as soon as the button is pressed, even if the page then fails to open.
    if (button == TOP_BUTTON_MAIL || button == TOP_BUTTON_MALL || button == TOP_BUTTON_DIAMOND_VIP) RestDot(button);

    switch (button) {
        case TOP_BUTTON_MORE:
            if (m_currentType == LOBBY_LAYER_MAIN) m_moreMenu->Switch();
            break;
        case TOP_BUTTON_NEWS:
        case TOP_BUTTON_SYSTEM:
        case TOP_BUTTON_MAIL:
        case TOP_BUTTON_MISSION:
        case TOP_BUTTON_SIGN_IN:
        case TOP_BUTTON_MALL:
            ChangeLayer(sender, type, UI_PAGE);
            break;
        case TOP_BUTTON_DIAMOND_VIP:
            Events::Send(kDiamondVip);
            break;
        case TOP_BUTTON_FINANCE:
            ChangeLayer(sender, LOBBY_LAYER_FINANCE, UI_PAGE);
            break;
        case TOP_BUTTON_HOME:
            ClearMissions();
            ChangeLayer(sender, LOBBY_LAYER_MAIN, UI_MAIN);
            break;
        default:
            // The readiness check comes first, so a page that isn't ready gives a message and no
            // request. LayerHandlerCheck is also true for a page without a check, so
            // HasCustomLayer must confirm that the page is registered. What is neither a game nor
            // a service is requested by its event name.
            if (!m_lobbyLayer->LayerHandlerCheck(type))
                TellPlayer(lobby.GetLayerMsg(type));
            else if (m_lobbyLayer->HasCustomLayer(type) && !RequestHostedLayer(type))
                Events::Send(engine::Event<>{lobby.GetEventName(type)});
    }
}

// Handles buttons that arrive as a number, which is a page type or kMoreMenuButton. The type of a
// pop-over is dealt with before the switch, since it doesn't replace the current page.
void CommonStageMenuV2::OnMenuEvent2(int number, int tab) {
    if (IsSwitchRunning() || CrossGame::Instance()->IsJoined()) return;
    WriteInfo("[%s] btnType:%d", "OnMenuEvent2", number);
    const LOBBY_LAYER_TYPE type{number};
    if (CrossGame::Instance()->ContainsPopoverLayer(type)) return AddPopoverLayerWithLayerType(type, false);
    if (type == LOBBY_LAYER_COLLECT) RestDot(TOP_BUTTON_MAIL);

    switch (number) {
        case LOBBY_LAYER_MAIN:
            // Returning to the main page sets the theme back to the app's own game id.
            ThemeInfoManager::Instance()->SetGameId(ConfigCross::GAME_ID);
            ClearMissions();
            ChangeLayer(nullptr, type, UI_MAIN);
            break;
        case kMoreMenuButton:
            if (GamePageOf(m_currentType).hasMoreMenu) m_moreMenu->Switch();
            break;
        case LOBBY_LAYER_SHOPPING_MALL:
            // Goes through the event, whose row in kPageEvents opens the page after asking Admit.
            Events::Send(kShoppingMall);
            break;
        case LOBBY_LAYER_NONE:
            WriteInfo("============ [%s] 沒有定義到圖層! btnType:%d ============", "OnMenuEvent2", number);
            break;
        default:
            // The tab counts only for the system page; others get 0, whatever was sent.
            ChangeLayer(nullptr, type, UI_PAGE, true, type == LOBBY_LAYER_SYSTEM ? tab : 0);
    }
}

// After a table

void CommonStageMenuV2::OnLeftGame() const {
    // The old missions are cleared for every page, but new ones are requested only where the page
    // is marked AfterTable. Such a page must have a gameId, because it is dereferenced below
    // without a test. Pages marked OnEntering are served by OnLayerChanged.
    ClearMissions();
    const GamePage& page = GamePageOf(m_currentType);
    if (page.missions != GamePage::AfterTable) return;
    const Pv2::PokerServiceManager& services = *Pv2::PokerServiceManager::Instance();
    if (const auto activities = services.GetPrizeActivityModel()) activities->RequestByGameId(*page.gameId);
    if (const auto missions = services.GetBoxMissionModel()) missions->RequestBoxMission(*page.gameId);
}

void CommonStageMenuV2::HandleLeftGameLayer(engine::Object* sender) {
    // Pages in this list stay open after a table, though some may be hosted games. Of the rest,
    // LOBBY_LAYER_LUMO_MJ goes to its own main page, the slot machine and hosted games go to the
    // lobby's main page, and other pages stay.
    const bool stays = std::ranges::count(kStayAfterTable, m_currentType) > 0;
    if (m_currentType == LOBBY_LAYER_LUMO_MJ)
        ChangeLayer(sender, LOBBY_LAYER_LUMO_MJ_MAIN, UI_GAME);
    else if (m_currentType == LOBBY_LAYER_SLOT || (!stays && CrossGame::Instance()->ContainsLayerType(m_currentType)))
        ChangeLayer(sender, LOBBY_LAYER_MAIN, UI_MAIN);
    // ChangeLayer sends this too, but only when a page opens. It is needed here for the pages that
    // stay.
    Events::Send(kWaitJoinHide);
}

}
