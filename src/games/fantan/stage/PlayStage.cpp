/*
 * Runs Fantan's table as a state machine. StageProcess ticks the state and Step does its work,
 * while GoTo makes the changes. A round goes from PlayInit through the opening, the deal and the
 * play to Score, and NextHand then starts another round or moves to the final score. What belongs
 * to the whole game is kept in m_game and what belongs to one round in m_hand, and several states
 * wait until data has arrived there. The callbacks of buttons, countdown and questions mostly set
 * flags that a later tick acts on.
 */
#include "games/fantan/stage/PlayStage.h"

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "app/text/MultiLanguage.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/pictures/Texture.h"
#include "games/fantan/room/CommandMgr.h"
#include "games/fantan/room/Events.h"
#include "games/fantan/stage/PlayerManager.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/Dealer.h"
#include "games/fantan/views/ParticleManager.h"
#include "games/fantan/views/PlayCardManager.h"
#include "games/fantan/views/ProfileManager.h"
#include "games/fantan/views/TableInfo.h"
#include "games/fantan/views/results/FinalResultManager.h"
#include "games/fantan/views/results/ResultManager.h"
#include "games/fantan/wire/Codes.h"
#include "games/table/rules/MayContinue.h"
#include "games/table/views/Idioms.h"
#include "lobby/ranking/RankingPanel.h"
#include "net/PlatformGames.h"
#include "ui/Sounds.h"
#include "ui/effects/CountDownBar.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MaskLayer.h"

