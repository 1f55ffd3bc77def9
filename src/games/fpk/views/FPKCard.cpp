/*
 * Joins the data of a card with its picture and its hold mark. `AddCard` only stores the data, and
 * the face appears when `TurnUp` is called. A tap changes the hold in the same data, which
 * `CardActor` reads back when the player is done.
 */
#include "games/fpk/views/FPKCard.h"

#include "engine/motion/Action.h"
#include "games/fpk/views/Assets.h"

namespace FPK {

using namespace engine;
using Table::CardFace;
namespace ui = PvMobile::ui;

namespace {

constexpr float kTurnTime = 0.2f;

// clang-format off
const ui::Rows kMarks{GameFile(""), {
    {"held",      ui::Picture, "HoldO.png", "",     ui::kCentre,   {.scale = 0.85f * FPKCard::kFaceScale, .hidden = true}},
    {"holdLabel", ui::Picture, "Hold.png",  "held", {0.5f, 0.24f}},
}};
// clang-format on

}

std::optional<CardFace> FPKCard::TransCard(const FPK_CARD_DATA& card) {
    // An unknown kind or a point out of range counts as a card without a face, too. Jokers also
    // need a valid point.
    if (card.kind == FPK_CARD_NONE || card.kind > FPK_CARD_JOKER || card.point == 0 || card.point > FPK_CARD_DATA::kKing)
        return std::nullopt;
    if (card.kind == FPK_CARD_JOKER) return card.point == FPK_CARD_DATA::kBigJoker ? CardFace::kBigJoker : CardFace::kSmallJoker;
    // The suits of `CardFace` run the other way, so the club becomes 0. The ace has a value of its
    // own there.
    return CardFace{FPK_CARD_CLUB - card.kind, card.point == FPK_CARD_DATA::kAce ? CardFace::kAce : card.point};
}

bool FPKCard::Init() {
    if (!Widget::Init()) return false;
    m_card = Table::CardNode::CreateBack();
    SetContentSize(m_card->ContentSize() * kBackScale);
    SetAnchor(ui::kCentre);
    SetPassesOpacity(true);
    m_card->SetPosition(ContentSize().At(0.5f, 0.5f));
    // Lets the fade of the whole widget in `HideHandCard` reach the picture.
    m_card->SetPassesOpacity(true);
    AddChild(m_card);
    m_view.Build(*this, kMarks);
    SetTouchEnabled(true);
    OnClick({this, &FPKCard::OnTouchCard});
    return true;
}

void FPKCard::Reset() {
    StopAllActions();
    SetOpacity(255);
    SetHoldVisible(false);
    m_card->StopAllActions();
    m_card->SetTurn(1, 1);
    m_card->ShowBack();
    m_card->SetScale(kBackScale);
}

void FPKCard::TurnUp(float delay) {
    // Takes the face now and not after the delay, so `AddCard` has to come first. Without a valid
    // face, the card stays as it is and makes no sound.
    if (const auto face = TransCard(m_data))
        m_card->RunAction(Sequence({Delay(delay), Call([] { PlayTurnSound(); }), m_card->TurnUp(*face, kTurnTime, kFaceScale)}));
}

void FPKCard::TurnDown(float delay) { m_card->RunAction(Sequence({Delay(delay), m_card->TurnDown(kTurnTime, kBackScale)})); }

void FPKCard::SetHoldVisible(bool on) {
    m_view.Show("held", on);
    Node& label = m_view.Node("holdLabel");
    label.StopAllActions();
    // The label is shrunk to 0 when hidden, so that it can grow again the next time. The cast
    // gives both branches the type void.
    on ? void(label.RunAction(ScaleTo(0.1f, 1))) : label.SetScale(0);
}

void FPKCard::OnTouchCard() {
    // The widget receives touches all the time. This flag alone decides whether a tap counts.
    if (!m_isTouchable) return;
    m_data.hold = !m_data.hold;
    SetHoldVisible(m_data.hold);
    PlayOwnSound(m_data.hold ? "HalcyFPK_Sound_Hold.mp3" : "HalcyFPK_Sound_Unhold.mp3");
}

}
