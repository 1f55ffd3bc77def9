/*
 * Places four avatars, hands them to the marks, and runs the peek that starts with a touch on an
 * opponent. A touch sets `m_peeking` and fades in the nodes of `m_fading` together with the dark
 * layer; releasing it, or disabling the peek, fades them out again. Seat 0 is the local player,
 * whose avatar belongs to the fading nodes and can't start a peek.
 */
#include "games/table/views/SeatLayer.h"

#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "ui/layout/DisplayFix.h"

namespace Table {

using namespace engine;

namespace {

// All fades share this tag, so a new one replaces the one still running and leaves the node's
// other actions alone.
constexpr int kFadeTag = 7001;

void Fade(Node& node, float seconds, int opacity) {
    node.StopActionByTag(kFadeTag);
    if (seconds > 0)
        node.RunAction(FadeTo(seconds, opacity), kFadeTag);
    else
        node.SetOpacity(opacity);
}

void PassOpacityDown(Node& node) {
    node.SetPassesOpacity(true);
    for (const auto& child : node.Children()) PassOpacityDown(*child);
}

}

bool SeatLayer::Init(const SeatLook& look) {
    if (!Layer::Init()) return false;
    m_look = look;
    m_dimLayer = ColourLayer::Create({0, 0, 0, 0});
    AddChild(m_dimLayer, -1);
    for (int seat = 0; seat < kSeats; ++seat) {
        m_avatars[seat] = PvMobile::FramedAvatar::Create();
        AddChild(m_avatars[seat], look.avatarZ, "avatar" + std::to_string(seat));
        SetPlayingPosition(seat);
    }
    // The marks keep weak references to the avatars, so these must exist by now.
    m_marks = SeatMarks(look.owner, {m_avatars[0].Get(), m_avatars[1].Get(), m_avatars[2].Get(), m_avatars[3].Get()}, look.hourglassScale);
    m_fading.emplace_back(m_avatars[0].Get());
    SetSteadyTouches(true);
    SetTakesTouches(true);
    return true;
}

void SeatLayer::SetPlayingPosition(int seat) {
    Avatar(seat).SetPosition(PvMobile::DisplayFix::Percent(m_look.places[seat]));
    Avatar(seat).SetScale(m_look.scales[seat]);
}

void SeatLayer::MoveAvatars(const std::vector<Vec2>& places, float scale) {
    // If `places` is shorter than the number of seats, the remaining avatars stay as they are.
    for (int seat = 0; seat < std::min<int>(kSeats, places.size()); ++seat) {
        // A peek may have left the local player's avatar transparent or still fading, so the fade
        // is stopped and full opacity restored.
        Fade(Avatar(seat), 0, 255);
        Avatar(seat).SetPosition(WorldToNode(places[seat]));
        Avatar(seat).SetScale(scale);
        Avatar(seat).SetVisible(places[seat] != Vec2());  // (0, 0) means that the result has no row for the player
    }
}

void SeatLayer::AddToPeek(Node& node) {
    // Nodes that have been destroyed leave empty references behind, which are dropped here to keep
    // the list from growing.
    std::erase_if(m_fading, [](const Weak<Node>& faded) { return !faded; });
    PassOpacityDown(node);
    m_fading.emplace_back(&node);
}

void SeatLayer::HideDim() { Fade(*m_dimLayer, 0, 0); }

void SeatLayer::SetFadeEffect(bool fadeIn, bool quick) {
    // A normal fade-in takes 0 s, which makes `Fade` set the opacity directly. A normal fade-out
    // takes `fadeOutSeconds`, 0.7 by default.
    const float seconds = quick ? 0.4f : fadeIn ? 0 : m_look.fadeOutSeconds;
    for (const Weak<Node>& node : m_fading) {
        if (!node) continue;
        if (fadeIn) node->SetOpacity(0);
        Fade(*node, seconds, fadeIn ? 255 : 0);
    }
    Fade(*m_dimLayer, seconds, fadeIn ? m_look.dimOpacity : 0);
    // A pending end call from an earlier fade-out is cancelled, or else `OnSetFadeEffectEnd` could
    // run in the middle of a new peek.
    EndTimer("faded");
    if (!fadeIn) Once("faded", seconds, {this, &SeatLayer::OnSetFadeEffectEnd});
}

void SeatLayer::SetPeekEnabled(bool on) {
    m_peekEnabled = on;
    // The flag is cleared along with the fade-out, so when the finger is lifted later,
    // `OnTouchEnded` doesn't start a second one.
    if (!on && std::exchange(m_peeking, false)) SetFadeEffect(false, false);
}

bool SeatLayer::IsTouched(Vec2 world) const {
    return std::any_of(m_avatars.begin() + 1, m_avatars.end(),
                       [&](const auto& avatar) { return avatar->IsWholeChainVisible() && avatar->IsTouched(world); });
}

bool SeatLayer::OnTouchBegan(Touch& touch) {
    if (!m_peekEnabled || !IsTouched(touch.location)) return false;
    m_peeking = true;
    Avatar(0).SetVisible(true);
    // The hook runs before the fade, so nodes that a game passes to `AddToPeek` there still take
    // part in this peek.
    OnPeekBegan();
    SetFadeEffect(true, false);
    return true;
}

void SeatLayer::OnTouchEnded(Touch&) {
    if (std::exchange(m_peeking, false)) SetFadeEffect(false, false);
}

}
