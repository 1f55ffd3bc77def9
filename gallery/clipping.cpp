/*
 * Tests what limits drawing: stencils made of pictures, rectangles, both inside each other, and
 * render textures with blending. The clipped content is mostly plain stripes or bars, so that a
 * wrong edge is visible at once. In a render texture, the nodes are drawn between `Begin` and
 * `End` without becoming children of the page. The last page shows particles, which need some time
 * before there is anything to see.
 */
#include "engine/pictures/Particles.h"
#include "engine/pictures/Sprite.h"
#include "engine/tree/ClippingNode.h"
#include "engine/tree/Layer.h"
#include "engine/tree/RenderTexture.h"
#include "gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// Each stripe is 20 wide and they alternate in colour, beginning with blue. A width of 160 gives 8
// stripes, from 0 to 140. A width that isn't a multiple of 20 gets a whole last stripe, which
// sticks out; a width of 0 gets none.
Node* Stripes(Size size) {
    auto* stripes = Node::Create();
    for (int i = 0; static_cast<float>(i) * 20 < size.width; ++i) {
        auto* stripe = ColourLayer::Create(i % 2 ? Rgba{230, 120, 60} : Rgba{60, 120, 230}, {20, size.height});
        stripe->SetPosition(static_cast<float>(i) * 20, 0);
        stripes->AddChild(stripe);
    }
    return stripes;
}

ClippingNode* Clipped(Node& page, Vec2 at, const std::string& stencil, const std::string& caption) {
    auto* shape = Sprite::Create(stencil);
    // The middle of the 160 x 100 area, in the clipping node's own coordinates.
    shape->SetPosition(80, 50);
    auto* clip = ClippingNode::Create(shape);
    // The size is set by hand to that of the stripes. The anchor refers to it, and `Show` places
    // the caption by the node's bounding box.
    clip->SetContentSize({160, 100});
    clip->SetAnchor(0.5f, 0.5f);
    clip->AddChild(Stripes({160, 100}));
    return Show(page, clip, at, caption);
}

}

static const Page clipping("Clipping", [](Node& page) {
    Clipped(page, {120, 520}, "Gallery/Ball.png", "by a picture");
    // Turned only after `Show` has placed the caption, so the caption stays where it belongs to
    // the upright node. The stencil turns together with the content.
    Clipped(page, {320, 520}, "Gallery/Arrow.png", "turned")->SetRotation(30);
    Clipped(page, {520, 520}, "Gallery/Ball.png", "scaled")->SetScale(1.5f);

    // One clipping node inside another. The inner one must not clip the green bar, which is drawn after it.
    auto* outer = Clipped(page, {740, 520}, "Gallery/Clock.png", "nested");
    auto* hole = Sprite::Create("Gallery/Arrow.png");
    // 20 to the right of the outer stencil's middle, so the two shapes overlap without covering
    // each other exactly. The white area appears only where both let it through.
    hole->SetPosition(100, 50);
    auto* inner = ClippingNode::Create(hole);
    inner->AddChild(ColourLayer::Create({255, 255, 255}, {160, 100}));
    outer->AddChild(inner);
    // A child of the outer node alone, so the clock shape still limits it.
    auto* after = ColourLayer::Create({40, 200, 40}, {160, 20});
    outer->AddChild(after);
    // Drawn after the nested nodes and outside of them. It would be cut off if a stencil stayed in
    // force.
    Show(page, Sprite::Create("Gallery/Picture.png"), {960, 520}, "not clipped");

    auto* rect = ClippingRectNode::Create({20, 20, 100, 60});
    rect->SetContentSize({160, 100});
    rect->AddChild(Stripes({160, 100}));
    Show(page, rect, {40, 300}, "by a rectangle");
    // An empty rectangle makes the node clip to its content size, here 160 x 60. The picture is
    // centred in it at {80, 30}.
    auto* own = ClippingRectNode::Create({});
    own->SetContentSize({160, 60});
    auto* large = Sprite::Create("Gallery/Clock.png");
    large->SetPosition(80, 30);
    own->AddChild(large);
    Show(page, own, {260, 300}, "by its own size");

    // Two clipping rectangles that overlap, and a stencil inside both.
    auto* first = ClippingRectNode::Create({0, 0, 100, 100});
    // The rectangles share only the part from 50 to 100 across. `second` is a child of `first`, so
    // the stripes must be visible there and nowhere else.
    auto* second = ClippingRectNode::Create({50, 0, 100, 100});
    second->AddChild(Stripes({160, 100}));
    auto* ball = Sprite::Create("Gallery/Ball.png");
    // At 80 across, the ball's middle lies inside the shared part. The white layer must pass three
    // limits at once: both rectangles and the stencil.
    ball->SetPosition(80, 50);
    auto* both = ClippingNode::Create(ball);
    both->AddChild(ColourLayer::Create({255, 255, 255}, {160, 100}));
    second->AddChild(both);
    first->AddChild(second);
    Show(page, first, {480, 300});
    auto* empty = ClippingNode::Create();
    empty->AddChild(Stripes({160, 100}));
    Show(page, empty, {700, 300}, "no stencil: nothing");
});

