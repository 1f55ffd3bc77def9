/*
 * Turns the server's commands into changes of the table. `OnCommand` looks up the command's type
 * in `kCommands`, which calls a handler, writes a trace line, or does both. Apart from the game
 * start and the way out, the handlers don't change the state; they fill `m_game`, `m_hand` and the
 * managers, and the states pick this up when they are ready for it. A game brings the table and
 * its users first, then the seating, and for each round a deal, the plays and a result. Because
 * commands can be repeated or late, several handlers first check how far the round or game has
 * come.
 */
#include "core/text/Format.h"
#include "games/fantan/room/CommandMgr.h"
#include "games/fantan/stage/PlayStage.h"
#include "games/fantan/stage/PlayerManager.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/Dealer.h"
#include "games/fantan/views/PlayCardManager.h"
#include "games/fantan/views/ProfileManager.h"
#include "games/fantan/wire/Codes.h"
#include "games/table/room/UserList.h"
#include "lobby/ranking/RankingPanel.h"
#include "ui/effects/CountDownBar.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace Fantan {

using Table::SeatMarks;
namespace Trace = Velkor::Trace;

// `FT_SERVER_GAME_TABLE_LEAVE` is only traced here, because `SeatingLayer` handles it.
// clang-format off
const Pv2::CommandTable<PlayStage> PlayStage::kCommands = {
    {Table::SERVER_PLAYER_LIST,             &PlayStage::ReceiveAllPlayers},
    {Table::SERVER_PLAYER_ADD,              &PlayStage::ReceivePlayerAdd},
    {Table::SERVER_PLAYER_REMOVE,           &PlayStage::ReceivePlayerRemove},
    {FT_SERVER_GAME_TABLE_LEAVE,            "PlayStage::ProcessCommand 離開牌局"},
    {FT_SERVER_GAME_START,                  &PlayStage::ReceiveGameStart,           "PlayStage::Game Start receiced"},
    {FT_SERVER_GAME_PLAY_BASE,              &PlayStage::ReceivePlayBase,            "PlayStage::ProcessCommand 切牌，13張牌"},
    {FT_SERVER_GAME_INFO_SINGLE_TABLE,      &PlayStage::ReceiveSingleTableInfo,     "PlayStage::ProcessCommand 收到單一牌桌資料"},
    {FT_SERVER_GAME_INFO_SINGLE_TABLE_USER, &PlayStage::ReceiveSingleTableUserInfo, "PlayStage::ProcessCommand 收到單一牌桌 4 玩家資料"},
    {FT_SERVER_GAME_ARRIVE,                 &PlayStage::ReceiveArrive,              "PlayStage::ProcessCommand 告知四玩家都準備開始遊戲"},
    {FT_SERVER_GAME_REPLACEMENT,            &PlayStage::ReceiveReplacement,         "PlayStage::ProcessCommand 收到 抓位 4 個人順序"},
    {FT_SERVER_GAME_PLAY_START,             &PlayStage::ReceiveGamePlayStart,       "PlayStage::ProcessCommand 玩家發牌動作完成"},
    {FT_SERVER_GAME_PLAY_THROW,             &PlayStage::QueuePlay,                  "PlayStage::ProcessCommand 誰已經出好牌"},
    {FT_SERVER_GAME_PLAY_ERROR,             &PlayStage::ReceivePlayError},
    {FT_SERVER_GAME_PLAY_WIN,               &PlayStage::ReceivePlayWin,             "PlayStage::ProcessCommand 收到 Server 傳來的勝利結果"},
    {FT_SERVER_GAME_FINISH,                 &PlayStage::ReceiveGameFinish,          "PlayStage::ProcessCommand 總結算"},
    {FT_SERVER_GAME_FINAL_SCORE_SELECTION,  &PlayStage::ReceiveFinalScoreSelection, "PlayStage::ProcessCommand 總結算的選擇"},
    {FT_SERVER_GAME_CHAT,                   "PlayStage::ProcessCommand 收到聊天訊息"},
    {FT_SERVER_GAME_FORCE_BACK,             &PlayStage::ReceiveForceBack,           "PlayStage::ProcessCommand 強制回配對"},
    {FT_SERVER_GAME_PLAYER_LEAVE,           &PlayStage::ReceivePlayerLeave,         "PlayStage::ProcessCommand 有玩家離開更換 id"},
    {FT_SERVER_GAME_PAUSE,                  &PlayStage::ReceiveGamePause,           "PlayStage::ProcessCommand 收到玩家延遲時間"},
    {FT_SERVER_GAME_MATION,                 &PlayStage::ReceiveGameMation,          "PlayStage::ProcessCommand 收到玩家電腦代打"},
    {FT_SERVER_GAME_FORCE_FINISH,           &PlayStage::ReceiveGameForceFinish,     "PlayStage::ProcessCommand 強迫遊戲結束"},
    {FT_SERVER_GAME_NEW_THREE_CARDS,        "PlayStage::ProcessCommand 伺服器傳送新的三張牌"},
};
// clang-format on

