#pragma once
#include "games/mahjong/data/Game.h"
#include "games/mahjong/stage/table/Tw16MJ.h"
#include "games/mahjong/views/hand/TouchMenu.h"
#include "tests/support/InLobby.h"

/// What a player does at a mahjong table, all by touch. Nothing here waits.
class MahjongFinger {
public:
    explicit MahjongFinger(InLobby& player) : m_player(player) {}

    static LumoMJ::Tw16MJ* Table();  // null: he is at another stage
    static bool IsOffered(LumoMJ::MenuAction action);
    static bool IsTableIdle();  // no packet waits, and no step runs
    static bool MayDiscard();

    void Press(LumoMJ::MenuAction action);
    /// The table's buttons are named by their numbers. False: none shows there.
    bool TapButton(const engine::Node* view, int number, std::size_t nth = 0);
    void TapSlot(int slot);
    void TapOut(int slot);  // twice
    void DragOut(int slot);

    /// A sensible move, if one is due. True: the final result shows.
    bool Move();

private:
    void Answer();
    void Discard();

    InLobby& m_player;
};
