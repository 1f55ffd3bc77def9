/*
 * Builds the whole announcement once and then only moves, shows and hides its parts. `ShowEffect`
 * resets everything, stores the suit, and lets the frame and the title slide in from opposite
 * sides while the rays turn. `BigIcon` finds the suit's picture through `m_suit`, so a reset
 * concerns the suit that was shown last.
 */
#include "ui/effects/FlushFeverEffect.h"

#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/BatchSpriteCreater.h"

namespace PvMobile {

using namespace engine;

namespace {

#define FLUSH_FEVER_FOLDER "Lua/CrossCommonResource/FlushFever/"

constexpr Size kScreen{1136, 720};  // pixels
// Fractions of `m_dim`. The node is hidden while the parts wait at the "away" places.
constexpr Vec2 kFrameAway{0.5f, 1}, kFrameShown{0.5f, 0.6f}, kTitleAway{0.5f, -1}, kTitleShown{0.5f, 0.3f};
constexpr int kRays = 12;

}

bool LightCircle::Init() {
    SetContentSize(DisplayFix::Points(Size{825, 825}));
    for (int i = 0; i < kRays; ++i) {
        auto* ray = Sprite::Create(FLUSH_FEVER_FOLDER "FlushFever_Light.png");
        // With the anchor at the middle of one edge, the rotation swings the ray around the
        // circle's centre. The rays are 30 degrees apart: number 3 gets 3 * 360 / 12 = 90.
        ray->SetAnchor(0.5f, 1);
        ray->SetPosition(DisplayFix::Center(this));
        ray->SetRotation(static_cast<float>(i * 360 / kRays));
        AddChild(ray);
    }
    return true;
}

bool FlushFeverEffect::Init() {
    const Size size = DisplayFix::Points(kScreen);
    SetContentSize(size);
    // This mask has no opacity; the darkening comes from `m_dim`, at 178 of 255, about 70 percent.
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 0});
    AddChild(m_mask);
    m_dim = ColourLayer::Create({0, 0, 0, 178}, size);
    AddChild(m_dim);

    m_lights = LightCircle::Create();
    m_lights->SetAnchor(0.5f, 0.5f);
    m_lights->SetPosition(DisplayFix::Center(m_dim));
    m_dim->AddChild(m_lights);
    m_frame = Sprite::Create();
    m_dim->AddChild(m_frame);
    BatchSpriteCreater::GetMirrorSprite(m_frame, DisplayFix::Points(Size{484, 264}), DisplayFix::Percent(m_dim, kFrameAway),
                                        FLUSH_FEVER_FOLDER "FlushFever_Effect_Frame.png", 0);
    m_title = Sprite::Create(FLUSH_FEVER_FOLDER "FlushFever_Effect_Logo.png");
    m_dim->AddChild(m_title);
    for (std::size_t suit = 0; suit < m_icons.size(); ++suit) {
        m_icons[suit] = Sprite::Create(FlushFeverPicture(static_cast<int>(suit), "Big"));
        // The pictures are children of the frame, so they slide in with it.
        m_icons[suit]->SetPosition(DisplayFix::Percent(m_frame, {0.5f, 0.55f}));
        m_icons[suit]->SetVisible(false);
        m_frame->AddChild(m_icons[suit]);
    }
    // Comes last because it uses the parts created above. It also makes a new effect start hidden.
    ResetEffect();
    return true;
}

void FlushFeverEffect::ShowEffect(int suit) {
    // Must run before `m_suit` changes, or the previous suit's picture would stay visible.
    ResetEffect();
    m_suit = suit;
    SetVisible(true);
    m_mask->ShowMaskLayer(true);
    // Half a turn in 3 seconds, so a full turn takes 6.
    m_lights->RunAction(Forever(RotateBy(3, 180)));
    m_frame->RunAction(MoveTo(0.5f, DisplayFix::Percent(m_dim, kFrameShown)));
    m_title->RunAction(MoveTo(0.5f, DisplayFix::Percent(m_dim, kTitleShown)));
    if (Sprite* icon = BigIcon()) {
        icon->SetVisible(true);
        icon->RunAction(Forever(Sequence({ScaleTo(0.5f, 1.1f), ScaleTo(0.5f, 1)})));
    }
    PlaySound("Lua/CrossCommonResource/Sound/Sound_FlushFever_Effect.mp3");
}

// `BigIcon` is null for `SUIT_NONE`, hence the check in the loop.
void FlushFeverEffect::StopEffectAllActions() {
    for (Node* part :
         {static_cast<Node*>(m_lights), static_cast<Node*>(m_frame), static_cast<Node*>(m_title), static_cast<Node*>(BigIcon())})
        if (part) part->StopAllActions();
}

void FlushFeverEffect::ResetEffect() {
    // A slide that is still running would move the frame or title away from the places set below.
    StopEffectAllActions();
    if (Sprite* icon = BigIcon()) icon->SetVisible(false);
    m_frame->SetPosition(DisplayFix::Percent(m_dim, kFrameAway));
    m_title->SetPosition(DisplayFix::Percent(m_dim, kTitleAway));
    SetVisible(false);
    m_mask->ShowMaskLayer(false);
}

}
