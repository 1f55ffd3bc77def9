/*
 * Runs the card table from the moment the stage opens until it closes. `StageBegin` builds the
 * views, and then `StageProcess` lets the command manager work and advances `m_gameState` on each
 * call. The states send requests and wait, without blocking, until the replies appear in
 * `m_commandMgr`; then they copy them into the game, round and turn records and update the views.
 * The start of a round has its own smaller chain of states for opening, cutting and dealing.
 * `StageEnd` undoes the registrations, so that nothing calls a stage that has closed.
 */
#include "games/ruv2/stage/PlayStage.h"

#include "app/SoundController.h"
#include "app/gateway/ServerTime.h"
#include "app/gateway/UserApplication.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "games/ruv2/stage/Views.h"
#include "games/table/views/Idioms.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/notices/ActivityMessage.h"
#include "lobby/notices/ActivityMessageView.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"
#include "models/player/TitleSystemModel.h"
#include "ui/Sounds.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace Ruv2 {

using namespace PvMobile;
using engine::Events;
using Table::SeatMarks;

namespace {

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }
// The result is a plain pointer that owns nothing, so it doesn't keep the client alive.
Pv2::IGameClient* GameClientOfTable() { return User().GetGameClient(GameClient::BigTwo).get(); }

}

// --- The stage

PlayStage* PlayStage::Create() {
    auto* manager = dynamic_cast<CommandMgr*>(CrossGame::Instance()->GetCommandMgr(GameClient::BigTwo).Get());
    // The cast gives null if the manager is missing or belongs to another kind of game, so callers
    // must be ready for a null stage.
    return manager ? engine::Make<PlayStage>(manager) : nullptr;
}

PlayStage::PlayStage() = default;
PlayStage::~PlayStage() = default;

bool PlayStage::Init(engine::Strong<CommandMgr> commandMgr) {
    if (!StageBase::Init()) return false;
    m_commandMgr = std::move(commandMgr);
    // The manager gets a plain pointer to this stage, which `StageEnd` must take back.
    m_commandMgr->SetCallback(this);
    m_commandMgr->SetRecvThemeInfo(false);
    m_onJoined = Events::Listen(RoomEvent::kJoined, {this, &PlayStage::OnClientJoined});
    m_onLeft = Events::Listen(RoomEvent::kLeft, {this, &PlayStage::OnClientLeft});
    AddChild(m_tableLayer = engine::Layer::Create(), 0, "playStage");
    return true;
}

void PlayStage::StageBegin() {
    m_stay.myAccountId = User().GetAccountId();
    // The rule checks of the hand read this copy and not the command manager, so it must be set
    // before any cards are judged.
    m_userHandCard.roomSetting = Room();
    // Must come before the calls below, which use the panels and views that it creates.
    BuildTable();
    SetAutoPlay(false);
    ShowControls(false);
    const auto contests = Services().GetPassMessageModel();
    PlayRoundMusic(contests && contests->IsContest(ThemeName(), m_commandMgr->m_score));
    UpdateRound();
    m_gameState = GAME_STATE_INITIAL;
    // `InitNewRound` resets the seats if this flag is set, so a value from before this stage must
    // not survive.
    m_commandMgr->m_isRejoin = false;
}

