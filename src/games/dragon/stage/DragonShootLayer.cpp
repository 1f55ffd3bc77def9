/*
 * Builds the dragon-gate table page, connects it to the command manager and the jackpot model, and
 * steps the round's states every frame. Most notifications only put a News value into m_RecvCodes;
 * a state takes it out later and reads the record itself through Last(). That way a record may
 * arrive before the state that waits for it has begun. Taps on the buttons steer the same state
 * machine. The jackpot model exists only once the room has been joined.
 */
#include "games/dragon/stage/DragonShootLayer.h"

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "games/dragon/views/Assets.h"
#include "games/dragon/views/AutoPlayMenu.h"
#include "games/dragon/views/CrashBonus.h"
#include "games/dragon/views/FigurePanel.h"
#include "games/dragon/views/GateCards.h"
#include "games/dragon/views/HelpView.h"
#include "games/dragon/views/RateChart.h"
#include "games/dragon/views/ResultEffect.h"
#include "games/table/arcade/BetButton.h"
#include "games/table/arcade/CornerButtons.h"
#include "games/table/arcade/Machine.h"
#include "lobby/missions/MissionLayer.h"
#include "lobby/notices/AnnounceFinished.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/ranking/GameRanking.h"
#include "models/PokerServiceManager.h"
#include "models/missions/PrizeActivityModel.h"
#include "ui/Sounds.h"
#include "ui/effects/FlushFeverPanel.h"
#include "ui/effects/JackPotPanel.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layout/DisplayFix.h"

namespace DragonShoot {

using namespace PvMobile;
using Game = DragonShootLayer;

namespace {

constexpr GameClientId kClient = GameClient::DragonGate;
// The order matters where views overlap: the result banner lies over the cards, the effects over
// both, and help and missions over the whole game.
constexpr int kCardsZ = 10, kBannerZ = 50, kJackPotZ = 80, kEffectsZ = 100, kBroadcastZ = 110, kHelpZ = 400, kMissionsZ = 510;

constexpr Table::ArcadeLayerRow kRow{
    .name = "DragonShootLayer", .type = LOBBY_LAYER_DRAGON_SHOOT, .package = "DragonShootResource.zip", .broadcastZ = kBroadcastZ};

// clang-format off
const ui::Rows kTables{GameFile("Table/"), {
    {"normalTable", ui::Mirrored, "Table_Normal.png",     "", ui::kCentre},
    {"feverTable",  ui::Mirrored, "Table_FlushFever.png", "", ui::kCentre, {.hidden = true}},
}};
// Only the help button is visible at first. The other entries stay hidden until something shows
// them by name.
const ui::Rows kTopButtons{"CommonResource/", {
    {"noJackPot", ui::Text,     "此廳館無JP",                                                   "hint", {0.5f, 0.7f},    {.size = 28, .hidden = true}},
    {"activity",  ui::MenuItem, "Activity/IMG_PLAY_COMMON_BTN_ACTIVITY_{NORMAL,PUSH}.png",      "",     {0.95f, 0.935f}, {.hidden = true}},
    {"ranking",   ui::MenuItem, "PokerRanking/RankButton_{Normal,Light}.png",                   "",     {0.85f, 0.935f}, {.hidden = true}},
    {"help",      ui::MenuItem, "/Lua/CrossCommonResource/HelpView/HelpView_Btn_{Normal,Push}.png", "", {0.125f, 0.935f}},
}};
// clang-format on

}

// clang-format off
const Table::StateRow<Game> Game::kStates[] = {
    {"DS_NULL",              &Game::StartWaitingForSetting, &Game::AwaitSetting},
    {"DS_INIT",              &Game::UpdateArcadeSetting},
    {"DS_BLIND_BET",         &Game::StartBetting,           &Game::TakeBetCheck},
    {nullptr,                nullptr,                       &Game::TakeBetCheck},
    {"DS_BET_WAIT",          &Game::StartBetWait,           &Game::AwaitBetResult},
    {"DS_BET_COMPLETE",      &Game::RequestDeal,            &Game::AwaitDeal},
    {"DS_SHOW_DEAL_RESULT",  &Game::ShowDealCard,           &Game::AwaitDealShown},
    {"DS_DEAL_HANDLE",       &Game::OfferChoice,            &Game::AwaitSkip},
    {"DS_DEAL_WAIT",         &Game::StartDealWait,          &Game::AwaitLastCard},
    {"DS_DEAL_LAST_CARD",    &Game::ShowLastCard,           &Game::AwaitLastCardShown},
    {"DS_GAME_RESULT",       &Game::ShowResultEffect,       &Game::AwaitResultShown},
    {"DS_SHOW_WIN",          &Game::ShowWin,                &Game::AwaitWinShown},
    {"DS_SHOW_FAIL",         &Game::ShowFail,               &Game::ClearSoon},
    {"DS_SHOW_CRASH",        &Game::ShowCrash,              &Game::AwaitCrashShown},
    {"DS_SCORE",             &Game::StartScore},
    {nullptr,                &Game::ShowScoreButton,        &Game::CountScore},
    {nullptr,                nullptr,                       &Game::ClearSoon},
    {"DS_CLEAR",             &Game::StartClear,             &Game::AwaitClear},
    {"DS_JP_REWARD",         &Game::StartJackPot,           &Game::ShowJackPot},
    {"DS_FLUSH_FEVER_START", &Game::StartFever,             &Game::AwaitFeverShown},
    {"DS_FLUSH_FEVER_SCORE", &Game::StartFeverScore,        &Game::CountFeverScore},
    {"DS_FLUSH_FEVER_END",   &Game::EndFever,               &Game::CountFeverEnd},
};
// clang-format on

// --- Life cycle

Game* Game::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<DSCommandMgr> commandMgr) {
    return MakePage<Game>(std::move(userClient), std::move(commandMgr));
}

