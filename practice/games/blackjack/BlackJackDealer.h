#pragma once
#include "practice/games/blackjack/rules/Hand.h"
#include "practice/games/table/Dealer.h"

namespace practice::blackjack {

/// Settings of a room, from its member "own" in practice/world.
struct RoomSettings {
    ThemeSetting setting;
    std::uint32_t grade = 0;    // chooses the room's name that is written on the table
    std::uint32_t players = 4;  // bots join until this many seats are taken

    void Fields(Velkor::FieldVisitor& v);
};

/// A blackjack table. It plays round after round until the last player has gone. Preset cards are the dealer's hole card and up card, two
/// cards for each seat that has bet, and then the cards that are drawn.
class BlackJackDealer : public Dealer {
public:
    BlackJackDealer(TableRoom& room, const RoomSettings& settings, const Payouts& payouts, std::uint32_t number);

    void Enter(Seat& seat);  // gives the player a chair, and sends them the state of the table

private:
    /// What a player has on the table.
    struct Place {
        std::vector<Hand> hands;  // empty if the player hasn't bet in this round
        std::uint32_t insurance = 0;
        int passes = 0;  // number of rounds in a row without a bet
        bool isInRound = false;

        Hand* OpenHand();  // the first hand that isn't over; null if all are
        std::uint8_t HandNo(const Hand* hand) const { return hand && hand != hands.data() ? 2 : 1; }
    };

    // What happens when players come and go, and what clients are told about the seats
    void Start() override;
    void OnSat(Chair& chair) override;
    void OnLeft(Chair& chair) override;
    bool HoldsHand(const Chair& chair) const override { return !m_own.empty() && chair.staked > 0; }
    bool Fine(Chair& chair) override;
    void OnCommand(Chair& chair, const Message& command) override;
    void OnWatcherCommand(Seat& seat, const Message& command) override;
    void ChangePlayers();
    GamePlayerInfo Describe(const Chair& chair) const;
    AllSeatInfo DescribeRound();

    // The steps of a round, in order
    void TakeBets();
    void Bet(Chair& chair, std::uint32_t amount);
    void Deal();
    void OfferInsurance();
    void Insure(Chair& chair);
    void Peek();
    void NextTurn();
    void AwaitAction(Chair& chair);
    bool Act(Chair& chair, PLAYER_ACTION action);  // returns false if the action isn't allowed
    void PlayOwnHand();
    void PayRound();

    CardCode Draw() { return static_cast<CardCode>(m_shoe.at(m_drawn++)); }
    CardCode UpCard() const { return m_own.at(1); }
    Chairs Bettors() const;
    ActionAckData Ack(const Chair& chair, bool isAccepted = true);

    const RoomSettings m_settings;
    const Payouts m_payouts;
    const std::uint32_t m_number;
    std::array<Place, kSeats> m_places;
    std::vector<int> m_shoe;
    std::size_t m_drawn = 0;
    Cards m_own;  // the dealer's cards; empty until the deal
    int m_turn = kNoSeat;
    bool m_isRoundRunning = false;
};

}
