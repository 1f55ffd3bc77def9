#pragma once
#include "practice/games/blackjack/rules/Hand.h"
#include "practice/games/table/Dealer.h"

namespace practice::blackjack {

/// A theme's own block.
struct RoomSettings {
    ThemeSetting setting;
    std::uint32_t grade = 0;    // picks the name on the felt
    std::uint32_t players = 4;  // bots come until so many seats are taken

    void Fields(Velkor::FieldVisitor& v);
};

/// One table, round after round, until its last client has gone. Laid cards are the dealer's hole card and up card, two for each seat
/// that has bet, and then what is drawn.
class BlackJackDealer : public Dealer {
public:
    BlackJackDealer(TableRoom& room, const RoomSettings& settings, const Payouts& payouts, std::uint32_t number);

    void Enter(Seat& seat);  // gives him a chair, and tells him of the table

private:
    /// What lies before a chair.
    struct Place {
        std::vector<Hand> hands;  // none: no bet in this round
        std::uint32_t insurance = 0;
        int passes = 0;  // in a row
        bool isInRound = false;

        Hand* OpenHand();  // null: all are over
        std::uint8_t HandNo(const Hand* hand) const { return hand && hand != hands.data() ? 2 : 1; }
    };

    // Seats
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

    // A round, in its order
    void TakeBets();
    void Bet(Chair& chair, std::uint32_t amount);
    void Deal();
    void OfferInsurance();
    void Insure(Chair& chair);
    void Peek();
    void NextTurn();
    void AwaitAction(Chair& chair);
    bool Act(Chair& chair, PLAYER_ACTION action);  // false: it isn't allowed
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
    Cards m_own;  // empty until the deal
    int m_turn = kNoSeat;
    bool m_isRoundRunning = false;
};

}
