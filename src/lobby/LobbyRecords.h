#pragma once
#include <string>
#include <vector>

#include "app/names/LobbyLayerType.h"
#include "core/records/Fields.h"
#include "models/PokerServiceType.h"
#include "net/PlatformEnums.h"

// Records of the lobby's pages, buttons and services. Most of them come from the script "CommonLobby".
namespace PvMobile {

// Numbers of buttons and services in the script "CommonLobby". 255 means none.
enum TOP_BUTTON_TYPE : std::int32_t {
    TOP_BUTTON_MORE = 0,
    TOP_BUTTON_NEWS = 1,
    TOP_BUTTON_SYSTEM = 2,
    TOP_BUTTON_MAIL = 3,
    TOP_BUTTON_MISSION = 4,
    TOP_BUTTON_ACTIVITY = 5,
    TOP_BUTTON_SIGN_IN = 6,
    TOP_BUTTON_MALL = 7,
    TOP_BUTTON_DIAMOND_VIP = 8,
    TOP_BUTTON_FINANCE = 15,
    TOP_BUTTON_HOME = 16,
    TOP_BUTTON_NONE = 255,
};
enum ToolType : std::int32_t { TOOL_NONE = 255 };
enum GameType : std::int32_t { GAME_TYPE_NONE = 255 };  // a number that the script "CommonLobby" gives each service

/// The event that asks the lobby to open a page.
struct LayerEventObject {
    LOBBY_LAYER_TYPE layerType = LOBBY_LAYER_NONE;
    std::string eventName;

    void Fields(Velkor::FieldVisitor& v);
};

/// The page that a button opens.
struct TopButtonObject {
    TOP_BUTTON_TYPE buttonType = TOP_BUTTON_NONE;
    LOBBY_LAYER_TYPE layerType = LOBBY_LAYER_NONE;

    void Fields(Velkor::FieldVisitor& v);
};

/// The mark that draws attention to a button.
enum ITEM_IMAGE_STATE : std::int32_t {
    ITEM_IMAGE_STATE_NONE = 0,
    ITEM_IMAGE_STATE_PRESENT = 1,
    ITEM_IMAGE_STATE_HOT = 2,
    ITEM_IMAGE_STATE_DOT = 3
};

/// The place of a tool button.
struct ToolBarItem {
    std::int32_t toolOrder = 0;  // position among the buttons; 0 if hidden
    ITEM_IMAGE_STATE toolState = ITEM_IMAGE_STATE_NONE;
    bool isMoreMenu = true;  // true if in the "more" menu, false if in `CommonLobbyMenu`, which is always hidden

    void Fields(Velkor::FieldVisitor& v);
};

struct ToolButtonObject {
    ToolType toolType = TOOL_NONE;
    TOP_BUTTON_TYPE buttonType = TOP_BUTTON_NONE;  // decides what a click does
    std::string imgNormal;
    std::string imgPush;
    ToolBarItem item;

    void Fields(Velkor::FieldVisitor& v);
};

/// A tool button as the menus show it.
struct ItemImage {
    std::string imgNormal;
    std::string imgPush;
    ITEM_IMAGE_STATE state = ITEM_IMAGE_STATE_NONE;  // a mark such as "hot"; players don't see it, because the "more" menu ignores it
};
struct AddItemImage {
    TOP_BUTTON_TYPE type = TOP_BUTTON_NONE;
    ItemImage image;
};

/// A page that a script draws, and the service that it belongs to. Some of these pages exist only in the app: the platform has no service
/// for them.
struct ServiceObject {
    Pv2::ServiceType serviceType = Pv2::ServiceType::None;
    Pv2::PokerServiceType pokerServiceType = Pv2::PokerServiceType::None;
    LOBBY_LAYER_TYPE layerType = LOBBY_LAYER_NONE;
    std::string layerName;
    GameType gameType = GAME_TYPE_NONE;

    void Fields(Velkor::FieldVisitor& v);
};

struct LayerEventList {
    std::vector<LayerEventObject> eventList;
    void Fields(Velkor::FieldVisitor& v);
};
struct TopButtonList {
    std::vector<TopButtonObject> buttonList;
    void Fields(Velkor::FieldVisitor& v);
};
struct ToolButtonList {
    std::vector<ToolButtonObject> buttonList;
    void Fields(Velkor::FieldVisitor& v);
};
struct ServiceList {
    std::vector<ServiceObject> serviceList;
    void Fields(Velkor::FieldVisitor& v);
};

}
