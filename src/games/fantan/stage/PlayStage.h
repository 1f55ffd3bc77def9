#pragma once
#include <deque>
#include <optional>

#include "core/FiniteState.h"
#include "core/time/AwakeLimit.h"
#include "games/fantan/wire/PlayRecords.h"
#include "games/fantan/wire/RoomRecords.h"
#include "games/table/stage/Opening.h"
#include "games/table/stage/PlayStageBase.h"
#include "games/table/views/TableFrame.h"
#include "net/CommandTable.h"

namespace PvMobile {
class CountDownBar;
}

namespace Table {
class UserList;
}

namespace Fantan {

class CardGen;
class CommandMgr;
class Dealer;
class FinalResultManager;
class ParticleManager;
class PlayCardManager;
class PlayerManager;
class ProfileManager;
class ResultManager;

enum GameState : int {
    PS_GAME_INIT = 0,
    PS_GAME_INIT_DONE,
    PS_PLAY_INIT,
    PS_ENTER,
    PS_DECIDE_ORDER = 5,
    PS_DEALS,
    PS_PUT_CARD,
    PS_SCORE,
    PS_FINAL_SCORE,
    PS_WAIT_REJOIN,
    // Leaving the table
    PS_BACK_TO_LOBBY = 15,
    PS_GAME_FREE,
    PS_GAME_INTERRUPT = 18,
};

/// Fantan's table, which controls the course of a game. Commands are handled one per frame, even while the stage is hidden. Many of them
/// note what has arrived (`PlayStageCommands.cpp`), and the states wait for these notes (`PlayStage.cpp`). Plays wait in a queue until the
/// previous one has been shown (`PlayStageTurns.cpp`).
class PlayStage : public Table::PlayStageBase, public PvMobile::BasePanelManager {
public:
    static PlayStage* Create(CommandMgr* commandMgr) { return engine::Make<PlayStage>(commandMgr); }
    PlayStage();
    ~PlayStage() override;
    using Layer::Init;
    bool Init(CommandMgr* commandMgr);

    void InitStage() override;
    void OnCommand(const Pv2::Command& command) override;
    void StageProcess() override;
    bool AskToLeave() override;
    void ResetStage() override;

    GameState State() const { return m_state.Current(); }
    bool HoldsNotices() const override { return State() >= PS_PUT_CARD && State() <= PS_SCORE; }
    bool GetReJoin() const override;
    bool GetFinalResultConfirmed() const override { return m_isLeaving; }

private:
    // clang-format off
    enum Depth {
        kDealerZ = 1, kDoorSuitZ = 4500, kOwnClockZ = 4999, kControlZ = 5000, kMessageZ = 5001, kCoverZ = 6900, kResultZ = 7000,
        kFinalResultZ = 7100, kClockZ = 7101, kProfilesZ = 8003, kRankingIconZ = 8004, kEffectsZ = 10000, kExtendZ = 13299,
        kFrontZ = 13300, kNetworkZ = 13301, kBroadcastZ = 13302, kRankingPanelZ = 25001,
    };
    // clang-format on

    /// The current round.
    struct HandState {
        std::optional<Card> opener;  // the seven that is played first; empty until the deal has arrived
        std::deque<tagFT_SERVER_THROW_CARDS> plays;
        bool isDealDone = false, areAllReady = false;
        bool isFirstTurn = true, isTurnStarted = false, isExtendUsed = false;
        Velkor::AwakeLimit longestTurn;  // over when a turn has taken longer than the server allows
        bool hasResult = false;
        std::optional<std::uint64_t> resultShownAt;  // milliseconds after the start of `PS_SCORE`
    };
    /// The current game.
    struct Game {
        int round = 1;
        std::optional<tagFT_TABLE_LIST_DATA> table;
        bool hasUsers = false, hasSeating = false, isHandInitialised = false;
        bool isSecondEntry = false;   // true if the next round isn't the game's first one, and so begins with the deal
        bool hasLeftInScore = false;  // a player left during the round's result, so the table stays dark until the next deal
        bool isAutomatic = false;     // automatic play, as confirmed by the server
        std::optional<taFT_GAME_FINISH> finish;
        std::optional<taFT_GAME_FORCE_FINISH> forceFinish;
        /// The player has tapped a button of the final result, can't afford another game, or is leaving.
        bool isInterrupted = false;
        bool isReleased = false;  // the server has answered the request to leave, or the answer was lost

        bool IsOver() const { return finish || forceFinish; }
    };
    static const Pv2::CommandTable<PlayStage> kCommands;

