/*
 * Plays the two animations before a round: CutCard lays out, turns up and withdraws one card per
 * seat, and DealCard hands the player's own cards to the fan of the base class. The cards of the
 * cut are drawn at random here and have no effect on the game; only the seat that must win is
 * given. The node and the timer, both named "cut", belong together, so Clear has to end both.
 */
#include "games/ruv2/views/Dealer.h"

#include <algorithm>

#include "core/Random.h"
#include "games/ruv2/views/Assets.h"
#include "games/table/views/Sounds.h"

namespace Ruv2 {

using namespace engine;

namespace {

// clang-format off
constexpr Table::DealLook kLook{
    .targets = {{
        // first         step          bow      scale  growth  rotation tilts
        {{0.076f, 0},    {0.0713f, 0}, {},      0.90f},
        {{0.92f, 0.36f}, {0, 0.022f},  {-1, 0}, 0.40f, 0.994f, -90,     5, Table::kRightTilts},
        {{0.61f, 0.852f},{-0.02f, 0},  {0, -2}, 0.40f, 1,      180,     4},
        {{0.10f, 0.62f}, {0, -0.022f}, {1, 0},  0.33f, 1.005f,  90,     5, Table::kLeftTilts},
    }},
    .back = "CommonResource/Card/CardBack_trapezoid.png",
    .deckScale = 0.5f,
    .faceScale = 0.9f,
};

// One row per screen seat: where the card lies, how it is turned, and how far it moves back
// towards its player at the end.
constexpr struct { Vec2 place; float rotation; Vec2 withdrawal; } kCuts[kSeats] = {
    {{0.500f, 0.343f},   0, {0, -44}},
    {{0.635f, 0.468f},  90, {70, 0}},
    {{0.500f, 0.593f},   0, {0, 44}},
    {{0.364f, 0.468f}, -90, {-70, 0}},
};
// clang-format on

/// Returns four different cards by screen seat. The highest one is at `firstSeat`.
Cards DrawCards(int firstSeat) {
    Cards cards;
    // Draws again whenever a card is already there, so the four differ and exactly one is the
    // highest.
    while (cards.size() < kSeats) {
        const Ruv2Card card{CardSuit(Velkor::GenRandomUint(CLUBS, SPADES)), CardRank(Velkor::GenRandomUint(RANK_3, RANK_2))};
        if (std::ranges::count(cards, card) == 0) cards.push_back(card);
    }
    // Exchanges the highest card with the one at firstSeat. If the cards are 5, 9, K, 7 and the
    // seat is 0, the result is K, 9, 5, 7. A negative seat leaves them as drawn.
    if (firstSeat >= 0) std::swap(cards[firstSeat], *std::max_element(cards.begin(), cards.end()));
    return cards;
}

}

Dealer* Dealer::Create() { return Make<Dealer>(kLook); }

void Dealer::CutCard(int firstSeat) {
    Node* cut = Node::Create();
    AddChild(cut, 0, "cut");
    const Cards cards = DrawCards(firstSeat);
    for (int seat = 0; seat < kSeats; ++seat) {
        Table::CardNode* card = Table::CardNode::CreateBack();
        card->SetScale(0.6f);
        card->SetRotation(kCuts[seat].rotation);
        card->SetPosition(OnScreen(ui::kCentre));
        cut->AddChild(card);
        // The four sequences run side by side, so only seat 0 carries the sound, which is then
        // heard once.
        card->RunAction(Sequence({Together({MoveTo(0.2f, OnScreen(kCuts[seat].place)), FadeIn(0.2f)}), Delay(0.6f),
                                  seat == 0 ? Table::Sound(kLook.turnSound) : nullptr, card->TurnUp(FaceOf(cards[seat]), 0.2f), Delay(0.8f),
                                  MoveBy(0.2f, kCuts[seat].withdrawal)}));
    }
    // The durations above add up to 0.2 + 0.6 + 0.2 + 0.8 + 0.2 = 2.0 seconds, so the cards stay a
    // moment longer before they vanish.
    Once("cut", 2.6f, {this, &Dealer::OnCutCardEnd});
}

void Dealer::OnCutCardEnd() {
    // Clear also calls this when there has been no cut, so the node may be missing.
    if (Node* cut = Child("cut")) cut->RemoveFromParent();
}

void Dealer::DealCard(const Cards& own) {
    std::vector<Table::CardFace> faces;
    for (const Ruv2Card card : own) faces.push_back(FaceOf(card));
    Deal(std::move(faces), {});
}

void Dealer::Clear() {
    // Without this, the old timer would remove the cards of a later cut too early, and IsAnimating
    // would remain true.
    EndTimer("cut");
    OnCutCardEnd();
    ClearCards();
}

}
