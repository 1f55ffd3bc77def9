#pragma once
#include <deque>
#include <map>
#include <optional>

#include "core/FiniteState.h"
#include "core/time/TimedBool.h"
#include "engine/Events.h"
#include "games/table/stage/Opening.h"
#include "games/table/stage/PlayStageBase.h"
#include "games/table/views/TableFrame.h"
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/wire/PlayRecords.h"
#include "games/zavir13/wire/RoomRecords.h"
#include "net/CommandTable.h"

namespace Table {
class UserList;
}

namespace Zavir13 {

class CommandMgr;
class Dealer;
class ExchangeCardManager;
class FinalResultManager;
class PlayerManager;
class ProfileManager;
class ResultManager;
class ShowCardManager;
class SortCardManager;
class SpecialCardManager;

/// Sent when the player has said yes to the question whether to leave.
inline constexpr engine::Event<> kPlayerLeaves{"PK13_EVENT_LEFT"};

enum GameState : int {
    PS_NONE = 0,
    PS_GAME_INIT,
    PS_PLAY_INIT,
    PS_ENTER,
    PS_DECIDE_SEAT,
    PS_DECIDE_ORDER,
    PS_DEALS,
    PS_DEALING,
    PS_CHANGE_3_CARDS,
    PS_CHANGE_3_CARDS_ING,
    PS_CHANGE_3_CARDS_FINISH,
    PS_PLAY_CARD,
    PS_SPECIAL_CARD,
    PS_READY_TO_SHOW,
    PS_SHOW_CARD,
    PS_SHOW_CARD_ING,
    PS_SHOW_CARD_END,
    PS_SCORE,
    PS_SCORE_ING,
    PS_FINAL_SCORE,
    PS_FINAL_SCORE_ING,
    PS_SHOW_MEDAL,
    PS_SHOW_PRESENT,
    // States while the player is leaving
    PS_GAME_FREE,
    PS_GAME_OVER,
    PS_INTERRUPT = 33,
    PS_BACK_TO_LOBBY,
};

/// The table. It controls a game from the deal to the final result. Many command handlers only store what has arrived
/// (PlayStageCommands.cpp); the states wait for it, and tell the views what to show (PlayStage.cpp).
class PlayStage : public Table::PlayStageBase, public PvMobile::BasePanelManager {
public:
    static PlayStage* Create(CommandMgr* commandMgr) { return engine::Make<PlayStage>(commandMgr); }
    PlayStage();
    ~PlayStage() override;
    using Layer::Init;
    bool Init(CommandMgr* commandMgr);

    void InitStage() override;
    void OnCommand(const Pv2::Command& command) override { m_commands.push_back(command); }
    void StageProcess() override;
    bool AskToLeave() override;
    void BackToLobby() { GoTo(PS_GAME_FREE); }
    void ClearFinalResult() override;
    void ResetStage() override;

    GameState State() const { return m_state.Current(); }
    bool HoldsNotices() const override { return State() >= PS_PLAY_CARD && State() <= PS_SCORE_ING; }
    bool GetReJoin() const override;
    bool GetFinalResultConfirmed() const override { return m_finalResultConfirmed; }

    int GetSeatById(Table::PlayerId id) const;  // screen seat; -1 if the player isn't at the table
    void SetPlayerBankrupt(int seat);

    bool UpdateUserImageFile(const std::wstring& key, const std::string& file);  // returns false if the key has a file already
    std::string GetUserImageFile(const std::wstring& key) const;

private:
    /// What has happened in this round.
    struct Round {
        std::optional<tagPK13_SERVER_PLAY_BASE> playBase;  // the deal; after an exchange, it contains the new hand
        std::optional<bool> exchangeOffered;               // whether the server offers an exchange of cards; empty until it has decided
        bool exchanges = false;                            // the players exchange cards in this round
        std::vector<int> decidedSeats;                     // screen seats of the players who have chosen their cards for the exchange
        int exchangedCount = 0;                            // players who have chosen their cards or left; may count one twice
        int playedCount = 0;                               // number of players whose cards are arranged
        bool dealDone = false, startPlay = false, specialDeclared = false, cardSent = false;
        bool randomExtendShown = false, receivedResult = false;
    };
    /// What has happened in this game.
    struct Game {
        int round = 1;
        bool receivedPlayerInfo = false, inRound = false, roundPlayed = false;
        std::optional<taPK13_GAME_FINISH> finish;
        std::optional<taPK13_GAME_FORCE_FINISH> forceFinish;

        bool IsOver() const { return finish || forceFinish; }
    };
    static const Pv2::CommandTable<PlayStage> kCommands;

    void OnEnter() override;
    void OnExit() override;
    void BuildScene();

