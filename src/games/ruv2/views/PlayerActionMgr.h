#pragma once
#include <array>

#include "games/ruv2/views/Assets.h"
#include "games/ruv2/views/ShockCardMgr.h"

namespace engine {
class Particles;
}

namespace Ruv2 {

class ShowPlayerCard;

/// What the players do at the table: the combinations that they play, their passes, the exchange of cards, and the winning combination at
/// the end of a round. It also takes cards away from the opponents' hands, which `Dealer` shows. All functions except
/// `AssignCards` ignore a seat that doesn't exist.
class PlayerActionMgr : public ShockCardMgr {
public:
    using Row = std::vector<engine::Strong<Table::CardNode>>;

    static PlayerActionMgr* Create() { return engine::Make<PlayerActionMgr>(); }
    PlayerActionMgr();
    ~PlayerActionMgr() override;
    bool Init() override;

    void AssignCards(int seat, Row backs);  // sets the card backs that show an opponent's hand
    /// Shows the cards that a player plays, or gives away in an exchange. Returns how many cards the opponent has left. Cards that are
    /// given away still count.
    int Discard(int seat, const Cards& cards, PokerHandType type, bool exchange);
    void Pass(int seat);
    void Clear(int seat);  // removes what the player has played
    void Clear();

    // Animations. While `IsBusy` returns true, the next one must wait.
    void ChangeCard(const Cards& received);
    void FlyOutCard(int seat);
    void ShockCardEffect();
    void FlyInCard(const Cards& cards, bool clubThree, bool homeRun);
    bool IsBusy() const { return m_busy; }

private:
    struct Seat {
        Row held, played;                       // the opponent's hand, and the cards on the table
        std::vector<engine::Vec2> playedSpots;  // positions of the cards that are given away
        engine::Strong<engine::Sprite> passSign;
        bool takeFromEnd = false;
    };

    void TakeBacks(Seat& seat, std::size_t count, bool exchange);
    void DiscardEffect(int seat, bool exchange);
    void OnChangeCard(const Cards& received);
    void OnChangeCardEnd();
    void LaunchFire(engine::Vec2 from, engine::Vec2 to);
    void OnFlyInCardEnd();
    void OnEffectEnd();

    std::array<Seat, kSeats> m_seats;
    engine::Strong<ShowPlayerCard> m_cardBack, m_cardText;
    engine::Strong<engine::Particles> m_fire;
    engine::Strong<engine::Node> m_lastHand;
    int m_flownSeat = 0;
    bool m_busy = false;
};

}
