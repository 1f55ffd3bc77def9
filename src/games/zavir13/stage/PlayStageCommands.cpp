/*
 * Takes the server's commands from the queue and turns them into data for the states, and sends
 * the player's decisions back. ProcessCommand looks up the handler in kCommands; handlers store
 * what arrived in m_round, m_game or the player manager, update marks and texts, or just write a
 * trace. Few of them change the state: a game start leads to PS_NONE, and being sent back leads to
 * the lobby. The order of commands matters, since the table's rules must be known before the deal
 * and the players before somebody leaves.
 */
#include <algorithm>

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/table/room/UserList.h"
#include "games/zavir13/room/CommandMgr.h"
#include "games/zavir13/stage/PlayStage.h"
#include "games/zavir13/stage/PlayerManager.h"
#include "games/zavir13/views/Dealer.h"
#include "games/zavir13/views/ExchangeCardManager.h"
#include "games/zavir13/views/ProfileManager.h"
#include "games/zavir13/wire/Codes.h"
#include "lobby/ranking/RankingPanel.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace Zavir13 {

using Table::kSeats;
using Table::SeatMarks;
namespace Trace = Velkor::Trace;

namespace {

// Expects ids for four seats and a line with four number placeholders.
void TraceIds(const char* line, const Table::SeatIds& ids) { Trace::WriteInfo(line, ids[0], ids[1], ids[2], ids[3]); }
void TraceCard(const char* line, Card card) { Trace::WriteInfo(line, card.Suit(), card.Number()); }

// Shows nothing to the player. Codes 1 to 19 count as known; 0 or 20, for example, adds a trace
// line saying that there is no such message.
void PlayMessage(int code) {
    constexpr int kLastMessage = 19;
    Trace::WriteInfo("PlayStage::PlayMessage");
    if (code < 1 || code > kLastMessage) Trace::WriteInfo("PlayStage::PlayMessage 沒有這個訊息");
}

}

// clang-format off
const Pv2::CommandTable<PlayStage> PlayStage::kCommands = {
    {PK13_SERVER_GAME_INFO_USER,              &PlayStage::ReceiveAllPlayers},
    {PK13_SERVER_GAME_UPDATE_USER_ADD,        &PlayStage::ReceivePlayerAdd},
    {PK13_SERVER_GAME_UPDATE_USER_REMOVE,     &PlayStage::ReceivePlayerRemove},
    {PK13_SERVER_GAME_START,                  &PlayStage::ReceiveGameStart,           "PlayStage::Game Start receiced"},
    {PK13_SERVER_GAME_PLAY_BASE,              &PlayStage::ReceivePlayBase,            "PlayStage::ProcessCommand 切牌，13張牌，誰有梅花三"},
    {PK13_SERVER_GAME_INFO_SINGLE_TABLE,      &PlayStage::ReceiveSingleTableInfo,     "PlayStage::ProcessCommand 收到單一牌桌資料"},
    {PK13_SERVER_GAME_INFO_SINGLE_TABLE_USER, &PlayStage::ReceiveSingleTableUserInfo, "PlayStage::ProcessCommand 收到單一牌桌 4 玩家資料"},
    {PK13_SERVER_GAME_ARRIVE,                 &PlayStage::ReceiveArrive,              "PlayStage::ProcessCommand 告知四玩家都準備開始遊戲"},
    {PK13_SERVER_GAME_REPLACEMENT,            &PlayStage::ReceiveReplacement,         "PlayStage::ProcessCommand 收到 抓位 4 個人順序"},
    {PK13_SERVER_GAME_PLAY_START,             &PlayStage::ReceiveGamePlayStart,       "PlayStage::ProcessCommand 玩家發牌動作完成"},
    {PK13_SERVER_GAME_PLAY_ERROR,             &PlayStage::ReceivePlayError,           "PlayStage::ProcessCommand 出牌錯誤"},
    {PK13_SERVER_GAME_PLAY_THROW,             &PlayStage::ReceivePlayThrow,           "PlayStage::ProcessCommand 誰已經出好牌"},
    {PK13_SERVER_GAME_PLAY_WIN,               &PlayStage::ReceivePlayWin,             "PlayStage::ProcessCommand 收到 Server 傳來的勝利結果"},
    {PK13_SERVER_GAME_FINISH,                 &PlayStage::ReceiveGameFinish,          "PlayStage::ProcessCommand 總結算"},
    {PK13_SERVER_GAME_FINAL_SCORE_SELECTION,  &PlayStage::ReceiveFinalScoreSelection, "PlayStage::ProcessCommand 總結算的選擇"},
    {PK13_SERVER_GAME_CHAT,                   "PlayStage::ProcessCommand 收到聊天訊息"},
    {PK13_SERVER_GAME_FORCE_BACK,             &PlayStage::ReceiveForceBack,           "PlayStage::ProcessCommand 強制回配對"},
    {PK13_SERVER_GAME_PLAYER_LEAVE,           &PlayStage::ReceivePlayerLeave,         "PlayStage::ProcessCommand 有玩家離開更換 id"},
    {PK13_SERVER_GAME_PAUSE,                  &PlayStage::ReceiveGamePause,           "PlayStage::ProcessCommand 收到玩家延遲時間"},
    {PK13_SERVER_GAME_MATION,                 &PlayStage::ReceiveGameMation,          "PlayStage::ProcessCommand 收到玩家電腦代打"},
    {PK13_SERVER_GAME_FORCE_FINISH,           &PlayStage::ReceiveGameForceFinish,     "PlayStage::ProcessCommand 強迫遊戲結束"},
    {PK13_SERVER_GAME_CHOICE_THREE_CARDS,     &PlayStage::ReceiveChoice3Card,         "PlayStage::ProcessCommand 收到是否換三張"},
    {PK13_SERVER_GAME_THREE_CARDS_DECISION,   &PlayStage::Receive3CardDecision,       "PlayStage::ProcessCommand 有人已經決定好三張牌"},
    {PK13_SERVER_GAME_NEW_THREE_CARDS,        &PlayStage::ReceiveNew3Card,            "PlayStage::ProcessCommand 伺服器傳送新的三張牌"},
};
// clang-format on

