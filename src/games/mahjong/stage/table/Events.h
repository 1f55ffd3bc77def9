#pragma once
#include "games/mahjong/views/Events.h"

// Events of the table that the views don't use. Scripts can send them, too.
namespace LumoMJ::PlayEvent {

// clang-format off
inline constexpr Plain kContinue{MjEvent("CONTINUE_BTN")};  // a round's result has been shown, or was cut short by the server
inline constexpr Plain kFinalReinit{MjEvent("E_PS_FINAL_REINIT")};

// Events that nothing in the game sends
inline constexpr Plain kSwitchTableInfo{MjEvent("SWITCH_TABLE_INFO")};
inline constexpr Plain kGameResult{MjEvent("E_PS_GAME_RESULT")};
inline constexpr Plain kQuestUpdate{MjEvent("E_PS_QUEST_UPDATE")};
inline constexpr Plain kGiveCard{MjEvent("E_PS_GIVE_CARD")};  // opens the preview of figures
inline constexpr Plain kFiveCard{MjEvent("E_PS_FIVE_CARD")};  // stops the table, which then ignores all commands
inline constexpr Plain kCancelCornerMark{MjEvent("CANCEL_CONNER_MARK")};
inline constexpr Plain kBackLobbyButton{"BackLobbyBtn"};
inline constexpr Plain kBackResultLayer{"BackResultLayer"};

// Events that nothing in the game listens to
inline constexpr Plain kChangePopover{MjEvent("EVENT_LOBBYLAYER_CHANGE_POPOVER_PANEL")};
// The argument is 1 at a result, and 0 before a game.
inline constexpr engine::Event<int> kQuestSwitch{MjEvent("EVENT_QUEST_PLAY_MODE_CHANGE_QUEST_SWITCH")};
// clang-format on

}
