#pragma once
#include "games/fpk/room/CommandMgr.h"
#include "games/table/arcade/ArcadeLayer.h"
#include "games/table/arcade/CardBonus.h"
#include "games/table/stage/States.h"
#include "net/CommandTable.h"
#include "ui/View.h"

namespace Pv2 {
class ChatroomModel;
class IGameClient;
}
namespace PvMobile {
class FlushFeverPanel;
class JackPotPanel;
}

namespace FPK {

class AutoPlayMenu;
class CardActor;
class MultiplePanel;
class OddTable;
class PlayMenu;
class WinEffect;
class WinInfo;

enum FPKState {
    FPK_NULL,
    FPK_INIT,
    FPK_WAIT_START,
    FPK_WAIT_BET,
    FPK_BETTING,
    FPK_WAIT_DEAL,
    FPK_DEAL_CARD,
    FPK_WAIT_HOLD_CARD,
    FPK_SEC_DEAL_CARD,
    FPK_WAIT_GAME_RESULT_FLOP,
    FPK_WAIT_GAME_RESULT,
    FPK_SHOW_JP_RESULT,
    FPK_GAME_RESULT,
    FPK_TAKE_MONEY,
    FPK_WAIT_TAKE_ACK,
    FPK_WAIT_MULTIPLE,
    FPK_MULTIPLE,
    FPK_MULTIPLE_END,
    FPK_MULTIPLE_ENDED,
    FPK_FLUSH_FEVER_WAIT_START,
    FPK_FLUSH_FEVER_START,
    FPK_FLUSH_FEVER_WAIT_HIDE,
    FPK_FLUSH_FEVER_WAIT_DEAL,
    FPK_FLUSH_FEVER_DEAL,
    FPK_FLUSH_FEVER_WAIT_HOLD_CARD,
    FPK_FLUSH_FEVER_SEC_DEAL,
    FPK_FLUSH_FEVER_WAIT_GAME_RESULT_FLOP,
    FPK_FLUSH_FEVER_WAIT_GAME_RESULT,
    FPK_FLUSH_FEVER_WAIT_GAME_EFFECT,
    FPK_FLUSH_FEVER_GAME_RESULT,
    FPK_FLUSH_FEVER_FOLD,
    FPK_FLUSH_FEVER_FINISH,
};

/// The page with the whole game. The server judges every hand. Between games, the page shows the account's money minus the bet that is
/// chosen for the next game.
class FPKLayer : public Table::ArcadeLayer {
public:
    static FPKLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    FPKLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    ~FPKLayer() override;

    FPKState State() const { return m_state; }

    // Find the winner and the amount in a marquee message about a jackpot
    static std::string FindMessageNickname(const std::string& broadcast);
    static std::string FindMessageICoinValue(const std::string& broadcast);

private:
    static const Table::StateRow<FPKLayer> kStates[FPK_FLUSH_FEVER_FINISH + 1];
    static const Pv2::CommandTable<FPKLayer> kCommands;

    // FPKLayer.cpp: life cycle, screen, settings and leaving
    void InitUI() override;
    void InitGameObject() override;
    void OnCommand(const Pv2::Command& command) override;
    void StepGame() override;
    std::shared_ptr<Pv2::ChatroomModel> Chatroom() const;  // null if the game client no longer exists
    void Start() { m_state = FPK_INIT; }
    void OnOpenAck(const FPK_ARCADE_ACK& ack);
    void RequestSettings();
    void OnGlobalInfo(const FPK_GLOBAL_INFO& info);
    void OnGameInfo(const FPK_GAME_INFO& info);
    void OnJackPot(std::uint32_t value);
    void OnError(const FPK_ERROR& error);
    void OnRankClick();
    void OnNotEnoughMoney();
    void OnJoinFailed(int result) override;
    bool IsInRound() const override;
    void JudgeLeave() override;
    void OnReserveArcade(const FPK_ARCADE_ACK& ack);
    void Destroy() override;