// The client can be moved into the base, but commandMgr is copied, because m_DSCommandMgr is
// initialized from it after the base.
Game::DragonShootLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<DSCommandMgr> commandMgr)
    : ArcadeLayer(kRow, std::move(userClient), commandMgr), m_DSCommandMgr(commandMgr) {}

// Defined here because the header only forward-declares the view classes, while the Strong members
// are destroyed with the full types known.
DragonShootLayer::~DragonShootLayer() = default;

// The page registers as listener before the base sets itself up, so that news raised during the
// setup already reaches it.
void Game::Create() {
    m_DSCommandMgr->SetCallbacks(this);
    ArcadeLayer::Create();
}

// Joining again replaces the earlier jackpot model. The delegate is set before Init, so that no
// notification from the start-up is lost. m_JackPotInitPending records that the model has been
// started for this room.
void Game::OnJoined(const Pv2::ThemeInfo&) {
    m_JackPotModel = std::make_unique<Pv2::JackPotModel>(m_userClient.get(), User().GetGameClient(kClient).get());
    m_JackPotModel->SetCallBackDelegate(this);
    m_JackPotModel->Init();
    m_JackPotInitPending = true;
}

void Game::OnRoomLeft() {
    // The page can leave without ever having joined, and then there is no model to end.
    if (m_JackPotModel) m_JackPotModel->End();
    m_DSCommandMgr->RemoveCallbacks(this);
}

void Game::Destroy() {
    ArcadeLayer::Destroy();
    SoundController::Instance()->SoundControlerUnloadAllSound();
}

// --- The screen

void Game::InitUI() {
    // The two table pictures come first, so that they form the background for the views added
    // after them.
    m_view.Build(*this, kTables);
    Table::AddHintPanel(m_view, *this, false);
    AddChild(m_autoPlay = AutoPlayMenu::Create());
    InitButtons();
    AddChild(m_cards = GateCards::Create(), kCardsZ);
    AddChild(m_figures = FigurePanel::Create());
    m_figures->UpdateMoney(Money());
    AddChild(m_crashBonus = CrashBonus::Create(this));

    AddChild(m_rateChart = RateChart::Create());
    m_rateChart->SetPosition(DisplayFix::Percent({0.5f, 0.66f}));
    m_feverPanel = FlushFeverPanel::Create(this, kEffectsZ, FEVER_DRAGON_GATE, "Lua/CrossCommonResource/FlushFever/FlushFever_Free_Bg.png");
    AddChild(m_feverPanel);
    AddChild(m_resultEffect = ResultEffect::Create(), kBannerZ);
    m_resultEffect->SetPosition(DisplayFix::Center());

    // The book opens itself: the click goes straight to it and not through the page. InitButtons
    // must have run before this, because it builds the "help" button that is looked up here.
    Table::HelpBook* help = CreateHelpView();
    AddChild(help, kHelpZ);
    m_view.OnClick("help", {help, &Table::HelpBook::OnClickShowHelp});
}