void PlayStage::ProcessCommand() {
    if (m_commands.empty()) return;
    // The command is moved out and removed before its handler runs, so the handler works on a
    // local copy and the queue may change meanwhile. The order of arrival is kept.
    const Pv2::Command command = std::move(m_commands.front());
    m_commands.pop_front();
    kCommands.TryDispatch(*this, command.Type(), command.Content());
}

// --- The room's players

Table::UserList PlayStage::Users() const { return {"PK13", m_commandMgr}; }
// These three pass changes of the room's players to a UserList made for the call from
// m_commandMgr. The players seated at the table are separate: they are in m_playerMgr and come
// with ReceiveSingleTableUserInfo.
void PlayStage::ReceiveAllPlayers(const tagAPK13_ALL_PLAYER_INFO& list) { Users().OnAllPlayerInfo(list); }
void PlayStage::ReceivePlayerAdd(const tagPK13_SERVER_UPDATE_PLAYER& update) { Users().OnPlayerInfoAdd(update); }
void PlayStage::ReceivePlayerRemove(const tagPK13_SERVER_UPDATE_PLAYER& update) { Users().OnPlayerInfoRemove(update); }

// --- The opening

void PlayStage::ReceiveGameStart() {
    // The own id is taken over from the room at the start of every game.
    m_playerMgr->m_selfId = m_commandMgr->m_ownId;
    PvMobile::MsgBoxMgr::GetInstance()->CloseTopBox();
    PvMobile::LoadingView::Instance()->UnLoading();
    // The flag and PS_NONE belong together: in PS_NONE, Step sees the flag and calls GameInit.
    // This is also how a player who continues gets out of PS_FINAL_SCORE_ING. While the player is
    // leaving, GoTo ignores the change and no game begins.
    m_startAnnounced = true;
    GoTo(PS_NONE);
}