void PlayStage::BuildTable() {
    engine::Node& table = *m_tableLayer;
    // Looks up `m_playerInformation` when it runs, not here, so it can be passed to the very
    // `Create` call whose result fills that member. It must not run before that.
    const auto changeZorder = [this](bool front) { m_playerInformation->SetLocalZ(front ? Z_SEATS_IN_FRONT : Z_SEATS); };
    table.AddChild(m_roundInfo = RoundInfo::Create(), Z_TABLE);
    table.AddChild(m_dealer = Dealer::Create(), Z_DEALER, "dealer");
    table.AddChild(m_countDownBar = CountDownBar::Create(), Z_COUNT_DOWN, "clock");
    table.AddChild(m_playerInformation = PlayerInformation::Create({this, changeZorder}), Z_SEATS, "seats");
    table.AddChild(m_handCardMgr = HandCardMgr::Create(this), Z_HAND, "hand");
    table.AddChild(m_playPanel = UserPlayPanel::Create(this), Z_PANEL);
    table.AddChild(m_turnArrow = TurnArrow::Create(), Z_ARROW);
    table.AddChild(m_actionMgr = PlayerActionMgr::Create(), Z_ACTIONS, "played");
    table.AddChild(m_playHint = PlayHint::Create(), Z_HINTS);
    table.AddChild(m_magnificationHint = MagnificationHint::Create(), Z_HINTS);
    table.AddChild(m_waitJoinLayer = WaitJoinLayer::Create(), Z_WAIT_JOIN);
    m_waitJoinLayer->SetCancelCallback({this, &PlayStage::OnBtnCancelAllocated});
    m_changeCardBg =
        AddPicture(table, "CommonResource/CommonGameUI/ChangeCard/IMG_CHANGE_CARD_BG.png", OnScreen({0.5f, 0.562f}), Z_EXCHANGE);
    m_changeCardBg->SetVisible(false);
    AddChild(ActivityMessageView::Create(), Z_NOTICES);

    SetContainer(&table, 0);
    const Table::FrameLook look{.gameClientId = GameClient::BigTwo,
                                .gameId = Pv2::PlatformGame::BigTwo,
                                .systemZ = Z_SYSTEM,
                                .networkPlace = engine::Vec2{0.885f, 0.945f},
                                .rankingIconZ = Z_PANEL,
                                .rankingPanelZ = Z_NOTICES,
                                .rankingPlace = engine::Vec2{0.11f, 0.94f},
                                .broadcastZ = Z_NOTICES};
    m_frame.Build(table, *this, look, {this, [this] {
                                           PlayButtonSound();
                                           ShowLeaveMsg();
                                       }});
    m_frame.Ranking().SetThemeScore(static_cast<int>(m_commandMgr->m_score));

    // The panel learns the places of the animations here, but the accounts only in
    // `StateReplacement`, when the seats are known.
    m_emoticonPanel = EmoticonPanel::create(User().GetUserClient().get(), GameClientOfTable(), {0.05f, 0.375f});
    m_emoticonPanel->SetAnimatePosition({{0.5f, 0.2f}, {0.82f, 0.7f}, {0.5f, 0.765f}, {0.18f, 0.7f}});
    AddPanel(m_emoticonPanel, 0);
    // The animations hang on the table and not on the panel, so `ShowControls` has to show and
    // hide them separately.
    table.AddChild(m_emoticonPanel->m_animateNode, Z_EMOTICONS);
}

void PlayStage::StageEnd() {
    // Listeners and callback go first, so that no event reaches the stage while its views are
    // being removed.
    m_onJoined.End();
    m_onLeft.End();
    m_commandMgr->SetCallback(nullptr);
    m_commandMgr->ClearPlayStageInfo();
    m_commandMgr->ForgetRecordDetail();
    m_tableLayer->RemoveFromParent();
    MsgBoxMgr::GetInstance()->Clear(STAGE_PLAY);
    SoundController::Instance()->StopBackGroundMusic();
    SoundController::Instance()->SoundControlerUnloadAllSound();
    // Ends what `StateInitial` set up with `SetPassCommandHandler`.
    if (const auto titles = Services().GetTitleSystemModel()) titles->ResetPassCommandHandler(GameClientOfTable());
    // After a normal exit the connection and the services live on. Only a lost connection resets
    // the themes and stops the services too.
    if (!User().GetUserClient()->IsDisconnected()) return;
    ThemeInfoManager::Instance()->Reset();
    Services().Stop();
}