// Creates every button with its handler. The corner buttons "deal" and "shoot" share one place and
// one picture, so only one of them should be visible at a time: "deal" sends the bet, "shoot"
// answers the dealt cards. Betting starts disabled, since the stake depends on the room's UnitBet,
// which comes with the settings.
void Game::InitButtons() {
    AddChild(m_betButton = Table::BetButton::Create());
    m_betButton->onTap = {this, &Game::OnTapBet};
    m_betButton->onRepeat = {this, &Game::OnKeepBet};
    // Letting go of the button ends DS_KEEP_BET. The check matters when the finger is lifted late:
    // if the bet has already been sent, going back to DS_BLIND_BET would break off the running
    // round.
    m_betButton->onRepeatEnd = {this, [this] {
                                    if (IsBetting()) m_DSState = DS_BLIND_BET;
                                }};

    using namespace Table::Corner;
    // Makes one handler per choice. The inner lambda copies the choice, because the parameter is
    // gone by the time the player taps.
    const auto choose = [this](Choice choice) { return engine::Slot{this, [this, choice] { Choose(choice); }}; };
    // clang-format off
    Table::AddCornerButtons(m_view, *this, {
        {"deal",   kPurpleRight, "Str_Deal.png",     {this, &Game::OnClickArcadeDeal}},
        {"shoot",  kPurpleRight, "Str_Deal.png",     choose(Choice::Shoot),       true},
        {"double", kBlueLeft,    "Str_Multiple.png", choose(Choice::Double),      true},
        {"big",    kYellowRight, "Str_Big.png",      choose(Choice::Big),         true},
        {"small",  kYellowLeft,  "Str_Small.png",    choose(Choice::Small),       true},
        {"score",  kRedRight,    "Str_Score.png",    {this, &Game::OnClickScore}, true},
    });
    // clang-format on
    EnableBetting(false);

    Table::AddBackButton(m_view, *this, {this, &Game::OnClickHideLayer});
    // The buttons have to be built before OnClick can find them by name.
    m_view.Build(*this, kTopButtons);
    m_view.OnClick("activity", {this, &Game::OnInitMissionLayer});
    m_view.OnClick("ranking", {this, &Game::OnClickContest});
}

void Game::InitGameObject() {
    // OnRecvJPValue and OnRecvJPRenew use this panel without a check, so it must exist before any
    // jackpot value is delivered.
    AddChild(m_jackPotPanel = JackPotPanel::Create(this, kEffectsZ, 2.5f), kJackPotZ);
    m_figures->ShowRoomIcon(m_DSCommandMgr->GetRoomStatus().roomKind);
    LoadingView::Instance()->AlphaLoading();  // until the table's settings have arrived
}

// --- Every frame

void Game::ProcessCommnad() {
    // The model is null until OnJoined has run, but the command manager must be polled from the
    // start, because joining is itself reported through it.
    if (m_JackPotModel) m_JackPotModel->ProcessCommand();
    m_DSCommandMgr->ProcessCommand();
}

void Game::StepGame() {
    Table::UpdateRankButton(m_view.Node("ranking"), kClient);
    m_crashBonus->MainLoop();
    // kStates has one row per DS_STATE in the same order, so a new state needs its row at the
    // matching place. Each row gives a method for entering the state and one for staying in it;
    // either may be missing. Rows without a name, such as the one for DS_KEEP_BET, have nothing to
    // print in the trace.
    Table::StepStates(*this, m_DSState, kStates, "======= %s =======");
}

bool Game::TakeTimer() {
    if (!m_StateTimer.IsDue()) return false;
    // Stopping the timer makes it count once. Otherwise the next state to ask would find the same
    // timer still due and move on immediately.
    m_StateTimer.Stop();
    return true;
}

// --- The jackpot

void Game::OnRecvJPValue() {
    // Only the first value in the list is shown. An empty list leaves the panel as it was.
    if (!m_JackPotModel->m_values.empty()) m_jackPotPanel->SetJPValue(m_JackPotModel->m_values.front().jpValue);
}

void Game::OnRecvJPRenew() { m_jackPotPanel->SetJPReNewValue(m_JackPotModel->m_renewedValue.jpValue); }

// Jackpot wins of other players arrive here too. Account number and nickname must both match the
// local player; otherwise the win is only traced.
void Game::OnRecvJPReward() {
    const Pv2::JackPotReward& reward = m_JackPotModel->m_reward;
    if (reward.playerNo != m_userClient->GetAccountId() || reward.nickname != m_userClient->GetNickname())
        return Velkor::Trace::WriteInfo("得獎者不是我！！！");
    // The amount is copied now, and the News value waits until a state is ready to show it, so the
    // current round is not interrupted.
    m_jackPotWon = reward.jpValue;
    m_RecvCodes.insert(News::JackPotWon);
}

// --- Activities and contests

bool Game::HasActivity() const {
    // There may be no prize model, which counts as having no activity. Otherwise the answer is for
    // the theme the player is in.
    const auto prizes = Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel();
    return prizes && prizes->GetIsHaveActivity(static_cast<std::uint32_t>(User().GetThemeId(kClient)));
}

void Game::OnInitMissionLayer() {
    PlayClick();
    // Asks again at the moment of the click, because an activity may have ended while its button
    // was still visible. In that case the button disappears and the player is told.
    if (!HasActivity()) {
        m_view.Hide("activity");
        return TellPlayer("目前尚無活動");
    }
    // The layer is created on the first click and reused afterwards, so it keeps the theme id from
    // that first click.
    if (!m_missionLayer) {
        m_missionLayer = MissionLayer::create(ACTIVITY_TYPE_GAME, static_cast<std::uint32_t>(User().GetThemeId(kClient)));
        AddChild(m_missionLayer, kMissionsZ);
    }
    m_missionLayer->RunShow();
}

void Game::CheckIsPrizeActivityComplete() { AnnounceFinished(Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel()); }

void Game::OnClickContest() {
    PlayClick();
    GameRanking::Instance()->RunShowContest(kClient, kRow.type);
}

}
