#pragma once
#include "games/mahjong/stage/steps/MoveStep.h"

// The steps of a turn.
namespace LumoMJ {

/// A draw.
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

/// A discard. If the local player may claim it, the menu opens.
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
    int ShowOthersDiscard();  // the same
    void CloseGap();
    void Offer();
    void SendToSea();
    void AwaitSea();
    void Settle();
    void Acknowledge();

    int m_liftedSlot = 0;
};

/// Nobody has claimed the discard.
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

/// A player draws a flower and lays it open. The server sends the draw of the replacement as the next packet.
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

/// Offers the local player what they may do besides discarding, such as a kong or a win.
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
