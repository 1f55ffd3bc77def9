#pragma once
#include <set>

#include "lobby/slot/AutoPlay.h"
#include "lobby/slot/SlotMachine.h"
#include "models/chance/PokerSlotModel.h"
#include "ui/layers/LoadingHold.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

class BroadcastView;
class MissionLayer;
class RewardLayer;

/// The page of the slot machine. It can only be played from inside a room of Big Two, so the page first asks the lobby to join one. The
/// platform decides the result of each spin.
class SlotLayer : public SwitchLayer, public Pv2::PokerSlotModelCallbacks {
public:
    enum POKER_SLOT {
        POKER_SLOT_WAIT_THEMES,
        POKER_SLOT_LOADING,
        POKER_SLOT_JOINING,
        POKER_SLOT_WAIT_SETTING,
        POKER_SLOT_IDLE,
        POKER_SLOT_WAIT_RESULT,
        POKER_SLOT_ROLLING,
        POKER_SLOT_SHOW_RESULT,
        POKER_SLOT_GET_BOX,
        POKER_SLOT_OPEN_BOX,
        POKER_SLOT_JACKPOT,
        POKER_SLOT_CLOSED,
    };

    /// Returns null if the slot machine's model doesn't exist.
    static SlotLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, bool showsDiamonds) {
        return engine::Make<SlotLayer>(std::move(userClient), showsDiamonds);
    }
    SlotLayer();
    ~SlotLayer() override;
    using SwitchLayer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient, bool showsDiamonds);

    POKER_SLOT GetState() const { return m_state; }
    void RunHide() override;
    void OnBackGame(engine::Object*) override { OnClickHideLayer(); }

    void OnPlayerBetResult(Pv2::PokerSlotPlayerBetDataResult answer) override { ShowErrorMessage(answer.result); }
    void OnPlayerBetPrize(Pv2::PokerSlotPlayerBetPrize prize) override;
    void OnPlayerGotJP(Pv2::PokerSlotPlayerGotJP won) override;
    void OnPlayerGotBox(Pv2::PokerSlotPlayerGotBox box) override;
    void OnPlayerDecreaseMoney(Pv2::PokerSlotDecreaseMoney) override { UpdateMoney(); }
    void OnPokerSlotJP(Pv2::PokerSlotJP amounts) override;
    void OnPokerSlotMultipleInfo(unsigned orderId, Pv2::MultipleInfo info) override;

protected:
    void Update(float dt) override;
    void Destroy() override { EndLoading(); }
    bool OnTouchBegan(engine::Touch& touch) override;

private:
    /// The result of a spin, and the state that shows it.
    struct Result {
        SlotMachine::Symbols symbols = {};
        std::uint32_t win = 0;
        POKER_SLOT shownBy = POKER_SLOT_SHOW_RESULT;
    };

    void CreateMachine(bool showsDiamonds);
    Pv2::PokerSlotNewSetting* Setting() const { return m_model->GetPokerSlotSetting(); }  // the chosen bet's settings; may be null

    void Enter(POKER_SLOT state);
    void Mark();                                    // notes the time; later waits are measured from here
    bool Passed(std::uint64_t milliseconds) const;  // true if this much time has passed since `Mark`
    bool Reaches(int step, std::uint64_t milliseconds);
    void StepWaitThemes();
    void StepLoading();
    void StepJoining();
    void StepWaitSetting();
    void StepIdle();
    void StepWaitResult();
    void StepRolling();
    void StepShowResult();
    void StepGetBox();
    void StepOpenBox();
    void StepJackPot();
    void EndLoading();
    void GiveUp();

    void StartBet();
    void TakeResult(const Result& result);
    void PlayStartSound();
    void ShowErrorMessage(Pv2::SlotBetResult result);
    std::uint32_t NeededMoney() const;
    bool LacksMoney() const;
    void UpdateMoney();
    void ShowMoney();
    void ShowBet();
    void ShowMode();
    void UpdateOnlineJp(std::uint32_t amount);
    void UpdateRanking();
    static void CheckIsPrizeActivityComplete();

    void OnClickAddRound();
    void OnClickReduceRound();
    void OnClickSwitchButton(Pv2::PokerSlotMode mode);
    void OnClickRewardLayer();
    void OnClickRankLayer();
    void OnClickMissionLayer();
    void OnClickHideLayer();
    void DoLeft();

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::shared_ptr<Pv2::PokerSlotModel> m_model;
    POKER_SLOT m_state = POKER_SLOT_WAIT_THEMES;
    std::uint64_t m_mark = 0;  // time of the last `Mark`
    float m_waited = 0;        // seconds since the last `Mark`, without the time that the player spent in another app
    int m_step = 0;            // how far the current state has got; see `Reaches`
    bool m_startSoundPending = false;
    LoadingHold m_loading;
    Result m_result;
    AutoPlay m_autoPlay;
    std::optional<std::uint32_t> m_shownJackPot;
    std::set<Pv2::PokerSlotMode> m_multiples;  // each bet has its own ranking; here are the bets whose ranking multiplies points now
    engine::Strong<SlotMachine> m_machine;
    engine::Strong<BroadcastView> m_marquee;
    // The pay table and the missions; null until the player opens them for the first time
    engine::Strong<RewardLayer> m_rewardLayer;
    engine::Strong<MissionLayer> m_missionLayer;
};

}
