#pragma once
#include "games/mahjong/stage/steps/MoveStep.h"

// The steps of a turn.
namespace LumoMJ {

/// A player draws a tile.
class PROCESS_GET_MJ : public MoveStep {
public:
    PROCESS_GET_MJ() : MoveStep("PROCESS_GET_MJ", PS_PLAYING) {}

private:
    Rows SubSteps() const override;
    bool Prepare() override;
    void TakeFromWall();
    void PutInHand();
    void OpenClock();
    void ShowTile();
    void MarkReadyDiscards();
    void OpenTurn();
    void DiscardByItself();
};

/// A discard. If the local player may claim it, this step also offers the claims.
class PROCESS_THROW_MJ : public MoveStep {
public:
    PROCESS_THROW_MJ() : MoveStep("PROCESS_THROW_MJ", PS_PLAYING) {}

private:
    Rows SubSteps() const override;
    bool Prepare() override;
    Mj::PlayThrow Discard() const { return m_packet.As<Mj::PlayThrow>(); }
    Tile Thrown() const { return Discard().tile.Plain(); }
    void NoteLiftedSlot();
    void EndTurn();
    void ShowDiscard();
    int ShowOwnDiscard();     // returns the slot from which the tile comes
    int ShowOthersDiscard();  // returns the slot from which the tile comes
    void CloseGap();
    void Offer();
    void SendToSea();
    void AwaitSea();
    void Settle();
    void Acknowledge();

    int m_liftedSlot = 0;
};

/// Nobody has claimed the discard, or the local player's time for claiming a tile is over.
class PROCESS_PASS_MJ : public MoveStep {
public:
    PROCESS_PASS_MJ() : MoveStep("PROCESS_PASS_MJ", PS_PLAYING) {}

private:
    Rows SubSteps() const override;
    bool Prepare() override;
    void AddToSea();
    void ShowSeas();
    void ShowTips();
};

/// A player draws a flower and lays it open. The replacement is a draw of its own, with another packet.
class PROCESS_ADD_FLOWER : public MoveStep {
public:
    PROCESS_ADD_FLOWER() : MoveStep("PROCESS_ADD_FLOWER", PS_PLAYING) {}

private:
    Rows SubSteps() const override;
    bool Prepare() override;
    Tile Flower() const { return Move().tile.Plain(); }
    void ShowFlower();
    void LayOut();
    void LayOutLast();
    void Call();
    void LayOutAndReplace();
};

/// Offers the local player a move, such as a kong or a win. Claims of a discard are offered by `PROCESS_THROW_MJ`.
class PROCESS_NOTIFY_MJ : public MoveStep {
public:
    explicit PROCESS_NOTIFY_MJ(Mj::ClaimFlags claims) : MoveStep("PROCESS_NOTIFY_MJ", PS_PLAYING), m_claims(claims) {}

private:
    Rows SubSteps() const override;
    bool Prepare() override;
    void Offer();

    const Mj::ClaimFlags m_claims;
};

}
