#pragma once
#include <optional>

#include "app/gateway/GameClientId.h"
#include "engine/Events.h"
#include "engine/tree/Node.h"

namespace PvMobile {
struct WaitJoinInfo;  // lobby/rooms/WaitJoinInfo.h
struct WaitJoinPlayerNames;
}

/// Events between the lobby and the screens, scripts and games. The comments say what the payload is.
/// Ids and layer types are sent as numbers, and layers as nodes, so that scripts can send and receive them.
namespace PvMobile::LobbyEvent {

using engine::Event, engine::Node;

// clang-format off
// Most of these events open a page.
inline constexpr Event<Node*>        kSwitchLayer{"COMMON_LOBBY_EVENT_SWITCH_LAYER"};           // the sender, a page or pop-over. It knows which page opens next
inline constexpr Event<int, int>     kButton{"COMMON_LOBBY_EVENT_BUTTON"};                      // layer type, tab
inline constexpr Event<int>          kChangeLayer{"COMMON_LOBBY_EVENT_CHANGE_LAYER"};           // layer type; only the main page listens
inline constexpr Event<int>          kNewsCell{"COMMON_LOBBY_EVENT_NEWS_CELL"};                 // layer type
inline constexpr Event<GameClientId> kCreateCrossGame{"COMMON_LOBBY_EVENT_CREATE_CROSS_GAME"};
inline constexpr Event<int>          kCreateService{"COMMON_LOBBY_EVENT_CREATE_SERVICE"};       // poker service type
inline constexpr Event<Node*>        kContestDetail{"COMMON_LOBBY_EVENT_CONTEST_DETAIL"};       // the sender, which is the list of contests
inline constexpr Event<>             kDeposit{"COMMON_LOBBY_EVENT_DEPOSIT"};
inline constexpr Event<>             kDepositFavor{"COMMON_LOBBY_EVENT_DEPOSIT_FAVOR"};
inline constexpr Event<>             kRecord{"COMMON_LOBBY_EVENT_RECORD"};
inline constexpr Event<>             kChangeAvatar{"COMMON_LOBBY_EVENT_CHANGE_AVATAR"};
inline constexpr Event<>             kChangeStar{"COMMON_LOBBY_EVENT_CHANGE_STAR"};
inline constexpr Event<>             kPokerSlot{"COMMON_LOBBY_EVENT_POKER_SLOT"};
inline constexpr Event<>             kRefillWheel{"COMMON_LOBBY_EVENT_REFILL_WHEEL"};
inline constexpr Event<>             kAmusement{"COMMON_LOBBY_EVENT_AMUSEMENT"};
inline constexpr Event<>             kFinance{"COMMON_LOBBY_EVENT_FINANCE"};
inline constexpr Event<>             kShoppingMall{"COMMON_LOBBY_EVENT_SHOPPING_MALL"};
inline constexpr Event<>             kSkipLayer{"COMMON_LOBBY_EVENT_SKIP_LAYER"};               // skips one of the pages that the lobby opens by itself
inline constexpr Event<>             kChangeLayerFail{"COMMON_LOBBY_EVENT_CHANGELAYER_FAIL"};
inline constexpr Event<>             kKeyBackClicked{"COMMON_LOBBY_EVENT_KEY_BACK_CLICKED"};    // the event's full name ends with the layer type
inline constexpr Event<>             kLogout{"COMMON_LOBBY_EVENT_LOGOUT"};

// Events about the lobby's bars and pop-overs, and about the player's money and figure
inline constexpr Event<>         kUpdateMenuUi{"COMMON_LOBBY_UPDATE_MENU_UI"};
inline constexpr Event<>         kHideMenuUi{"COMMON_LOBBY_HIDE_MENU_UI"};
inline constexpr Event<Node*>    kAddPopover{"COMMON_LOBBY_EVENT_ADD_POPOVER"};
inline constexpr Event<Node*>    kHidePopover{"COMMON_LOBBY_EVENT_HIDE_POPOVER"};
inline constexpr Event<>         kUpdateMoney{"COMMON_LOBBY_EVENT_UPDATE_MONEY"};
inline constexpr Event<int>      kUpdateStarAvatar{"COMMON_LOBBY_EVENT_UPDATESTARAVATAR"};    // avatar id
inline constexpr Event<int>      kUpdateAvatarInfo{"COMMON_LOBBY_EVENT_UPDATE_AVATAR_INFO"};  // avatar id

// Events about joining and leaving a room. The nodes that they carry are `ThemeHolder`s.
inline constexpr Event<>         kAutoPlay{"COMMON_LOBBY_EVENT_AUTO_PLAY"};
inline constexpr Event<Node*>    kOptionPlay{"COMMON_LOBBY_EVENT_OPTION_PLAY"};    // the cell of the room to join
inline constexpr Event<Node*>    kContestPlay{"COMMON_LOBBY_EVENT_CONTEST_PLAY"};  // the sender, which is the contest's play page
inline constexpr Event<Node*>    kQuickJoin{"COMMON_LOBBY_EVENT_QUICK_JOIN"};      // the sender, which is the list of contests
inline constexpr Event<>         kEnterParty{"COMMON_LOBBY_EVENT_ENTER_PARTY"};    // the room of Big Two that the slot machine is played in
inline constexpr Event<>         kLeftGame{"COMMON_LOBBY_EVENT_LEFT_GAME"};

// Events about the wait for a table
inline constexpr Event<engine::Slot>                kWaitJoinSet{"COMMON_LOBBY_EVENT_WAIT_JOIN_SET"};  // what the cancel button calls
inline constexpr Event<std::optional<WaitJoinInfo>> kWaitJoinShow{"COMMON_LOBBY_EVENT_WAIT_JOIN_SHOW"};  // without a value, nothing happens
inline constexpr Event<int>                         kWaitJoinUpdate{"COMMON_LOBBY_EVENT_WAIT_JOIN_UPDATE"};  // the number of players to show; 4 means that the table is full
inline constexpr Event<WaitJoinPlayerNames>         kWaitJoinUpdatePlayerNames{"COMMON_LOBBY_EVENT_WAIT_JOIN_UPDATE_PLAYER_NAMES"};
inline constexpr Event<>                            kWaitJoinHide{"COMMON_LOBBY_EVENT_WAIT_JOIN_HIDE"};

// Sent by the `LuaCommandMgr` of a game that scripts draw. The first number is a `Pv2::UserJoinGameResult` or a `Pv2::LeaveGameReason`.
inline constexpr Event<int, GameClientId> kCrossGameJoinFail{"CROSS_GAME_EVENT_JOIN_FAIL"};
inline constexpr Event<int, GameClientId> kCrossGameLeft{"CROSS_GAME_EVENT_LEFT"};

// Events for pages and scripts; the lobby's stage and menus don't listen to these.
inline constexpr Event<Node*>    kContestCountdown{"COMMON_LOBBY_EVENT_CONTEST_COUNTDOWN"};  // the sender, a `ContestPanel`
inline constexpr Event<>         kInsertNextLayer{"COMMON_LOBBY_EVENT_INSERT_NEXT_LAYER"};
inline constexpr Event<>         kShowGameAd{"COMMON_LOBBY_EVENT_SHOW_GAME_AD"};
inline constexpr Event<>         kHideGameAd{"COMMON_LOBBY_EVENT_HIDE_GAME_AD"};
inline constexpr Event<>         kDiamondVip{"COMMON_LOBBY_EVENT_DIAMOND_VIP"};
inline constexpr Event<>         kCheckDiamondVip{"COMMON_LOBBY_EVENT_CHECK_DIAMOND_VIP"};
inline constexpr Event<>         kMemberVerify{"COMMON_LOBBY_EVENT_MEMBER_VERIFY"};

// A layer has slid in or out. The event's full name begins with the layer's name.
inline constexpr Event<Node*>    kEnterScreen{"EVENT_ENTER_SCREEN"};
inline constexpr Event<Node*>    kOutScreen{"EVENT_OUT_SCREEN"};

// Events about connection and sign-in
inline constexpr Event<>         kCheckDisconnect{"EVENT_CHECK_DISCONNECT"};
inline constexpr Event<>         kResetLoginState{"EVENT_RESET_LOGIN_STATE"};
// clang-format on

}
