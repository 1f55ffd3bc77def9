#pragma once
#include <map>
#include <string_view>
#include <vector>

#include "app/names/LobbyLayerType.h"
#include "lobby/news/NewsPageEntry.h"

namespace Velkor {
struct XmlNode;
}

namespace PvMobile {

/// Reads the platform's news settings. They are XML, with one element for each news page. The element's name says whether the
/// news is for the main page of the lobby or for a game's page.
class NewsSettingParser {
public:
    /// Reads a file of the device's cache. Returns false and keeps the old pages if there is no such file, or if it isn't XML.
    bool ParseData(const std::string& name);

    /// Returns the first six news pages that are valid now. `type` is the lobby's main page (0), or the page of Big Two (31) or mahjong
    /// (42). False if there are none. Returns only the built-in news page while a store reviews the app, for players who may not see the
    /// news, and until it is known whether they may.
    bool GetNewsPageEntry(std::vector<NewsPageEntry>& pages, LOBBY_LAYER_TYPE type) const;

private:
    void ReadPages(const Velkor::XmlNode& element);

    std::map<LOBBY_LAYER_TYPE, std::vector<NewsPageEntry>> m_pages;
};

}