void PlayStage::OnCommand(const Pv2::Command& command) {
    // Handlers use the scene without checking it, for example when `ReceivePlayBase` adds the
    // cards to `m_root`. A command that arrives before the scene exists is dropped, not kept for
    // later.
    if (m_root) kCommands.TryDispatch(*this, command.Type(), command.Content());
}

// --- The room's players

Table::UserList PlayStage::Users() const { return {"FT", m_commandMgr}; }
// `Users()` builds a new `UserList` around `m_commandMgr` for each command, so nothing that is
// stored in the `UserList` itself lasts until the next one.
void PlayStage::ReceiveAllPlayers(const tagAFT_ALL_PLAYER_INFO& list) { Users().OnAllPlayerInfo(list); }
void PlayStage::ReceivePlayerAdd(const tagFT_SERVER_UPDATE_PLAYER& update) { Users().OnPlayerInfoAdd(update); }
void PlayStage::ReceivePlayerRemove(const tagFT_SERVER_UPDATE_PLAYER& update) { Users().OnPlayerInfoRemove(update); }

// --- The opening

void PlayStage::ReceiveGameStart() {
    // A late start would otherwise pull a stage that is already leaving back to `PS_GAME_INIT`.
    if (m_isLeaving) return;
    // Has to be known before the users arrive, because `ReceiveSingleTableUserInfo` looks for the
    // local player under this id.
    m_playerMgr->m_selfId = m_commandMgr->m_ownId;
    PvMobile::MsgBoxMgr::GetInstance()->CloseTopBox();
    PvMobile::LoadingView::Instance()->UnLoading();
    GoTo(PS_GAME_INIT);
}

void PlayStage::ReceiveSingleTableInfo(const tagFT_SERVER_INFO_SINGLE_TABLE& info) {
    m_opening.OnTableInfo(info.table);
    // Has to arrive before the first turn: `PlayCard`, `PointAtTurn` and `DiscardCountDown` read
    // the seconds and rules from `m_game.table` without checking that it is filled.
    m_game.table = m_commandMgr->m_tableInfo = info.table;
    if (!m_hand.opener) m_cardGen->Init(info.table.special & RULE_CLOSED_ROWS);  // during a round, this would erase the cards
    m_frame.Ranking().SetThemeScore(info.table.base);
    UpdateRoundCount(m_game.round);
}

void PlayStage::ReceiveSingleTableUserInfo(const tagFT_SINGLE_TABLE_PLAYER_INFO& info) {
    Trace::WriteInfo("PlayStage::ReceiveSingleTableUserInfo");
    // Comes first, since the loop below asks for the view of each id.
    m_playerMgr->SetPlayerData(info);
    if (!m_playerMgr->Find(m_playerMgr->m_selfId)) Trace::WriteInfo("取得自己位置錯誤");
    for (int index = 0; index < kSeats; ++index) {
        const tagFT_PLAYER_LIST_DATA& player = info.players[index];
        const int view = m_playerMgr->GetView(player.id);
        m_playerMgr->SetPlayerFbId(player.id, m_commandMgr->GetFacebookId(player.nickname));
        Trace::WriteInfo("[%d]SetView index[%d] view[%d]", view, index, view);
    }
    PvMobile::FramedAvatar::RequestAvatarIds(m_playerMgr->AccountIds());
    // From now on `ReceivePlayerLeave` can match ids to players; until then it ignores its
    // commands.
    m_game.hasUsers = true;
    m_opening.OnPlayerInfo();
}

void PlayStage::ReceiveReplacement(const tagFT_GAME_REPLACEMENT& order) {
    Trace::WriteInfo("PlayStage::ReceiveReplacement");
    Trace::WriteInfo("後來得到的抓位順序 %d, %d, %d, %d", order.ids[0], order.ids[1], order.ids[2], order.ids[3]);
    // Changes who sits where, so views that were looked up earlier may now belong to other
    // players.
    m_playerMgr->TurnRound(order.ids);
    for (int index = 0; index < kSeats; ++index) {
        Trace::WriteInfo(" 傳來的玩家抓位編號 : %d , index : %d ", order.ids[index], index);
        Trace::WriteInfo("setView id[%d] , view[%d] ", order.ids[index], m_playerMgr->GetView(order.ids[index]));
    }
    m_game.hasSeating = true;
    // Marks belong to a view and not to a player. After the seats have turned, an old mark could
    // appear beside the wrong player.
    m_profileMgr->Marks().Clear(SeatMarks::Bankrupt);
    m_profileMgr->Marks().Clear(SeatMarks::Disconnected);
    m_profileMgr->Initialize();
}

