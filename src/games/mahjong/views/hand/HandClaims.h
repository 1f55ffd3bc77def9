#pragma once
#include "games/mahjong/rules/Moves.h"

namespace LumoMJ {

class TouchMj;

/// The choices that the player makes by touching tiles of their hand: which chow, which kong, and which discard makes the hand ready.
class HandClaims {
public:
    explicit HandClaims(TouchMj& hand) : m_hand(hand) {}

    /// The slots that hold this tile, highest first.
    static std::vector<int> GetSelectMJIndexArray(const Hand& hand, Tile tile);

    // Choosing a chow
    /// Finds the possible chows. Returns true if there are several: then the hand waits for the player's choice.
    bool HitEatSelect(int seat, Tile discard);
    bool IsChoosingChow() const { return m_typeCount >= 2; }
    void EatSelectProcess(int slot);      // shows the run with this tile; the second call sends it to the server
    void EatSelectMoveProcess(int slot);  // only shows the run with this tile
    void ShowChowWith(Tile tile);
    bool CheckIsThrowEat();  // for a time-out: sends the run that is shown, or else the first possible one; returns false if there is none
    void EatClose();

    // Choosing a kong
    bool HitOnGunSelect(int seat);
    bool IsChoosingKong() const { return m_kongCount >= 2; }
    bool IsKongShown() const { return m_kongOption >= 0; }
    bool IsKongShown(int slot) const;  // true if the kong of this slot's tile is shown
    /// The possible kongs: first characters, then bamboo, dots and honours. They stay available after the choice.
    const Tiles& KongOptions() const { return m_kongs; }
    void GunSelectProcess(int slot);      // shows the kong of this tile; the second call sends it to the server
    void GunSelectMoveProcess(int slot);  // only shows the kong of this tile
    void ShowKongOf(Tile tile);
    bool CheckIsThrowGun();
    void GonClose();
    void EndKongChoice() { m_kongCount = 0; }
    void ForgetShownKong() { m_kongOption = m_kongSlot = -1; }

    /// Makes all tiles translucent whose discard doesn't lead to a ready hand.
    void HitTinSelect(int seat);

private:
    struct Pair {
        int first, second;  // slots
        int type;           // Mj::ChowType
    };

    void AddPairs(Tile each, Tile other, int type);
    bool ShowPairWith(int slot, const char* caller);
    void LiftShownPair(int lift);
    void SendChow(const Pair& pair);
    void ClearChow();
    void LiftAll(Tile tile, int lift);
    void SendShownKong();
    void SendKong(int option);

    TouchMj& m_hand;
    Tile m_eatTile;
    std::vector<Pair> m_pairs;
    int m_typeCount = 0;
    int m_nowEatSet = -1;  // index in `m_pairs` of the two tiles that are raised for a chow; -1 if there are none

    Tiles m_kongs;
    int m_kongCount = 0;
    int m_kongOption = -1, m_kongSlot = -1;
};

}
