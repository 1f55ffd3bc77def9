#pragma once
#include <array>
#include <vector>

#include "games/table/views/CardNode.h"
#include "games/table/wire/Records.h"

namespace Table {

constexpr int kDealtCards = 13;

/// The rotation of each card in a fanned hand, as a multiple of `DealTarget::tiltStep`.
using Tilts = std::array<float, kDealtCards>;
inline constexpr Tilts kEvenTilts = {-3, -2.5f, -2, -1.5f, -1, -0.5f, 0, 0.5f, 1, 1.5f, 2, 2.5f, 3};
inline constexpr Tilts kRightTilts = {-0.7f, -0.5f, 0, 0.5f, 1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f, 5};
inline constexpr Tilts kLeftTilts = {-5, -4.5f, -4, -3.5f, -3, -2.5f, -2, -1.5f, -1, -0.5f, 0, 0.5f, 0.7f};

/// Where a seat's cards land. Places are fractions of the screen.
struct DealTarget {
    engine::Vec2 first, step;
    engine::Vec2 bow;  // direction in which the hand bulges; with length 1, its middle card moves by 1.5 % of the screen
    float scale = 1;
    float growth = 1;  // how many times as large each card is as the one before
    float rotation = 0;
    float tiltStep = 0;  // degrees
    Tilts tilts = kEvenTilts;
};

struct DealLook {
    std::array<DealTarget, kSeats> targets;  // by screen seat: the local player's, right, top, left
    const char* back = kCardBack;
    float deckScale = 0.75f;
    float faceScale = 1;
    const char* dealSound = "CommonResource/Sound/Common/Sound_Deal.mp3";
    const char* turnSound = "CommonResource/Sound/Common/Sound_TurnOneCard.mp3";
};

/// The animation that deals a whole deck to four seats. The cards open into a circle, fly to the seats face down, and the local player's
/// cards turn over. This takes about 3.8 s. A game derives its `Dealer` from this class.
class DealFan : public engine::Node {
public:
    using SeatCards = std::vector<engine::Strong<CardNode>>;

    static DealFan* Create(const DealLook& look) { return engine::Make<DealFan>(look); }
    using Node::Init;
    bool Init(const DealLook& look);

    /// `own` are the local player's cards, from left to right. All 52 nodes are created at once, and replace those of an earlier deal.
    void Deal(std::vector<CardFace> own, engine::Callback<void()> onEnd);
    bool IsDealing() const { return m_dealing; }

    const SeatCards& GetPlayerCards(int seat) const { return m_cards.at(seat); }
    void HideCard();  // hides the local player's cards
    void ClearPlayerCards(int seat);
    void ClearCards();  // also ends a running deal, without calling its `onEnd`
    void ClearCard();   // also removes all nodes that the game has added

protected:
    void OnTurnCardEnd();  // ends the deal, and calls the `onEnd` that was passed to `Deal`

private:
    void ThrowCards();
    void OnDealCardEnd();  // called when all cards have landed; turns the local player's cards over

    DealLook m_look;
    std::array<SeatCards, kSeats> m_cards;
    std::vector<CardFace> m_own;
    engine::Callback<void()> m_onEnd;
    bool m_dealing = false;
};

}
