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

/// Reads the platform's news settings: XML with one element a page, whose name says in which lobby it appears.
class NewsSettingParser {
public:
    /// A file of the device's cache. False: there is none, or it is no XML; then the pages stay.
    bool ParseData(const std::string& name);

    /// The first six pages that are valid now, for the main lobby (0) or one of a game (31, 42). False: there is none.
    /// Until it is known whether the player may see them, and while a store reviews the app, that is the built-in page.
    bool GetNewsPageEntry(std::vector<NewsPageEntry>& pages, LOBBY_LAYER_TYPE type) const;

private:
    void ReadPages(const Velkor::XmlNode& element);

    std::map<LOBBY_LAYER_TYPE, std::vector<NewsPageEntry>> m_pages;
};

}
