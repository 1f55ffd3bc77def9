#pragma once
#include <string>
#include <vector>

#include "core/Alive.h"
#include "core/Singleton.h"
#include "core/guarded/ConcurrentMap.h"
#include "lobby/LobbyRecords.h"

namespace PvMobile {

/// The lobby as the script "CommonLobby" configures it: which event, button or service opens which page, and the files that they need.
/// Main thread only.
class CommonLobby {
public:
    static CommonLobby* Instance() { return Velkor::Singleton<CommonLobby>::Instance(); }

    // `Initailize` and `AppleInitailize` run a script and start the download of the lobby's files. The login stage calls one of the two
    // after the app has started, and again after a failed download.
    void Initailize();
    void AppleInitailize();  // replaces `Initailize` while an app store reviews the app; reads only the top buttons
    void Process();          // called regularly: shows how far the download is
    bool IsPreDownloadComplete() const { return m_isComplete; }
    bool IsPreDownloadSucceeded() const { return m_isSucceeded; }
    void ClearPreDownload() { m_isComplete = m_isSucceeded = false; }  // forgets the result of a failed download before another attempt

    // Each of these functions reads a list from the script "CommonLobby" again.
    void GetLayerEventList();
    void GetTopButtonList();
    void GetToolButtonList();
    void InitServiceList();

    // Pages and buttons. If the script doesn't list the page or button, the result is the default value of a record, such as
    // LOBBY_LAYER_NONE.
    std::string GetEventName(LOBBY_LAYER_TYPE type) const;
    LOBBY_LAYER_TYPE GetLayerType(TOP_BUTTON_TYPE button) const;
    bool ContainTopMenu(TOP_BUTTON_TYPE button) const { return m_topButtons.Contains(button); }
    std::vector<ToolButtonObject> GetToolBarItemList() const;
    ToolButtonObject GetToolButton(ToolType tool) const;

    // Services
    void InitPokerService();  // starts the services' models or, if they run already, passes them the current user client
    std::vector<ServiceObject> GetServiceList() const;
    bool ContainsLayerType(LOBBY_LAYER_TYPE type) const;
    bool ContainsGameType(GameType type) const;
    Pv2::PokerServiceType GetPokerServiceType(LOBBY_LAYER_TYPE type) const;
    Pv2::PokerServiceType GetPokerServiceType(GameType type) const;
    LOBBY_LAYER_TYPE GetLobbyType(Pv2::PokerServiceType service) const;
    std::string GetLayerName(Pv2::PokerServiceType service) const;
    /// Returns the service's `gameType` from the script, or 0 if the script doesn't list the service.
    GameType GetAmusementGameType(Pv2::PokerServiceType service) const;

    // These functions ask the script "CommonLobby" each time.
    std::string GetLayerMsg(LOBBY_LAYER_TYPE type) const;  // a text that says why the page can't be opened
    bool IsJson(Pv2::PokerServiceType service) const;      // true if the service's commands contain JSON
    int GetU2SCommandType(Pv2::PokerServiceType service) const;
    std::vector<std::string> GetServiceFileList(Pv2::PokerServiceType service) const;
    std::vector<std::string> GetLobbyFileList() const;

private:
    void PreDowloadFileList();
    void OnPreDowloadComplete(const std::string& result);
    template <class Matches>
    ServiceObject FindService(Matches matches) const;
    ServiceObject GetService(Pv2::PokerServiceType service) const;

    // The script's lists. These maps return snapshots, so a list can be read again while other code iterates over it.
    Velkor::ConcurrentMap<LOBBY_LAYER_TYPE, LayerEventObject> m_layerEvents;
    Velkor::ConcurrentMap<ToolType, ToolButtonObject> m_toolButtons;
    Velkor::ConcurrentMap<TOP_BUTTON_TYPE, TopButtonObject> m_topButtons;
    Velkor::ConcurrentMap<Pv2::PokerServiceType, ServiceObject> m_services;
    bool m_isComplete = false;
    bool m_isSucceeded = false;
    Velkor::Alive m_alive;
};

}
