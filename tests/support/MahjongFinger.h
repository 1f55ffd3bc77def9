#pragma once
#include "games/mahjong/data/Game.h"
#include "games/mahjong/stage/table/Tw16MJ.h"
#include "games/mahjong/views/hand/TouchMenu.h"
#include "tests/support/InLobby.h"

/// Plays at a mahjong table by touch, as a player would. None of these functions waits.
class MahjongFinger {
public:
    explicit MahjongFinger(InLobby& player) : m_player(player) {}

    static LumoMJ::Tw16MJ* Table();  // null unless a mahjong table's stage is running
    static bool IsOffered(LumoMJ::MenuAction action);
    static bool IsTableIdle();  // true if the table is showing no event of the game, and none is waiting
    static bool MayDiscard();

    void Press(LumoMJ::MenuAction action);
    /// Taps a button inside `view`. The table's buttons have numbers as names; `nth` chooses between buttons with the same number. Returns
    /// false if there is no such button on the screen.
    bool TapButton(const engine::Node* view, int number, std::size_t nth = 0);
    void TapSlot(int slot);
    void TapOut(int slot);  // discards the tile with two taps
    void DragOut(int slot);

    /// Makes a sensible move if the player must act now. Returns true when the final result is on the screen.
    bool Move();

private:
    void Answer();
    void Discard();

    InLobby& m_player;
};
