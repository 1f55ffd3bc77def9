#pragma once
#include "games/mahjong/stage/steps/StateProcessObj.h"

namespace LumoMJ {

/// A step that shows what one player does.
class MoveStep : public StateProcessObj {
protected:
    using StateProcessObj::StateProcessObj;

    MjGamePacket::Move Move() const { return m_packet.As<MjGamePacket::Move>(); }
    /// From now on he is the actor. False, and the step has ended: he has no seat.
    bool FindActor(std::uint32_t userId);
    /// The same for a tile that can't be what the packet says.
    bool Require(bool holds, Tile tile);
    tagPLAYER_ori& Actor() const;
    int View() const { return Actor().view; }
    bool IsOwn() const { return View() == 0; }

    void EndWalk() const;            // and the lifted tile goes back
    void HideDrawnTile() const;      // shown, so that it has its sprite
    void DropDrawnTile(float wait);  // into the own hand
    void PlayEffect(int kind) const;
    /// Offers the own player what the server allows. True: the menu asks him.
    bool OfferClaims(Mj::ClaimFlags claims) const;

    int m_seat = 0;

private:
    bool IsOnlyReadyDiscardLocked() const;
};

}
