/*
 * Builds the nodes that show one player shooting another: a banner, a gun made of two pictures,
 * and two bullet holes. Each part runs its own chain of actions, so only matching delays keep
 * shot, recoil and hole in step. The sound takes another path: the action of a shot sets a flag,
 * and PlaySoundProcess, called from the frame loop, turns that flag into a sound.
 */
#include "games/zavir13/views/showdown/GunManager.h"

#include "engine/motion/Action.h"
#include "games/table/wire/Records.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

using namespace engine;
using Table::kSeats;

/// One kind of gun. First a spinning picture appears, and then one that fires. Places are in pixels, relative to the seat's position.
struct GunManager::Gun {
    const char* spinning;
    Vec2 spinningPlace;
    // Whole turns, as 720 is twice round, so the picture fades out at the angle it started with.
    // The sign sets the direction.
    float turn;
    const char* firing;
    Vec2 firingPlace, anchor;
    // Added and then taken back within one shot, so the second shot starts from the same angle as
    // the first.
    float recoil;
    bool spinningFlipped, firingFlipped;
};

// clang-format off
const GunManager::Gun GunManager::kLeftGun  {"gun_left_right.png", {-80, 0},  720, "gun_left_right.png", { 40,    0}, ui::kRight,   20, false, false};
const GunManager::Gun GunManager::kRightGun {"gun_left_right.png", { 60, 0}, -720, "gun_left_right.png", {-30,    0}, ui::kLeft,   -20, true,  true};
const GunManager::Gun GunManager::kMiddleGun{"gun_turn.png",       {  0, 0}, -720, "gun_up_down.png",    {  0, -160}, ui::kBottom, -10, true,  false};
// clang-format on

namespace {

// Shares of the screen, indexed by seat. Guns and holes both use these points.
constexpr Vec2 kSeatPoints[kSeats] = {{0.5f, 0.2f}, {0.82f, 0.52f}, {0.5f, 0.65f}, {0.18f, 0.52f}};
constexpr float kAim = 0.45f;  // seconds until the first shot

Node& Add(Node& parent, const std::string& picture, Vec2 pixels, const ui::Look& look) {
    Node* sprite = ui::Make({picture, ui::Picture, "ShotGun/" + picture, "", {}, look}, kEffectFolder);
    sprite->SetPosition(DisplayFix::Points(pixels));
    parent.AddChild(sprite);
    return *sprite;
}

Node* Holes() {
    Node* holes = Node::Create();
    // The shots come after 0.45 s and 0.85 s, so each hole opens 0.05 s after its shot.
    for (const auto& [place, delay] : {std::pair(Vec2{0, 0}, 0.5f), {Vec2{40, 60}, 0.9f}}) {
        Add(*holes, "gun_hole_1.png", place, {.scale = 0.02f})
            .RunAction(Sequence({Delay(delay), ScaleTo(0.1f, 0.2f), ScaleTo(0.1f, 2.6f), ScaleTo(0.1f, 1.8f), ScaleTo(0.1f, 2)}));
    }
    return holes;
}

Node* Banner() {
    Node* banner = ui::Make({"", ui::Picture, "words/shutgun.png", "", {}, {.scale = 2, .opacity = 0}}, kEffectFolder);
    banner->RunAction(Sequence({FadeIn(kAim), Delay(1.2f), FadeOut(0.5f)}));
    return banner;
}

void Put(Node& parent, const char* name, Node* part, Vec2 place, int z = 0) {
    part->SetPosition(place);
    parent.AddChild(part, z, name);
}

}

Node* GunManager::MakeGun(const Gun& gun) {
    Node* node = Node::Create();
    // Gone after 0.3 + 0.1 + 0.02 = 0.42 s, just before the firing picture is fully visible at
    // kAim.
    Add(*node, gun.spinning, gun.spinningPlace, {.scale = 2, .flipX = gun.spinningFlipped})
        .RunAction(Sequence({RotateBy(0.3f, gun.turn), Delay(0.1f), FadeOut(0.02f)}));
    // One shot takes 0.1 + 0.1 + 0.2 = 0.4 s, which puts the second sound at 0.85 s. If these
    // times change, the delays in Holes must change too.
    Action* shot = Sequence({Call({this, &GunManager::GunSound}), RotateBy(0.1f, gun.recoil), RotateBy(0.1f, -gun.recoil), Delay(0.2f)});
    Add(*node, gun.firing, gun.firingPlace, {.anchor = gun.anchor, .scale = 2, .flipX = gun.firingFlipped, .opacity = 0})
        .RunAction(Sequence({FadeIn(kAim), Repeat(shot, 2)}));
    return node;
}

Node* GunManager::PlayGun(int shooter, int target) {
    // clang-format off
    static const Gun* const kGuns[kSeats][kSeats] = {  // by target and shooter
        {nullptr,     &kLeftGun, &kMiddleGun, &kRightGun},
        {&kRightGun,  nullptr,   &kRightGun,  &kRightGun},
        {&kMiddleGun, &kLeftGun, nullptr,     &kRightGun},
        {&kLeftGun,   &kLeftGun, &kLeftGun,   nullptr},
    };
    // clang-format on
    // The showdown only passes valid seats. Any other target counts as the local player's seat.
    if (!Table::IsSeat(target)) target = 0;
    Node* shot = Node::Create();
    // The diagonal of kGuns is null, and this check keeps it from being dereferenced. It runs on
    // the corrected target, so shooter 0 with an invalid target gives holes only.
    if (Table::IsSeat(shooter) && shooter != target) {
        const Vec2 place = DisplayFix::Percent(kSeatPoints[shooter]);
        Put(*shot, "gunBanner", Banner(), place - DisplayFix::Points(Vec2{0, 90}));
        // The target comes first here, unlike in the parameters: shooter 1 and target 0 give
        // kLeftGun.
        Put(*shot, "gun", MakeGun(*kGuns[target][shooter]), place);
    }
    Put(*shot, "holes", Holes(), DisplayFix::Percent(kSeatPoints[target]));
    return shot;
}

void GunManager::PlaySoundProcess() {
    // Reading the flag also clears it, so guns that fire between two calls share one sound.
    if (std::exchange(m_playSound, false)) PlayOwnSound("GunSound.mp3");
}

Node* GunManager::TestGuns() {
    Node* guns = Node::Create();
    Put(*guns, "left", MakeGun(kLeftGun), DisplayFix::Points(Vec2{240, 320}));
    Put(*guns, "middle", MakeGun(kMiddleGun), DisplayFix::Points(Vec2{480, 320}));
    Put(*guns, "right", MakeGun(kRightGun), DisplayFix::Points(Vec2{720, 320}));
    return guns;
}

}
