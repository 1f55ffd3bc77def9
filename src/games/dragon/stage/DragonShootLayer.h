#pragma once
#include <set>

#include "games/dragon/room/DSCommandMgr.h"
#include "games/table/arcade/ArcadeLayer.h"
#include "games/table/stage/States.h"
#include "models/table/JackPotModel.h"
#include "ui/View.h"

namespace PvMobile {
class FlushFeverPanel;
class JackPotPanel;
class MissionLayer;
}
namespace Table {
class BetButton;
}

namespace DragonShoot {

class AutoPlayMenu;
class CrashBonus;
class FigurePanel;
class GateCards;
class RateChart;
class ResultEffect;

enum DS_STATE {
    DS_NULL,
    DS_INIT,
    DS_BLIND_BET,
    DS_KEEP_BET,
    DS_BET_WAIT,
    DS_BET_COMPLETE,
    DS_SHOW_DEAL_RESULT,
    DS_DEAL_HANDLE,
    DS_DEAL_WAIT,
    DS_DEAL_LAST_CARD,
    DS_GAME_RESULT,
    DS_SHOW_WIN,
    DS_SHOW_FAIL,
    DS_SHOW_CRASH,
    DS_SCORE,
    DS_SCORE_COUNT,
    DS_SCORE_END,
    DS_CLEAR,
    DS_JP_REWARD,
    DS_FLUSH_FEVER_START,
    DS_FLUSH_FEVER_SCORE,
    DS_FLUSH_FEVER_END,
};

/// The page with the whole game. The server decides every round. Before a paid round, the page shows the account's money minus twice the
/// stake, because the bet takes the stake and an equal post amount.
class DragonShootLayer : public Table::ArcadeLayer, private DSCommandMgrCallbacks, private Pv2::JackPotModelCallbacks {
public:
    static DragonShootLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<DSCommandMgr> commandMgr);
    DragonShootLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<DSCommandMgr> commandMgr);
    ~DragonShootLayer() override;

    DS_STATE State() const { return m_DSState; }

