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

/// Switches between the lobby's pages, of which there is one at a time. It creates the next page, and slides it in while the previous one
/// slides out; the first page appears without a slide. It also sets `getLayerType`: the page that follows when the player goes back.
class CommonLobbyLayer : public engine::Node {
public:
    static CommonLobbyLayer* Create(const CommonStageMenuEntryV2& entry, engine::Node& parent);
    explicit CommonLobbyLayer(CommonStageMenuEntryV2 entry);
    ~CommonLobbyLayer() override;

    // Registers the page of a game or service, in place of an earlier one of the same type. Pages that `FindLobbyPage` knows have priority.
    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, LOBBY_LAYER_TYPE type);
    void AddCustomLayer(std::unique_ptr<LayerFacadeInterface> factory, std::function<bool()> isReady, LOBBY_LAYER_TYPE type);
    bool HasCustomLayer(LOBBY_LAYER_TYPE type) const { return m_factories.contains(type); }
    bool LayerHandlerCheck(LOBBY_LAYER_TYPE type) const;  // returns what the page's `isReady` returns; true if it has none

    /// Returns false if the page can't be opened now. Then the current page stays.
    bool ChangeLayer(engine::Object* sender, LOBBY_LAYER_TYPE type, bool keepBackList, int tab);
    void RemoveLayerFromBackList(LOBBY_LAYER_TYPE type);  // does nothing unless "back" would lead to this page
    void RestoreWayBack();                                // sets the current page's `getLayerType` from `m_backList` again
    void MainProcess(float dt);

    SwitchLayer* GetCurrentLayer() const { return m_current; }  // null before the first page
    bool IsSwitchRunning() const;

    static LuaPopoverLayer* CreatePopoverLayer(LOBBY_LAYER_TYPE type);  // null if no script draws a pop-over of this type
    /// Starts the other app that a news button or a script has requested, if any, and signs the player in there.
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
    std::vector<LOBBY_LAYER_TYPE> m_backList;  // earlier pages that "back" leads to, the most recent last
    engine::Strong<SwitchLayer> m_current, m_previous;
    bool m_isShowPending = false;  // a page was shown without a slide, so `MainProcess` must update the bars
};

}