    // The table's states
    void GoTo(GameState state, const char* line = nullptr);
    void Step(GameState state);
    void GameInit();
    void PlayInit();
    void ClearTable();
    void GameEnter();
    void Deal();
    void AwaitExchange();
    void StartExchange();
    void ShowSpecialCardBeforeChange();
    void RemoveIsSpecial();
    void ExchangeCardFinished(const Hand& hand);
    bool AreAllReady() const;
    void PlayCard();
    bool CheckIsCouldSendOkForSpecialCard() const;
    void ShowSortCardPanel(bool open);
    void ReadyToShow();
    void OpenShowdown(const Hand& ownCards);
    void ShowCard();
    void Score();
    void NextRound();
    void FinalScore();
    void ShowCorners(bool on);

    // Leaving the table
    void OnFinalResultChosen();
    void BackToLobbyCallback();
    void DoBackToLobbyCallback();
    void GameInterrupt();
    void GameOver(bool betweenRounds);

    // Commands from the server
    void ProcessCommand();
    Table::UserList Users() const;
    void ReceiveAllPlayers(const tagAPK13_ALL_PLAYER_INFO& list);
    void ReceivePlayerAdd(const tagPK13_SERVER_UPDATE_PLAYER& update);
    void ReceivePlayerRemove(const tagPK13_SERVER_UPDATE_PLAYER& update);
    void ReceiveGameStart();
    void ReceivePlayBase(const tagPK13_SERVER_PLAY_BASE& deal);
    void ReceiveSingleTableInfo(const tagPK13_SERVER_INFO_SINGLE_TABLE& info);
    void ReceiveSingleTableUserInfo(const tagPK13_SINGLE_TABLE_PLAYER_INFO& info);
    void ReceiveArrive();
    void ReceiveReplacement(const tagPK13_GAME_REPLACEMENT& order);
    void ReceiveGamePlayStart(const tagPK13_ID_WITH_VALUE& player);
    void ReceivePlayError(const tagPK13_REQUEST& error);
    void ReceivePlayThrow(const tagPK13_PLAYER_TURN& player);
    void ReceivePlayWin(const tagPK13_SERVER_GAME_RESULT& result);
    void ReceiveGameFinish(const taPK13_GAME_FINISH& finish);
    void ReceiveGameForceFinish(const taPK13_GAME_FORCE_FINISH& finish);
    void ReceiveFinalScoreSelection(const tagPK13_ID_WITH_VALUE& choice);
    void ReceiveForceBack();
    void ReceiveForceBackToGame();
    void ReceivePlayerLeave(const tagPK13_PLAYER_LOST_LINK& lost);
    void ReceiveGamePause(const tagPK13_PAUSE_REQUEST& pause);
    void ReceiveGameMation(const tagPK13_ID_WITH_VALUE& automatic);
    void ReceiveChoice3Card(const tagPK13_REQUEST& offer);
    void Receive3CardDecision(const tagPK13_ID_WITH_VALUE& decision);
    void ReceiveNew3Card(const tagPK13_SERVER_ASSIGN_TREE_CARDS& exchanged);
    void SetTableInfoData();

    // Commands to the server
    void SendCommand(const Pv2::Command& command, const char* line = nullptr);
    void SendExchangeCard(const std::vector<tagPK13_CARD>& cards);
    void SendArrangement(const tagPK13_CLIENT_STAGE_CARD& arrangement);
    void SendLeaveTable();

    engine::Strong<CommandMgr> m_commandMgr;
    std::deque<Pv2::Command> m_commands;
    engine::Subscription m_onPlayerLeaves;

    Velkor::FiniteState<GameState> m_state;
    Table::Opening m_opening;
    bool m_initialised = false;
    bool m_startAnnounced = false;  // the server has announced a new game, which hasn't begun yet
    bool m_leaving = false;         // the player is leaving, and `GoTo` ignores the states of a game
    bool m_finalResultConfirmed = false;
    Table::TableData m_tableInfo{.seconds = 10, .rounds = 4};
    Game m_game;
    Round m_round;
    Velkor::TimedBool m_showCardCounter;  // shortest duration of a showdown
    std::map<std::wstring, std::string> m_userImages;

    std::shared_ptr<PlayerManager> m_playerMgr;
    engine::Strong<engine::Node> m_root, m_specialNotice;
    Table::TableFrame m_frame;
    engine::Strong<Dealer> m_dealer;
    engine::Strong<ExchangeCardManager> m_exchangeMgr;
    engine::Strong<SpecialCardManager> m_specialCardMgr;
    engine::Strong<SortCardManager> m_sortCardMgr;
    engine::Strong<ShowCardManager> m_showCardMgr;
    engine::Strong<ResultManager> m_resultMgr;
    engine::Strong<FinalResultManager> m_finalResultMgr;
    engine::Strong<ProfileManager> m_profileMgr;
};

}