    // The scene, the state machine, and what the states do
    void BuildScene();
    void GoTo(GameState state, const char* line = nullptr);
    void Step(GameState state);
    void GameInit();
    void ClearHand();
    void PlayInit();
    void UpdateRoundCount(int round);
    void RefreshRanking(bool showsIcon);
    void UpdatePlayerRank();
    void ChangeZorder(bool inFront);
    void GameEnter();
    void DecideOrder();
    void DisableInfo();
    void Deal();
    void SetDealerState();
    void Score();
    void ShowScore();
    void NextHand();
    void FinalScore();
    void ShowFinalScore();

    // Leaving the table
    /// True if the server has ended the game, and the last round is over, too.
    bool IsDecided() const { return m_game.IsOver() && (!m_hand.opener || m_hand.hasResult); }
    std::int32_t TableValue() const;
    void OnFinalResultTap();
    void OnFinalResultTimeup();
    void OnMsgRejoinGame();
    void OnMsgLeaveGame();
    void BackToLobbyCallback();
    void GameInterrupt();
    void GameOver(std::uint8_t reason);

    // The players' turns
    void PlayCard();
    void PointAtTurn();
    bool ReceivePlayThrow(const tagFT_SERVER_THROW_CARDS& play);  // returns false if the play is dropped
    void TakeIntoRules(Card card, int view);
    void Announce(const tagFT_SERVER_THROW_CARDS& play, int view);
    void StartOwnTurn();
    void DiscardCountDown();
    void OnDiscardTimeup();
    void EndOwnTurn();
    void OnClickExtend();
    void EndTurns();

    // Handling commands from the server
    Table::UserList Users() const;
    void ReceiveAllPlayers(const tagAFT_ALL_PLAYER_INFO& list);
    void ReceivePlayerAdd(const tagFT_SERVER_UPDATE_PLAYER& update);
    void ReceivePlayerRemove(const tagFT_SERVER_UPDATE_PLAYER& update);
    void ReceiveGameStart();
    void ReceiveSingleTableInfo(const tagFT_SERVER_INFO_SINGLE_TABLE& info);
    void ReceiveSingleTableUserInfo(const tagFT_SINGLE_TABLE_PLAYER_INFO& info);
    void ReceiveReplacement(const tagFT_GAME_REPLACEMENT& order);
    void ReceivePlayBase(const tagFT_SERVER_PLAY_BASE& deal);
    void ReceiveGamePlayStart(const tagFT_ID_WITH_VALUE& player);
    void ReceiveArrive();
    void QueuePlay(const tagFT_SERVER_THROW_CARDS& play);
    void ReceivePlayError(const tagFT_REQUEST& error);
    void ReceiveGamePause(const tagFT_REQUEST&);
    void ReceiveGameMation(const tagFT_ID_WITH_VALUE& automatic);
    void ReceivePlayerLeave(const tagFT_PLAYER_LOST_LINK& lost);
    void ReceivePlayWin(const tagFT_SERVER_GAME_RESULT& result);
    void ReceiveGameFinish(const taFT_GAME_FINISH& finish);
    void ReceiveGameForceFinish(const taFT_GAME_FORCE_FINISH& finish);
    void ReceiveFinalScoreSelection(const tagFT_ID_WITH_VALUE& choice);
    void ReceiveForceBack(const tagFT_REQUEST&);
    void ReceiveForceBackToGame();

    void SendCommand(const Pv2::Command& command, const char* line = nullptr);

    engine::Strong<CommandMgr> m_commandMgr;
    Velkor::FiniteState<GameState> m_state;
    Table::Opening m_opening;
    bool m_isLeaving = false;  // once true, the stage doesn't return to the game
    int m_timeouts = 0;        // how often the local player was too late, also in earlier rounds; 0 again after three times
    Game m_game;
    HandState m_hand;

    std::shared_ptr<CardGen> m_cardGen;
    std::shared_ptr<PlayerManager> m_playerMgr;
    engine::Strong<engine::Node> m_root;  // null until the player has joined the room
    PvMobile::ui::View m_view;
    Table::TableFrame m_frame;
    engine::Strong<Dealer> m_dealer;
    engine::Strong<ProfileManager> m_profileMgr;
    engine::Strong<PvMobile::CountDownBar> m_countDown;
    engine::Strong<ParticleManager> m_particleMgr;
    engine::Strong<PlayCardManager> m_playCardMgr;  // exists from the deal until the table is cleared
    engine::Strong<ResultManager> m_resultMgr;
    engine::Strong<FinalResultManager> m_finalResultMgr;
};

}
