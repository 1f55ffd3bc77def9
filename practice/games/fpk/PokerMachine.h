#pragma once
#include "practice/games/fpk/rules/Hands.h"
#include "practice/games/table/Machine.h"

namespace practice::fpk {

/// A room's own block. Who may enter stands in its "setting", and the jackpot's least bet with the jackpot.
struct PokerSettings {
    std::uint8_t kind = 0;
    std::uint32_t level = 0;
    std::uint32_t betStep = 10, maxBet = 100;
    FPK_ODDS_TABLE table{{0, 1, 1, 2, 3, 4, 5, 8, 25, 40, 100, 1000}};  // "odds", by kind; the last is for five jokers without the jackpot
    std::uint32_t doubleUpMax = 10000;
    std::uint32_t feverMinBet = 0, feverGames = 5;  // no games, no fever

    void Fields(Velkor::FieldVisitor& v);
};

/// One player's video-poker machine. Laid cards are the five of the deal and then those that replace them, from the left; for a
/// double-up, the one that is drawn. A request that comes out of turn is answered with an error.
class PokerMachine : public Machine {
public:
    enum Error : std::uint8_t { OutOfTurn = 1, BadBet = 2 };

    PokerMachine(TableRoom& room, const PokerSettings& settings);

private:
    enum class Phase { Idle, Holding, Finished, Guessing, AwaitsFreeGame, HoldingFree };

    void OnCommand(Chair& chair, const Message& command) override;
    bool HoldsHand(const Chair&) const override { return m_phase != Phase::Idle; }
    void PlayOn() override;
    bool IsIn(Phase phase) const;  // or he is told that it isn't
    void SendSettings() const;
    void SendJackPot() const;

    void Bet(std::uint32_t bet);
    FPK_WIN_INFO Deal();
    FPK_WIN_INFO Redraw(const Hand& holds);
    std::uint32_t Win(FPK_KIND_OF_ODDS kind);
    bool AddFever(const FPK_WIN_INFO& win);  // false: the hand starts none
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
    std::uint64_t m_pool = 0;  // won in this game, and not paid yet
    bool m_isPoolStopped = false;
    std::vector<int> m_deck;
    Hand m_hand, m_history;
    int m_freeGames = 0;
    std::array<std::uint8_t, 4> m_suitLights{};
};

}
