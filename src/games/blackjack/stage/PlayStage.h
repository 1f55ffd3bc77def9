#pragma once
#include "games/blackjack/views/CardActor.h"
#include "games/blackjack/views/PlayMenu.h"
#include "games/table/stage/PlayStageBase.h"
#include "games/table/stage/States.h"
#include "net/CommandTable.h"

namespace PvMobile {
class BroadcastView;
}

namespace BlackJack {

class InsurancePanel;
class ResultActor;
class TokenManager;

/// Blackjack's table. The server runs the game. The stage shows it, lets the player decide, and tells the server when the next part of the
/// round can begin. Its states are in `PlayStage.cpp`, the server's commands in `PlayStageCommands.cpp`, and the payments in
/// `PlayStageResults.cpp`.
class PlayStage : public Table::PlayStageBase, private PlayMenuCallback, private CardActorCallback {
public:
    enum class GameState {
        BJ_INIT,
        BJ_WAIT_START,
        BJ_WAIT_BET,
        BJ_BETTING,
        BJ_WAIT_DEAL_CARD,
        BJ_DEAL_CARD,
        BJ_WAIT_INSURENCE,
        BJ_INSURENCE,
        BJ_ACTION,
        BJ_SHOW_DEALER_CARD,
        BJ_GAME_RESULT,
        BJ_TAKE_MONEY,
        BJ_LEFT,
    };

    static PlayStage* Create(CommandMgr* commandMgr) { return engine::Make<PlayStage>(commandMgr); }
    PlayStage();
    ~PlayStage() override;
    using Layer::Init;
    bool Init(CommandMgr* commandMgr);

    void InitStage() override { InitUI(); }
    /// Clears the table at once, unless the player has lost their seat. Call this before requesting the table's data. Otherwise, the first
    /// states would remove the players that the server has sent.
    void Open();
    void OnCommand(const Pv2::Command& command) override;
    void StageProcess() override;
    bool AskToLeave() override;

    GameState State() const { return m_state; }
    bool HoldsNotices() const override { return State() >= GameState::BJ_DEAL_CARD && State() <= GameState::BJ_TAKE_MONEY; }

private:
    using enum GameState;

    /// What the message box offers to a player who has lost their seat.
    enum class LeaveKind { None, Message, Deposit, ReAllocate };

    /// What the server has sent about this round. It waits here until the state that needs it begins.
    struct Round {
        bool hasBettingStarted = false;
        BeginningDealingData deal;
        std::optional<bool> isInsuranceOffered;
        std::optional<InsureResultData> insurance;
        std::optional<DealerRoundData> dealerPlay;
        std::optional<RoundResultData> result;
        bool isDealerBlackJack = false;  // set by the result of the insurance
    };

    /// Sums over the hands of one seat when a round is settled.
    struct Tally {
        Money won = 0;   // bets that have won, minus bets that have lost to the dealer
        Money back = 0;  // bets that the player gets back
        bool hasWon = false, hasLost = false, isBust = false;
    };

    static const Table::StateRow<PlayStage> kStates[13];
    static const Pv2::CommandTable<PlayStage> kCommands;

    void InitUI();
    void Reset();                       // prepares the table for the next round
    void ChangeState(GameState state);  // does nothing after the player has lost their seat

    // Functions of the states in `kStates`
    void OnInit();
    void EnterWaitStart();
    void EnterWaitBet();
    void AwaitBetting();
    void CatchUp();
    void EnterBetting();
    void AwaitBet();
    void DealCard();
    void AwaitDeal();
    void AwaitInsuranceDemand();
    void EnterInsurance();
    void AwaitInsuranceResult();
    void AwaitDealer();
    void EnterShowDealerCard();
    void AwaitResult();
    void EnterGameResult();
    void ShowResult();
    void EnterTakeMoney();
    void TakeMoney();
    void EnterLeft();

    // Handling commands from the server
    void RecvThemePlayerInfo(const ThemePlayerInfo& info);
    void RecvLeaveResult(const LeaveResult& result);
    void RecvRoomInfo(const RoomInfo& info);
    void RecvPlayerInfo(const GamePlayerInfo& info);
    void RecvStandingResult(const StandingResult& result);
    void RecvAllSeatInfo(const AllSeatInfo& info);
    void RecvStart(bool);
    void RecvBettingStart();
    void RecvBetResult(const BetResult& result);
    void RecvDealCard(const BeginningDealingData& deal);
    void RecvInsuranceDemand(bool isOffered);
    void RecvInsuranceData(const BuyInsuranceData& data);
    void RecvInsuranceResultData(const InsureResultData& data) { m_round.insurance = data; }
    void RecvTurn(const ActionAckData& demand);
    void RecvActionDemand(const ActionAckData& demand);
    void RecvActionDouble(const ActionDoubleData& data);
    void RecvActionSplitted(const ActionSplittedData& data);
    void RecvActionHit(const ActionHitData& data);
    void RecvActionSurrender(const ActionAckData& ack);
    void RecvActionStand(const ActionStandData& data);
    void RecvDealerRound(const DealerRoundData& data) { m_round.dealerPlay = data; }
    void RecvRoundResultData(const RoundResultData& data) { m_round.result = data; }
    void ClearSeat(int seat);
    void FinishHandUnderArrow();
    void MoveArrowOn(int seat, bool hasNextHand);

    // Settling bets and insurance
    void SettleInsurance(const InsureResultData& data);
    void SettleRound(const RoundResultData& round);
    void SettleHand(const CardResult& result, Tally& tally);
    void SettleSeat(int seat, const Tally& tally, Money balance);
    bool IsDealt(int seat) const;
    bool IsShielded(int seat) const;

    // Calls from the views
    void OnClickBet(int value) override;
    void OnClickPass() override { ChangeState(BJ_WAIT_BET); }
    void UpdateCardNum(int hand, int seat, const CardNum& num) override { m_seats->SetCardNum(hand, seat, num); }
    void ShowCardResult(const CardResult& result) override;
    void OnRankClick();

    // Leaving the table
    void OnClickLeave();
    void CheckLeftMsg();
    void LoseSeat(LeaveKind kind, const char* message);
    void CheckPlayerMoney();
    void CheckTableEmpty();
    void ShowLeftMsg();
    void OnClickHideLayer();
    void OnClickOpenDeposit();
    void OnClickReAllocate();

    int OwnSeat() const;
    bool IsPlaying() const;
    bool CheckIfNeedInsure() const;
    void SetWatchEnabled(bool between);  // `between` is true if the player isn't in the current round, or the round is over

    engine::Strong<CommandMgr> m_commandMgr;
    Velkor::FiniteState<GameState> m_state;
    Round m_round;
    LeaveKind m_leaveKind = LeaveKind::None;
    const char* m_leaveMessage = "";
    bool m_isAskingToLeave = false;

    // Created when the room has been joined
    PvMobile::ui::View m_view;
    engine::Strong<CardActor> m_cards;
    engine::Strong<PlayerInfo> m_seats;
    engine::Strong<TipActor> m_tips;
    engine::Strong<PlayMenu> m_menu;
    engine::Strong<InsurancePanel> m_insurancePanel;
    engine::Strong<TokenManager> m_tokens;
    engine::Strong<ResultActor> m_results;
    engine::Strong<PvMobile::BroadcastView> m_broadcast;

    engine::Subscription m_onShowRank;
};

}
