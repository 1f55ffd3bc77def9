#pragma once
#include <optional>

#include "engine/pictures/Sprite.h"

namespace Table {

/// What a card shows. Each game maps its own card byte to it.
struct CardFace {
    static constexpr int kClubs = 0, kDiamonds = 1, kHearts = 2, kSpades = 3, kAce = 14;
    static const CardFace kSmallJoker, kBigJoker;

    int suit = kClubs;
    int number = 2;  // 2 to 14

    std::string Picture() const;
    std::string SmallPicture() const;        // for results; jokers have none
    engine::SpriteFrame* LoadFrame() const;  // the whole face, whose picture the cache doesn't keep
    std::string Name() const;                // "c2", "h10", "sA", "smalljoker", "joker"
    bool operator==(const CardFace&) const = default;
};
inline constexpr CardFace CardFace::kSmallJoker{4, 0}, CardFace::kBigJoker{4, 1};

inline constexpr char kCardBack[] = "CommonResource/Card/CardBack.png";

/// A playing card. Face up, it has its face's name. It is never mirrored, so that what is put on it reads the right way round.
class CardNode : public engine::Sprite {
public:
    static CardNode* Create(CardFace face);
    static CardNode* CreateBack(const std::string& picture = kCardBack);

    std::optional<CardFace> Face() const { return m_face; }  // none: it shows its back
    void ShowFace(CardFace face);
    void ShowBack(const std::string& picture = kCardBack);

    /// Actions for this card: it turns about its vertical axis, and comes round with the other side. Backs are smaller than faces, so
    /// that side may have a scale of its own.
    engine::Action* TurnUp(CardFace face, float seconds, std::optional<float> scale = {});
    engine::Action* TurnDown(float seconds, std::optional<float> scale = {}, const std::string& picture = kCardBack);

    /// A raised card reaches down to the height where it lay: a finger that stays there doesn't meet the card behind.
    bool IsTouched(engine::Vec2 world, float restingY) const;

    void SetMarked(bool on);  // a glow around it
    bool IsMarked() const { return m_mark != nullptr; }
    void SetTint(engine::Rgb tint) { SetColour(tint); }  // white: none

private:
    engine::Action* TurnOver(float seconds, std::optional<float> scale, std::function<void()> change);

    std::optional<CardFace> m_face;
    engine::Strong<engine::Sprite> m_mark;
};

}
