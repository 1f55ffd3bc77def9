#pragma once

namespace LumoMJ {

/// What the table is doing. The states from 1 to 12 lead to the first turn. In 13, the table takes one packet after another. A round ends
/// with 23 and 26, a game with 27.
enum PLAYSTATE : int {
    PS_UNKOWN_WAIT = -1,  // waits for a step to end, or for the server
    PS_WAIT_INIT = 0,
    PS_PLAY_INIT = 1,
    PS_REPLACEMENT_DICE = 3,
    PS_REPLACEMENT = 4,  // the seat draw
    PS_WAIT_PLAY = 5,
    PS_MOUNTAIN_INIT = 6,  // the walls appear
    PS_THROW_DICE = 7,
    PS_THROW_DICE_END = 8,
    PS_DEAL_MJ = 9,
    PS_SORT_MJ = 10,
    PS_FLOWER_MJ = 11,
    PS_CHANGE_CARD = 12,
    PS_PLAYING = 13,
    PS_PASS_MJ = 14,
    PS_PLAY_NOTIFY = 15,
    PS_GET_MJ = 16,
    PS_THROW_MJ = 17,
    PS_ADD_FLOWER = 18,
    PS_EAT_MJ = 19,
    PS_PON_MJ = 20,
    PS_GON_MJ = 21,
    PS_TIN_MJ = 22,
    PS_WIN_MJ = 23,
    PS_UNDER_WATER = 24,
    PS_RULE_NOTIFY = 25,
    PS_PLAY_RESULT = 26,
    PS_FINAL_RESULT = 27,
    PS_WAIT_CONTINUE_GAME = 29,
    PS_REJOIN_END = 31,
    PS_CHANGE_CARD_RESULT = 44,
    PS_ALLOCATING = 54,
    PS_ALLOCATE_FINISH = 55,
};

}
