#pragma once
#include "games/mahjong/stage/steps/MoveStep.h"

// The steps that show melds, and the declaration of a ready hand. The table doesn't wait for the end of a chow, a pung or a declaration: it
// already takes the next packet from its queue while the step runs.
namespace LumoMJ {

/// What the steps of all melds have in common.
class MeldStep : public MoveStep {
protected:
    using MoveStep::MoveStep;

    bool Prepare() override;  // checks a claim of a discard; a kong from the player's own hand needs other checks
    Tile Claimed() const { return Move().tile.Plain(); }
    void BeginClaim() const;
    void Announce(int effect, int motion) const;
    void HideDiscard() const;

    int RemoveOwn(Tile tile, int most) const;  // removes up to `most` of these tiles from the local player's hand; returns how many
    /// Removes `count` tiles from an opponent's hand, and also the one in the last slot: the tile that they have just drawn or claimed.
    void RemoveOthers(int count) const;
    void ShowHandToDiscardFrom() const;
    void ShowHandAfterKong() const;
    bool GreyClaimedKind() const;  // greys tiles that equal the claimed one; returns true if there are any
    void AwaitOthersDiscard() const;
    void AddGoldCard() const;
    void ShowTips();

    int m_source = -1;  // server seat of the player who discarded the claimed tile
};

class PROCESS_EAT_MJ : public MeldStep {
public:
    PROCESS_EAT_MJ() : MeldStep("PROCESS_EAT_MJ", std::nullopt) {}

private:
    Rows SubSteps() const override;
    void Call();
    void TakeDiscard() { HideDiscard(); }
    void LayOpen();
    void BeginTurn();
    void Lock();
    void OpenTurn();
};

class PROCESS_PON_MJ : public MeldStep {
public:
    PROCESS_PON_MJ() : MeldStep("PROCESS_PON_MJ", std::nullopt) {}

private:
    Rows SubSteps() const override;
    void LayOpen();
    void OpenTurn();
    void MarkReadyDiscards();
    void Grey();
};

/// A kong with a discard. The next draw is only shown when this step has ended.
class PROCESS_MINGON_MJ : public MeldStep {
public:
    PROCESS_MINGON_MJ() : MeldStep("PROCESS_MINGON_MJ", PS_PLAYING) {}

private:
    Rows SubSteps() const override;
    void OnStopped() override;
    void Call();
    void LayOpen();

    bool m_isCounted = false;
};

/// A concealed kong, or a pung that becomes a kong with a tile of the player's hand.
class PROCESS_ONGON_MJ : public MeldStep {
public:
    PROCESS_ONGON_MJ() : MeldStep("PROCESS_ONGON_MJ", PS_PLAYING) {}

private:
    Rows SubSteps() const override;
    bool Prepare() override;
    void Begin();
    void LayDown();
    void RaisePon() const;
    void TurnGoldCard() { AddGoldCard(); }
};

/// A player declares a ready hand.
class PROCESS_TIN_MJ : public MoveStep {
public:
    PROCESS_TIN_MJ() : MoveStep("PROCESS_TIN_MJ", std::nullopt) {}

private:
    Rows SubSteps() const override;
    bool Prepare() override { return FindActor(Move().actor); }
    void OnStopped() override;
    void Declare();
    void Pose();
    void Mark();

    bool m_dimsTable = false;
};

}