static const Page targets("Render textures", [](Node& page) {
    auto* target = RenderTexture::Create(200, 120);
    // The background is half transparent, with an alpha of 128 of 255, so the texture also shows
    // whether alpha survives drawing into it.
    target->BeginWithClear({0, 0, 60, 128});
    auto* picture = Sprite::Create("Gallery/Picture.png");
    picture->SetPosition(80, 50);
    target->DrawNode(picture);
    auto* text = Label::Create("drawn 字", "", 24);
    text->SetPosition(140, 90);
    text->SetOutline({0, 0, 0}, 2);
    target->DrawNode(text);
    target->End();
    Show(page, target, {160, 500}, "");

    // One picture masks another.
    auto* masked = RenderTexture::Create(120, 120);
    masked->Begin();
    auto* mask = Sprite::Create("Gallery/Clock.png");
    mask->SetPosition(60, 60);
    // One and zero replace what is in the target, so the clock's alpha is written there unchanged
    // instead of being mixed in.
    mask->SetBlend({kBlendOne, kBlendZero});
    masked->DrawNode(mask);
    auto* shown = Sprite::Create("Gallery/Picture.png");
    shown->SetPosition(60, 60);
    // The picture is multiplied by the alpha already in the target, and the old content counts for
    // nothing. Where the clock left an alpha of 0.5, half of the picture remains; where it left 0,
    // nothing. So the mask must be drawn first.
    shown->SetBlend({kBlendDestinationAlpha, kBlendZero});
    masked->DrawNode(shown);
    masked->End();
    Show(page, masked, {400, 500});
    // Uses the frame of the first sprite, so both show one texture. Only the copy is flipped
    // vertically.
    auto* copy = Sprite::Create(masked->GetSprite()->Frame());
    copy->SetFlipped(false, true);
    Show(page, copy, {560, 500}, "the same texture, flipped");

    // Clipping also works in a render texture.
    auto* clipped = RenderTexture::Create(200, 120);
    clipped->BeginWithClear({0, 0, 0, 0});
    // The stencil stays at the node's origin, so moving the node to {60, 60} moves the shape with
    // it.
    auto* node = ClippingNode::Create(Sprite::Create("Gallery/Ball.png"));
    node->SetPosition(60, 60);
    auto* fill = ColourLayer::Create({255, 255, 0}, {200, 40});
    // The bar is 200 wide, so starting at -100 spreads it equally to both sides of the node.
    fill->SetPosition(-100, 0);
    node->AddChild(fill);
    clipped->DrawNode(node);
    // Cuts a layer of 200 x 100 down to 40 x 20. Placed at {150, 90}, that ends at {190, 110},
    // just inside the texture of 200 x 120.
    auto* corner = ClippingRectNode::Create({0, 0, 40, 20});
    corner->SetPosition(150, 90);
    corner->AddChild(ColourLayer::Create({255, 0, 255}, {200, 100}));
    clipped->DrawNode(corner);
    clipped->End();
    Show(page, clipped, {800, 500});
});

static const Page particles(
    "Particles",
    [](Node& page) {
        Show(page, Particles::Create("Gallery/Sparks.plist"), {200, 200}, "from a list");
        auto* ring = Particles::Create({});
        // A reference into the particle node, so the assignments below change the ring directly.
        auto& set = ring->Set();
        set.total = 80;
        // 40 particles a second that live 2 seconds make 80, which is exactly `total`. The ring is
        // therefore full after 2 seconds, when the page's picture is taken.
        set.emissionRate = 40;
        set.life = {2, 0};
        set.startSize = {20, 4};
        set.endSize = {4, 0};
        set.orbits = true;
        set.angle = {0, 180};
        // The radius shrinks from 120 to 20 during a particle's life, so with `orbits` the
        // particles move inwards in spirals. At 0.25 turns a second, each makes half a turn in its
        // 2 seconds.
        set.startRadius = {120, 0};
        set.endRadius = {20, 0};
        set.turnsPerSecond = {0.25f, 0};
        set.startColour[2] = 0;
        // An alpha of 0 at the end makes the particles fade out instead of vanishing suddenly.
        set.endColour[3] = 0;
        ring->SetPicture("Gallery/Ball.png");
        // Adds the particles' light to what is below, so places where they overlap get brighter.
        ring->SetBlend({kBlendSourceAlpha, kBlendOne});
        Show(page, ring, {600, 320}, "orbits, additive");
        Show(page, Particles::CreateSun("Gallery/Glow.png"), {930, 460}, "sun");
        auto* burst = Particles::CreateExplosion("Gallery/Glow.png");
        // A life of about 3 seconds outlasts the 2 seconds before the picture, which could
        // otherwise come after the explosion has ended.
        burst->Set().life = {3, 1};
        Show(page, burst, {930, 180}, "explosion");
    },
    2);
}