// Each row holds a state, the function that enters it, the function that tests whether it is
// finished, and the state that follows. `GAME_STATE_CHECK_NEXT_ROUND` and
// `GAME_STATE_AFTER_RESULT` name themselves as the next state, and no row leads to
// `GAME_STATE_GAME_RESULT`, `GAME_STATE_REJOIN` or `GAME_STATE_LEAVE`. Those moves need a direct
// change of `m_gameState`.
void PlayStage::StageProcess(float) {
    // clang-format off
    static constexpr Step<GameState> kSteps[] = {
        {GAME_STATE_INITIAL,          &PlayStage::EnterInitial,     &PlayStage::StateInitial,        GAME_STATE_REPLACEMENT},
        {GAME_STATE_REPLACEMENT,      &PlayStage::EnterReplacement, &PlayStage::StateReplacement,    GAME_STATE_ROUND_START},
        {GAME_STATE_ROUND_START,      &PlayStage::EnterRoundStart,  &PlayStage::StateRoundStart,     GAME_STATE_CHANGE_CARD},
        {GAME_STATE_CHANGE_CARD,      &PlayStage::EnterChangeCard,  &PlayStage::StateChangeCard,     GAME_STATE_PLAYING},
        {GAME_STATE_PLAYING,          &PlayStage::EnterPlaying,     &PlayStage::StatePlaying,        GAME_STATE_ROUND_RESULT},
        {GAME_STATE_ROUND_RESULT,     &PlayStage::EnterRoundResult, &PlayStage::StateRoundResult,    GAME_STATE_CHECK_NEXT_ROUND},
        {GAME_STATE_CHECK_NEXT_ROUND, nullptr,                      &PlayStage::StateCheckNextRound, GAME_STATE_CHECK_NEXT_ROUND},
        {GAME_STATE_GAME_RESULT,      &PlayStage::EnterGameResult,  &PlayStage::StateGameResult,     GAME_STATE_AFTER_RESULT},
        {GAME_STATE_AFTER_RESULT,     nullptr,                      &PlayStage::StateAfterResult,    GAME_STATE_AFTER_RESULT},
        {GAME_STATE_REJOIN,           &PlayStage::EnterRejoin,      &PlayStage::StateRejoin,         GAME_STATE_REALLOCATE},
        {GAME_STATE_REALLOCATE,       &PlayStage::EnterReallocate,  &PlayStage::StateReallocate,     GAME_STATE_INITIAL},
        {GAME_STATE_LEAVE,            &PlayStage::EnterLeave,       &PlayStage::StateLeave,          GAME_STATE_NONE},
    };
    // clang-format on
    if (User().GetUserClient()->IsDisconnected()) OnDisconnected();
    // A resting stage or a missing connection freezes everything below, including the states. The
    // loss of the connection is handled above, before this exit.
    if (m_stay.rests || !User().GetUserClient()->IsConnected()) return;
    // Depends on the order of the `GameState` values: a state placed between these two also counts
    // as part of a running round.
    m_frame.Process(m_gameState >= GAME_STATE_ROUND_START && m_gameState <= GAME_STATE_PLAYING);
    // Comes before the states, so that a reply stored here can be used in the same pass.
    m_commandMgr->Process();
    CheckLeavePlay();
    Velkor::StepStates(*this, m_gameState, kSteps);
    CheckPatience();
}

void PlayStage::OnAppStatusChanged(APP_STATUS status) {
    // Going to the background sends true and coming back sends false; other changes send nothing.
    if (status == APP_ENTER_BACKGROUND || status == APP_ENTER_FOREGROUND)
        m_commandMgr->SendRequestEnableMobileAgent(status == APP_ENTER_BACKGROUND);
}

// Seat 0 is the local player, because `StateReplacement` turns the order that way. An unknown
// account gives -1, which must not be used as an index.
int PlayStage::GetSeatByAccountId(std::uint32_t accountId) const {
    const auto seat = std::ranges::find(m_game.seatAccountIds, accountId);
    if (seat != m_game.seatAccountIds.end()) return static_cast<int>(seat - m_game.seatAccountIds.begin());
    Velkor::Trace::WriteWarning("PlayStage::GetSeatByAccountId : %d has no seat", accountId);
    return -1;
}

// --- A game begins

// The loading view covers the table until `OpenRound` hides it. If that takes long, `ShowUnopened` does so earlier.
void PlayStage::EnterInitial() {
    LoadingView::Instance()->AlphaLoading();
    m_round.roundInProgress = true;
    m_game.gameResultShown = false;
    // `EnterRoundStart` recognizes the first round by this 0, and `OpenRound` counts up from it.
    m_game.roundNumber = 0;
    InitNewRound();
    // `StateInitial` waits for the replies to both requests.
    m_commandMgr->SendRequestRoomInfo();
    m_commandMgr->SendRequestUserInfo();
}

