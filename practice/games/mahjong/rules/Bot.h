#pragma once
#include "practice/games/mahjong/rules/Hand.h"
#include "practice/games/table/Chance.h"

namespace practice::mahjong {

/// The choices of a bot. It only knows its own hand and the open tiles.
class Bot {
public:
    Bot(const Hand& hand, const Counts& open, Chance& chance) : m_hand(hand), m_open(open), m_chance(chance) {}

    Play OnTurn(Mj::ClaimFlags offers) const;
    Play OnTile(Tile tile, Mj::ClaimFlags offers) const;
    Tiles GiveAway(int count) const;

private:
    Tile Worst(const Hand& hand) const;
    int Promise(const Counts& held, int kind) const;
    int Unseen(int kind) const { return 4 - m_open[kind] - m_hand.concealed[kind]; }

    const Hand& m_hand;
    const Counts m_open;
    Chance& m_chance;
};

}
