/*
 * Declares the states of the game and the page that moves between them. View events and server
 * commands set `m_state`, and `StepGame` then runs the functions that belong to the new state.
 * Much depends on the order of the states, because ranges of them decide whether a round is
 * running and which commands still count. The handlers for the server's commands share
 * `m_roomInfo` and `m_alreadyCount` with the state functions.
 */
#pragma once
#include "games/niuniu/room/CommandMgr.h"
#include "games/table/arcade/ArcadeLayer.h"
#include "net/CommandTable.h"
#include "ui/View.h"
#include "ui/layout/BasePanel.h"

class RankingPanel;

namespace PvMobile {
class ActivityPanel;
class EmoticonPanel;
}
namespace Table {
class HelpBook;
}

namespace NiuNiu {

class CardActor;
class ChoosePanel;
class ContinuePanel;
class GameInfo;
class PlayMenu;

// The order matters: `IsBetween` compares the values, and the table in `StepGame` has one row for
// each, in this order. For example, `NIU_NIU_READY` is 4 and `NIU_NIU_GAME_RESULT` is 10, so
// `NIU_NIU_WAIT_ALREADY` with 5 is within a round and `NIU_NIU_WAIT_CONTINUE` with 11 isn't.
enum NiuNiuState {
    NIU_NIU_NULL,
    NIU_NIU_INIT,
    NIU_NIU_WAIT_ALLOCATED,
    NIU_NIU_WAIT_START,
    NIU_NIU_READY,
    NIU_NIU_WAIT_ALREADY,
    NIU_NIU_WAIT_ROOM_INFO,
    NIU_NIU_WAIT_BET,
    NIU_NIU_BETTING,
    NIU_NIU_WAIT_RESULT,
    NIU_NIU_GAME_RESULT,
    NIU_NIU_WAIT_CONTINUE,
    NIU_NIU_CONTINUED,
    NIU_NIU_WAIT_MIDWAY,
    NIU_NIU_MIDWAY_JOINED,
    NIU_NIU_ALLOCATE_FAILED,
};

/// The page with the whole game. It handles the server's commands and controls the rounds. Its views send events to it.
class NiuNiuLayer : public Table::ArcadeLayer, public PvMobile::BasePanelManager {
public:
    static NiuNiuLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    NiuNiuLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    ~NiuNiuLayer() override;

    NiuNiuState State() const { return m_state; }

private:
    // Creating, resetting and closing the screen
    void InitUI() override;
    void InitHelpView();
    void InitCommonUI();
    void ShowCommonUI(bool show);
    void Reset();
    void OnRoomLeft() override;
    void Destroy() override;

    // The states of the game
    void StepGame() override;
    // This range starts later than that of `IsInRound`: while the players are still getting ready,
    // the round already counts as running, but notices aren't held yet.
    bool HoldsNotices() const override { return IsBetween(NIU_NIU_WAIT_BET, NIU_NIU_GAME_RESULT); }
    bool IsInRound() const override { return IsBetween(NIU_NIU_READY, NIU_NIU_GAME_RESULT); }
    // Both ends are included.
    bool IsBetween(NiuNiuState first, NiuNiuState last) const { return State() >= first && State() <= last; }
    void EnterNull() { m_state = NIU_NIU_INIT; }
    void EnterInit();
    // `NIU_NIU_READY` is only passed through. `StepWaitAlready` then checks the ready count until
    // enough players are there.
    void EnterReady() { m_state = NIU_NIU_WAIT_ALREADY; }
    void StepWaitAlready();
    void StepWaitBet();
    void EnterBetting();
    void CheckProperty();
    // Only reports to the server. The state changes when `OnAllSeatInfo` or `OnEndGameRound` is
    // called.
    void EnterWaitMidway() { m_commandMgr->SendEndMidwayOK(); }
    bool IsAlready() const;
    GamePlayerInfo Own() const;
    void AskToRefillOrLeave(std::int64_t needed);

    // Events from the views
    void OnClickDeal();  // the player has placed a bet, or is the banker: wait for the result
    void OnClickContinue();
    void OnClickCancel();
    void ShowResult();

    // Commands from the server
    static const Pv2::CommandTable<NiuNiuLayer> kCommands;
    void OnCommand(const Pv2::Command& command) override;
    void OnAllocatedResult(const AllocatedResult& answer);
    void OnLeaveResult(const LeaveResult& answer);
    void OnCancelResult(const CancelResult& answer);
    void OnOutOfTable();
    void OnPlayerState(const PlayerState& notice);
    void OnMidway() { m_state = NIU_NIU_WAIT_MIDWAY; }
    void OnPlayerAlready() { ++m_alreadyCount; }
    void OnRoomInfo(const RoomInfo& room);
    // Someone who joins midway only watches: in `NIU_NIU_MIDWAY_JOINED`, room info, bets and
    // results are ignored until the end of the round leads to `NIU_NIU_WAIT_START`.
    void OnAllSeatInfo(const AllSeatInfo& info);
    void OnPlayerBetResult(const PlayerBetResult& bet);
    void OnGameResult(const GameResult& result);
    void OnEndGameRound(const EndGameRound&);
    void OnPlayerContinue(const PlayerContinue& notice);
    void OnFBInfo(const FBInfoList& list);

    const engine::Strong<CommandMgr> m_commandMgr;
    Velkor::FiniteState<NiuNiuState> m_state;
    // The last room info that contained the player. It is replaced as a whole by `OnRoomInfo` and
    // is never cleared between rounds.
    RoomInfo m_roomInfo;
    // Ready notices since the last `Reset`, without the local player, for whom `IsAlready` adds
    // one.
    int m_alreadyCount = 0;
    std::vector<engine::Subscription> m_subscriptions;

    PvMobile::ui::View m_view;
    engine::Strong<PlayMenu> m_playMenu;
    engine::Strong<GameInfo> m_gameInfo;
    engine::Strong<CardActor> m_cardActor;
    engine::Strong<ChoosePanel> m_choosePanel;
    engine::Strong<ContinuePanel> m_continuePanel;
    engine::Strong<Table::HelpBook> m_helpView;
    engine::Strong<RankingPanel> m_ranking;
    engine::Strong<PvMobile::ActivityPanel> m_activity;
    engine::Strong<PvMobile::EmoticonPanel> m_emoticons;
};

}