bool PlayStage::StateInitial() {
    if (!m_commandMgr->m_roomInfo || !m_commandMgr->m_playUserInfo) return false;
    // Without this, players of an earlier game would remain in the map.
    m_game.users.clear();
    std::vector<std::uint32_t> ids;
    // `emplace_back` returns the ID that it has just stored, so one statement fills the list and
    // also gives the key for the map.
    for (const UserInfo& user : m_commandMgr->m_playUserInfo->users) m_game.users[ids.emplace_back(user.accountId)] = user;
    if (const auto titles = Services().GetTitleSystemModel()) {
        titles->SetPassCommandHandler(GameClientOfTable());
        titles->RequestTitleList(ids);
    }
    FramedAvatar::RequestAvatarIds(ids);
    return true;
}

bool PlayStage::StateReplacement() {
    if (!m_commandMgr->m_seatOrder) return false;
    const std::vector<std::uint32_t>& order = m_commandMgr->m_seatOrder->accountIds;
    // If the account is missing, this is the length of the list. With four IDs the modulo below
    // then starts at `order[0]`, so the order stays as it was sent.
    const auto own = std::ranges::find(order, m_stay.myAccountId) - order.begin();
    std::array<UserInfo, kSeats> users;
    // Turns the order so that the local player gets seat 0. With four seats and `own` = 2, the
    // seats take the entries 2, 3, 0 and 1. The order must hold at least `kSeats` IDs. An ID
    // without user info gets an empty record, because `operator[]` adds one.
    for (int seat = 0; seat < kSeats; ++seat) users[seat] = m_game.users[m_game.seatAccountIds[seat] = order[(own + seat) % kSeats]];

    m_playerInformation->Initialize(users, Room());
    // The money is widened to 64 bits before the multiplication, so a large sum can't overflow 32
    // bits.
    m_playerInformation->UpdateWindLimit(m_commandMgr->GetSetting().optionFlags & kOptionWinLimit,
                                         std::int64_t{m_game.users[m_stay.myAccountId].money} * kWinLimitMultiple);
    m_emoticonPanel->SetPlayerAccountId({m_game.seatAccountIds.begin(), m_game.seatAccountIds.end()});
    UpdateRound();
    return true;
}

// --- A round begins

void PlayStage::EnterRoundStart() {
    Velkor::Trace::WriteInfo("===局開始===");
    m_round.roundInProgress = true;
    ActivityMessage::Instance()->SetEnableShow(true);
    m_frame.Ranking().SetIsShowRankingIcon(true);
    m_frame.Ranking().UpdateRankingData();
    // The number is still 0 before the first round, because `OpenRound` raises it only later.
    if (m_game.roundNumber == 0) m_commandMgr->SendRequestRoundOpenInfo();
    ClearTable();
    m_handCardMgr->m_lastHandLock = false;
    // The inner chain still stands at `ROUND_INIT_DONE` after the last round. Without this reset,
    // the new round would count as dealt at once.
    m_roundInitialState = ROUND_INIT_OPEN;
}

bool PlayStage::StateRoundStart() {
    // clang-format off
    static constexpr Step<RoundInitialState> kSteps[] = {
        {ROUND_INIT_OPEN, &PlayStage::OpenRound,      nullptr,                  ROUND_INIT_CUT},
        {ROUND_INIT_CUT,  &PlayStage::CutCard,        &PlayStage::IsDealerDone, ROUND_INIT_DEAL},
        {ROUND_INIT_DEAL, &PlayStage::DealCard,       &PlayStage::IsDealerDone, ROUND_INIT_DONE},
        {ROUND_INIT_DONE, &PlayStage::TakeDealtCards, nullptr,                  ROUND_INIT_DONE},
    };
    // clang-format on
    if (!m_commandMgr->m_roundOpenInfo) return false;
    // Reached only when the open info is there, because `OpenRound` reads it without a check.
    Velkor::StepStates(*this, m_roundInitialState, kSteps);
    return m_roundInitialState == ROUND_INIT_DONE;
}

