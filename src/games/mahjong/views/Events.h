#pragma once
#include "engine/Events.h"
#include "games/mahjong/data/EventNames.h"
#include "games/mahjong/wire/TableRecords.h"
#include "net/Command.h"

/// The events between the play stage, the table, its steps and its views.
namespace LumoMJ::PlayEvent {

using Plain = engine::Event<>;

/// The three tiles that a player of the thirteen-tile game gives away.
struct BloodChange {
    std::uint32_t userId = 0;
    std::array<Mj::Tile, 3> tiles;
};

// clang-format off
inline constexpr engine::Event<Pv2::Command> kSendCommand{MjEvent("SEND_COMMAND")};

// Events for the table
inline constexpr Plain kAutoPlay{MjEvent("AUTO_PLAY")};
inline constexpr Plain kCancelAutoPlay{MjEvent("CANCEL_AUTO_PLAY")};
inline constexpr Plain kBackLobby{MjEvent("BACK_LOBBY")};                // the player wants to leave
inline constexpr Plain kIsOkBackLobby{MjEvent("E_PS_IS_OK_BACK_LOBBY")};  // the player leaves
inline constexpr Plain kEmoticon{MjEvent("E_PS_EMOTICON")};
inline constexpr Plain kTableInfoClose{MjEvent("E_PS_TABLE_INFO_CLOSE")};
inline constexpr Plain kFinalResultContinue{MjEvent("E_PS_FINAL_RESULT_CONTINUE")};
inline constexpr engine::Event<Mj::MjChangeCardData> kChangeCardEnd{MjEvent("MJ_CLIENT_GAME_CHANGE_CARD_END")};
inline constexpr engine::Event<int, int> kSystemUiOpen{MjEvent("EVENT_SYSTEM_UI_OPEN")};  // nothing listens to this event

// Events for the HUD
inline constexpr Plain kEmotionOpen{MjEvent("E_PS_EMOTION_OPEN")};
inline constexpr Plain kEmotionClose{MjEvent("E_PS_EMOTION_CLOSE")};
inline constexpr Plain kGameProps{MjEvent("E_PS_GAME_PROPS")};
inline constexpr Plain kGameStart{MjEvent("E_PS_GAME_START")};
inline constexpr Plain kOpenLagError{MjEvent("E_PS_OPEN_LAG_ERROR")};
inline constexpr Plain kCloseLagError{MjEvent("E_PS_CLOSE_LAG_ERROR")};

// Events for the local player's hand, its menu and the exchange
inline constexpr engine::Event<int> kClickButton{MjEvent("CLICK_BTN")};
inline constexpr Plain kAutoWin{MjEvent("BLOOD_AUTO_HU")};
inline constexpr Plain kAutoKong{MjEvent("BLOOD_AUTO_GON")};  // nothing in the game sends this event
inline constexpr Plain kHuTips{MjEvent("BTN_HU_TIPS")};
inline constexpr Plain kCloseHuTips{MjEvent("BTN_CLOSE_HU_TIPS")};  // nothing in the game sends this event
inline constexpr engine::Event<Mj::MJWORD> kChowHovered{MjEvent("E_PS_EAT_CHOICE_WHICH_ONE")};
inline constexpr engine::Event<Mj::MJWORD> kKongHovered{MjEvent("E_PS_GON_CHOICE_WHICH_ONE")};
inline constexpr Plain kChoiceCancel{MjEvent("E_PS_CHOICE_CANCEL")};
inline constexpr engine::Event<int> kPickCount{MjEvent("E_PS_CHANGE_CARD_CHOICE_BTN_STATUS")};

// Events for the thirteen-tile game only
inline constexpr Plain kLackTimeOut{MjEvent("BLOODY_LACK_TIMEOUT")};
inline constexpr Plain kLackTimeOut2{MjEvent("BLOODY_LACK_TIMEOUT_2")};
inline constexpr Plain kAutoSelectChangeCard{MjEvent("AUTO_SELECT_CHANGE_CARD")};
inline constexpr engine::Event<BloodChange> kBloodChange{MjEvent("MJ_CLIENT_GAME_BLOOD_CHANGE")};
// clang-format on

}
