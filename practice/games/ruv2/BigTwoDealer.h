#pragma once
#include "games/ruv2/wire/PlayRecords.h"
#include "games/ruv2/wire/RoomRecords.h"
#include "net/CommandTable.h"
#include "practice/games/ruv2/rules/Judge.h"
#include "practice/games/table/Dealer.h"

namespace practice::bigtwo {

/// The stakes and rules of a table.
struct Terms {
    Ruv2::RoomBasicInfo room;
    bool exchanges = false;        // true if players may exchange three cards before a round
    bool limitsWins = false;       // true if nobody pays more than the winner had at the start of the game
    std::uint32_t multiplier = 2;  // what players pay is multiplied by this for each signet
};

/// A table of Big Two, for one game.
///
/// Preset cards are thirteen for the player with the lowest `Chair::id`, who usually came first, and then thirteen for each of the others,
/// in the order of turns: right, top, left.
class BigTwoDealer : public Dealer {
public:
    BigTwoDealer(TableRoom& room, const Terms& terms);

    bool Gathers() const { return !IsPlaying() && m_round == 0; }
    std::uint32_t Stake() const { return m_terms.room.scorePerCard; }
    void Quit(Seat& seat, Ruv2::LeaveRoomReason reason);

private:
    /// The state of a chair in this game.
    struct Holding {
        Cards cards, given;
        bool hasPaused = false;  // the player has asked for more time in this round
        bool isAgent = false;    // the client has switched automatic play on
        bool isReady = false;
        // How often the client has switched automatic play off since the last result. The second time means that it has shown the result.
        int agentEnds = 0;
        std::wstring nickname;  // nickname of the player who sat down here
        std::uint32_t startMoney = 0, startExperience = 0;
        std::uint32_t fineOfLastRound = 0;
        std::optional<std::uint32_t> fine;  // penalty for leaving; if empty, `FineOf` calculates it from the current cards
    };

    void OnSat(Chair&) override { TellCount(); }
    void OnStood(int) override { TellCount(); }
    void Start() override;
    void OnCommand(Chair& chair, const Message& command) override;
    void OnLeft(Chair& chair) override;
    bool HoldsHand(const Chair& chair) const override;
    std::optional<std::uint32_t> LeastFine() const override;
    bool Fine(Chair& chair) override;
    void Remove(Chair& chair, const Waiting& missed) override;

    // The steps of a game, in order
    void TellCount();
    void Open();
    void Welcome(Chair& chair);
    void Deal();
    void TellCards(const Chair& chair);
    void AwaitPlayers();
    void AskForExchange();
    void Exchange();
    void StartPlay();
    void AskForTurn();
    bool TakePlay(Chair& chair, const Message& command);
    void PlayFor(Chair& chair);
    void Play(Chair& chair, const PokerHand& hand);
    void EndRound();
    void NextRound();
    void EndGame();

    // Commands that may come at any time
    void OnRoomInfo(Chair& chair);
    void OnUserInfo(Chair& chair);
    void OnOutOfTurn(Chair& chair);
    void OnPause(Chair& chair);
    void OnAgent(Chair& chair, bool isOn);
    void OnBackground(Chair& chair, bool isOn);
    void UpdateAutomatic(Chair& chair);
    static const Pv2::CommandTable<BigTwoDealer, Chair&> kCommands;

    void FindLeader();
    bool Opens() const;
    bool IsLastRound() const;
    int PlayersWhoPlayed() const;
    std::int64_t Multiplied(std::size_t cards, int signets) const;
    std::uint32_t FineOf(const Chair& chair) const;
    std::uint32_t AccountOf(int index) const { return m_chairs[index].accountId; }

    const Terms m_terms;
    const Judge m_judge;
    std::array<Holding, Ruv2::kSeats> m_holdings;
    int m_round = 0;
    bool m_isDealt = false;  // the cards are dealt, and the round has no result yet
    bool m_takesTurns = false;
    bool m_isDecided = false;  // the last round is over, and leaving is free
    int m_turn = 0;
    int m_lastPlayer = 0;  // chair that has played the last combination
    PokerHand m_table;
};

}
