/*
 * Runs the slot machine's page as a state machine: `Update` calls one step method per frame, and
 * the steps change the state with `Enter`. The opening finds a room, loads, joins and waits for
 * the settings. From the idle state, `StartBet` sends a bet. The callbacks for a prize, a jackpot
 * or a box pass their result to `TakeResult`, after which the steps stop the reels and present the
 * win. Times count from the last `Mark`, and `m_step` records how far a state has got. `DoLeft`
 * sets the closed state, which ends all steps.
 */
#include "lobby/slot/SlotLayer.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "app/names/SharedNames.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/missions/MissionLayer.h"
#include "lobby/notices/AnnounceFinished.h"
#include "lobby/notices/BroadcastView.h"
#include "lobby/ranking/DefaultRanking.h"
#include "lobby/ranking/GameRanking.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/slot/RewardLayer.h"
#include "lobby/store/CollapseView.h"
#include "models/PokerServiceManager.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/RollNumber.h"

namespace PvMobile {
namespace {

using engine::Events;
using Pv2::PokerSlotMode;
using Velkor::FillText;
using Effect = SlotMachine::Effect;

constexpr std::uint32_t kSlotThemeId = 25001111;  // the slot machine's tasks have this number instead of a room's id
constexpr std::uint32_t kMoneyFactor = 3;         // for a spin, the player must have this many times the bet
constexpr std::uint32_t kUsualBet = 1000;
constexpr Pv2::SlotBetResult kTooLittleMoney = -1, kTooLittleMoneyAtPlatform = -2;
// Three different symbols, on which the reels stop if no result arrives in time.
constexpr SlotMachine::Symbols kNothing = {8, 7, 6};
constexpr float kJackPotRollSeconds = 60;
constexpr int kJackPotDigits = 8;

// Milliseconds after `Mark`
constexpr std::uint64_t kThemesFrom = 200, kJoinedFrom = 400;
constexpr std::uint64_t kStartSoundAt = 400, kReelsStopAt = 2500, kResultFrom = 3000, kMoneyFrom = 1300;
constexpr std::uint64_t kWinAt = 800, kScoreAt = 500, kScoreEnds = 1800;
constexpr std::uint64_t kDiamondLandsAt = 3080, kGetBoxEnds = 4000, kOpenBoxEnds = 3000, kAmountAt = 800, kJackPotEnds = 5000;
// `Mark` resets `m_waited`, so the limit for the opening applies to each of its states, not to
// their sum.
constexpr float kLongestOpening = 20, kLongestSpin = 60;  // seconds to wait for the platform, compared with `m_waited`

std::shared_ptr<Pv2::PrizeActivityModel> Tasks() { return Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel(); }
bool HasTasks() { return Tasks() && Tasks()->GetIsHaveActivity(kSlotThemeId); }

}

SlotLayer::SlotLayer() : SwitchLayer("SlotLayer", LOBBY_LAYER_SLOT) {}
SlotLayer::~SlotLayer() = default;

bool SlotLayer::Init(std::shared_ptr<Pv2::IUserClient> userClient, bool showsDiamonds) {
    const Pv2::PokerServiceManager& services = *Pv2::PokerServiceManager::Instance();
    m_userClient = std::move(userClient);
    m_model = services.GetPokerSlotModel();
    if (!m_model || !SwitchLayer::Init()) return false;

    LoadingView& loading = *LoadingView::Instance();
    loading.SetLayerType(LOBBY_LAYER_SLOT);
    m_loading.Begin(LoadingHold::Download);
    loading.SetLoadingText("");
    Mark();

    ThemeInfoManager::Instance()->SetGameId(Pv2::PlatformGame::BigTwo);
    ThemeInfoManager::Instance()->ClaerTheme(Pv2::PlatformGame::BigTwo);
    CrossGame::Instance()->FindThemes(GameClient::BigTwo);
    if (Tasks()) Tasks()->RequestByThemeId(kSlotThemeId);
    if (const auto missions = services.GetBoxMissionModel()) missions->Stop();
    m_model->SetCallBackDelegate(this);
    // Settings that are still fresh are used again. Then `StepWaitSetting` finds them at once and
    // doesn't wait for an answer.
    if (m_model->IsOld()) m_model->RequestPokerSlot();
    if (const auto rankings = m_model->GetSlotRankingModel()) rankings->RequestAllRankingList();
    CreateMachine(showsDiamonds);
    return true;
}

void SlotLayer::CreateMachine(bool showsDiamonds) {
    m_machine = SlotMachine::Create(showsDiamonds);
    AddChild(m_machine, -1);
    m_machine->OnClick("spin", {this, &SlotLayer::StartBet});
    m_machine->OnClick("betSmall", {this, [this] { OnClickSwitchButton(PokerSlotMode::Small); }});
    m_machine->OnClick("betBig", {this, [this] { OnClickSwitchButton(PokerSlotMode::Big); }});
    m_machine->OnClick("slotAwards", {this, &SlotLayer::OnClickRewardLayer});
    m_machine->OnClick("slotRank", {this, &SlotLayer::OnClickRankLayer});
    m_machine->OnClick("slotActivity", {this, &SlotLayer::OnClickMissionLayer});
    m_machine->OnClick("slotBack", {this, &SlotLayer::OnClickHideLayer});
    UpdateMoney();
    // The settings may not have arrived yet. Then this shows the usual bet, and `StepWaitSetting`
    // calls it again.
    ShowMode();

    m_marquee = BroadcastView::Create(Pv2::kShowInLobby, User().m_gameId);
    m_marquee->SetPosition(DisplayFix::Percent({0.5f, 0.925f}));
    AddChild(m_marquee, 100);
}

// --- States

void SlotLayer::Update(float dt) {
    using Step = void (SlotLayer::*)();
    // The state is the index into this table, so the entries must have the same order as the
    // enumeration. The assertion below checks only their number. `POKER_SLOT_CLOSED` has no entry,
    // so `Update` must return before the lookup.
    static constexpr Step kSteps[] = {
        // by state
        &SlotLayer::StepWaitThemes, &SlotLayer::StepLoading,    &SlotLayer::StepJoining, &SlotLayer::StepWaitSetting,
        &SlotLayer::StepIdle,       &SlotLayer::StepWaitResult, &SlotLayer::StepRolling, &SlotLayer::StepShowResult,
        &SlotLayer::StepGetBox,     &SlotLayer::StepOpenBox,    &SlotLayer::StepJackPot,
    };
    static_assert(std::size(kSteps) == POKER_SLOT_CLOSED);
    if (m_state == POKER_SLOT_CLOSED) return;
    m_waited += dt;
    if (m_marquee->HasData()) m_marquee->ShowBroadcastView();
    UpdateRanking();
    // This relies on all states of the opening coming before `POKER_SLOT_IDLE` in the enumeration.
    // `TakeResult` makes the same comparison.
    if (m_state < POKER_SLOT_IDLE && m_waited > kLongestOpening) return GiveUp();
    (this->*kSteps[m_state])();
}

void SlotLayer::Enter(POKER_SLOT state) {
    m_state = state;
    m_step = 0;
    // `POKER_SLOT_IDLE` and `POKER_SLOT_ROLLING` still measure their time from the last `Mark`. For `POKER_SLOT_ROLLING`, that is normally
    // the time of the bet.
    if (state != POKER_SLOT_ROLLING && state != POKER_SLOT_IDLE) Mark();
    // This must come before the calls of `PlayEffect` below, or it would remove the new effect
    // instead of the old one.
    m_machine->RemoveEffect();
    if (state == POKER_SLOT_IDLE) CheckIsPrizeActivityComplete();
    if (state == POKER_SLOT_GET_BOX) m_machine->PlayEffect(Effect::GetBox);
    if (state == POKER_SLOT_OPEN_BOX) m_machine->PlayEffect(Effect::OpenBox);
    if (state == POKER_SLOT_JACKPOT) m_machine->PlayEffect(Effect::JackPot);
}

void SlotLayer::Mark() {
    m_mark = Velkor::TickClock::Now();
    m_waited = 0;
}

bool SlotLayer::Passed(std::uint64_t milliseconds) const { return Velkor::TickClock::Now() - m_mark > milliseconds; }

/// Returns true once: when the current state is at this step, and this much time has passed since `Mark`. Then the next step begins.
bool SlotLayer::Reaches(int step, std::uint64_t milliseconds) {
    // The step is compared first, so a step that is done can't run again, however much time
    // passes. `Enter` sets `m_step` back to 0 for the next state.
    if (m_step != step || !Passed(milliseconds)) return false;
    ++m_step;
    return true;
}

void SlotLayer::StepWaitThemes() {
    if (!Passed(kThemesFrom) || !ThemeInfoManager::Instance()->IsRecvTheme(Pv2::PlatformGame::BigTwo)) return;
    LoadingView::Instance()->UpdateDownloadPercent(100);
    Enter(POKER_SLOT_LOADING);
}

void SlotLayer::StepLoading() {
    if (!LoadingView::Instance()->IsLoadingCompelete()) return;
    // Loading has ended, but no room was chosen for the player. `GiveUp` finds out whether too
    // little money may be the reason.
    if (ThemeInfoManager::Instance()->GetAutoThemeData().themeInfo.themeName.empty()) return GiveUp();
    Enter(POKER_SLOT_JOINING);
    Events::Send(LobbyEvent::kEnterParty);
}

void SlotLayer::StepJoining() {
    if (!Passed(kJoinedFrom) || !User().IsJoined(GameClient::BigTwo)) return;
    EndLoading();
    Enter(POKER_SLOT_WAIT_SETTING);
}

void SlotLayer::StepWaitSetting() {
    if (!Setting()) return;
    ShowMode();
    m_machine->ShowActivityButton(HasTasks());
    Enter(POKER_SLOT_IDLE);
}

void SlotLayer::StepIdle() {
    // If this starts a spin, `Enter` has set a new mark. `Passed` is then false, and the balance
    // isn't refreshed in the same frame.
    if (m_autoPlay.IsPlaying()) StartBet();
    if (Passed(kMoneyFrom)) UpdateMoney();
}

void SlotLayer::StepWaitResult() {
    PlayStartSound();
    // No result has come within 60 seconds. The spin ends with no win, and automatic play stops,
    // so that it doesn't send further bets without an answer.
    if (m_waited <= kLongestSpin) return;
    PlaySound(SoundFile("CommonResource/Sound/Slot/SlotRolling.mp3"));
    m_result = {kNothing};
    m_machine->StopReels(m_result.symbols);
    m_autoPlay.Stop();
    Enter(POKER_SLOT_SHOW_RESULT);
    TellPlayer(ui::TextOf("STRING_POKERSLOT_TIMEOUT"));
}

void SlotLayer::StepRolling() {
    PlayStartSound();
    // Both times count from the bet. A result after 600 ms still lets the reels turn until 2500
    // ms, while one after 4000 ms stops them in the next frame. `m_step > 0` below makes sure that
    // they have been told to stop before the state can end.
    if (Reaches(0, kReelsStopAt)) m_machine->StopReels(m_result.symbols);
    if (m_step > 0 && Passed(kResultFrom) && m_machine->AreReelsStopped()) Enter(POKER_SLOT_SHOW_RESULT);
}

void SlotLayer::StepShowResult() {
    // Each `Mark` below starts the time for the next step afresh. An ordinary win therefore takes
    // about 800 + 500 + 1800 = 3100 ms, and a spin without a win only 800 ms. A box or a jackpot
    // goes on to its own state here, before `win` is looked at, because a box that stays closed
    // has a win of 0.
    if (Reaches(0, kWinAt)) {
        if (m_result.shownBy != POKER_SLOT_SHOW_RESULT) return Enter(m_result.shownBy);
        if (m_result.win == 0) return Enter(POKER_SLOT_IDLE);
        ShowMoney();
        Mark();
    } else if (Reaches(1, kScoreAt)) {
        m_machine->PlayEffect(Effect::Score);
        Mark();
    } else if (Reaches(2, kScoreEnds)) {
        Enter(POKER_SLOT_IDLE);
    }
}

void SlotLayer::StepGetBox() {
    const std::uint32_t diamonds = Setting() ? Setting()->diamonds : 0;
    if (Reaches(0, kDiamondLandsAt)) m_machine->AnimeBarScale(diamonds);
    // Only a full set of diamonds opens the box. `OnPlayerGotBox` has already stored the new
    // number, so the bar on screen follows later than the settings.
    if (Passed(kGetBoxEnds)) Enter(diamonds == Pv2::kSlotDiamonds ? POKER_SLOT_OPEN_BOX : POKER_SLOT_IDLE);
}

void SlotLayer::StepOpenBox() {
    if (!Passed(kOpenBoxEnds)) return;
    ShowMoney();
    UpdateMoney();
    m_machine->AnimeBarScale(0);
    // The number is cleared only now, because `StepGetBox` needs the full number to choose this
    // state.
    if (Setting()) Setting()->diamonds = 0;
    Enter(POKER_SLOT_IDLE);
}

void SlotLayer::StepJackPot() {
    // The counter may already show the next jackpot, so don't take the amount from there.
    if (Reaches(0, kAmountAt)) m_machine->WriteOnEffect(m_result.win);
    if (!Passed(kJackPotEnds)) return;
    // The counter stays at 0 until the next amount arrives or the player changes the bet.
    UpdateOnlineJp(0);
    Enter(POKER_SLOT_IDLE);
}

void SlotLayer::EndLoading() {
    if (m_loading.End()) LoadingView::Instance()->ResetLayerType();
}

void SlotLayer::GiveUp() {
    ThemeInfoManager& rooms = *ThemeInfoManager::Instance();
    // Read this before the page is closed. Rooms exist, but none was chosen for the player.
    const bool isRefused = rooms.GetAutoThemeData().themeInfo.themeName.empty() && !rooms.GetOptionalThemeData().empty();
    EndLoading();
    OnClickHideLayer();
    // Neither the state nor `m_waited` has changed in this case, so the same condition leads here
    // again. The message below appears only once the page is closed.
    if (m_state != POKER_SLOT_CLOSED) return;  // the lobby can't close the page now; the next frame tries again
    if (isRefused && LacksMoney()) return ShowErrorMessage(kTooLittleMoney);
    TellPlayer("此項目目前維修中，請靜候片刻，感謝您的耐心等候。");
}

// --- A spin

void SlotLayer::StartBet() {
    if (m_state != POKER_SLOT_IDLE || !Setting()) return;
    // The money is checked before `TakeRound`, so a refused spin doesn't use up an automatic
    // round.
    if (LacksMoney()) {
        m_autoPlay.Stop();
        return ShowErrorMessage(kTooLittleMoney);
    }
    // With 10 rounds, ten calls return true and count down to 0. The eleventh, which comes from
    // `StepIdle`, returns false and ends automatic play. After that, the player can start single
    // spins again.
    const bool spins = m_autoPlay.TakeRound();
    m_machine->ShowRounds(m_autoPlay.Rounds());
    if (!spins) return;

    // This leaves the idle state, so another press can't send a second bet. It also sets the mark
    // from which the start sound and the reels are timed.
    Enter(POKER_SLOT_WAIT_RESULT);
    m_startSoundPending = true;
    m_machine->StartReels();
    ShowBet();  // replaces the text about the last win
    const std::uint32_t bet = Setting()->bet;
    m_model->SendCommand(Pv2::Command(Pv2::SlotCode::Bet, Pv2::PokerSlotPlayerBetData{Setting()->mode, bet}));
    GoogleAnalyticsCross::Instance()->SendEvent("SLOT", "BET", std::to_string(bet), static_cast<std::int32_t>(bet));
}

void SlotLayer::PlayStartSound() {
    // The time must be checked first, because `std::exchange` clears the flag. `StepRolling` calls
    // this too, since a result may arrive before the sound is due.
    if (Passed(kStartSoundAt) && std::exchange(m_startSoundPending, false))
        PlaySound(SoundFile("CommonResource/Sound/Slot/SlotStartRoll.mp3"));
}

void SlotLayer::TakeResult(const Result& result) {
    // Results are ignored during the opening and after closing. In the other states, a later
    // result replaces an earlier one and starts the rolling step again from 0.
    if (m_state < POKER_SLOT_IDLE || m_state == POKER_SLOT_CLOSED) return;
    m_result = result;
    Enter(POKER_SLOT_ROLLING);
}

void SlotLayer::OnPlayerBetPrize(Pv2::PokerSlotPlayerBetPrize prize) {
    engine::Log(Velkor::Sprintf("轉多少錢 : %d\nresult : %d\n下注贏多少 : %d", prize.money, prize.result, prize.win));
    TakeResult({prize.symbols, prize.win});
}

void SlotLayer::OnPlayerGotJP(Pv2::PokerSlotPlayerGotJP won) {
    constexpr Pv2::SlotSymbol kSymbol = Pv2::kSlotJackPotSymbol;
    if (Setting() && won.mode == Setting()->mode) TakeResult({{kSymbol, kSymbol, kSymbol}, won.win, POKER_SLOT_JACKPOT});
}

void SlotLayer::OnPlayerGotBox(Pv2::PokerSlotPlayerGotBox box) {
    constexpr Pv2::SlotSymbol kSymbol = Pv2::kSlotBoxSymbol;
    Pv2::PokerSlotNewSetting* setting = Setting();
    if (!setting || box.mode != setting->mode) return;
    // An opened box counts as full, whatever number came with it. This must happen before
    // `TakeResult`, where the win is the number of diamonds times the box prize.
    setting->diamonds = box.opened ? Pv2::kSlotDiamonds : box.diamonds;
    TakeResult({{kSymbol, kSymbol, kSymbol}, box.opened ? setting->diamonds * setting->boxPrize : 0, POKER_SLOT_GET_BOX});
}

// With a bet of 1000, the player needs 3000. Exactly 3000 is enough, and 2999 is not. Before the
// settings arrive, the usual bet is assumed.
std::uint32_t SlotLayer::NeededMoney() const { return kMoneyFactor * (Setting() ? Setting()->bet : kUsualBet); }

bool SlotLayer::LacksMoney() const { return m_userClient->GetMoney(Pv2::CurrencyType::Coin) < std::int64_t{NeededMoney()}; }

void SlotLayer::ShowErrorMessage(Pv2::SlotBetResult result) {
    if (result == 0) return;
    if (result != kTooLittleMoney && result != kTooLittleMoneyAtPlatform) {
        return TellPlayer(FillText(ui::TextOf("STRING_POKERSLOT_SERVICE_ERROR"), result) + "請稍後再試。",
                          {this, &SlotLayer::OnClickHideLayer});
    }
    const std::uint32_t needed = NeededMoney();
    // With 3000 needed and 1200 left, 1800 are lacking. If the view below can't be shown for this
    // amount, the player is asked about a deposit instead.
    const int lacking = static_cast<int>(needed) - m_userClient->GetMoney(Pv2::CurrencyType::Coin);
    if (!CollapseView::GetInstance()->Show(lacking, Velkor::Sprintf("ｉ幣不足%d,無法啟動拉霸機!", needed), false))
        AskPlayer(FillText(ui::TextOf("STRING_POKERSLOT_BANKRUPTCY"), needed), [] { Events::Send(LobbyEvent::kDeposit); });
}

// --- Displays

void SlotLayer::UpdateMoney() { m_machine->ShowMoney(m_userClient->GetMoney(Pv2::CurrencyType::Coin), m_userClient->GetDiamond()); }

// Announces the last win. The balance itself is written by `UpdateMoney`.
void SlotLayer::ShowMoney() {
    m_machine->ShowMessage(FillText(ui::TextOf("STRING_POKERSLOT_GOT_MONEY"), m_result.win));
    m_machine->ShowRodTip();
}

void SlotLayer::ShowBet() {
    m_machine->ShowMessage(FillText(ui::TextOf("STRING_POKERSLOT_START"), Setting() ? Setting()->bet : kUsualBet));
}

void SlotLayer::ShowMode() {
    const Pv2::PokerSlotNewSetting* setting = Setting();
    m_machine->ShowMode(m_model->m_currentMode);
    m_machine->SetMultipleLight(m_multiples.contains(m_model->m_currentMode));
    ShowBet();
    if (!setting) return;
    m_machine->AnimeBarScale(setting->diamonds);
    // Only the first call with settings starts the counter. Later, `OnPokerSlotJP` and
    // `OnClickSwitchButton` keep it up to date.
    if (!m_shownJackPot) UpdateOnlineJp(setting->jpAmount);
}

void SlotLayer::OnPokerSlotJP(Pv2::PokerSlotJP amounts) {
    Pv2::PokerSlotNewSetting* setting = Setting();
    if (!setting) return;
    const auto own = std::ranges::find(amounts, setting->mode, &Pv2::PokerSlotJPAmount::mode);
    // The amount is also kept in the settings, so that `OnClickSwitchButton` finds it when the
    // player returns to this bet.
    if (own != amounts.end()) UpdateOnlineJp(setting->jpAmount = own->amount);
}

void SlotLayer::UpdateOnlineJp(std::uint32_t amount) {
    // The first time, the counter starts a little below the amount, so that the player sees it roll.
    const std::int64_t step = m_model->m_currentMode == PokerSlotMode::Big ? 5000 : 1000;
    // For the big bet, a first amount of 100000 starts at 100001 - 10000 = 90001. For the small
    // one, 1500 would give -499, so it starts at 0. Later rolls start at the previous target, even
    // if the counter hasn't reached it. If the amount has fallen, they start at the new one, so
    // the counter never rolls backwards.
    const std::int64_t from = m_shownJackPot ? std::min(*m_shownJackPot, amount) : std::max<std::int64_t>(0, amount + 1 - 2 * step);
    RollNumber& counter = m_machine->JackPotCounter();
    counter.Stop();
    counter.SetRollSecond(from, amount, kJackPotRollSeconds, kJackPotDigits);
    counter.Start();
    m_shownJackPot = amount;
}

void SlotLayer::OnPokerSlotMultipleInfo(unsigned orderId, Pv2::MultipleInfo info) {
    const auto mode = static_cast<PokerSlotMode>(orderId);
    if (info.active)
        m_multiples.insert(mode);
    else
        m_multiples.erase(mode);
    // The other bet's state is only remembered, and `ShowMode` shows it after a switch.
    if (mode == m_model->m_currentMode) m_machine->SetMultipleLight(info.active);
}

void SlotLayer::UpdateRanking() {
    // The rankings of the Big Two room aren't shown here, but their commands would pile up.
    GameRanking::ProcessRankCommand(GameClient::BigTwo);
    const auto rankings = m_model->GetSlotRankingModel();
    if (!rankings) return;
    rankings->ProcessRankingCommand();
    const auto ranking = DefaultRankingOf(rankings);
    m_machine->ShowRankButton(ranking && ranking->HasRanking());
}

void SlotLayer::CheckIsPrizeActivityComplete() { AnnounceFinished(Tasks()); }

// --- Buttons

bool SlotLayer::OnTouchBegan(engine::Touch& touch) {
    // While the page is moving or hidden, touches pass through. Otherwise a touch on the rod is
    // consumed, even if `StartBet` refuses the spin.
    if (RunningActions() > 0 || !IsWholeChainVisible()) return false;
    if (SlotMachine::IsTouchedPullRod(touch.location))
        StartBet();
    else if (m_machine->IsTouchedTopAutoPlay(touch.location))
        OnClickAddRound();
    else if (m_machine->IsTouchedBottomAutoPlay(touch.location))
        OnClickReduceRound();
    else
        return false;
    return true;
}

void SlotLayer::OnClickAddRound() {
    // This changes only the count, and the next `StartBet` begins automatic play. During play, 7
    // remaining rounds count as 10, so adding gives 30 and reducing gives 0.
    m_autoPlay.Add();
    m_machine->ShowRounds(m_autoPlay.Rounds());
}

void SlotLayer::OnClickReduceRound() {
    m_autoPlay.Reduce();
    m_machine->ShowRounds(m_autoPlay.Rounds());
}

void SlotLayer::OnClickSwitchButton(PokerSlotMode mode) {
    // The bet can't change during a spin, because the callbacks and the box steps use the settings
    // of the current mode.
    if (m_state != POKER_SLOT_IDLE) return;
    m_model->m_currentMode = mode;
    ShowMode();
    if (!Setting()) return;
    // The other bet has its own jackpot, so the counter jumps there without rolling. Storing the
    // amount makes the next roll start from it.
    m_shownJackPot = Setting()->jpAmount;
    m_machine->JackPotCounter().DirectSetNumber(*m_shownJackPot);
}

void SlotLayer::OnClickRewardLayer() {
    if (!m_rewardLayer) AddChild(m_rewardLayer = RewardLayer::create(m_model));
    m_rewardLayer->RunShow();
}

void SlotLayer::OnClickRankLayer() {
    const auto rankings = m_model->GetSlotRankingModel();
    if (rankings) rankings->m_defaultOrderId = static_cast<unsigned>(m_model->m_currentMode);  // each bet has its own ranking
    GameRanking::Instance()->RunShowContest(rankings, LOBBY_LAYER_SLOT);
}

void SlotLayer::OnClickMissionLayer() {
    // The tasks may have ended since the button was shown, so check again and hide it if
    // necessary.
    if (!HasTasks()) {
        m_machine->ShowActivityButton(false);
        return TellPlayer("目前尚無活動");
    }
    if (!m_missionLayer) AddChild(m_missionLayer = MissionLayer::create(ACTIVITY_TYPE_GAME, kSlotThemeId));
    m_missionLayer->RunShow();
}

void SlotLayer::OnClickHideLayer() {
    if (!IsAtRest()) return;
    Events::Send(LobbyEvent::kSwitchLayer, this);
    if (!IsAtRest()) PlayClick();  // the lobby has accepted the event, and the page is sliding out
}

// The lobby may also close this page by itself, for example after the platform has removed the player from the room.
void SlotLayer::RunHide() {
    // `DoLeft` must run before the page starts to move. A second call during the movement then
    // can't leave the room twice.
    if (IsAtRest()) DoLeft();
    SwitchLayer::RunHide();
}

void SlotLayer::DoLeft() {
    // From here on, `Update` and `TakeResult` do nothing, and `GiveUp` can tell that the page was
    // closed.
    m_state = POKER_SLOT_CLOSED;
    // Count a full box as empty: the platform pays its prize, even if the player leaves before the box opens on screen.
    if (Setting()) Setting()->diamonds %= Pv2::kSlotDiamonds;
    Events::Send(LobbyEvent::kLeftGame);
    User().Leave(GameClient::BigTwo);
}

}