// --- A round

void PlayStage::ReceivePlayBase(const tagFT_SERVER_PLAY_BASE& deal) {
    Trace::WriteInfo("PlayStage::ReceivePlayBase");
    if (m_hand.opener) return;  // ignore a repeated deal, which would bring back cards that were played
    const int suit = SuitOf(deal.doorCard);
    // Only the suit of the door card counts. If it is the nine of suit 2, the opener is the seven
    // of suit 2. A filled `opener` also tells other handlers that a round is in progress.
    m_hand.opener = MakeCard(suit, kSeven);
    m_playerMgr->DecideTurn(deal.firstId);
    for (const Card card : deal.cards) Trace::WriteInfo("13張牌的資料 花色 : %d, 數字 : %d", SuitOf(card), RankOf(card));
    Trace::WriteInfo("切牌的資料 花色: %d,  數字: %d", suit, RankOf(deal.doorCard));
    m_view.Picture("doorSuit").SetPicture(kTableFolder + Velkor::Sprintf("DoorPokerFlower%d.png", suit));
    m_view.Show("doorSuit");
    m_dealer->SetCardData(deal);
    // The cards have to be in `m_cardGen` before the `PlayCardManager` below is created with it.
    m_cardGen->AssignCard(deal.cards, true);
    m_cardGen->UpdateHandCard(kOwnSeat);

    // Sending a card only stops the clock and hides the button. The rules and the turn change when
    // the server reports the play, which then passes through the queue like an opponent's.
    const auto play = [this](Card card) {
        SendCommand({FT_CLIENT_GAME_PLAY_THROW, card}, "SendCommandToGame  FT_CLIENT_GAME_PLAY_THROW");
        EndOwnTurn();
    };
    // Only a request. `m_game.isAutomatic` changes when the server confirms it in
    // `ReceiveGameMation`.
    const auto automatic = [this](bool on) { SendCommand({FT_CLIENT_GAME_MATION, tagFT_ID_WITH_VALUE{0, on}}); };
    // Each round gets a new manager, so the confirmed automatic mode is handed on from `m_game`,
    // which outlasts the round.
    m_playCardMgr = PlayCardManager::Create(m_cardGen, deal.cards, m_game.isAutomatic, {{this, play}, {this, automatic}});
    m_playCardMgr->SetVisible(false);
    m_root->AddChild(m_playCardMgr, kControlZ, "turnControl");
}

void PlayStage::ReceiveGamePlayStart(const tagFT_ID_WITH_VALUE& player) {
    Trace::WriteInfo("PlayStage::ReceiveGamePlayStart");
    // This concerns a single player. The first turn still waits for `areAllReady`.
    m_profileMgr->Marks().Hide(SeatMarks::Hourglass, m_playerMgr->GetView(player.id));
}

void PlayStage::ReceiveArrive() {
    Trace::WriteInfo("PlayStage::ReceiveArrive");
    m_hand.areAllReady = true;
    Trace::WriteInfo("準備好開始遊戲");
}

void PlayStage::QueuePlay(const tagFT_SERVER_THROW_CARDS& play) {
    m_hand.areAllReady = true;  // in case `FT_SERVER_GAME_ARRIVE` was lost
    // Only stored here, as the deal or the previous play may still be on the screen. `PlayCard`
    // takes the plays out in the order of their arrival.
    m_hand.plays.push_back(play);
}

void PlayStage::ReceivePlayError(const tagFT_REQUEST& error) {
    Trace::WriteInfo("PlayStage::ProcessCommand 出牌錯誤 %d", int{error.value});
}

void PlayStage::ReceiveGamePause(const tagFT_REQUEST&) {
    Trace::WriteInfo("PlayStage::ReceiveGamePause");
    Trace::WriteInfo("玩家(%d)延長時間", m_playerMgr->GetNowTurn());
    // The command's content isn't used: the extension goes to whichever clock is running.
    // `longestTurn` needs no change, because `PlayCard` includes the extension from the start.
    if (State() == PS_PUT_CARD && m_countDown->IsRunning()) m_countDown->Extend(kExtensionSeconds);
}

void PlayStage::ReceiveGameMation(const tagFT_ID_WITH_VALUE& automatic) {
    Trace::WriteInfo("PlayStage::ReceiveGameMation");
    Trace::WriteInfo("收到電腦代打 玩家id: %d, 是否代打: %d", automatic.id, int{automatic.value});
    if (m_playerMgr->GetView(automatic.id) != kOwnSeat) return;
    // Kept even if there are no cards yet; `ReceivePlayBase` passes it to the next manager.
    m_game.isAutomatic = automatic.value != 0;
    if (!m_playCardMgr) return;
    m_playCardMgr->SetAutoPlay(m_game.isAutomatic);
    // `DiscardCountDown` checks the mode only when a turn begins. Without this call, a turn that
    // is already running would wait for its clock.
    if (m_game.isAutomatic) m_playCardMgr->SendCardData();
}

