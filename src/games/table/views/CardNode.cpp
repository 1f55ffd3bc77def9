/*
 * Shows playing cards as sprites and animates turning them over. `ShowFace` and `ShowBack` set the
 * picture, the node's name and `m_face` together, so that `Face` agrees with what is visible.
 * `TurnUp` and `TurnDown` return actions that the caller has to run; these reach the same two
 * methods halfway through the turn, and until then `Face` still gives the old side.
 */
#include "games/table/views/CardNode.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/pictures/Texture.h"

namespace Table {

using namespace engine;

std::string CardFace::Picture() const {
    if (*this == kSmallJoker) return "Lua/CrossCommonResource/Card/Card_Small_Ghost.png";
    if (*this == kBigJoker) return "Lua/CrossCommonResource/Card/Card_Big_Ghost.png";
    return Velkor::Sprintf("CommonResource/Card/Card_%d_%02d.png", suit, number);
}

std::string CardFace::SmallPicture() const { return Velkor::Sprintf("CommonResource/ResultCard/Result_Card_%d_%02d.png", suit, number); }

SpriteFrame* CardFace::LoadFrame() const {
    SpriteFrame* frame = SpriteFrame::Whole(Textures::Load(Picture()));
    Textures::Remove(Picture());
    return frame;
}

std::string CardFace::Name() const {
    // Has to come before the indexing below, because "cdhs" has letters only for suits 0 to 3.
    if (suit < kClubs || suit > kSpades) return *this == kSmallJoker ? "smalljoker" : "joker";
    return "cdhs"[suit] + (number > 10 && number <= kAce ? std::string(1, "JQKA"[number - 11]) : std::to_string(number));
}

CardNode* CardNode::Create(CardFace face) {
    auto* card = Make<CardNode>();
    card->ShowFace(face);
    return card;
}

CardNode* CardNode::CreateBack(const std::string& picture) {
    auto* card = Make<CardNode>();
    card->ShowBack(picture);
    return card;
}

void CardNode::ShowFace(CardFace face) {
    m_face = face;
    SetPicture(face.Picture());
    SetName(face.Name());
}

void CardNode::ShowBack(const std::string& picture) {
    m_face.reset();
    SetPicture(picture);
    SetName("cardback");
}

Action* CardNode::TurnUp(CardFace face, float seconds, std::optional<float> scale) {
    return TurnOver(seconds, scale, [this, face] { ShowFace(face); });
}

Action* CardNode::TurnDown(float seconds, std::optional<float> scale, const std::string& picture) {
    return TurnOver(seconds, scale, [this, picture] { ShowBack(picture); });
}

Action* CardNode::TurnOver(float seconds, std::optional<float> scale, std::function<void()> change) {
    const auto edgeOn = [this, scale, change = std::move(change)] {
        change();
        if (scale) SetScale(*scale);
    };
    // The picture changes while the card is edge-on, so the swap isn't seen. The second half
    // starts at -90 instead of going on from 90, so that the card ends at 0 and isn't mirrored.
    return Sequence({Turn(seconds / 2, 0, 90), Call({this, edgeOn}), Turn(seconds / 2, -90, 90)});
}

bool CardNode::IsTouched(Vec2 world, float restingY) const {
    Rect area = BoundingBox();
    // A card at y 130 with `restingY` 100 has its area extended downwards by 30. A card below its
    // resting place gets no extension.
    const float lift = std::max(0.0f, Position().y - restingY);
    area.origin.y -= lift;
    area.size.height += lift;
    return area.Contains(Parent()->WorldToNode(world));
}

void CardNode::SetMarked(bool on) {
    // Without this check, a second call with true would add another glow, and one with false would
    // call through null.
    if (on == IsMarked()) return;
    if (!on) return std::exchange(m_mark, nullptr)->RemoveFromParent();
    m_mark = Sprite::Create("CommonResource/Card/SelectedCard.png");
    m_mark->SetPosition(ContentSize().At(0.5f, 0.5f));
    AddChild(m_mark, -1);
}

}
