#pragma once
#include "engine/Events.h"
#include "engine/tree/Node.h"

/// Ids and layer types travel as `int` and layers as nodes, so that scripts can send and hear them.
namespace PvMobile::LobbyEvent {

inline constexpr engine::Event<> kChangeAvatar{"COMMON_LOBBY_EVENT_CHANGE_AVATAR"};
inline constexpr engine::Event<> kOptionPlay{"COMMON_LOBBY_EVENT_OPTION_PLAY"};
inline constexpr engine::Event<> kAutoPlay{"COMMON_LOBBY_EVENT_AUTO_PLAY"};
inline constexpr engine::Event<> kLogout{"COMMON_LOBBY_EVENT_LOGOUT"};
inline constexpr engine::Event<> kUpdateMenuUi{"COMMON_LOBBY_UPDATE_MENU_UI"};
inline constexpr engine::Event<> kHideMenuUi{"COMMON_LOBBY_HIDE_MENU_UI"};
inline constexpr engine::Event<engine::Node*> kContestDetail{"COMMON_LOBBY_EVENT_CONTEST_DETAIL"};  // the card
inline constexpr engine::Event<> kDeposit{"COMMON_LOBBY_EVENT_DEPOSIT"};
inline constexpr engine::Event<> kDepositFavor{"COMMON_LOBBY_EVENT_DEPOSIT_FAVOR"};
inline constexpr engine::Event<> kRecord{"COMMON_LOBBY_EVENT_RECORD"};
inline constexpr engine::Event<engine::Node*> kSwitchLayer{"COMMON_LOBBY_EVENT_SWITCH_LAYER"};  // the layer that asks
inline constexpr engine::Event<int> kNewsCell{"COMMON_LOBBY_EVENT_NEWS_CELL"};                  // layer type
inline constexpr engine::Event<> kUpdateMoney{"COMMON_LOBBY_EVENT_UPDATE_MONEY"};
inline constexpr engine::Event<> kSkipLayer{"COMMON_LOBBY_EVENT_SKIP_LAYER"};
inline constexpr engine::Event<> kInsertNextLayer{"COMMON_LOBBY_EVENT_INSERT_NEXT_LAYER"};
inline constexpr engine::Event<> kPokerSlot{"COMMON_LOBBY_EVENT_POKER_SLOT"};
inline constexpr engine::Event<> kRefillWheel{"COMMON_LOBBY_EVENT_REFILL_WHEEL"};
inline constexpr engine::Event<> kAmusement{"COMMON_LOBBY_EVENT_AMUSEMENT"};
inline constexpr engine::Event<> kFinance{"COMMON_LOBBY_EVENT_FINANCE"};
inline constexpr engine::Event<> kLeftGame{"COMMON_LOBBY_EVENT_LEFT_GAME"};
inline constexpr engine::Event<> kShowGameAd{"COMMON_LOBBY_EVENT_SHOW_GAME_AD"};
inline constexpr engine::Event<> kHideGameAd{"COMMON_LOBBY_EVENT_HIDE_GAME_AD"};
inline constexpr engine::Event<engine::Node*> kAddPopover{"COMMON_LOBBY_EVENT_ADD_POPOVER"};
inline constexpr engine::Event<engine::Node*> kHidePopover{"COMMON_LOBBY_EVENT_HIDE_POPOVER"};
inline constexpr engine::Event<> kDiamondVip{"COMMON_LOBBY_EVENT_DIAMOND_VIP"};
inline constexpr engine::Event<> kCheckDiamondVip{"COMMON_LOBBY_EVENT_CHECK_DIAMOND_VIP"};
inline constexpr engine::Event<> kShoppingMall{"COMMON_LOBBY_EVENT_SHOPPING_MALL"};
inline constexpr engine::Event<> kMemberVerify{"COMMON_LOBBY_EVENT_MEMBER_VERIFY"};
inline constexpr engine::Event<> kChangeStar{"COMMON_LOBBY_EVENT_CHANGE_STAR"};
inline constexpr engine::Event<> kKeyBackClicked{"COMMON_LOBBY_EVENT_KEY_BACK_CLICKED"};  // followed by the layer type
inline constexpr engine::Event<> kContestPlay{"COMMON_LOBBY_EVENT_CONTEST_PLAY"};
inline constexpr engine::Event<engine::Node*> kContestCountdown{"COMMON_LOBBY_EVENT_CONTEST_COUNTDOWN"};  // the card
inline constexpr engine::Event<> kChangeLayerFail{"COMMON_LOBBY_EVENT_CHANGELAYER_FAIL"};
inline constexpr engine::Event<> kEnterParty{"COMMON_LOBBY_EVENT_ENTER_PARTY"};
inline constexpr engine::Event<int> kCreateCrossGame{"COMMON_LOBBY_EVENT_CREATE_CROSS_GAME"};  // game client id
inline constexpr engine::Event<int> kCreateService{"COMMON_LOBBY_EVENT_CREATE_SERVICE"};       // service type
inline constexpr engine::Event<> kQuickJoin{"COMMON_LOBBY_EVENT_QUICK_JOIN"};
inline constexpr engine::Event<int, int> kButton{"COMMON_LOBBY_EVENT_BUTTON"};  // layer type, tab
inline constexpr engine::Event<> kWaitJoinShow{"COMMON_LOBBY_EVENT_WAIT_JOIN_SHOW"};
inline constexpr engine::Event<> kWaitJoinHide{"COMMON_LOBBY_EVENT_WAIT_JOIN_HIDE"};
inline constexpr engine::Event<> kWaitJoinUpdate{"COMMON_LOBBY_EVENT_WAIT_JOIN_UPDATE"};
inline constexpr engine::Event<> kWaitJoinUpdatePlayerNames{"COMMON_LOBBY_EVENT_WAIT_JOIN_UPDATE_PLAYER_NAMES"};
inline constexpr engine::Event<> kWaitJoinSet{"COMMON_LOBBY_EVENT_WAIT_JOIN_SET"};
inline constexpr engine::Event<int> kUpdateStarAvatar{"COMMON_LOBBY_EVENT_UPDATESTARAVATAR"};  // avatar id
inline constexpr engine::Event<> kUpdateAvatarInfo{"COMMON_LOBBY_EVENT_UPDATE_AVATAR_INFO"};
inline constexpr engine::Event<int> kChangeLayer{"COMMON_LOBBY_EVENT_CHANGE_LAYER"};  // layer type

// A layer has slid in or out. Their names follow the layer's own.
inline constexpr engine::Event<engine::Node*> kEnterScreen{"EVENT_ENTER_SCREEN"};
inline constexpr engine::Event<engine::Node*> kOutScreen{"EVENT_OUT_SCREEN"};

inline constexpr engine::Event<> kCheckDisconnect{"EVENT_CHECK_DISCONNECT"};
inline constexpr engine::Event<> kResetLoginState{"EVENT_RESET_LOGIN_STATE"};

}
