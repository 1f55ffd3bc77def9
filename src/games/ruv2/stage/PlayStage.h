#pragma once
#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "core/StateTable.h"
#include "games/ruv2/room/CommandMgr.h"
#include "games/ruv2/rules/UserHandCard.h"
#include "games/ruv2/views/Assets.h"
#include "games/ruv2/views/results/ResultPanel.h"
#include "games/ruv2/views/results/RoundResultPanel.h"
#include "games/table/views/TableFrame.h"
#include "ui/layers/Patience.h"

namespace PvMobile {
class CountDownBar;
class EmoticonPanel;
class WaitJoinLayer;
}

namespace Ruv2 {

class Dealer;
class EndCardEffect;
class HandCardMgr;
class MagnificationHint;
class PlayerActionMgr;
class PlayerInformation;
class PlayHint;
class RoundInfo;
class TurnArrow;
class UserPlayPanel;

/// Big Two's play stage, from the player's first game until they return to the lobby. Its states wait for records in the command manager,
/// and for the animations of the views. It uses screen seats: 0 is the local player's, followed by right, top and left.
class PlayStage : public PvMobile::StageBase,
                  public PvMobile::GameStage,
                  public PvMobile::BasePanelManager,
                  public Ruv2CommandMgrCallback,
                  public PlayerIntents {
public:
    enum GameState {
        GAME_STATE_NONE,
        GAME_STATE_INITIAL,
        GAME_STATE_REPLACEMENT,
        GAME_STATE_ROUND_START,
        GAME_STATE_CHANGE_CARD,
        GAME_STATE_PLAYING,
        GAME_STATE_ROUND_RESULT,
        GAME_STATE_CHECK_NEXT_ROUND,
        GAME_STATE_GAME_RESULT,
        GAME_STATE_AFTER_RESULT = 10,
        GAME_STATE_REJOIN,
        GAME_STATE_REALLOCATE,
        GAME_STATE_LEAVE,
    };

    static PlayStage* Create();  // null if Big Two has no command manager
    PlayStage();
    ~PlayStage() override;
    using StageBase::Init;
    bool Init(engine::Strong<CommandMgr> commandMgr);

    void StageBegin() override;
    void StageProcess(float) override;
    void StageEnd() override;
    GameState State() const { return m_gameState; }

    // Called by the application
    void KeyBackClicked() override { ShowLeaveMsg(); }
    void OnAppStatusChanged(PvMobile::APP_STATUS status) override;
    void OnDisconnected() override;
    void OnJoinFailed(PvMobile::GameClientId) override;
    // Never called: `CrossGame` passes commands directly to the command manager.
    void OnCommand(PvMobile::GameClientId, const Pv2::Command& command) override { m_commandMgr->OnCommand(command); }

private:
    enum RoundInitialState { ROUND_INIT_NONE, ROUND_INIT_OPEN, ROUND_INIT_CUT, ROUND_INIT_DEAL, ROUND_INIT_DONE };
    enum ChangeCardState { CHANGE_CARD_NONE, CHANGE_CARD_CHOOSE, CHANGE_CARD_EXCHANGE, CHANGE_CARD_APPLY, CHANGE_CARD_FINISH };
    enum AutoPlayState { AUTO_PLAY_IDLE, AUTO_PLAY_START, AUTO_PLAY_WAIT };
    enum RoundResultState {
        ROUND_RESULT_NONE,
        ROUND_RESULT_BEGIN,
        ROUND_RESULT_FLY_OUT,
        ROUND_RESULT_FLY_IN = 4,
        ROUND_RESULT_SHOCK,
        ROUND_RESULT_END_EFFECT,
        ROUND_RESULT_PANEL,
        ROUND_RESULT_DONE,
    };

    template <class State>
    using Step = Velkor::StateRow<PlayStage, State, bool>;

    /// Data that stay valid until the player returns to the lobby, even if they play several games.
    struct Stay {
        std::uint32_t myAccountId = 0;
        LeaveRoomReason leaveReason = LEAVE_NONE;
        bool autoPlayByTimeUp = false;  // time-outs have started automatic play once, and the player isn't warned again
        bool isClientLeft = false;      // the player has left the room, not only the table; no commands can arrive
        bool joinsWhenLeft = false;     // in `GAME_STATE_REJOIN`, join the room again if the player has left it
        bool rejoined = false;          // another table has been found, or the room joined again, and the next round hasn't begun yet
        bool rests = false;             // the stage has stopped; another one follows, usually when the player closes a message box
        bool isDisconnected = false;
    };
    /// Data of a game, which begins in `EnterInitial`. Here and in `Round`, data from the server aren't cleared: they stay until the server
    /// sends new ones.
    struct Game {
        std::map<std::uint32_t, UserInfo> users;
        std::array<std::uint32_t, kSeats> seatAccountIds{};
        int roundNumber = 0;
        RankResultData rankData;
        GameResultInfo gameResult;
        bool gameResultShown = false;
    };
    /// Data of a round, which begins in `InitNewRound`.
    struct Round {
        bool roundDealt = false, pauseUsed = false, oneCardLeft = false;
        RoundResultInfo roundResult;
        // Set in `OpenRound`
        MagnificationInfo magnificationInfo;
        std::uint32_t firstAccountId = 0;
        std::map<std::uint32_t, int> remainingCards;
        int timeUpCount = 0;
        // Set in `EnterChangeCard`, and during the exchange
        Cards changeCards;
        ChangeThreeResult changeResult;
        bool changeSent = false;
        // Flags about the progress of the round
        bool roundInProgress = false;  // true from the start of a game or a round until the round's result
        bool dealing = false;          // true from a deal until an exchange; stays true in rooms without one
        bool playPanelShown = true;    // whether `m_playPanel` has been shown; valid from `EnterPlaying` on
    };
    /// Data of a turn, which begins in `TurnPlayer`. `ClearTable` ends the last one of a round.
    struct Turn {
        std::uint32_t currentTurnAccountId = 0;
        PokerHand lastDiscard;     // the combination to beat; `HAND_NONE` if the player leads
        bool mustAnswer = false;   // the local player must beat `lastDiscard` or pass
        bool autoPlayDue = false;  // in the local player's turn, true until automatic play has played
    };

    // The z-order of the table layer's children
    enum Z {
        Z_TABLE = -1,
        Z_DEALER = 20,
        Z_COUNT_DOWN = 60,
        Z_SEATS = 65,
        Z_ROUND_RESULT = 70,
        Z_HAND = 80,
        Z_PANEL = 85,
        Z_ARROW = 90,
        Z_GAME_RESULT = 90,
        Z_ACTIONS = 100,
        Z_EXCHANGE = 110,
        Z_END_EFFECT = 140,
        Z_SYSTEM = 150,
        Z_EMOTICONS = 154,
        Z_SEATS_IN_FRONT = 155,
        Z_HINTS = 158,
        Z_WAIT_JOIN = 161,
        Z_NOTICES = 200,
    };
    static constexpr engine::Vec2 kOwnClock{0.914f, 0.375f}, kResultClock{0.854f, 0.09f};

    // PlayStage.cpp: the stage itself, and the beginning of games and rounds
    void BuildTable();
    void EnterInitial();
    bool StateInitial();
    void EnterReplacement() { m_commandMgr->SendRequestReplacementInfo(); }
    bool StateReplacement();
    void EnterRoundStart();
    bool StateRoundStart();
    void OpenRound();
    void CutCard();
    void DisableInfo();
    void DealCard();
    bool IsDealerDone();
    void TakeDealtCards();
    void InitNewRound();
    void ClearTable();
    void ShowControls(bool on);
    void PlayRoundMusic(bool isContest, bool isLastCard = false);
    void UpdateRound();
    void UpdatePlayerRank();
    std::vector<Pv2::RankOrderInfo> GetRanks() const;
    int GetSeatByAccountId(std::uint32_t accountId) const;  // -1 if the player isn't at the table
    const RoomDefaultSetting& Room() const { return m_commandMgr->m_roomDefaultSetting; }
    const std::string& ThemeName() const { return m_commandMgr->GetJoinedTheme().themeName; }
    int GetMagnification() const {
        const MagnificationInfo& round = m_round.magnificationInfo;
        return round.magnificationOff ? round.magnificationOff : round.magnification;
    }

    // PlayStageExchange.cpp: the exchange of cards
    void EnterChangeCard();
    bool StateChangeCard();
    void ShowChangeThreeHint();
    void ShowChangeNotice();
    void EnterChoose();
    bool IsChosen();
    void EnterExchange();
    void EnterApply();
    bool ResetHandCardByChanged();
    void EnterChangeFinish() { m_commandMgr->SendRequestChangeFinish(); }
    void SendRequestChangeCard(Indexes indexes);
    void OnChangeCardTimeUp();
    void OnBtnChangeCardClick() override;
    void OnBtnChangeNoCardClick() override;

    // PlayStageEvents.cpp: events from the server
    void EnterPlaying();
    bool StatePlaying();
    bool LastWinnerLeads() const { return m_game.roundNumber != 1 && m_userHandCard.HasRule(RULE_WINNER_LEADS); }
    void ShowUserIsFirstPlayerHint();
    void ShowOtherIsFirstPlayerHint();
    void OnPlayActionInfo(const PlayActionInfo& info);
    void PassProcess(const PlayActionInfo& info);
    void DiscardProcess(const PlayActionInfo& info);
    void DoDiscard(std::uint32_t accountId, const PokerHand& hand);
    void EndPlaying();
    void OnReceivePlayerLostLink(const PlayerLostLink& link) override;
    void OnReceivePlayerAgent(const AgentInfo& info) override;
    void OnPermitEnableAgent(unsigned accountId, bool isAgent) override;
    void OnReceivePause(unsigned seconds) override;
    void OnReceiveCancelHourGlass(unsigned accountId) override;

    // PlayStageTurn.cpp: the players' turns, and automatic play
    bool IsMyTurn() const { return m_turn.currentTurnAccountId == m_stay.myAccountId; }
    /// True if it is the local player's turn, and the server has answered their last play. `HandCardMgr` can ignore touches even then.
    bool MaySend() const { return IsMyTurn() && !m_commandMgr->getIsSendDiscardOrPass(); }
    PokerHand GetSelection() const;
    void TurnPlayer(std::uint32_t accountId);
    void CheckLastHand();
    void ResetPlayPanelButton();
    void ShowOtherTurn(int seat);
    void ShowOwnButtons();
    void StartOwnClock(float seconds);
    void StartOtherClock(int seat, float seconds, float scale);
    void OnRefused(int hint);
    void UpdateHandTypeButtons();
    void UpdateKeepButton();
    void Submit(const PokerHand& hand);
    void Send(const PokerHand& hand);
    void OnSelectedCards(unsigned count) override;
    void OnBtnDiscardClick() override;
    void OnBtnPassClick() override;
    void OnBtnKeepClick() override;
    void OnBtnCancelKeepClick() override;
    void OnBtnResetClick() override;
    void OnBtnHandTypeClick(PokerHandType type) override;
    void OnBtnPauseClick() override;
    void OnBtnAutoEnabledClick() override;
    void OnBtnAutoDisabledClick() override;
    void OnDiscardTimeup();
    bool TryDiscard() const;
    void SystemDiscard();
    void SetAutoPlay(bool on);
    void AutoPlayProcess();
    bool IsAutoPlayMade();
    void AutomationPlay();

    // PlayStageResults.cpp: the results of rounds and games
    void EnterRoundResult();
    bool StateRoundResult();
    void EnterResultBegin();
    void EnterFlyOut();
    void EnterFlyIn();
    void EnterShock();
    void EnterEndEffect();
    void EnterResultPanel();
    bool AreCardsAtRest();
    bool IsEndEffectOver();
    bool IsResultPanelOver() { return !m_roundResultPanel->IsShowing(); }
    void OnRoundResultTimeup();
    bool StateCheckNextRound();
    void EnterGameResult();
    bool StateGameResult();
    void ShowChoice();
    void IsShowCommentedApp(std::int32_t moneyChange);

    // PlayStageLeaving.cpp: how the player gets to another table, or back to the lobby
    bool HasNoTable() const { return m_commandMgr->m_isRoomLeft || m_stay.isClientLeft; }
    void CheckLeavePlay();
    bool StateAfterResult();
    void EnterRejoin();
    bool StateRejoin();
    void EnterReallocate();
    bool StateReallocate();
    void EnterLeave();
    bool StateLeave();
    void CheckPatience();
    void ShowUnopened();
    void OnAllocatedReason(RoomAllocatePermission permission) override;
    void UpdatePendingNumber(int players) override;
    void OnCancelAllocated(RoomAllocatePermission permission) override;
    void OnBtnCancelAllocated();
    void OnClientJoined();
    void OnClientLeft(int reason);
    void Rest();
    void ShowLeaveMsg();
    std::string LeaveQuestion() const;
    void WithdrawLeaveQuestion();
    std::uint64_t CalculateAFineByQuitRoom() const;
    void OnMsgLeaveGame();
    void OnMsgRejoinGame();
    void OnResultTimeup();

    engine::Strong<CommandMgr> m_commandMgr;
    engine::Subscription m_onJoined, m_onLeft;
    Velkor::FiniteState<GameState> m_gameState;
    Velkor::FiniteState<RoundInitialState> m_roundInitialState;
    Velkor::FiniteState<ChangeCardState> m_changeCardState;
    Velkor::FiniteState<AutoPlayState> m_autoPlayState;
    Velkor::FiniteState<RoundResultState> m_roundResultState;

    PvMobile::Patience m_patience;
    UserHandCard m_userHandCard;  // also has the room's rules
    Stay m_stay;
    Game m_game;
    Round m_round;
    Turn m_turn;

    Table::TableFrame m_frame;
    engine::Strong<engine::Node> m_tableLayer, m_changeCardBg, m_waitingSign;
    engine::Strong<RoundInfo> m_roundInfo;
    engine::Strong<Dealer> m_dealer;
    engine::Strong<HandCardMgr> m_handCardMgr;
    engine::Strong<PlayerActionMgr> m_actionMgr;
    engine::Strong<UserPlayPanel> m_playPanel;
    engine::Strong<PlayHint> m_playHint;
    engine::Strong<PlayerInformation> m_playerInformation;
    engine::Strong<TurnArrow> m_turnArrow;
    engine::Strong<MagnificationHint> m_magnificationHint;
    engine::Strong<PvMobile::CountDownBar> m_countDownBar;
    engine::Strong<PvMobile::WaitJoinLayer> m_waitJoinLayer;
    engine::Strong<PvMobile::EmoticonPanel> m_emoticonPanel;
    engine::Strong<EndCardEffect> m_endCardEffect;
    engine::Strong<RoundResultPanel> m_roundResultPanel;
    engine::Strong<ResultPanel> m_resultPanel;
};

}