void PlayStage::ReceiveSingleTableInfo(const tagPK13_SERVER_INFO_SINGLE_TABLE& info) {
    const Table::TableData& table = info.table;
    // The room and the stage each keep a copy. The bits in m_tableInfo.special decide later about
    // the exchange, whole hands, the door card and the scoring of the showdown.
    m_commandMgr->m_tableInfo = m_tableInfo = table;
    m_playerMgr->m_baseScore = table.base;
    m_frame.Ranking().SetThemeScore(table.base);
    SetTableInfoData();
    // The opening hears of the table last, after the views have the new values.
    m_opening.OnTableInfo(table);
}

void PlayStage::SetTableInfoData() {
    // Also called by NextRound, as the text contains the number of the round. In round 2 of 4 with
    // a base of 100, the texts say "第 2 / 4 局" and "此局每墩 100 分".
    m_profileMgr->SetTableTexts(Velkor::NarrowString(m_commandMgr->GetJoinedTheme().themeTitle),
                                Velkor::Sprintf("第 %d / %d 局", m_game.round, int{m_tableInfo.rounds}),
                                Velkor::Sprintf("此局每墩 %d 分", m_tableInfo.base));
}

void PlayStage::ReceiveSingleTableUserInfo(const tagPK13_SINGLE_TABLE_PLAYER_INFO& info) {
    Trace::WriteInfo("PlayStage::ReceiveSingleTableUserInfo");
    // Comes first: the ids set below and the account ids for the avatars belong to the players
    // stored here.
    m_playerMgr->SetPlayerData(info);
    for (const tagPK13_PLAYER_LIST_DATA& player : info.players)
        m_playerMgr->SetPlayerFbId(player.id, m_commandMgr->GetFacebookId(player.nickname));
    PvMobile::FramedAvatar::RequestAvatarIds(m_playerMgr->AccountIds());
    // The profiles are set up after the player manager has been filled, since they draw on its
    // data.
    m_profileMgr->Initialize();
    // From now on, ReceivePlayerLeave may exchange ids. GameInit resets the flag, so this command
    // has to be handled after it.
    m_game.receivedPlayerInfo = true;
    m_opening.OnPlayerInfo();
}

void PlayStage::ReceiveReplacement(const tagPK13_GAME_REPLACEMENT& order) {
    Trace::WriteInfo("PlayStage::ReceiveReplacement");
    // The order of seats is traced and not used any further.
    TraceIds("後來得到的抓位順序 %d, %d, %d, %d", order.ids);
}

// --- A round

void PlayStage::ReceivePlayBase(const tagPK13_SERVER_PLAY_BASE& deal) {
    Trace::WriteInfo("PlayStage::ReceivePlayBase");
    if (m_round.playBase) return;  // ignore a repeated deal: it could undo an exchange
    // GameEnter waits for this value before it lets the dealing begin.
    m_round.playBase = deal;
    for (const Card card : deal.cards) TraceCard("13張牌的資料 花色 : %d, 數字 : %d", card);
    Trace::WriteInfo("是否加倍 : %d", int{deal.multiplier});
    TraceCard("門牌 花色(%d), 數字(%d)", deal.cutCard);
    // Depends on the table's rules, so PK13_SERVER_GAME_INFO_SINGLE_TABLE has to be handled before
    // the deal.
    if (m_tableInfo.special & SPECIAL_DOOR_CARD) m_profileMgr->ShowDoorCard(deal.cutCard, deal.multiplier);
    TraceCard("切牌的資料 花色: %d,  數字: %d", deal.cutCard);
    // Hands over the cards without dealing them yet; Deal starts the animation.
    m_dealer->SetCardData(deal);
}

void PlayStage::ReceiveGamePlayStart(const tagPK13_ID_WITH_VALUE& player) {
    Trace::WriteInfo("PlayStage::ReceiveGamePlayStart");
    const int seat = GetSeatById(player.id);
    Trace::WriteInfo("玩家發牌動作完成 %d", seat);
    // The player has finished dealing, so the hourglass at that seat goes away. The state of the
    // stage doesn't depend on it.
    m_profileMgr->Marks().Hide(SeatMarks::Hourglass, seat);
}

