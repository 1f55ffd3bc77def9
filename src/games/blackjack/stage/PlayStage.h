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

/// The table. The server runs the game; the stage shows it, asks the player what is his to decide, and tells the server when it has shown
/// enough. Its states are in PlayStage.cpp, its commands in PlayStageCommands.cpp, and what wins and loses money in PlayStageResults.cpp.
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
    void Open();  // clears the table at once, before the room is asked who sits at it
    void OnCommand(const Pv2::Command& command) override;
    void StageProcess() override;
    bool AskToLeave() override;

    GameState State() const { return m_state; }
    bool HoldsNotices() const override { return State() >= GameState::BJ_DEAL_CARD && State() <= GameState::BJ_TAKE_MONEY; }

private:
    using enum GameState;

    /// What the player is offered when he has lost his seat.
    enum class LeaveKind { None, Message, Deposit, ReAllocate };

    /// What has come of this round, and waits for its state.
    struct Round {
        bool hasBettingStarted = false;
        BeginningDealingData deal;
        std::optional<bool> isInsuranceOffered;
        std::optional<InsureResultData> insurance;
        std::optional<DealerRoundData> dealerPlay;
        std::optional<RoundResultData> result;
        bool isDealerBlackJack = false;  // as the insurance has shown
    };

    /// A seat's hands at the settlement.
    struct Tally {
        Money won = 0;   // bets that have won, less those that were beaten
        Money back = 0;  // bets that return
        bool hasWon = false, hasLost = false, isBust = false;
    };

    static const Table::StateRow<PlayStage> kStates[13];
    static const Pv2::CommandTable<PlayStage> kCommands;

    void InitUI();
    void Reset();                       // for another round
    void ChangeState(GameState state);  // not once he has lost his seat

    // States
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

    // Commands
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

    // Money
    void SettleInsurance(const InsureResultData& data);
    void SettleRound(const RoundResultData& round);
    void SettleHand(const CardResult& result, Tally& tally);
    void SettleSeat(int seat, const Tally& tally, Money balance);
    bool IsDealt(int seat) const;
    bool IsShielded(int seat) const;

    // From the views
    void OnClickBet(int value) override;
    void OnClickPass() override { ChangeState(BJ_WAIT_BET); }
    void UpdateCardNum(int hand, int seat, const CardNum& num) override { m_seats->SetCardNum(hand, seat, num); }
    void ShowCardResult(const CardResult& result) override;
    void OnRankClick();

    // Leaving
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
    void SetWatchEnabled(bool between);

    engine::Strong<CommandMgr> m_commandMgr;
    Velkor::FiniteState<GameState> m_state;
    Round m_round;
    LeaveKind m_leaveKind = LeaveKind::None;
    const char* m_leaveMessage = "";
    bool m_isAskingToLeave = false;

    // None until the room is joined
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
