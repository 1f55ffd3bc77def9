#pragma once
#include <optional>

#include "engine/pictures/Sprite.h"

namespace Table {

/// What a card shows. Each game converts its own cards to it.
struct CardFace {
    static constexpr int kClubs = 0, kDiamonds = 1, kHearts = 2, kSpades = 3, kAce = 14;
    static const CardFace kSmallJoker, kBigJoker;

    int suit = kClubs;
    int number = 2;  // 2 to 14; 0 or 1 for a joker

    std::string Picture() const;
    std::string SmallPicture() const;        // path of the small picture, which jokers don't have
    engine::SpriteFrame* LoadFrame() const;  // loads the picture, but doesn't keep it in the texture cache
    std::string Name() const;                // "c2", "h10", "sA", "smalljoker", "joker"
    bool operator==(const CardFace&) const = default;
};
inline constexpr CardFace CardFace::kSmallJoker{4, 0}, CardFace::kBigJoker{4, 1};

inline constexpr char kCardBack[] = "CommonResource/Card/CardBack.png";

/// A playing card. While it is face up, the node has the name of its face. The node is never mirrored, so that texts on it stay readable.
class CardNode : public engine::Sprite {
public:
    static CardNode* Create(CardFace face);
    static CardNode* CreateBack(const std::string& picture = kCardBack);

    std::optional<CardFace> Face() const { return m_face; }  // nullopt if the card is face down
    void ShowFace(CardFace face);
    void ShowBack(const std::string& picture = kCardBack);

    /// Returns an action that turns this card over, around its vertical axis. `scale` is the card's scale afterwards: pictures of backs are
    /// smaller than those of faces.
    engine::Action* TurnUp(CardFace face, float seconds, std::optional<float> scale = {});
    engine::Action* TurnDown(float seconds, std::optional<float> scale = {}, const std::string& picture = kCardBack);

    /// True if the point, in world coordinates, is on the card. `restingY` is the card's y while it isn't raised. The area of a raised card
    /// includes its old place, so that a finger that stays there doesn't touch the card behind it.
    bool IsTouched(engine::Vec2 world, float restingY) const;

    void SetMarked(bool on);  // adds or removes a glow around the card
    bool IsMarked() const { return m_mark != nullptr; }
    void SetTint(engine::Rgb tint) { SetColour(tint); }  // white means no tint

private:
    engine::Action* TurnOver(float seconds, std::optional<float> scale, std::function<void()> change);

    std::optional<CardFace> m_face;
    engine::Strong<engine::Sprite> m_mark;
};

}