private:
    /// What has been received, until a state handles it.
    enum class News { Setting, Bet, Deal, Result, FeverSetting, FeverEnd, Collection, Award, JackPotSetting, JackPotWon };

    static const Table::StateRow<DragonShootLayer> kStates[DS_FLUSH_FEVER_END + 1];

    // DragonShootLayer.cpp: life cycle, screen and notifications
    void Create() override;
    void Destroy() override;
    void InitUI() override;
    void InitButtons();
    void InitGameObject() override;
    void ProcessCommnad() override;
    void StepGame() override;
    bool HoldsNotices() const override { return State() >= DS_BET_COMPLETE && State() <= DS_DEAL_LAST_CARD; }
    bool IsInRound() const override { return m_DSState.Latest() >= DS_KEEP_BET; }  // true at once after the tap that sends the bet
    void OnRoomLeft() override;
    void OnInitMissionLayer();
    void OnClickContest();
    bool HasActivity() const;
    void CheckIsPrizeActivityComplete();

    using ArcadeLayer::OnJoinFailed, ArcadeLayer::OnLeft;
    void OnJoined(const Pv2::ThemeInfo& theme) override;
    void OnJoinFailed(Pv2::UserJoinGameResult result) override { OnJoinFailed(static_cast<int>(result)); }
    void OnLeft(Pv2::LeaveGameReason reason) override { OnLeft(static_cast<int>(reason)); }
    void OnRecvArcadeSetting() override { m_RecvCodes.insert(News::Setting); }
    void OnRecvArcadeBetResult() override { m_RecvCodes.insert(News::Bet); }
    void OnRecvArcadeDealResult() override { m_RecvCodes.insert(News::Deal); }
    void OnRecvArcadeGameResult() override { m_RecvCodes.insert(News::Result); }
    void OnRecvFlushFeverSetting() override { m_RecvCodes.insert(News::FeverSetting); }
    void OnRecvFlushFeverEnd() override { m_RecvCodes.insert(News::FeverEnd); }
    void OnRecvBonusPlayerData() override { m_RecvCodes.insert(News::Collection); }
    void OnRecvBonusAward() override { m_RecvCodes.insert(News::Award); }
    void OnRecvJPSetting() override { m_RecvCodes.insert(News::JackPotSetting); }
    void OnRecvJPValue() override;
    void OnRecvJPReward() override;
    void OnRecvJPRenew() override;
    bool IsRecvCommand(News news) { return m_RecvCodes.erase(news) > 0; }
    const Received& Last() const { return m_DSCommandMgr->Last(); }
    bool TakeTimer();  // if the timer has run out, stops it and returns true

    // DragonShootLayerBetting.cpp: from the table's settings to the bet
    void StartWaitingForSetting();
    void AwaitSetting();
    void UpdateArcadeSetting();
    void StartBetting();
    void TakeBetCheck();
    void ShowJackPotSetting();
    void OnTapBet();
    bool OnKeepBet();
    void OnClickSetBet();
    void OnClickArcadeDeal();
    bool DoBetMoneyCheck(bool showBox);
    void CheckFlushFeverLogo();
    void EnableBetting(bool on);
    void ShowStake();
    void ShowMoneyLessStake();
    bool IsBetting() const;
    std::int64_t Stake() const { return std::int64_t{m_BetCount} * Last().setting.UnitBet(); }

    // DragonShootLayerRound.cpp: from the bet to the end of the round
    void StartBetWait();
    void AwaitBetResult();
    void RequestDeal();
    void AwaitDeal();
    void ShowDealCard();
    void AwaitDealShown();
    void OfferChoice();
    void AwaitSkip();
    void Choose(Choice choice);
    void StartDealWait();
    void AwaitLastCard();
    void ShowLastCard();
    void AwaitLastCardShown();
    void ShowResultEffect();
    void AwaitResultShown();
    DS_STATE StateAfterResult();
    void ShowWin();
    void AwaitWinShown();
    void ShowFail();
    void ClearSoon();
    void ShowCrash();
    void AwaitCrashShown();
    void StartScore() { m_DSState = DS_SCORE_COUNT; }
    void ShowScoreButton() { m_view.Show("score"); }
    std::int64_t MoneyAfterWin() const;
    void CountScore();
    bool OnScore(std::int64_t target);
    void OnClickScore();
    bool TakeJackPot();
    void StartJackPot();
    void ShowJackPot();
    void StartClear();
    void AwaitClear();
    void Clear();
    void PlayClickUnlessAuto() const;

    // DragonShootLayerFever.cpp: the free games
    void StartFever();
    void AwaitFeverShown();
    void ChangeBg(bool isFever);
    void StartFeverScore();
    void CountFeverScore();
    bool OnFeverScore(std::int64_t target);
    void EndFever() { ChangeBg(false); }
    void CountFeverEnd();

    const engine::Strong<DSCommandMgr> m_DSCommandMgr;
    std::unique_ptr<Pv2::JackPotModel> m_JackPotModel;
    bool m_JackPotInitPending = false;
    std::uint32_t m_jackPotWon = 0;  // the last jackpot that the local player has won; others may win one before it is shown

    Velkor::FiniteState<DS_STATE> m_DSState;
    Velkor::TimedBool m_StateTimer;
    std::set<News> m_RecvCodes;
    std::uint32_t m_BetCount = 0;  // the stake, as a multiple of the room's `UnitBet`
    ArcadeDealResult m_deal;       // the cards on the table
    bool m_Doubled = false;
    bool m_ScoreSkipped = false;
    bool m_AutoRound = false;
    bool m_CrashBonusReady = false;  // `m_crashBonus` shows the cards that the player has collected

    bool m_FlushFever = false;
    std::int64_t m_FeverWin = 0;
    std::uint32_t m_FreeRounds = 0;
    std::set<CardSuit> m_FeverSuits;

    PvMobile::ui::View m_view;
    engine::Strong<Table::BetButton> m_betButton;
    engine::Strong<AutoPlayMenu> m_autoPlay;
    engine::Strong<GateCards> m_cards;
    engine::Strong<FigurePanel> m_figures;
    engine::Strong<CrashBonus> m_crashBonus;
    engine::Strong<RateChart> m_rateChart;
    engine::Strong<ResultEffect> m_resultEffect;
    engine::Strong<PvMobile::FlushFeverPanel> m_feverPanel;
    engine::Strong<PvMobile::JackPotPanel> m_jackPotPanel;
    engine::Strong<PvMobile::MissionLayer> m_missionLayer;
};

}
