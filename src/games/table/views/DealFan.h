#pragma once
#include <array>
#include <vector>

#include "games/table/views/CardNode.h"
#include "games/table/wire/Records.h"

namespace Table {

constexpr int kDealtCards = 13;

/// How far each card of a fanned hand is turned, in steps.
using Tilts = std::array<float, kDealtCards>;
inline constexpr Tilts kEvenTilts = {-3, -2.5f, -2, -1.5f, -1, -0.5f, 0, 0.5f, 1, 1.5f, 2, 2.5f, 3};
inline constexpr Tilts kRightTilts = {-0.7f, -0.5f, 0, 0.5f, 1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f, 5};
inline constexpr Tilts kLeftTilts = {-5, -4.5f, -4, -3.5f, -3, -2.5f, -2, -1.5f, -1, -0.5f, 0, 0.5f, 0.7f};

/// Where a seat's cards land. Places are fractions of the screen.
struct DealTarget {
    engine::Vec2 first, step;
    engine::Vec2 bow;  // which way the middle of the hand bulges, and how many times as far as usual
    float scale = 1;
    float growth = 1;  // of the scale, with each card
    float rotation = 0;
    float tiltStep = 0;  // degrees
    Tilts tilts = kEvenTilts;
};

struct DealLook {
    std::array<DealTarget, kSeats> targets;  // own, right, top, left
    const char* back = kCardBack;
    float deckScale = 0.75f;
    float faceScale = 1;
    const char* dealSound = "CommonResource/Sound/Common/Sound_Deal.mp3";
    const char* turnSound = "CommonResource/Sound/Common/Sound_TurnOneCard.mp3";
};

/// The deal of a whole deck to four seats, in about 3.8 seconds: the backs open into a circle, fly to the seats, and the own ones turn up.
/// A game's dealer derives from it, or holds one.
class DealFan : public engine::Node {
public:
    using SeatCards = std::vector<engine::Strong<CardNode>>;

    static DealFan* Create(const DealLook& look) { return engine::Make<DealFan>(look); }
    using Node::Init;
    bool Init(const DealLook& look);

    /// The own cards from left to right. All 52 nodes are there at once; those of an earlier deal go.
    void Deal(std::vector<CardFace> own, engine::Callback<void()> onEnd);
    bool IsDealing() const { return m_dealing; }

    const SeatCards& GetPlayerCards(int seat) const { return m_cards.at(seat); }
    void HideCard();  // the own ones
    void ClearPlayerCards(int seat);
    void ClearCards();  // and no end is told
    void ClearCard();   // the same, with all that a game has added

protected:
    void OnTurnCardEnd();  // tells the end, once

private:
    void ThrowCards();
    void OnDealCardEnd();  // all have landed: the own ones turn

    DealLook m_look;
    std::array<SeatCards, kSeats> m_cards;
    std::vector<CardFace> m_own;
    engine::Callback<void()> m_onEnd;
    bool m_dealing = false;
};

}