void PlayStage::ReceiveChoice3Card(const tagPK13_REQUEST& offer) {
    Trace::WriteInfo("PlayStage::ReceiveChoice3Card");
    Trace::WriteInfo("是否換三張 : %d", int{offer.value});
    // Any value other than 1 is stored as a refusal, not left empty; otherwise AwaitExchange would
    // go on waiting.
    m_round.exchangeOffered = offer.value == 1;
}

void PlayStage::SendExchangeCard(const std::vector<tagPK13_CARD>& cards) {
    // The notice described the hand before the exchange, and the player has now chosen which cards
    // to give away.
    RemoveIsSpecial();
    tagPK13_CLIENT_ASSIGN_THREE_CARDS choice;
    for (const tagPK13_CARD card : cards) {
        TraceCard("======= 要交換的牌是: %d, %d =======", card);
        // count is both the next free place and the number of cards so far: the first card goes to
        // index 0 and makes count 1, and after three cards it is 3.
        choice.cards.at(choice.count++) = card;
    }
    SendCommand({PK13_CLIENT_GAME_ASSIGN_THREE_CARDS, choice}, "SendCommandToGame  PK13_CLIENT_GAME_ASSIGN_THREE_CARDS");
}

void PlayStage::Receive3CardDecision(const tagPK13_ID_WITH_VALUE& decision) {
    Trace::WriteInfo("PlayStage::Receive3CardDecision");
    // Only the value 1 means that the player has decided; other values must not be counted.
    if (decision.value != 1) return;
    Trace::WriteInfo("已經有人決定好三張牌 是誰: %d, 型態: %d", decision.id, int{decision.value});
    ++m_round.exchangedCount;
    // emplace_back returns the seat just added, so it is remembered and its countdown stopped in
    // one step. The memory is for StartExchange, which may start the countdowns after this
    // command.
    m_profileMgr->DisableCountdown(m_round.decidedSeats.emplace_back(GetSeatById(decision.id)));
}

void PlayStage::ReceiveNew3Card(const tagPK13_SERVER_ASSIGN_TREE_CARDS& exchanged) {
    constexpr const char* kReceived[] = {"換三張 第一張 花色: %d, 數字: %d", "換三張 第二張 花色: %d, 數字: %d",
                                         "換三張 第三張 花色: %d, 數字: %d"};
    constexpr const char* kGiven[] = {"送出的第一張 花色: %d, 數字: %d", "送出的第二張 花色: %d, 數字: %d",
                                      "送出的第三張 花色: %d, 數字: %d"};
    Trace::WriteInfo("PlayStage::ReceiveNew3Card");
    for (int i = 0; i < kMostExchanged; ++i) TraceCard(kReceived[i], exchanged.received[i]);
    for (int i = 0; i < kMostExchanged; ++i) TraceCard(kGiven[i], exchanged.given[i]);
    // The hand in m_round.playBase doesn't change here. The exchange view gets the cards first and
    // passes the finished hand to ExchangeCardFinished.
    m_exchangeMgr->ReceiveChangeData(exchanged);
}

void PlayStage::ReceiveArrive() {
    Trace::WriteInfo("PlayStage::ReceiveArrive");
    // Just a trace: the exchange goes on, and startPlay is set all the same.
    if (State() == PS_CHANGE_3_CARDS_ING) Trace::WriteInfo(" 錯誤：不應該還在換三張等待流程 ");
    // One half of what AreAllReady asks for after an exchange; the other is the number of players
    // who are done.
    m_round.startPlay = true;
    Trace::WriteInfo("準備好開始遊戲");
}

void PlayStage::ReceiveGamePause(const tagPK13_PAUSE_REQUEST& pause) {
    Trace::WriteInfo("PlayStage::ReceiveGamePause");
    Trace::WriteInfo("玩家(%d)延長時間: %d 秒", pause.id, int{pause.seconds});
    m_profileMgr->SetExtend(pause.id, pause.seconds);
    // More time for one player also restarts the shortest duration of the showdown, so
    // PS_SHOW_CARD_END may last longer.
    m_showCardCounter.Restart();
    Trace::WriteInfo("m_showCardCounter.Restart()");
}

