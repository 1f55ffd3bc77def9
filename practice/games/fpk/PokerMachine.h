#pragma once
#include "practice/games/fpk/rules/Hands.h"
#include "practice/games/table/Machine.h"

namespace practice::fpk {

/// Settings of a room, from its member "own" in practice/world. The room's member "setting" has the limits for a player's money. The least
/// bet for the jackpot is a setting of the jackpot (practice/services/table/JackPots.h).
struct PokerSettings {
    std::uint8_t kind = 0;
    std::uint32_t level = 0;
    std::uint32_t betStep = 10, maxBet = 100;
    // What each kind of hand wins, as a multiple of the bet. In practice/world, this is the member "odds". The last number is for five
    // jokers that don't win the jackpot.
    FPK_ODDS_TABLE table{{0, 1, 1, 2, 3, 4, 5, 8, 25, 40, 100, 1000}};
    std::uint32_t doubleUpMax = 10000;
    // The least bet with which a flush wins free games, and how many it wins. If `feverGames` is 0, there are no free games.
    std::uint32_t feverMinBet = 0, feverGames = 5;

    void Fields(Velkor::FieldVisitor& v);
};

/// One player's video-poker machine. Preset cards are the five cards of the deal, and then those that replace them, from left to right. For
/// a double-up, the preset card is the one that is drawn. The machine answers a request at the wrong time with an error.
class PokerMachine : public Machine {
public:
    enum Error : std::uint8_t { OutOfTurn = 1, BadBet = 2 };

    PokerMachine(TableRoom& room, const PokerSettings& settings);

private:
    enum class Phase { Idle, Holding, Finished, Guessing, AwaitsFreeGame, HoldingFree };

    void OnCommand(Chair& chair, const Message& command) override;
    bool HoldsHand(const Chair&) const override { return m_phase != Phase::Idle; }
    void PlayOn() override;
    bool IsIn(Phase phase) const;  // if the machine is in another phase, sends the client an error and returns false
    void SendSettings() const;
    void SendJackPot() const;

    void Bet(std::uint32_t bet);
    FPK_WIN_INFO Deal();
    FPK_WIN_INFO Redraw(const Hand& holds);
    std::uint32_t Win(FPK_KIND_OF_ODDS kind);
    bool AddFever(const FPK_WIN_INFO& win);  // false if the hand wins no free games
    void Hold(const Hand& holds);
    void DealFreeGame();
    void HoldFreeGame(const Hand& holds);
    void OfferDoubleUp();
    void Guess(FPK_DU_CHOICE_TYPE choice);
    void TakeMoney();
    void PayOut();

    const PokerSettings& m_settings;
    Phase m_phase = Phase::Idle;
    std::uint32_t m_bet = 0;
    std::uint64_t m_pool = 0;  // coins won in this game, and not paid yet
    bool m_isPoolStopped = false;
    std::vector<int> m_deck;
    Hand m_hand, m_history;
    int m_freeGames = 0;
    std::array<std::uint8_t, 4> m_suitLights{};
};

}
