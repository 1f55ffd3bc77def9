#pragma once
#include "games/mahjong/stage/steps/StateProcessObj.h"

// The steps that end a round, and a game.
namespace LumoMJ {

/// A win, or a drawn round: all hands are turned up.
class PROCESS_WIN_MJ : public StateProcessObj {
public:
    PROCESS_WIN_MJ() : StateProcessObj("PROCESS_WIN_MJ", PS_PLAY_RESULT) {}

private:
    Rows SubSteps() const override;
    void OnStopped() override;
    void EndPlay();
    void LightShot();
    void ShowSeas();
    void TakeHands();
    void Decide();
    void ShowWinner();
    void CallWin();
    void Pose();
    void ShowOthers();
    void End();
    void TurnUp(tagPLAYER_ori& player) const;
    void HideRobbedTile(const tagPLAYER_ori& player) const;

    Tw16::MjServerPlayWin m_win;
    int m_winner = -1, m_shooter = -1;  // server seats; -1 if there is none
};

/// The result of the round. After a win, it usually stays visible until the next deal or the final result.
class PROCESS_PLAY_RESULT : public StateProcessObj {
public:
    explicit PROCESS_PLAY_RESULT(const Tw16::MjServerPlayWin& win) : StateProcessObj("PROCESS_PLAY_RESULT", PS_PLAYING), m_win(win) {}

private:
    Rows SubSteps() const override;
    void ClearTable();
    void CloseTips();
    void ShowLayer();
    void FillLayer();
    void AwaitOk();
    void RemovePrize();
    void PassBank();
    void GoOn();

    const Tw16::MjServerPlayWin m_win;
    float m_shownFor = 0;
    bool m_isOkShown = false;
};

class PROCESS_FINAL_RESULT : public StateProcessObj {
public:
    PROCESS_FINAL_RESULT() : StateProcessObj("PROCESS_FINAL_RESULT", PS_PLAYING) {}

    void FinalResultTimeOut();  // not used: `FinalResultLayer` has its own time limit

private:
    Rows SubSteps() const override;
    void FillLayer();
    void ShowLayer();
    void MarkPlayers();
};

}
