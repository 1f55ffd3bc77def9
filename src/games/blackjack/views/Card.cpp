/*
 * Shows a card code as a picture. `TransCard` decides between face and back, and both `Init` and
 * `FlipCard` pick picture and scale by its result.
 */
#include "games/blackjack/views/Card.h"

#include "engine/motion/Action.h"

namespace BlackJack {

using Table::CardFace, Table::CardNode;

namespace {

constexpr float kFaceScale = 0.6f, kBackScale = 0.68f;

}

std::optional<CardFace> Card::TransCard(CardCode code) {
    // Bits 4 to 6 hold the suit, the low four the rank. 0x21 gives suit 2 and rank 1, which
    // becomes `kAce`.
    const int suit = code >> 4 & 7, rank = code & 15;
    if (suit > CardFace::kSpades || rank == 0 || rank > CardFace::kAce) return std::nullopt;
    return CardFace{suit, rank == 1 ? CardFace::kAce : rank};
}

bool Card::Init(CardCode code) {
    const auto face = TransCard(code);
    m_code = code;
    m_picture = face ? CardNode::Create(*face) : CardNode::CreateBack();
    m_picture->SetScale(face ? kFaceScale : kBackScale);
    AddChild(m_picture);
    return true;
}

void Card::FlipCard(float duration, CardCode code) {
    const auto face = TransCard(code);
    m_code = code;
    // Ends a flip that is still running.
    m_picture->StopAllActions();
    m_picture->RunAction(face ? m_picture->TurnUp(*face, duration, kFaceScale) : m_picture->TurnDown(duration, kBackScale));
}

}
