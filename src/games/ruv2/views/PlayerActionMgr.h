#pragma once
#include <array>

#include "games/ruv2/views/Assets.h"
#include "games/ruv2/views/ShockCardMgr.h"

namespace engine {
class Particles;
}

namespace Ruv2 {

class ShowPlayerCard;

/// What the players do on the table: the hands that they lay down, their passes, the exchange, and the flight of the winning hand.
/// It has the others' backs once they are dealt. A seat that isn't there shows nothing.
class PlayerActionMgr : public ShockCardMgr {
public:
    using Row = std::vector<engine::Strong<Table::CardNode>>;

    static PlayerActionMgr* Create() { return engine::Make<PlayerActionMgr>(); }
    PlayerActionMgr();
    ~PlayerActionMgr() override;
    bool Init() override;

    void AssignCards(int seat, Row backs);
    /// Gives how many backs the seat has left; those of an exchange still count.
    int Discard(int seat, const Cards& cards, PokerHandType type, bool exchange);
    void Pass(int seat);
    void Clear(int seat);  // what he has played
    void Clear();

    // Each keeps it busy for a while.
    void ChangeCard(const Cards& received);
    void FlyOutCard(int seat);
    void ShockCardEffect();
    void FlyInCard(const Cards& cards, bool clubThree, bool homeRun);
    bool IsBusy() const { return m_busy; }

private:
    struct Seat {
        Row held, played;
        std::vector<engine::Vec2> playedSpots;  // of an exchange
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
