/*
 * Creates the picture that names a hand, either still or with an entrance. CreateResult picks the
 * form: top kinds in the close-up get a large figure on a band, the rest a small badge with up to
 * two stars. Both are built around CreateStill, so the name picture is the same everywhere. The
 * returned node has no parent yet; the caller adds it.
 */
#include "games/niuniu/views/KindBadge.h"

#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/Places.h"

namespace NiuNiu::KindBadge {
namespace {

using namespace engine;
using PvMobile::DisplayFix;

constexpr float kEntrance = 0.25f, kPulse = 0.125f;  // seconds
constexpr float kTiny = 0.05f;
constexpr int kFaint = 50;

Sprite* Picture(const std::string& file) { return Sprite::Create(GameFile("NiuType/" + file)); }

// Relies on the order of CardKind: whatever follows KIND_ONE_JOKER counts as a top kind too.
bool IsTopKind(CardKind kind) { return kind == KIND_BULL_BULL || kind >= KIND_ONE_JOKER; }

// The share refers to the unscaled height: a picture 200 high with a share of 0.25 goes 50 below
// the point, whatever its scale.
void PlaceBelow(Node& badge, Vec2 point, float shareOfHeight) { badge.SetPosition(point - badge.ContentSize().At(0, shareOfHeight)); }

void AddStar(Node& badge, Vec2 place, float badgeScale) {
    Sprite* star = Picture("Star.png");
    star->SetPosition(DisplayFix::Percent(&badge, place));
    star->SetOpacity(kFaint);
    star->SetScale(kTiny);
    badge.AddChild(star);
    // The first delay lasts as long as the badge's entrance, so the star lights up once the badge
    // is there. It is gone again after one second.
    star->RunAction(Sequence(
        {Delay(kEntrance), Together({FadeIn(kEntrance), ScaleTo(kEntrance, 0.65f * badgeScale)}), Delay(kEntrance), FadeOut(kEntrance)}));
}

/// Creates a large picture on a band across the window. The name of the hand rises in front of it.
Node* CreateLarge(CardKind kind, Vec2 point) {
    constexpr float kRest = 0.9f, kSwollen = 0.945f;
    Sprite* figure = Picture(Velkor::Sprintf("NiuPlus_%02d.png", static_cast<int>(kind)));
    figure->SetAnchor(0.5f, 0.12f);
    PlaceBelow(*figure, point, 0.225f);
    figure->SetOpacity(kFaint);
    figure->SetScale(kTiny);
    figure->RunAction(
        Sequence({Together({FadeIn(kEntrance), ScaleTo(kEntrance, kRest)}), ScaleTo(kPulse, kSwollen), ScaleTo(kPulse, kRest)}));

    Node* name = CreateStill(kind);
    // The name is a child of the figure, so these places are fractions of the figure. It starts
    // half a figure's height below it and rises to just above its lower edge.
    name->SetPosition(DisplayFix::Percent(figure, {0.5f, -0.5f}));
    name->SetOpacity(kFaint);
    name->SetScaleY(kTiny);
    figure->AddChild(name);
    Action* rise =
        Together({MoveTo(kEntrance, DisplayFix::Percent(figure, {0.5f, 0.05f})), FadeIn(kEntrance), ScaleTo(kEntrance, kSwollen)});
    name->RunAction(Sequence({rise, ScaleTo(kPulse, kRest), ScaleTo(kPulse, kSwollen), ScaleTo(kPulse, kRest)}));

    Sprite* band = Sprite::Create(std::string(kSharedFolder) + "PanelBackground.png");
    band->SetPosition(DisplayFix::Percent(figure, {0.5f, 0.35f}));
    band->SetScaleY(0.06f);
    figure->AddChild(band, -1);
    // The band inherits the figure's scale of 0.9, so a factor of 1.5 leaves 1.35 window widths.
    // The max() prevents a division by zero if the picture has no width.
    band->RunAction(ScaleTo(0.4f, 1.5f * Screen::WindowSize().width / std::max(band->ContentSize().width, 1.0f), 0.6f));
    return figure;
}

}

Node* CreateStill(CardKind kind) {
    Sprite* badge = Picture(Velkor::Sprintf("Niu_%02d.png", static_cast<int>(kind)));
    badge->SetName("kind" + std::to_string(kind));
    return badge;
}

Node* CreateResult(CardKind kind, Vec2 point, bool isCloseUp) {
    const bool isTop = IsTopKind(kind);
    if (isTop && isCloseUp) return CreateLarge(kind, point);

    const float scale = isCloseUp ? 1 : kSeatScale;
    Node* badge = CreateStill(kind);
    PlaceBelow(*badge, point, isCloseUp ? 0.45f : isTop ? 0.275f : 0.25f);
    badge->SetOpacity(0);
    badge->RunAction(Together({FadeIn(kEntrance), ScaleTo(kEntrance, scale)}));
    // Bulls 7 to 9 get one star, top kinds a second one, and the others none.
    if (isTop || (kind >= KIND_BULL_7 && kind <= KIND_BULL_9)) AddStar(*badge, {0.05f, 0.85f}, scale);
    if (isTop) AddStar(*badge, {0.95f, 0.5f}, scale);
    return badge;
}

}