    // FPKLayerRound.cpp: from the bet to the paid win
    void StartBetting();
    void OnBetMoney();
    void AwaitBet();
    void CountDeal();
    void OnDealCard(const FPK_DEAL_ONE_ACK& deal);
    void AwaitDeal();
    void AwaitCardsOpen();
    void StartHolding();
    void AwaitHold();
    void OnHoldCard();
    void AwaitCardsChanged();
    void OnGameResult(const FPK_DEAL_TWO_ACK& result);
    void AwaitResult();
    void AwaitSecDealEnd();
    void OnSecDealEnd();
    void AwaitJackPotShown();
    void ShowGameResult();
    void ShowTakeMoney();
    void AwaitTake();
    void OnTakeResult(const FPK_TAKE_ACK&) { m_isGetTakeAck = true; }
    void CountWin();
    bool OnScore();  // adds the win to the displayed money, one step per call; returns true when done
    void StartAutoTimer();
    bool HasCards() const;  // true if new cards have been dealt face down, and the server has sent their faces
    void Next();            // goes to the next state in `FPKState`

    // FPKLayerDoubleUp.cpp: double-up, in which the player stakes a win on guesses
    void AwaitDoubleUp();
    void StartDoubleUp();
    void OnDoubleUpHistory(const FPK_DOUBLE_UP_HISTORY& history);
    void OnDoubleUpResult(const FPK_DOUBLE_UP_RESULT& result);
    void AwaitDoubleUpEnd();
    void AwaitLossShown();
    void TakePool();
    void CountPool();
    void ChangeToDoubleUp(bool on);

    // FPKLayerFever.cpp: free games
    void AnnounceFever(const FPK_WIN_INFO& win, std::int64_t firstWin);
    void AwaitFeverStart();
    void StartFever() { ChangeToFlushFever(true); }
    void AwaitFeverShown();
    void RequestFreeGame();
    void OnFeverCard(const FPK_FEVER_GAME_ACK& deal);
    void AwaitFolded();
    void DealFreeGame();
    void AwaitFreeCardsOpen();
    void StartFeverHolding();
    void AwaitFeverHold();
    void OnHoldFeverCard();
    void OnFeverResult(const FPK_FEVER_DEAL_TWO_ACK& result);
    void AwaitFeverSecDealEnd();
    void OnFeverSecDealEnd();
    void ShowCardsBonus();
    void ShowFeverResult();
    void CountFeverResult();
    bool OnFeverScore(std::int64_t target);
    void AwaitNextFreeGame();
    void FinishFever();
    void ChangeToFlushFever(bool on);

    static constexpr int kDealsWithoutReservation = 10;
    /// Number of bets since the player got a machine, which is their place in the room. Only counted up to 11: after more than 10 bets, the
    /// client reserves the machine when the player asks to leave.
    static inline int m_betTimes = 0;
    static inline int m_reserveArcadeNo = 0;  // number of the machine that was reserved last; 0 if none has been reserved yet

    const engine::Strong<CommandMgr> m_commandMgr;
    std::weak_ptr<Pv2::IGameClient> m_gameClient;
    std::vector<engine::Subscription> m_subscriptions;

    Velkor::FiniteState<FPKState> m_state;
    Velkor::TimedBool m_autoTimer;  // when it runs out, automatic play presses the next button
    Hand m_cards;
    FPK_WIN_INFO m_dealtWin;
    FPK_DEAL_TWO_ACK m_result;
    FPK_FEVER_DEAL_TWO_ACK m_feverResult;
    bool m_isGetCommand = false;  // the answer that the current state waits for has been received
    bool m_isGetTakeAck = false;
    std::int64_t m_feverWin = 0;
    /// Win of the hand that started this series of free games. 0 if that hand was itself a free game, since its win has been added already.
    std::int64_t m_firstWin = 0;

    PvMobile::ui::View m_view;
    engine::Strong<CardActor> m_cardActor;
    engine::Strong<PvMobile::JackPotPanel> m_jackPotPanel;
    engine::Strong<PvMobile::FlushFeverPanel> m_feverPanel;
    engine::Strong<PlayMenu> m_playMenu;
    engine::Strong<AutoPlayMenu> m_autoPlay;
    engine::Strong<MultiplePanel> m_multiplePanel;
    engine::Strong<WinInfo> m_winInfo;
    engine::Strong<WinEffect> m_winEffect;
    engine::Strong<OddTable> m_oddTable;
    Table::CardBonus m_cardBonus;
};

}
