#pragma once
#include "games/mahjong/rules/Moves.h"

namespace LumoMJ {

class TouchMj;

/// The choices that are made on the own hand: which chow, which kong, and which discard leaves it ready.
class HandClaims {
public:
    explicit HandClaims(TouchMj& hand) : m_hand(hand) {}

    /// The slots that hold this tile, highest first.
    static std::vector<int> GetSelectMJIndexArray(const Hand& hand, Tile tile);

    // A chow
    /// True: there are several runs, and the hand waits for the choice.
    bool HitEatSelect(int seat, Tile discard);
    bool IsChoosingChow() const { return m_typeCount >= 2; }
    void EatSelectProcess(int slot);      // shows a run; the second time sends it
    void EatSelectMoveProcess(int slot);  // only shows
    void ShowChowWith(Tile tile);
    bool CheckIsThrowEat();  // time is up. False: there was nothing to choose
    void EatClose();

    // A kong
    bool HitOnGunSelect(int seat);
    bool IsChoosingKong() const { return m_kongCount >= 2; }
    bool IsKongShown() const { return m_kongOption >= 0; }
    bool IsKongShown(int slot) const;  // the one of this slot's tile
    /// Characters, bamboos, dots, honours; it outlasts the choice.
    const Tiles& KongOptions() const { return m_kongs; }
    void GunSelectProcess(int slot);      // shows a kong; the second time sends it
    void GunSelectMoveProcess(int slot);  // only shows
    void ShowKongOf(Tile tile);
    bool CheckIsThrowGun();
    void GonClose();
    void EndKongChoice() { m_kongCount = 0; }
    void ForgetShownKong() { m_kongOption = m_kongSlot = -1; }

    /// Leaves opaque only the tiles whose discard makes a ready hand.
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
    int m_nowEatSet = -1;  // the pair that is raised

    Tiles m_kongs;
    int m_kongCount = 0;
    int m_kongOption = -1, m_kongSlot = -1;
};

}