void PlayStage::ReceivePlayerLeave(const tagFT_PLAYER_LOST_LINK& lost) {
    Trace::WriteInfo("PlayStage::ReceivePlayerLeave");
    Trace::WriteInfo("有人離線傳來型別: %d", int{lost.kind});
    if (!m_game.hasUsers) return;
    // Noted before the check for a decided game, so that it is recorded in that case, too.
    if (State() == PS_SCORE) m_game.hasLeftInScore = true;
    Trace::WriteInfo("有人離線玩家狀態判定 玩家[%s] ID: %d, 更改的 ID: %d", m_playerMgr->GetLengthedNicknameById(lost.id), lost.id,
                     lost.newId);
    Trace::WriteInfo("m_receivedUserInfo[%d]", m_game.hasUsers);
    // Once the game is decided, the marks and ids stay as they are.
    if (IsDecided()) return;
    // Looked up under the old id, so this has to happen before `UpdatePlayerId`. If 12 is replaced
    // by 40, the mark goes to the seat of 12, and from then on that seat belongs to 40. A `kind`
    // other than these two changes the id without setting a mark.
    const int view = m_playerMgr->GetView(lost.id);
    if (lost.kind == lost.LostLink) m_profileMgr->Marks().Set(SeatMarks::Disconnected, view);
    if (lost.kind == lost.Replaced) m_profileMgr->Marks().Set(SeatMarks::RedMan, view);
    Trace::WriteInfo("PlayerManager::UpdatePlayerId o[%d] n[%d]", lost.id, lost.newId);
    Trace::WriteInfo("GamePlayerData::UpdateId[%d]", lost.newId);
    m_playerMgr->UpdatePlayerId(lost.id, lost.newId);
}

void PlayStage::ReceivePlayWin(const tagFT_SERVER_GAME_RESULT& result) {
    Trace::WriteInfo("PlayStage::ReceivePlayWin");
    if (!m_hand.opener) return;  // ignore a repeated result of the previous round
    m_playerMgr->SetResultData(result);
    // Doesn't end the turns at once. `PlayCard` first shows the plays that are still queued, so a
    // result that overtakes them doesn't hide the last cards.
    m_hand.hasResult = true;
    Trace::WriteInfo("傳回小結算");
    SendCommand({FT_CLIENT_GAME_SCORE_NOTIFY, Table::ScoreNotify{m_commandMgr->m_ownId}}, "SendCommandToGame  FT_CLIENT_GAME_SCORE_NOTIFY");
}

// --- The end

void PlayStage::ReceiveGameFinish(const taFT_GAME_FINISH& finish) {
    Trace::WriteInfo("PlayStage::ReceiveGameFinish");
    // Only a note, because the end can be announced during a round. `IsOver()` is then true at
    // once, but `IsDecided()` stays false until the round's result has arrived.
    m_game.finish = finish;
}

void PlayStage::ReceiveGameForceFinish(const taFT_GAME_FORCE_FINISH& finish) {
    Trace::WriteInfo("PlayStage::ReceiveGameForceFinish");
    Trace::WriteInfo("強迫遊戲結束 四家ID: %d, %d, %d, %d", finish.ids[0], finish.ids[1], finish.ids[2], finish.ids[3]);
    // Handled like a normal finish: the current round isn't broken off here.
    m_game.forceFinish = finish;
}

void PlayStage::ReceiveFinalScoreSelection(const tagFT_ID_WITH_VALUE& choice) {
    Trace::WriteInfo("PlayStage::ReceiveFinalScoreSelection");
    // The server's value is the reverse of the stored state: 0 becomes 1, and 1 becomes 0. Higher
    // values are traced but change nothing.
    if (choice.value <= 1) m_playerMgr->SetFScoreState(choice.id, 1 - choice.value);
    Trace::WriteInfo("Server 傳來總結算玩家狀態 玩家ID: %d, 狀態: %d", choice.id, int{choice.value});
}

void PlayStage::ReceiveForceBack(const tagFT_REQUEST&) {
    // Obeyed only if `isInterrupted` is set; otherwise the command has no effect.
    if (m_game.isInterrupted) ReceiveForceBackToGame();
}

void PlayStage::ReceiveForceBackToGame() {
    // `std::exchange` returns the old value, so only the first call in a game gets past this line.
    // A second one would rejoin or leave again.
    if (std::exchange(m_game.isReleased, true)) return;
    Trace::WriteInfo("ReceiveForceBackToGame 強制回配對[%d]", m_state);
    GetReJoin() ? OnMsgRejoinGame() : OnMsgLeaveGame();
}

}
