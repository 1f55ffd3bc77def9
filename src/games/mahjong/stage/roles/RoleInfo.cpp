/*
 * Animates one seated figure and keeps it idling between motions. ChangeRoleAction plays a motion;
 * its last step calls MotionFinishCallBack, which adds some blinks and then leads back to
 * ChangeRoleAction through a gesture or a rest. The loop lives in the action running on the
 * sprite, so StopAllActions breaks it, and so does CheckBroken. Outfit, view type and sprite must
 * be set beforehand, because picture names and offsets are looked up from them.
 */
#include "games/mahjong/stage/roles/RoleInfo.h"

#include "app/names/SharedNames.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "engine/pictures/SpriteFrame.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/Resources.h"
#include "models/StarAgent.h"
#include "ui/layout/DisplayFix.h"

namespace MMJ {

using namespace engine;
namespace RolePackage = PvMobile::RolePackage;
using PvMobile::DisplayFix, PvMobile::StarAgent;
using Velkor::Sprintf, Velkor::Trace::WriteWarning;

namespace {

enum View { Own, Right, Top, Left };

// Both special hurt motions borrow the pictures of `Hurt`. Callers keep the original number for
// the offset lookup and for deciding whether idling follows.
int PictureOf(int motion) { return motion == HurtByKong || motion == HurtToTheEnd ? Hurt : motion; }

}

void RoleInfo::setViewType(int view) {
    m_viewType = view;
    m_direction = view == Right || view == Left ? RolePackage::SIDE : RolePackage::FRONT;
}

// `m_playIndex` is a server seat, not a view. While it is still -1, the range check keeps it away
// from the player array and the figure counts as not broken.
bool RoleInfo::CheckBroken() const {
    return m_playIndex >= 0 && m_playIndex < Mj::kSeats && (LumoMJ::Player[m_playIndex].bankrupt || LumoMJ::gp->handEnded);
}

// The figures 25 and 26 have pictures for the left side.
bool RoleInfo::IsMirrored() const { return m_viewType == Left && m_roleId != 25 && m_roleId != 26; }

Vec2 RoleInfo::GetRoleXY(int motion) const {
    return StarAgent::Instance()->getRoleDiffByAction(static_cast<int>(m_suitId), motion, m_viewType);
}

std::string RoleInfo::getPacketFileName(int motion, int frame) const {
    // The local and the top figure share code 1, as both are seen from the front or back rather
    // than from a side.
    const int viewCode = m_viewType == Right ? 0 : m_viewType == Left ? 2 : 1;
    return StarAgent::Instance()->getPacketFileName(static_cast<int>(m_suitId), motion, viewCode, frame);
}

// --- Motions

void RoleInfo::ChangeRoleImg(int motion) {
    if (motion > LastMotion) return WriteWarning("[%s] MotionNo: %d", "ChangeRoleImg", motion);
    if (!m_sprite) return;
    m_sprite->SetVisible(true);
    m_sprite->StopAllActions();
    const std::string frame = motion == Rest ? "1_3" : std::to_string(PictureOf(motion));
    m_sprite->SetPicture(Sprintf(RolePackage::PICTURE, m_roleId, m_suitId, m_direction, frame));
}

void RoleInfo::ChangeRoleAction(int motion, int mode) {
    if (motion > LastMotion || !m_sprite) WriteWarning("[%s] MotionNo: %d", "ChangeRoleAction", motion);
    if (motion > LastMotion) return;
    if (!m_sprite)
        return WriteWarning("[%s] isNull: %s", "ChangeRoleAction", Sprintf(RolePackage::SCENE, LumoMJ::Res::POSE_NAMES[m_csbEnum]));

    m_sprite->SetVisible(true);
    // This also drops the pending follow-up call of the previous motion. Without it, two idle
    // loops could run on one sprite.
    m_sprite->StopAllActions();
    m_sprite->SetPicture(getPacketFileName(Rest));  // the sprite shows this picture again when the animation ends
    const float seconds = motion == Annoyed || motion == Hurt ? 1.5f : 1;
    Action* pictures = mode == Held ? Pictures({{motion, 0}}, 1) : Pictures({{motion, 0}, {Rest, 0}}, seconds);
    // After these motions no call is queued, so the figure stays out of the idle loop until
    // someone starts another motion.
    const bool isLast = mode == Held || motion == Win || motion == SelfDraw || motion == HurtToTheEnd;
    m_sprite->RunAction(Sequence({pictures, isLast ? nullptr : Then(&RoleInfo::MotionFinishCallBack, mode)}));
}

void RoleInfo::MotionFinishCallBack(int mode) {
    if (!m_sprite || CheckBroken()) return;
    m_sprite->StopAllActions();
    std::vector<Action*> steps;
    // A draw of 0 goes straight to the follow-up. Each blink takes 3 * 0.2 + 1.5 = 2.1 seconds, so
    // two of them delay it by 4.2 seconds.
    for (auto blinks = LumoMJ::Chance().NextUint(0, 3); blinks > 0; --blinks)
        steps.insert(steps.end(), {Pictures({{Rest, 0}, {Rest, 1}, {Rest, 2}}, 0.2f), Delay(1.5f)});
    steps.push_back(Then(mode == ThenGesture ? &RoleInfo::RandomMotionCallBack : &RoleInfo::WinkMotionCallBack, mode));
    m_sprite->RunAction(Sequence(steps));
}

void RoleInfo::RandomMotionCallBack(int) {
    if (!CheckBroken()) ChangeRoleAction(Gesture, ThenGesture);
}

void RoleInfo::WinkMotionCallBack(int) {
    if (!CheckBroken()) ChangeRoleAction(Rest, ThenWink);
}

// The lambda holds a bare `this`, which is why `m_alive` is handed over along with it.
Action* RoleInfo::Then(void (RoleInfo::*next)(int), int mode) {
    return Call({m_alive, [this, next, mode] { (this->*next)(mode); }});
}

// --- Pictures

/// Returns the offset of the resting pose. The sprite's position includes it already.
Vec2 RoleInfo::RestOffset() const {
    // Undoes the sum with which SeatRoles placed the sprite, so both must use the same corners and
    // lifts. At the left seat the horizontal offset was negated: an offset of 30 puts the sprite
    // at -30 + 47 = 17 from the corner, and here 17 - 47 = -30 is turned back into 30.
    const Vec2 at = m_sprite->Position();
    if (m_viewType == Own) return at - m_basePosition - Vec2{0, kOwnRoleLift};
    if (m_viewType == Top) return at - DisplayFix::Top() - Vec2{0, kTopRoleLift};
    if (m_viewType == Right) return at - DisplayFix::RightTop() - Vec2{-roleRightLeftX, roleRightLeftY};
    const Vec2 fromCorner = at - DisplayFix::Percent({0, 1}) - Vec2{roleRightLeftX, roleRightLeftY};
    return {-fromCorner.x, fromCorner.y};
}

Action* RoleInfo::Pictures(std::initializer_list<std::pair<int, int>> motionsAndFrames, float secondsEach) const {
    const float pixelsPerPoint = 1 / DisplayFix::Points(Vec2{1, 1}).x;
    std::vector<Strong<SpriteFrame>> frames;
    for (const auto& [motion, frame] : motionsAndFrames) {
        const SpriteFrame* picture = SpriteFrames::FrameOrFile(getPacketFileName(PictureOf(motion), frame));
        if (!picture) continue;
        // The sprite already stands at the resting offset, so a frame gets just the difference: 12
        // for the motion and 5 at rest give 7.
        Vec2 offset = GetRoleXY(motion) - RestOffset() * pixelsPerPoint;
        // Figures that aren't flipped at the left seat still need their horizontal offset
        // mirrored.
        if (m_viewType == Left && !IsMirrored()) offset.x = -offset.x;
        frames.push_back(SpriteFrame::Create(picture->GetTexture(), picture->Pixels(), picture->IsTurned(), offset, picture->FullSize()));
    }
    if (frames.empty()) return Delay(secondsEach);  // a motion without pictures takes time, too
    FrameAnimation* animation = FrameAnimation::Create(std::move(frames), secondsEach);
    animation->SetRestoresFirst(true);
    return Animate(animation);
}

}
