/*
 * Keeps what a lobby screen needs to show the slot machine: the settings and pay tables of its
 * modes, the jackpot amounts and flags, the last jackpot notice and the rankings. After `Start`,
 * the screen drives the model by calling `ProcessCommand`. The table `kCommands` leads received
 * commands to the private handlers, which store data for the getters or tell the listener. Bet
 * results, prizes, won jackpots and boxes are passed on without being stored, so a screen has to
 * be listening when they arrive.
 */
#pragma once
#include "models/base/PokerServiceModel.h"
#include "models/contests/RankingMultipleModel.h"
#include "models/wire/chance/SlotRecords.h"

namespace Pv2 {

// The empty bodies let a screen override just the events it shows. Records come by value, so a
// listener may keep its copy after the call.
class PokerSlotModelCallbacks : public Velkor::Watched {
public:
    virtual ~PokerSlotModelCallbacks() = default;

    virtual void OnPlayerBetResult(PokerSlotPlayerBetDataResult) {}
    virtual void OnPlayerBetPrize(PokerSlotPlayerBetPrize) {}
    virtual void OnPlayerGotJP(PokerSlotPlayerGotJP) {}
    virtual void OnPlayerGotBox(PokerSlotPlayerGotBox) {}
    virtual void OnPlayerDecreaseMoney(PokerSlotDecreaseMoney) {}
    virtual void OnPlayerIncreaseMoney(PokerSlotIncreaseMoney) {}
    virtual void OnPokerSlotJP(PokerSlotJP) {}
    virtual void OnIsScoreDouble(bool) {}
    virtual void OnPokerSlotRunning(bool) {}
    virtual void OnPokerSlotJpFlag(PokerSlotJPFlag) {}
    virtual void OnPokerSlotGotJPNotify() {}
    virtual void InitPokerSlotSetting() {}  // an older server has sent its settings
    virtual void OnPokerSlotMultipleInfo(unsigned /*orderId*/, MultipleInfo) {}
};

/// The lobby's slot machine. Its screen must regularly call `GetSlotRankingModel()->ProcessRankingCommand()`. Main thread only.
class PokerSlotModel : public PokerServiceModel, public HasCallBackDelegate<PokerSlotModelCallbacks>, private RankingMultipleModelCallback {
public:
    PokerSlotModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host);

    void Start() override;
    // Only the listener is dropped. The getters still return the last known data afterwards.
    void Stop() override { ResetCallBackDelegate(); }
    void ProcessCommand() override;
    void ResetCallBackDelegate() { SetCallBackDelegate(nullptr); }

    void RequestPokerSlot();
    void PlayerBet(PokerSlotMode mode);  // does nothing unless the machine is running and has this mode

    bool IsRunning() const { return m_running; }
    PokerSlotNewSetting* GetPokerSlotSetting();  // the current mode's setting; may be null. Valid until the next `ProcessCommand`.
    // Refers to the model's own list, which the next settings message overwrites. Copy it to keep
    // or compare it.
    const std::vector<PokerSlotNewSetting>& GetPokerSlotSettingSet() const { return m_settings; }
    PokerSlotPrizeSetting GetPokerSlotPrizeSetting(PokerSlotMode mode) const;
    const std::vector<PokerSlotPrizeSetting>& GetPokerSlotPrizeSetting() const { return m_payTables; }
    std::uint32_t GetSlotJPAmount(PokerSlotMode mode) const;
    bool GetSlotJPFlag(PokerSlotMode mode) const;
    const PokerSlotJPNotify& GetPokerSlotJPNotify() const { return m_lastJackPot; }

    // The rankings, one for each mode. Screens choose a ranking by its order id, which is the mode. Null before `Start`.
    std::shared_ptr<RankingMultipleModel> GetSlotRankingModel() const { return m_rankings; }
    std::shared_ptr<RankingBaseModel> GetSlotRankingModel(PokerSlotMode mode) const;
    std::string GetSlotRankingWebLink(PokerSlotMode mode) const;
    void RequestSlotRank();
    // The ranking's command becomes the content of a slot command, so it travels over this model's
    // service.
    void SendSlotRankingCommand(const Command& command) { SendCommand(Command(SlotCode::AskRanking, command)); }

    // This is a plain field, so changing it tells nobody. A screen that switches modes has to read
    // `GetPokerSlotSetting` again.
    PokerSlotMode m_currentMode = PokerSlotMode::Small;  // the mode that the screen shows

private:
    using Callbacks = PokerSlotModelCallbacks;
    static const CommandTable<PokerSlotModel> kCommands;

    void OnBetResult(const PokerSlotPlayerBetDataResult& result) { m_listener.Tell(&Callbacks::OnPlayerBetResult, result); }
    void OnPrize(const PokerSlotPlayerBetPrize& prize) { m_listener.Tell(&Callbacks::OnPlayerBetPrize, prize); }
    void OnJackPot(const PokerSlotPlayerGotJP& won) { m_listener.Tell(&Callbacks::OnPlayerGotJP, won); }
    void OnBox(const PokerSlotPlayerGotBox& box) { m_listener.Tell(&Callbacks::OnPlayerGotBox, box); }
    void OnDecrease(const PokerSlotDecreaseMoney& change);
    void OnIncrease(const PokerSlotIncreaseMoney& change);
    void OnOldDecrease(std::uint32_t value1, std::uint32_t value2);
    void OnOldIncrease(std::uint32_t value1, std::uint32_t value2);
    void CheckOldVersion(const PokerSlotPlayerSlotSetting& settings);
    // Replaces the whole list, so a setting that the new message leaves out is gone. The
    // assignment can also move or destroy the old elements, so pointers to them must not be kept.
    void OnSettings(const std::vector<PokerSlotNewSetting>& settings) { m_settings = settings; }
    void OnPayTable(const std::vector<PokerSlotPrizeSetting>& tables) { m_payTables = tables; }
    void OnRunning(bool running);
    void OnJackPots(const PokerSlotJP& amounts);
    void OnJackPotFlags(const PokerSlotJPFlag& flags);
    void OnJackPotNotice(const PokerSlotJPNotify& notice);
    // Gets a reader on the content, while the other handlers get values that are already decoded.
    void OnRanking(Velkor::MemoryReader& content);
    void OnSlotMultipleInfo(unsigned orderId, MultipleInfo info) override;

    std::vector<PokerSlotNewSetting> m_settings;
    std::vector<PokerSlotPrizeSetting> m_payTables;
    // False at first, so a new model ignores bets until this changes.
    bool m_running = false;
    bool m_legacy = false;  // the server uses the older commands
    PokerSlotJP m_jackPots;
    PokerSlotJPFlag m_jackPotFlags;
    PokerSlotJPNotify m_lastJackPot;
    std::shared_ptr<RankingMultipleModel> m_rankings;
};

}