void PlayStage::SendArrangement(const tagPK13_CLIENT_STAGE_CARD& arrangement) {
    SendCommand({PK13_CLIENT_GAME_PLAY_THROW, arrangement}, "SendCommandToGame  PK13_CLIENT_GAME_PLAY_THROW");
    // Used for arranged and for declared hands alike. ReadyToShow goes on as soon as this is set,
    // without waiting for the server's answer.
    m_round.cardSent = true;
}

void PlayStage::ReceivePlayError(const tagPK13_REQUEST& error) {
    Trace::WriteInfo("PlayStage::ReceivePlayError");
    Trace::WriteInfo("錯誤訊息: %d", int{error.value});
    // The error is traced, but cardSent stays set, and the board isn't opened again.
    PlayMessage(error.value);
}

void PlayStage::ReceivePlayThrow(const tagPK13_PLAYER_TURN& player) {
    Trace::WriteInfo("PlayStage::ReceivePlayThrow");
    Trace::WriteInfo("收到玩家: %d 已經出牌", player.id);
    // ShowCard needs three of these as well as the result before it uncovers the cards.
    ++m_round.playedCount;
}

void PlayStage::ReceivePlayWin(const tagPK13_SERVER_GAME_RESULT& result) {
    Trace::WriteInfo("PlayStage::ReceivePlayWin");
    // PlayInit empties playBase, so from then until the next deal a result can only belong to an
    // earlier round.
    if (!m_round.playBase) return;  // ignore a repeated result of the previous round
    m_playerMgr->SetResultData(result);
    // Lets ShowCard begin. In PlayCard it also ends the wait for the others and takes a late
    // player straight to the showdown.
    m_round.receivedResult = true;
    Trace::WriteInfo("傳回小結算");
    // Confirms to the server that the result has arrived, before it is shown.
    SendCommand({PK13_CLIENT_GAME_SCORE_NOTIFY, Table::ScoreNotify{m_commandMgr->m_ownId}},
                "SendCommandToGame  PK13_CLIENT_GAME_SCORE_NOTIFY");
}

void PlayStage::ReceivePlayerLeave(const tagPK13_PLAYER_LOST_LINK& lost) {
    Trace::WriteInfo("PlayStage::ReceivePlayerLeave");
    Trace::WriteInfo("有人離線傳來型別: %d", int{lost.kind});
    Trace::WriteInfo("有人離線玩家狀態判定 玩家 ID: %d, 更改的 ID: %d", lost.id, lost.newId);
    const int seat = GetSeatById(lost.id);  // found by the old id, in case two players who have left get the same new one
    // Before the players are known there is no id to replace, so the departure isn't counted
    // either.
    if (m_game.receivedPlayerInfo) {
        m_playerMgr->UpdatePlayerId(lost.id, lost.newId);
        // A player who has left won't choose cards any more. With two decisions made, this
        // departure brings the count to 3, and the others needn't wait.
        ++m_round.exchangedCount;
    }
    // Set only during a round, and cleared again by Score. The mark below isn't tied to the round,
    // but is left out once the final result is shown.
    if (m_game.inRound) m_profileMgr->Marks().Set(SeatMarks::RedMan, seat);
    if (State() != PS_FINAL_SCORE_ING) m_profileMgr->Marks().Set(SeatMarks::Disconnected, seat);
}

void PlayStage::ReceiveGameMation(const tagPK13_ID_WITH_VALUE& automatic) {
    Trace::WriteInfo("PlayStage::ReceiveGameMation");
    // Traced only; the game goes on in the same way when a player's cards are played
    // automatically.
    Trace::WriteInfo("收到電腦代打 玩家id: %d, 是否代打: %d", automatic.id, int{automatic.value});
}

// --- The end

