#pragma once
#include <deque>
#include <functional>
#include <memory>

#include "app/gateway/GameClientId.h"
#include "core/FiniteState.h"
#include "core/time/TimedBool.h"
#include "engine/Events.h"
#include "lobby/menus/ToolMenuList.h"
#include "lobby/pages/ScriptHost.h"
#include "lobby/stage/CommonStageMenuEntryV2.h"
#include "lobby/stage/PopoverQueue.h"
#include "ui/buttons/ClickGate.h"

namespace PvMobile {

class CommonLobbyLayer;
class CommonLobbyMenu;
class DepositFavorMenu;
class LayerFacadeInterface;
class MoreMenu;
class SwitchLayer;
class SystemMenu;
class UserInfoMenuV2;

/// The frame around the lobby's page: bars, menus and pop-overs. It decides which page shows; screens, scripts and games ask it by the
/// events of LobbyEvents.h, which CommonStageMenuEvents.cpp answers.
class CommonStageMenuV2 : public engine::Node {
public:
    /// What stays around a page.
    enum UI_DISPLAY_STATE {
        UI_MAIN = 0,  // both bars
        UI_PAGE = 1,  // nothing
        UI_GAME = 2,  // the top bar
    };

    /// With its models and the bottom bar. It is of no use before `InitUI` has made the rest, which is a frame's work of its own.
    static CommonStageMenuV2* Create(const CommonStageMenuEntryV2& entry);
    void InitUI(const ToolMenuList& tools);
    explicit CommonStageMenuV2(CommonStageMenuEntryV2 entry);
    ~CommonStageMenuV2() override;
    static void Reset(GAME_STAGE next);  // when the lobby ends

    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, LOBBY_LAYER_TYPE type);
    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, std::function<bool()> isReady, LOBBY_LAYER_TYPE type);

    // The first page
    void DisplayPriorityLayer();  // the day's first news, the main page, or where the player was before the play
    void EnterAppleTestGame();    // while a store reviews the app

    /// The one way to another page. It closes an open message box even when it changes nothing.
    bool ChangeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, UI_DISPLAY_STATE uiState, bool showMessage = true, int tab = 0);
    LOBBY_LAYER_TYPE GetCurrentType() const { return m_currentType; }
    SwitchLayer* GetCurrentLayer() const;
    bool IsSwitchRunning() const;
    bool IsFree() const { return m_phase == Phase::Free; }  // of the pages that it shows by itself

    // Until the next page rebuilds the "more" menu. An order of 0 puts the item last.
    void AddToolMenuItem(TOP_BUTTON_TYPE type, int order);
    void RemoveToolMenuItem(TOP_BUTTON_TYPE type);

    void AddPopoverLayerWithLayerType(LOBBY_LAYER_TYPE type, bool deferred);  // one that a script draws
    void AddPopoverLayer(PopoverLayer* layer) { m_popovers.Add(layer); }
    bool ShowPopoverLayer(PopoverLayer* layer) { return m_popovers.Show(layer); }
    bool IsPopoverAdded(LOBBY_LAYER_TYPE type) const { return m_popovers.Has(type); }

    // From the stage
    bool CloseMenus();  // false: none was open
    void LaunchApp() const;
    void OnLeft(engine::Object* sender) { HandleLeftGameLayer(sender); }
    void OnJointFailed(engine::Object* sender) { HandleLeftGameLayer(sender); }

private:
    enum class Phase { PriorityLayers, Free };

    void InitModel() const;
    void InitBottomBar();
    void MainProcess(float dt);
    void ShowNextPriorityLayer();
    void SkipDislayLayer();
    void ShowHomeLayer();
    void OnLayerChanged(LOBBY_LAYER_TYPE type);
    void UpdateMenuUI() { ShowMenus(m_uiState); }
    void HideMenuUI() { ShowMenus(UI_PAGE); }
    void ShowMenus(UI_DISPLAY_STATE state);
    void UpdateMoreMenu();
    void ShowTools(const std::vector<ToolButtonObject>& buttons);

    // CommonStageMenuEvents.cpp
    void Listen();
    bool Admit();  // a request for a page. False: one is still sliding in
    void OnCreateCrossGame(GameClientId gameClientId);
    void OnCreateService(int pokerServiceType);
    void OnLayerEvent(engine::Node* sender);
    void OnNewsCellEvent(int type);
    void OnOpenContestDetail(engine::Node* card);
    void OnOpenDeposit();
    void OnOpenRecord();
    void OnMenuEvent(engine::Object* sender);
    void RestDot(TOP_BUTTON_TYPE button);  // he looks at what it is for
    void OnToolButton(engine::Object* sender, TOP_BUTTON_TYPE button);
    void OnMenuEvent2(int type, int tab);
    void OnLeftGame() const;
    void HandleLeftGameLayer(engine::Object* sender);
    void QueueInFront(LOBBY_LAYER_TYPE type);
    static bool RequestHostedLayer(LOBBY_LAYER_TYPE type);  // false: it is no game's and no service's
    static void ClearMissions();

    const CommonStageMenuEntryV2 m_entry;
    const bool m_isAppleTest;
    UI_DISPLAY_STATE m_uiState = UI_MAIN;
    LOBBY_LAYER_TYPE m_currentType = LOBBY_LAYER_NONE;
    bool m_isDepositWaiting = false;  // for the end of a slide

    Velkor::FiniteState<Phase> m_phase;
    std::deque<LOBBY_LAYER_TYPE> m_priorityQueue;
    bool m_priorityInProgress = false;  // one shows, and the player hasn't answered it
    Velkor::TimedBool m_skipTimer;
    ClickGate m_menuClicks{300};

    PopoverQueue m_popovers{*this};
    ScriptHost m_bottomBar;
    std::unique_ptr<CommonLobbyMenu> m_topMenu;
    engine::Strong<CommonLobbyLayer> m_lobbyLayer;
    engine::Strong<UserInfoMenuV2> m_userInfoMenu;
    engine::Strong<SystemMenu> m_systemMenu;
    engine::Strong<MoreMenu> m_moreMenu;
    engine::Strong<DepositFavorMenu> m_depositFavorMenu;
    std::vector<engine::Subscription> m_events;
};

}
