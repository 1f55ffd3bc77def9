#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "app/names/LobbyLayerType.h"
#include "engine/tree/Node.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/stage/CommonStageMenuEntryV2.h"

namespace PvMobile {

class LuaPopoverLayer;

/// The lobby's one page: makes the next one, slides it in while the last one slides out, and tells it where "back" leads.
class CommonLobbyLayer : public engine::Node {
public:
    static CommonLobbyLayer* Create(const CommonStageMenuEntryV2& entry, engine::Node& parent);
    explicit CommonLobbyLayer(CommonStageMenuEntryV2 entry);
    ~CommonLobbyLayer() override;

    // Pages of games and services, in place of earlier ones. The program's own are in LobbyPages.cpp, and go first.
    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, LOBBY_LAYER_TYPE type);
    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, std::function<bool()> isReady, LOBBY_LAYER_TYPE type);
    bool HasCustomLayer(LOBBY_LAYER_TYPE type) const { return m_factories.contains(type); }
    bool LayerHandlerCheck(LOBBY_LAYER_TYPE type) const;  // true without a check

    /// False: there is no such page now, and nothing has changed.
    bool ChangeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, bool keepBackList, int tab);
    void RemoveLayerFromBackList(LOBBY_LAYER_TYPE type);  // if it is the last one
    void RestoreWayBack();                                // of the page that shows
    void MainProcess(float dt);

    SwitchLayer* GetCurrentLayer() const { return m_current; }  // null at first
    bool IsSwitchRunning() const;

    static LuaPopoverLayer* CreatePopoverLayer(LOBBY_LAYER_TYPE type);  // null: no script draws one
    /// Starts the app that the player has asked for, if any, and signs him in there.
    static void LaunchApp(const std::string& accountName, const std::string& checkKey);

private:
    SwitchLayer* CreateLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, int tab);
    SwitchLayer* MakeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, int tab);
    SwitchLayer* MakeNewGameLayer(LOBBY_LAYER_TYPE type) const;
    void SetDownloadFlag(SwitchLayer& layer, LOBBY_LAYER_TYPE type) const;
    void UpdateBackList(LOBBY_LAYER_TYPE from, LOBBY_LAYER_TYPE to, bool keep);
    void DropPrevious();

    const CommonStageMenuEntryV2 m_entry;
    std::map<LOBBY_LAYER_TYPE, std::unique_ptr<LayerFacadeInterface>> m_factories;
    std::map<LOBBY_LAYER_TYPE, std::function<bool()>> m_handlers;
    std::vector<LOBBY_LAYER_TYPE> m_backList;  // the most recent last
    engine::Strong<SwitchLayer> m_current, m_previous;
    bool m_isShowPending = false;  // a page came without a slide, whose end would have told the menu
};

}
