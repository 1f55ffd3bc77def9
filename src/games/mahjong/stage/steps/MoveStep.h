#pragma once
#include "games/mahjong/stage/steps/StateProcessObj.h"

namespace LumoMJ {

/// A step that is about one player, for example about their discard.
class MoveStep : public StateProcessObj {
protected:
    using StateProcessObj::StateProcessObj;

    MjGamePacket::Move Move() const { return m_packet.As<MjGamePacket::Move>(); }
    /// Makes this player the actor. If they have no seat at the table, ends the step and returns false.
    bool FindActor(std::uint32_t userId);
    /// If `holds` is false, ends the step because its packet has an impossible tile. Returns `holds`.
    bool Require(bool holds, Tile tile);
    tagPLAYER_ori& Actor() const;
    int View() const { return Actor().view; }
    bool IsOwn() const { return View() == 0; }

    void EndWalk() const;            // ends the animation of a thinking opponent (`WaitHit`)
    void HideDrawnTile() const;      // creates the drawn tile's sprite, but hides it
    void DropDrawnTile(float wait);  // lets the drawn tile fall into the local player's hand
    void PlayEffect(int kind) const;
    /// Offers the local player the moves that the server allows. Returns false, and opens no menu, after an automatic win with
    /// flowers, or if the player could only declare ready with a tile that they may not discard after their chow.
    bool OfferClaims(Mj::ClaimFlags claims) const;

    int m_seat = 0;

private:
    bool IsOnlyReadyDiscardLocked() const;
};

}