namespace Fantan {

using namespace engine;
using PvMobile::MultiLanguage, PvMobile::UserApplication;
using Table::Quit, Table::Remove, Table::Request, Table::SeatMarks;
namespace Trace = Velkor::Trace;

namespace {

// Milliseconds
constexpr std::uint64_t kPlayersShown = 1000, kScoreDelay = 4000, kResultTime = 8000;
constexpr std::uint64_t kAnswerPatience = 10000;  // after this time, the server's answer counts as lost

constexpr float kChoiceSeconds = 7;
constexpr int kMostRounds = 8;
constexpr std::int64_t kNextGameMultiple = 40;  // money needed for another game, as a multiple of the base stake

}

// SendCommand needs the command manager that Init sets, so the opening must not send anything
// before then.
PlayStage::PlayStage() : m_opening("FT", [this](const Pv2::Command& command) { SendCommand(command); }) {}

PlayStage::~PlayStage() {
    // Without a scene there is nothing to release.
    if (!m_root) return;
    PlayStage::ResetStage();
    // Has to follow the removal of the scene, because textures still shown by it count as used.
    Textures::RemoveUnused();
    SoundController::Instance()->SoundControlerUnloadAllSound();
}

// Only stores the manager and hides the layer. InitStage builds the scene and reads the manager,
// so it has to come later.
bool PlayStage::Init(CommandMgr* commandMgr) {
    m_commandMgr = commandMgr;
    SetName("playStage");
    SetVisible(false);
    return Layer::Init();
}

void PlayStage::InitStage() {
    // A repeated call while the scene exists must not build a second one on top.
    if (!m_root) BuildScene();
}

void PlayStage::BuildScene() {
    m_root = Layer::Create();
    AddChild(m_root);
    m_root->AddChild(MaskLayer::CreateMaskLayer({0, 0, 0, 0}));
    AddTable(*m_root);
    // clang-format off
    m_view.Build(*m_root, {kTableFolder, {
        {"doorSuit",     ui::Picture,  "DoorPokerFlower0.png",        "", {0.254f, 0.800f}, {.scale = 0.6f, .z = kDoorSuitZ, .hidden = true}},
        {"coverMessage", ui::Picture,  "CoverCardMessage.png",        "", {0.500f, 0.720f}, {.z = kMessageZ, .hidden = true}},
        {"extend",       ui::MenuItem, "Extend{Normal,Selected}.png", "", {0.150f, 0.350f}, {.z = kExtendZ, .hidden = true}},
        {"blackCover",   ui::Fill,     "",                            "", ui::kCentre,      {.colour = ui::kBlack, .box = {1136, 768}, .opacity = 180, .z = kCoverZ, .hidden = true}},
    }});
    // clang-format on
    m_view.Node("blackCover").AddChild(MaskLayer::CreateMaskLayer({0, 0, 0, 0}));  // blocks touches on the dark table
    m_view.OnClick("extend", {this, &PlayStage::OnClickExtend});
    SetContainer(m_root, 0);
    m_frame.Build(*m_root, *this,
                  {.gameClientId = m_commandMgr->GetGameClientId(),
                   .gameId = Pv2::PlatformGame::Fantan,
                   .clickSound = "Lua/FantanResource/Sound/SoundButton.mp3",
                   .systemZ = kFrontZ,
                   .networkZ = kNetworkZ,
                   .networkPlace = Vec2{0.87f, 0.95f},
                   .rankingIconZ = kRankingIconZ,
                   .rankingPanelZ = kRankingPanelZ,
                   .rankingPlace = Vec2{0.228f, 0.94f},
                   .broadcastZ = kBroadcastZ},
                  {this, &PlayStage::BackToLobbyCallback});
    // The table's data may not be here yet; TableValue then falls back to the stake of the chosen
    // room.
    m_frame.Ranking().SetThemeScore(TableValue());

    m_cardGen = std::make_shared<CardGen>();
    // Must exist before the profile manager, which is given it. The card view and the two result
    // views aren't made here, because they come and go with the rounds.
    m_playerMgr = std::make_shared<PlayerManager>();
    m_dealer = Dealer::Create();
    m_countDown = PvMobile::CountDownBar::Create();
    m_profileMgr = ProfileManager::Create(m_playerMgr, {this, &PlayStage::ChangeZorder});
    m_particleMgr = ParticleManager::Create();
    m_root->AddChild(m_dealer, kDealerZ, "dealer");
    m_root->AddChild(m_countDown, kClockZ, "clock");
    m_root->AddChild(m_profileMgr, kProfilesZ, "profiles");
    m_root->AddChild(m_particleMgr, kEffectsZ, "effects");
}

void PlayStage::ResetStage() {
    Trace::WriteInfo("PlayStage::ResetStage()");
    // The managers and views were added below this node, so they leave the scene with it.
    Remove(m_root);
}

// --- States

void PlayStage::StageProcess() {
    if (!m_root) return;
    // Depends on the order of the enum: the flag is true for every state from PS_PLAY_INIT to
    // PS_PUT_CARD, so a new state placed between them is included.
    m_frame.Process(State() >= PS_PLAY_INIT && State() <= PS_PUT_CARD);
    Step(m_state.Tick());
}

void PlayStage::GoTo(GameState state, const char* line) {
    // Once the stage is leaving, a late message or callback can't bring it back into the game: a
    // request for PS_PLAY_INIT is dropped without a trace line. This needs the leaving states to
    // stand at or after PS_BACK_TO_LOBBY in the enum.
    if (m_isLeaving && state < PS_BACK_TO_LOBBY) return;
    m_isLeaving = state >= PS_BACK_TO_LOBBY;
    if (line) Trace::WriteInfo(line);
    m_state = state;
}

void PlayStage::Step(GameState state) {
    switch (state) {
        case PS_GAME_INIT:
            GameInit();
            return GoTo(PS_GAME_INIT_DONE);
        case PS_GAME_INIT_DONE:
            return GoTo(PS_PLAY_INIT);
        case PS_PLAY_INIT:
            return PlayInit();
        case PS_ENTER:
            return GameEnter();
        case PS_DECIDE_ORDER:
            // DecideOrder runs once, on entry. The state then lasts until the players have been
            // shown for one second.
            if (m_state.IsEntered()) DecideOrder();
            if (m_state.Elapsed() >= kPlayersShown) DisableInfo();
            return;
        case PS_DEALS:
            return Deal();
        case PS_PUT_CARD:
            return PlayCard();
        case PS_SCORE:
            return Score();
        case PS_FINAL_SCORE:
            return FinalScore();
        case PS_BACK_TO_LOBBY:
            SendCommand({FT_CLIENT_GAME_REQ_FIRST_DATA, Request{0}}, "SendCommandToGame  FT_CLIENT_GAME_REQ_FIRST_DATA");
            GameOver(Quit::AfterGame);
            return GoTo(PS_GAME_FREE);
        case PS_GAME_INTERRUPT:
            // The server is told once, on entry, whether the player left during a round. Later
            // ticks only wait below.
            if (m_state.IsEntered()) GameOver(m_game.isHandInitialised ? Quit::InRound : Quit::BetweenRounds);
            [[fallthrough]];
        case PS_WAIT_REJOIN:
        case PS_GAME_FREE:
            // Three states share this wait. It ends after ten seconds in the state, so a lost
            // answer can't keep the player here.
            if (m_state.Elapsed() >= kAnswerPatience) ReceiveForceBackToGame();
            return;
    }
}

void PlayStage::GameInit() {
    // Drops everything known about the last game, including the table and both kinds of final
    // result, so it must run before data for the new game arrive.
    m_game = {};
    m_playerMgr->ClearAllUser();
    m_view.Hide("blackCover");
    ClearHand();
}

// Call this before requesting the next deal. It may arrive at once, and would then be cleared, too.
void PlayStage::ClearHand() {
    // Also forgets the opener and the time the result was shown, so that GameEnter waits for a new
    // opener and Score starts its delay again.
    m_hand = {};
    m_playerMgr->ClearAllData();
    Trace::WriteInfo(m_cardGen->ErasePlayerData() ? "CardGen清除內部PlayerData buffer\t成功" : "CardGen清除內部PlayerData buffer 失敗");
    m_dealer->ClearCard();
    m_particleMgr->RemoveAllChildren();
    m_countDown->Stop();
    Remove(m_playCardMgr);
    for (const char* name : {"doorSuit", "coverMessage", "extend"}) m_view.Hide(name);
}

void PlayStage::PlayInit() {
    Trace::WriteInfo("PlayStage::PlayInit");
    m_game.isHandInitialised = true;
    Remove(m_resultMgr);
    Remove(m_finalResultMgr);
    // In later rounds the profiles still stand where the result put them, so they only have to
    // move back.
    m_game.round == 1 ? m_profileMgr->Reset() : m_profileMgr->SetPlayPosition();
    m_profileMgr->SetFadeEffect(true, true);
    UpdateRoundCount(m_game.round);
    // The flag is used up here, so it affects only this one start.
    m_view.Show("blackCover", std::exchange(m_game.hasLeftInScore, false));
    RefreshRanking(true);
    // NextHand sets this flag, because the opening exchange with the server is needed only on the
    // first entry. Clearing it here lets a new game run the opening again.
    if (std::exchange(m_game.isSecondEntry, false)) {
        Trace::WriteInfo("PlayStage::GameEnter() : To GNS_WAIT_3");
        m_opening.Skip();
    } else {
        Trace::WriteInfo("PlayStage::GameEnter() : GNS_TRANSMITTER_1");
        m_opening.Begin(m_commandMgr->m_ownId);
    }
    GoTo(PS_ENTER);
}

void PlayStage::UpdateRoundCount(int round) {
    Trace::WriteInfo("PlayStage::UpdateRoundCount( %d )", round);
    if (!m_game.table) return;
    const int rounds = m_game.table->rounds;
    const std::string title = Velkor::NarrowString(m_commandMgr->GetJoinedTheme().themeTitle);
    // A round outside the game counts as the last one, and nothing goes above 8. With 4 rounds,
    // both 0 and 6 become 4; with 10 rounds, 9 becomes 8.
    m_game.round = std::min(round < 1 || round > rounds ? rounds : round, kMostRounds);
    m_profileMgr->GetTableInfo().UpdateTableInfo(*m_game.table, m_game.round, rounds, title);
}

void PlayStage::RefreshRanking(bool showsIcon) {
    m_frame.Ranking().SetIsShowRankingIcon(showsIcon);
    // The new data may arrive later, so the next line shows the ranks known so far.
    m_frame.Ranking().UpdateRankingData();
    UpdatePlayerRank();
}

void PlayStage::UpdatePlayerRank() {
    const RankingPanel& ranking = m_frame.Ranking();
    std::vector<Pv2::RankOrderInfo> ranks;
    ranking.GetRankOrderInfoList(ranks);
    // Put the player's own rank in front. If the list has another entry for them, only the first one counts.
    if (Pv2::RankInfo own; ranking.GetPlayerRankInfo(own))
        ranks.insert(ranks.begin(), {UserApplication::sharedUserApplication()->GetAccountId(), own.value1, own.value2});
    m_profileMgr->UpdatePlayerRank(ranks, ranking.IsOnRanking());
}

void PlayStage::ChangeZorder(bool inFront) {
    // In front, the profiles share the layer order of the system menu; otherwise they go back to
    // their usual place.
    m_profileMgr->SetLocalZ(inFront ? kFrontZ : kProfilesZ);
    if (inFront) UpdatePlayerRank();  // the ranks that `RefreshRanking` has requested may have arrived
}

void PlayStage::GameEnter() {
    // Checked before the opening, because a game that is already over would wait for a round that
    // never starts.
    if (m_game.IsOver()) {
        Trace::WriteInfo("遊戲中強制進入總結算");
        return GoTo(PS_FINAL_SCORE, "To PS_FINAL_SCORE");
    }
    // The opening has to stay first in this condition: it advances by being called on each tick,
    // and the other tests would cut it off.
    if (!m_opening.Step() || !m_hand.opener || !m_game.hasSeating) return;
    if (m_game.round > 1) Trace::WriteInfo("PlayStage::GameEnter() : 第二次進入遊戲只切牌");
    GoTo(PS_DECIDE_ORDER, "To PS_DECIDE_ORDER");
}

void PlayStage::DecideOrder() {
    Trace::WriteInfo("PlayStage::DecideOrder");
    m_view.Hide("blackCover");
    UpdatePlayerRank();
    PvMobile::PlayMusic(kPlayMusic);
}

void PlayStage::DisableInfo() {
    // Peeking is allowed only from here on, after the players have been shown.
    m_profileMgr->SetPeekEnabled(true);
    m_profileMgr->SetFadeEffect(false, false);
    GoTo(PS_DEALS);
}

void PlayStage::Deal() {
    Trace::WriteInfo("PlayStage::Deal");
    // The state changes before the dealing starts, so this runs once and the dealer's callback
    // finds PS_PUT_CARD already set.
    GoTo(PS_PUT_CARD, "To PS_PUT_CARD");
    m_dealer->Dealing({this, &PlayStage::SetDealerState});
    // View 0 is left out; only the other players' cards are handed over here. The card view must
    // have been created since ClearHand removed it.
    for (int view = 1; view < kSeats; ++view) m_playCardMgr->AssignCards(view, m_dealer->GetPlayerCards(view));
}

// The dealer calls this when it has finished. Its own cards are hidden as the playable ones
// appear, and the server then learns that play can start.
void PlayStage::SetDealerState() {
    m_hand.isDealDone = true;
    m_dealer->HideCard();
    m_playCardMgr->SetVisible(true);
    SendCommand({FT_CLIENT_GAME_PLAY_START, Request{1}}, "SendCommandToGame  FT_CLIENT_GAME_PLAY_START");
}

// --- Results

void PlayStage::Score() {
    // The state has two parts. If the result appears 4100 ms after entry, NextHand follows at
    // 12100 ms, once it has been visible for 8 seconds.
    if (!m_hand.resultShownAt) {
        if (m_state.Elapsed() >= kScoreDelay) ShowScore();
    } else if (m_state.Elapsed() >= *m_hand.resultShownAt + kResultTime) {
        NextHand();
    }
}

void PlayStage::ShowScore() {
    Trace::WriteInfo("PlayStage::Socre");
    // Marks the result as shown, so the next tick doesn't create a second one.
    m_hand.resultShownAt = m_state.Elapsed();
    m_frame.ResetBroadcast();
    m_frame.CloseSystemMenu();
    m_frame.ShowNetworkIcon(false);  // it would cover cards in the result's first row
    RefreshRanking(false);
    m_view.Show("blackCover");
    m_resultMgr = ResultManager::Create();
    m_root->AddChild(m_resultMgr, kResultZ, "roundResult");
    m_resultMgr->ShowResult(*m_playerMgr);

    SeatMarks& marks = m_profileMgr->Marks();
    // Marks from play would otherwise stay beside the profiles in the result.
    marks.Clear(SeatMarks::RedMan);
    marks.Clear(SeatMarks::Hourglass);
    for (const PlayerResult& player : m_playerMgr->m_lastResult.players) {
        // A player counts as bankrupt only if both amounts are zero.
        if (player.cumulative == 0 && player.money == 0) marks.Set(SeatMarks::Bankrupt, m_playerMgr->GetView(player.id));
    }
    marks.Set(SeatMarks::Crown, m_playerMgr->GetView(m_playerMgr->m_lastResult.winnerId));
    // The places come from the result view, so it must have been created and filled first.
    m_profileMgr->SetResultPosition(m_resultMgr->GetAvatarPosition());
}

void PlayStage::NextHand() {
    // Counted before IsOver is asked below, so that the question is about the coming round. The
    // result view stays until PlayInit or ShowFinalScore removes it.
    ++m_game.round;
    m_game.isSecondEntry = true;
    m_frame.ShowNetworkIcon(true);
    ClearHand();
    SendCommand({FT_CLIENT_RESULT_OK, Request{0}}, "SendCommandToGame  FT_CLIENT_RESULT_OK");
    Trace::WriteInfo(m_game.IsOver() ? "按下小結算ok 進入總結算" : "按下小結算中的回到遊戲");
    m_game.IsOver() ? GoTo(PS_FINAL_SCORE, "To PS_FINAL_SCORE") : GoTo(PS_PLAY_INIT, "To PS_PLAY_INIT");
}

void PlayStage::FinalScore() {
    if (m_state.IsEntered()) ShowFinalScore();
    // The flag is set by a tap, by a countdown that ends without enough money, or by leaving.
    // Until then the final result stays on the screen.
    if (!m_game.isInterrupted) return;
    m_countDown->Stop();
    GoTo(GetReJoin() ? PS_WAIT_REJOIN : PS_BACK_TO_LOBBY);
}

void PlayStage::ShowFinalScore() {
    Trace::WriteInfo("m_receivedFinalScore show 總結算");
    // A question about leaving the game may still be open, and it no longer applies once the game
    // has ended.
    PvMobile::MsgBoxMgr::GetInstance()->WithdrawLeaveQuestion();
    Remove(m_resultMgr);
    m_frame.Ranking().SetIsShowRankingIcon(false);
    const bool mayContinue = Table::MayContinue(m_commandMgr->GetJoinedTheme().themeName, m_commandMgr->GetServerSetting().isAutoAllocate);
    m_finalResultMgr = FinalResultManager::Create(mayContinue, {this, &PlayStage::OnFinalResultTap});
    m_root->AddChild(m_finalResultMgr, kFinalResultZ, "finalResult");
    // One of the two results must have arrived before this state is entered; the normal one wins
    // if both are there.
    if (m_game.finish)
        m_finalResultMgr->SetData(*m_playerMgr, *m_game.finish);
    else
        m_finalResultMgr->SetForceFinishData(*m_playerMgr, *m_game.forceFinish);
    m_profileMgr->Marks().ShowEndMarks();
    m_profileMgr->SetFinalResultPosition(m_finalResultMgr->GetAvatorPosition());
    m_countDown->SetLocalZ(kClockZ);
    m_countDown->Start(0, kChoiceSeconds, {0.854f, 0.09f}, {this, &PlayStage::OnFinalResultTimeup}, false);
}

// --- Leaving

// The base stake. `m_themeBase` may be left from an earlier choice of a room, so the table's own data come first.
std::int32_t PlayStage::TableValue() const { return m_game.table ? m_game.table->base : m_commandMgr->m_themeBase; }

// False without a final result, and also once the player is leaving, whatever was chosen there
// before.
bool PlayStage::GetReJoin() const { return !m_isLeaving && m_finalResultMgr && m_finalResultMgr->GetReJoin(); }

void PlayStage::OnFinalResultTap() {
    // The old table is left in either case, since another game is a new request. FinalScore sees
    // the flag on its next tick and picks the way on.
    SendCommand({FT_CLIENT_GAME_LEAVE_TABLE, Request{0}});
    if (GetReJoin()) PvMobile::LoadingView::Instance()->AlphaLoading();  // hidden when the server has accepted the request for a new game
    m_game.isInterrupted = true;
}

void PlayStage::OnFinalResultTimeup() {
    SendCommand({FT_CLIENT_GAME_LEAVE_TABLE, Request{0}});
    // At a base stake of 50, the player needs 2000 for another game. With less, no question is
    // asked and FinalScore goes on at once.
    if (UserApplication::sharedUserApplication()->GetMoney() < kNextGameMultiple * TableValue()) {
        m_game.isInterrupted = true;
        return;
    }
    const int rounds = m_game.table ? m_game.table->rounds : m_commandMgr->GetServerSetting().roundCount;
    // The interrupted flag stays unset, so the stage remains in the final score until the player
    // answers.
    PvMobile::AskPlayer(Velkor::Sprintf("張值:%d %d局\n\n%s", TableValue(), rounds, "是否進行下一局？"),
                        {this, &PlayStage::OnMsgRejoinGame}, {this, &PlayStage::OnMsgLeaveGame});
}

void PlayStage::OnMsgRejoinGame() {
    PvMobile::LoadingView::Instance()->AlphaLoading();
    SendCommand({FT_CLIENT_GAME_AUTO_ASSIGN, Request{1}});
}

void PlayStage::OnMsgLeaveGame() {
    // Set directly, without a change of state. From here on GoTo refuses the states of a game,
    // while the event asks the layer to leave the room.
    m_isLeaving = true;
    Events::Send(RoomEvent::kLeftPlay);
}

void PlayStage::BackToLobbyCallback() {
    PlayClick();
    const std::string question =
        IsDecided() ? MultiLanguage::LocalizedString("STRING_LEAVE_GAME_FREE")
                    : Velkor::FillText(MultiLanguage::LocalizedString("STRING_LEAVE_GAME"), std::int64_t{kLeavingCost} * TableValue());
    // The game goes on behind the question; only a yes leads to GameInterrupt.
    PvMobile::MsgBoxMgr::GetInstance()->AskToLeave(question, {this, &PlayStage::GameInterrupt});
}

// Returns true if the question was shown, and false if the stage is already on its way out.
bool PlayStage::AskToLeave() {
    if (m_isLeaving) return false;  // already leaving
    BackToLobbyCallback();
    return true;
}

void PlayStage::GameInterrupt() {
    m_game.isInterrupted = true;
    m_game.isReleased = false;
    m_countDown->Stop();
    // The quit command isn't sent here but by Step, when it enters this state.
    GoTo(PS_GAME_INTERRUPT);
}

void PlayStage::GameOver(std::uint8_t reason) {
    SendCommand({FT_CLIENT_GAME_QUIT, Quit{m_commandMgr->m_ownId, reason}}, "SendCommand FT_CLIENT_GAME_QUIT");
    // Covers the table while the stage waits for the server's answer.
    PvMobile::LoadingView::Instance()->AlphaLoading();
}

void PlayStage::SendCommand(const Pv2::Command& command, const char* line) {
    m_commandMgr->SendCommand(command);
    if (line) Trace::WriteInfo(line);
}

}