void PlayStage::OpenRound() {
    LoadingView::Instance()->UnLoading();
    Table::Remove(m_waitingSign);
    WithdrawLeaveQuestion();
    // Must precede `UpdateRound`, which displays the number and records the starting ranks in
    // round 1.
    ++m_game.roundNumber;
    m_round.timeUpCount = 0;
    m_round.magnificationInfo = {Room().magnificationOff, static_cast<std::int32_t>(m_commandMgr->m_magnification)};
    UpdateRound();
    m_roundInfo->UpdateRoundRank(m_game.roundNumber, m_frame.Ranking().GetPlayerRank(),
                                 Velkor::NarrowString(m_commandMgr->GetJoinedTheme().themeTitle));
    m_playerInformation->UpdateMagnification(Room().magnificationOff == 0, static_cast<int>(m_commandMgr->m_magnification));

    // Replaces the hand of the last round and sorts the new cards, so the dealer and the hand view
    // both receive them in ascending order.
    m_userHandCard.Initialize(m_commandMgr->m_roundOpenInfo->cards);
    m_round.firstAccountId = m_commandMgr->m_roundOpenInfo->firstAccountId;
    // Emptied first, so that only accounts with a seat at this table have a count.
    m_round.remainingCards.clear();
    for (const std::uint32_t accountId : m_game.seatAccountIds) m_round.remainingCards[accountId] = kHandSize;
    m_round.roundDealt = true;
}

void PlayStage::CutCard() {
    m_dealer->CutCard(GetSeatByAccountId(m_round.firstAccountId));
    // Runs on its own timer beside the cut. `IsDealerDone` doesn't wait for it, so the deal may
    // begin before or after `DisableInfo`.
    m_tableLayer->Once("info", 1, {this, &PlayStage::DisableInfo});
}

void PlayStage::DisableInfo() {
    // Ends the fade that `InitNewRound` switched on.
    m_playerInformation->SetFadeEffect(false, false);
    m_playerInformation->SetPeekEnabled(true);
    m_magnificationHint->Show(Room().magnificationOff == 0, GetMagnification());
}

void PlayStage::DealCard() {
    m_dealer->DealCard(m_userHandCard.GetCards());
    m_round.dealing = true;
}

// Serves the cut and the deal alike, since both steps start an animation of the dealer when they
// are entered.
bool PlayStage::IsDealerDone() { return !m_dealer->IsAnimating(); }

void PlayStage::TakeDealtCards() {
    m_playerInformation->SetReminds(kHandSize);
    m_handCardMgr->AddCards(m_userHandCard.GetCards());
    // Starts at 1, because the cards of seat 0 have just gone to the hand view. The other seats'
    // cards pass from the dealer to the view of played cards.
    for (int seat = 1; seat < kSeats; ++seat) m_actionMgr->AssignCards(seat, m_dealer->GetPlayerCards(seat));
    // Only the local player's cards are cleared here, once the hand view has its own.
    m_dealer->ClearPlayerCards(0);
}

// --- Bookkeeping

void PlayStage::InitNewRound() {
    // `exchange` also clears the flag, so the box is closed only once after a rejoin and later
    // rounds leave other boxes alone.
    if (std::exchange(m_stay.rejoined, false)) MsgBoxMgr::GetInstance()->CloseTopBox();
    WithdrawLeaveQuestion();
    m_round.pauseUsed = m_round.oneCardLeft = m_round.roundDealt = false;
    m_turn.lastDiscard = {};
    Table::Remove(m_roundResultPanel);
    Table::Remove(m_resultPanel);
    m_waitJoinLayer->Hide();
    m_roundInfo->UpdateRoundInfo(Velkor::NarrowString(m_commandMgr->GetJoinedTheme().themeTitle), Room().roomByte1);
    m_frame.ShowSystemButton(true);
    m_playPanel->AllowPause();
    OnBtnCancelKeepClick();

    PlayerInformation& seats = *m_playerInformation;
    seats.Counter().Reset();
    seats.SetPlayPosition();
    // Between rounds, only the marks and card counts of the last round have to go. `EnterInitial`
    // calls this while the state is still `GAME_STATE_INITIAL`, and then the seats are reset as a
    // whole, but only after a rejoin.
    if (m_gameState != GAME_STATE_INITIAL) {
        for (const auto mark : {SeatMarks::Crown, SeatMarks::Bankrupt, SeatMarks::Disconnected}) seats.Marks().Clear(mark);
        seats.SetReminds(0);
    } else if (m_commandMgr->m_isRejoin) {
        seats.Reset();
    }
    seats.SetFadeEffect(true, true);
    seats.SetVisible(true);
    // Brings the seats back to their normal depth in case the callback from `BuildTable` has moved
    // them to the front.
    seats.SetLocalZ(Z_SEATS);
    PlayRoundMusic(m_frame.Ranking().IsOnRanking());
}