void PlayStage::ReceiveGameFinish(const taPK13_GAME_FINISH& finish) {
    Trace::WriteInfo("PlayStage::ReceiveGameFinish");
    // Only stored: NextRound or GameEnter sees it through IsOver() and then shows the final
    // result, so a round in progress keeps its showdown and result.
    m_game.finish = finish;
    for (int i = 0; i < kSeats; ++i) {
        Trace::WriteInfo("收到總結算的資料 玩家(%d)此局點數: %d", i, finish.points[i]);
        Trace::WriteInfo("收到總結算的資料 玩家(%d)積分: %d", i, finish.scores[i]);
        Trace::WriteInfo("收到總結算的資料 玩家(%d)總金額: %d", i, finish.money[i]);
        Trace::WriteInfo("收到總結算的資料 玩家(%d)等級: %d", i, int{finish.levels[i]});
    }
    TraceIds("收到總結算的資料 加上離線者實際上四家ID: %d, %d, %d, %d", finish.ids);
    Trace::WriteInfo("總結算最贏玩家: %d", finish.winnerId);
    Trace::WriteInfo("0:可以繼續 1:自動配桌區 2:有人斷線 3:有人i幣不足 4:有人點數不足(不顯示)");
    Trace::WriteInfo("收到總結算的資料 是否可以繼續玩: %d", int{finish.continueCode});
    // The table is left as soon as the finish arrives. That is why GameOver doesn't send a quit
    // command when the player leaves after the end.
    SendLeaveTable();
}

void PlayStage::SendLeaveTable() { SendCommand({PK13_CLIENT_GAME_LEAVE_TABLE, Table::Request{0}}); }

void PlayStage::ReceiveGameForceFinish(const taPK13_GAME_FORCE_FINISH& finish) {
    Trace::WriteInfo("PlayStage::ReceiveGameForceFinish");
    // Stored like a regular finish and noticed at the same points, but no command to leave the
    // table follows. FinalScore uses it only if no regular finish has arrived.
    m_game.forceFinish = finish;
    TraceIds("強迫遊戲結束 四家ID: %d, %d, %d, %d", finish.ids);
    for (int i = 0; i < kSeats; ++i) {
        Trace::WriteInfo("收到總結算的資料 四家此局點數: %d", finish.points[i]);
        Trace::WriteInfo("收到總結算的資料 四家積分: %d", finish.scores[i]);
        Trace::WriteInfo("收到總結算的資料 四家ID: %d", finish.ids[i]);
        Trace::WriteInfo("收到總結算的資料 四家等級: %d", int{finish.levels[i]});
    }
    TraceIds("強迫遊戲結束 四家排序最新 ID: %d, %d, %d, %d", finish.ids);
    Trace::WriteInfo("收到強迫遊戲結束的資料 是否可以繼續 : %d", int{finish.continueCode});
}

void PlayStage::ReceiveFinalScoreSelection(const tagPK13_ID_WITH_VALUE& choice) {
    Trace::WriteInfo("PlayStage::ReceiveFinalScoreSelection");
    // The choices of the players at the final result are traced and have no effect here.
    Trace::WriteInfo("Server 傳來總結算玩家狀態 玩家ID: %d, 狀態: %d", choice.id, int{choice.value});
}

void PlayStage::ReceiveForceBack() {
    // After a regular finish the player decides in the final result, so the server's order is
    // ignored then. A forced finish doesn't hold it back.
    if (!m_game.finish) ReceiveForceBackToGame();
}

void PlayStage::ReceiveForceBackToGame() {
    Trace::WriteInfo("PlayStage::ReceiveForceBackToGame");
    // Reached by the server's order and by the player's choice in OnFinalResultChosen. Continuing
    // requests the first data again and leaves the state alone until the next game start;
    // otherwise the stage goes to the lobby, which GoTo allows even while the player is leaving.
    GetReJoin() ? SendCommand({PK13_CLIENT_GAME_REQ_FIRST_DATA, Table::Request{0}}) : GoTo(PS_BACK_TO_LOBBY);
}

void PlayStage::SendCommand(const Pv2::Command& command, const char* line) {
    // The type is logged for every command, before it is sent; the caller's own line is traced
    // afterwards, and only if there is one.
    engine::Log(Velkor::Sprintf("SendCommand - PlayStage: %d", int{command.Type()}));
    m_commandMgr->SendCommand(command);
    if (line) Trace::WriteInfo(line);
}

}
