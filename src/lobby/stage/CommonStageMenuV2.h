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

/// The frame around the lobby's page: bars, menus and pop-overs. It decides which page is shown. Screens, scripts and games request pages
/// with the events of LobbyEvents.h, which CommonStageMenuEvents.cpp handles.
class CommonStageMenuV2 : public engine::Node {
public:
    /// What is visible around a page.
    enum UI_DISPLAY_STATE {
        UI_MAIN = 0,  // the top bar and the bottom bar are visible
        UI_PAGE = 1,  // no bar is visible
        UI_GAME = 2,  // only the top bar is visible
    };

    /// `Create` starts the models and creates the bottom bar. `InitUI` creates the rest, and must be called before all other functions.
    /// They are separate because one frame is too short for everything.
    static CommonStageMenuV2* Create(const CommonStageMenuEntryV2& entry);
    void InitUI(const ToolMenuList& tools);
    explicit CommonStageMenuV2(CommonStageMenuEntryV2 entry);
    ~CommonStageMenuV2() override;
    static void Reset(GAME_STAGE next);  // call this when the lobby ends; forgets the player's data if they go back to the login

    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, LOBBY_LAYER_TYPE type);
    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, std::function<bool()> isReady, LOBBY_LAYER_TYPE type);

    /// Shows the lobby's first page: the main page or, after a game with a stage of its own, usually the page from which the player reached
    /// the game. A player who signs in, and hasn't been in the lobby on the same day, may also see the news.
    void DisplayPriorityLayer();
    void EnterAppleTestGame();  // opens the app's main game, while an app store reviews the app

    /// All changes of the page go through this function. It returns false if the current page stays. It closes an open message box even
    /// then, except before the first page. `showMessage`: the player gets a message if the page can't be opened.
    bool ChangeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, UI_DISPLAY_STATE uiState, bool showMessage = true, int tab = 0);
    LOBBY_LAYER_TYPE GetCurrentType() const { return m_currentType; }
    SwitchLayer* GetCurrentLayer() const;
    bool IsSwitchRunning() const;
    bool IsFree() const { return m_phase == Phase::Free; }  // true once the lobby's automatic pages, such as the news, are closed

    // Not used. Each call drops the changes of earlier calls, and so does a page that rebuilds the "more" menu. An order of 0 puts the item
    // last.
    void AddToolMenuItem(TOP_BUTTON_TYPE type, int order);
    void RemoveToolMenuItem(TOP_BUTTON_TYPE type);

    /// Shows a pop-over that a script draws, or queues it if another one is open or waits, or if `deferred` is true. Queued pop-overs are
    /// shown one after another while `IsFree` is true.
    void AddPopoverLayerWithLayerType(LOBBY_LAYER_TYPE type, bool deferred);
    void AddPopoverLayer(PopoverLayer* layer) { m_popovers.Add(layer); }
    bool ShowPopoverLayer(PopoverLayer* layer) { return m_popovers.Show(layer); }
    bool IsPopoverAdded(LOBBY_LAYER_TYPE type) const { return m_popovers.Has(type); }

    // Called by the stage
    bool CloseMenus();  // returns true if a menu was open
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

    // Defined in CommonStageMenuEvents.cpp, except for `ClearMissions`
    void Listen();
    /// Call this when an event requests a page. Returns false if the page can't be opened now because another one is sliding in.
    bool Admit();
    void OnCreateCrossGame(GameClientId gameClientId);
    void OnCreateService(int pokerServiceType);
    void OnLayerEvent(engine::Node* sender);
    void OnNewsCellEvent(int type);
    void OnOpenContestDetail(engine::Node* card);
    void OnOpenDeposit();
    void OnOpenRecord();
    void OnMenuEvent(engine::Object* sender);
    void RestDot(TOP_BUTTON_TYPE button);  // hides the button's red dot, because the player opens its page
    void OnToolButton(engine::Object* sender, TOP_BUTTON_TYPE button);
    void OnMenuEvent2(int type, int tab);
    void OnLeftGame() const;
    void HandleLeftGameLayer(engine::Object* sender);
    void QueueInFront(LOBBY_LAYER_TYPE type);
    static bool RequestHostedLayer(LOBBY_LAYER_TYPE type);  // returns false if the page belongs to no game or service
    static void ClearMissions();

    const CommonStageMenuEntryV2 m_entry;
    const bool m_isAppleTest;
    UI_DISPLAY_STATE m_uiState = UI_MAIN;
    LOBBY_LAYER_TYPE m_currentType = LOBBY_LAYER_NONE;
    bool m_isDepositWaiting = false;  // the store opens as soon as no page is sliding

    Velkor::FiniteState<Phase> m_phase;
    std::deque<LOBBY_LAYER_TYPE> m_priorityQueue;
    bool m_priorityInProgress = false;  // a page of `m_priorityQueue` is open, and the player hasn't left it yet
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