// Clears the turn and the views but not `m_userHandCard`, whose old cards stay until `OpenRound`
// replaces them.
void PlayStage::ClearTable() {
    m_turn.currentTurnAccountId = 0;
    m_turn.lastDiscard = {};
    m_actionMgr->Clear();
    m_handCardMgr->Clear();
    m_dealer->Clear();
    SetAutoPlay(false);
    ShowControls(false);
    m_handCardMgr->m_agentPlaying = false;
}

void PlayStage::ShowControls(bool on) {
    m_playPanel->SetVisible(on);
    // An open panel is closed as well, so that it doesn't reappear by itself when the controls
    // return.
    if (!on) m_emoticonPanel->SetPanelShow(false);
    m_emoticonPanel->SetVisible(on);
    m_emoticonPanel->m_animateNode->SetVisible(on);
}

void PlayStage::PlayRoundMusic(bool isContest, bool isLastCard) {
    constexpr const char* kPieces[2][2] = {{"MusicPlay.mp3", "MusicPlay2.mp3"}, {"MusicPlayContest.mp3", "MusicPlayContest2.mp3"}};
    // The two flags serve as 0 or 1: a contest with a last card takes `kPieces[1][1]`,
    // "MusicPlayContest2.mp3".
    PlayCommonMusic(kPieces[isContest][isLastCard]);
}

void PlayStage::UpdateRound() {
    const auto contests = Services().GetPassMessageModel();
    // Needs a contest for this theme and score that is running now, or one in whose ranking the
    // player already stands. Without a contest model, the short circuit gives false.
    m_game.rankData.hasRanking =
        contests && contests->IsContest(ThemeName(), m_commandMgr->m_score) &&
        (contests->IsContestRunning(ThemeName(), ServerTime::Instance()->GetTime()) || m_frame.Ranking().IsOnRanking());
    m_roundInfo->UpdateRound(m_game.roundNumber, m_game.rankData.hasRanking ? RoundInfo::ROUND_CONTEST : RoundInfo::ROUND_NORMAL);
    UpdatePlayerRank();
    // Keeps the ranks from the start of the game for later comparison. Round 1 takes them afresh;
    // other rounds fill them only if there are none yet.
    if (m_game.roundNumber == 1 || m_game.rankData.m_beginRankInfoList.empty()) m_game.rankData.m_beginRankInfoList = GetRanks();
}

void PlayStage::UpdatePlayerRank() {
    std::vector<Pv2::RankOrderInfo> ranks = GetRanks();
    const auto own = std::ranges::find(ranks, m_stay.myAccountId, &Pv2::RankOrderInfo::accountId);
    // The player's own entry is replaced by the values from `GetPlayerRankInfo`, if there are any.
    // `ranks` is a copy, so the stored starting ranks don't change.
    if (Pv2::RankInfo info; own != ranks.end() && m_frame.Ranking().GetPlayerRankInfo(info))
        *own = {m_stay.myAccountId, info.value1, info.value2};
    // Takes the text from `m_roundInfo`, so `UpdateRound` has to refresh that view before it calls
    // this method.
    m_playerInformation->UpdateRoundInfo(m_roundInfo->GetRoundText());
    m_playerInformation->UpdatePlayerRank(ranks, m_frame.Ranking().IsOnRanking());
}

std::vector<Pv2::RankOrderInfo> PlayStage::GetRanks() const {
    std::vector<Pv2::RankOrderInfo> ranks;
    m_frame.Ranking().GetRankOrderInfoList(ranks);
    return ranks;
}

}
