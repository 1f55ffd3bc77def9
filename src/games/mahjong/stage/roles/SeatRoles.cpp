/*
 * Places the figures around the table and turns game events into motions and voices. Player
 * records are indexed by server seat but `m_roles` by view, and Describe copies a record into the
 * figure at that player's view. Build attaches the sprites, while PlayerSeatUpdate only dresses
 * those that exist. An action plays on the actor's figure first; a delayed call then lets React
 * choose who responds. Figures without a sprite stay silent and motionless.
 */
#include "games/mahjong/stage/roles/SeatRoles.h"

#include "app/SoundController.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/Resources.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using engine::Sprite, engine::Vec2;
using MMJ::RoleInfo;
using PvMobile::DisplayFix;
using Velkor::Sprintf, Velkor::Trace::WriteInfo;

namespace {

// Where the figure of one view stands. The rows of the table below are indexed by view: own,
// right, top, left. RoleInfo::RestOffset subtracts the same corner and lift again, so a change
// here must be matched there.
struct Stand {
    Vec2 corner;  // corner or edge of the screen, in fractions of its size
    Vec2 lift;
    float towardsX;  // -1 at the left seat, where the figure's horizontal offset is mirrored; otherwise 1
    Vec2 anchor;
    float scale;
    int z;
};

// clang-format off
constexpr Stand kStands[kSeats] = {
    {{},        {0, MMJ::kOwnRoleLift},                       1, {0, 1}, 0.95f, 0},
    {{1, 1},    {-MMJ::roleRightLeftX, MMJ::roleRightLeftY},  1, {0, 1}, 1.08f, 222},
    {{0.5f, 1}, {0, MMJ::kTopRoleLift},                       1, {0, 1}, 1,     0},
    {{0, 1},    {MMJ::roleRightLeftX, MMJ::roleRightLeftY},  -1, {1, 1}, 1.08f, 222},
};
// clang-format on

int ModeOf(int view, int action) {
    // PlayConverAction passes the winner's action too, so in this kind of game the loser's `Hurt`
    // is held as well as the winning pose.
    if (gp->kind == MJKIND_16 && (action == MMJ::Win || action == MMJ::SelfDraw)) return MMJ::Held;
    return view == 0 ? MMJ::ThenWink : MMJ::ThenGesture;
}

}

// --- Placing the figures

RoleInfo& SeatRoles::Describe(int seat, const char* caller) {
    const tagPLAYER_ori& player = Player[seat];
    WriteInfo("[%s]v:%d, Role:%d, Dress:%d", caller, player.view, player.rolePicture, player.roleNumber);
    // The sprite stays with the view. When players change screen seats, the figure there takes on
    // another player's outfit instead of moving.
    RoleInfo& role = m_roles[player.view];
    role.setRoleId(static_cast<unsigned>(player.rolePicture));
    role.setSuitId(static_cast<unsigned>(player.roleNumber));
    role.setCsbEnum(player.view % 2 != 0 ? RoleInfo::Side : RoleInfo::Front);
    role.setViewType(player.view);
    role.setPlayIndex(seat);
    return role;
}

void SeatRoles::Dress(RoleInfo& role, int view) {
    Sprite* sprite = role.getRoleSprite();
    if (!sprite) return;
    const Stand& stand = kStands[view];
    sprite->SetPicture(role.getPacketFileName(MMJ::Rest));
    sprite->SetAnchor(stand.anchor);
    // The local player's figure gets its scale and position in Build, where the HUD's point is
    // known.
    if (view == 0) return;
    const Vec2 offset = DisplayFix::Points(role.GetRoleXY(MMJ::Rest));
    sprite->SetScale(stand.scale);
    sprite->SetPosition(DisplayFix::Percent(stand.corner) + Vec2{offset.x * stand.towardsX, offset.y} + stand.lift);
    sprite->SetFlipped(role.IsMirrored(), false);
}

void SeatRoles::Build(Sprite* ownSprite, Vec2 ownPoint) {
    // Without this, a second Build would leave the earlier opponents' sprites on the table.
    TearDown();
    for (int seat = 0; seat < kSeats; ++seat) {
        const int view = Player[seat].view;
        // Comes before the check for a missing outfit, so that even a figure without a sprite
        // knows its seat and view.
        RoleInfo& role = Describe(seat, "RoleHandler");
        if (Player[seat].roleNumber == 0) continue;  // the server hasn't sent the figures yet
        if (view != 0) {
            role.setRoleSprite(Sprite::Create());
            m_table.AddChild(role.getRoleSprite(), kStands[view].z, Sprintf("role%d", view));
        } else if (ownSprite) {
            role.setRoleSprite(ownSprite);
            role.setBasePosition(ownPoint);
            ownSprite->RemoveAllChildren();
            ownSprite->SetScale(kStands[0].scale);
            ownSprite->SetPosition(ownPoint + role.GetRoleXY(MMJ::Rest) + kStands[0].lift);
        }
        Dress(role, view);
    }
}

void SeatRoles::PlayerSeatUpdate() {
    for (int seat = 0; seat < kSeats; ++seat) Dress(Describe(seat, "PlayerSeatUpdate"), Player[seat].view);
}

void SeatRoles::TearDown() {
    // Must come before the sprites are let go, because Stop finds them through the figures. The
    // local player's sprite stays in the HUD and would otherwise keep idling.
    Stop();
    for (int view = 0; view < kSeats; ++view) {
        Sprite* sprite = m_roles[view].getRoleSprite();
        if (sprite && view != 0) sprite->RemoveFromParent();  // the local player's belongs to the HUD
        m_roles[view].setRoleSprite(nullptr);
    }
}

// --- Motions and voices

void SeatRoles::Say(RoleInfo& role, const std::string& file) {
    if (role.isNull()) return;
    SoundController& sound = *SoundController::Instance();
    // Each figure remembers its last voice, so a new one cuts off its own but not those of the
    // other figures.
    sound.StopSound(role.getPlayerRoleSoundPlayID());
    role.setPlayerRoleSoundPlayID(sound.PlaySoundWithNormalVolume(file, false));
}

void SeatRoles::PlayRoleAction(int seat, int target, int action, float delay) {
    const tagPLAYER_ori& player = Player[seat];
    WriteInfo("[%s] Launch->RoleId %d ,soundId: %d", "PlayRoleAction", player.rolePicture, (player.rolePicture - 1) % 5);
    RoleInfo& role = m_roles[player.view];
    Say(role, Sprintf(Res::ROLE_VOICE, player.rolePicture, action));
    role.ChangeRoleAction(action, ModeOf(player.view, action));
    // The reaction is queued on the table, not on the sprite: a new motion stops all actions of
    // the sprite and would cancel it. With a `delay` of 0 it comes after 1 second.
    m_table.RunAction(engine::Sequence({engine::Delay(delay + 1), engine::Call({&m_table, [=, this] { React(target, seat, action); }})}));
}

void SeatRoles::React(int target, int seat, int action) {
    if (target == kNobody) return;
    if (target != kAllOthers)
        WriteInfo("[%s] From->RoleId %d ,soundId: %d", "operator()", Player[seat].rolePicture, (Player[target].rolePicture - 1) % 5);
    for (int other = 0; other < kSeats; ++other) {
        // With `kAllOthers` and seat 2, the seats 0, 1 and 3 react; otherwise just the target
        // does. Bankrupt players are left out.
        const bool isConcerned = target == kAllOthers ? other != seat : other == target;
        if (isConcerned && !Player[other].bankrupt) PlayConverAction(Player[other], action);
    }
}

void SeatRoles::PlayConverAction(const tagPLAYER_ori& player, int action) {
    RoleInfo& role = m_roles[player.view];
    const bool isOnlyAnnoyed = action == MMJ::Kong || action == MMJ::HurtByKong || action == MMJ::SelfDraw;
    // Adding 1 works for `Chow` (4 to 5) and `Pon` (6 to 7). For `Kong` it would give 9, which is
    // `Ready`, and for `Win` 11, which is `SelfDraw`, so these are mapped by hand and play without
    // a voice.
    const int motion = isOnlyAnnoyed ? MMJ::Annoyed : action == MMJ::Win ? MMJ::Hurt : action + 1;
    if (!isOnlyAnnoyed && action != MMJ::Win) Say(role, Sprintf(Res::ROLE_VOICE, player.rolePicture, motion));
    role.ChangeRoleAction(motion, ModeOf(player.view, action));
}

void SeatRoles::PlayerRoleSayMJ(int seat, Tile tile) {
    const tagPLAYER_ori& player = Player[seat];
    WriteInfo("BaseMJ::PlayerRoleSayMJ m_playerIndex:%d 玩家:%d 角色:%d 牌:%s", seat, player.view, player.rolePicture, ReadCard(tile));
    RoleInfo& role = m_roles[player.view];
    // The local player's figure only speaks and carries on with its current motion.
    if (player.view != 0) role.ChangeRoleAction(MMJ::Discard, MMJ::ThenGesture);
    Say(role, Sprintf(Res::CARD_VOICE, player.rolePicture, tile.Suit(), tile.Rank()));
}

void SeatRoles::PlayAll(int motion, int mode) {
    for (RoleInfo& role : m_roles) role.ChangeRoleAction(motion, mode);
}

void SeatRoles::Rest() {
    for (int view = 0; view < kSeats; ++view) m_roles[view].ChangeRoleAction(MMJ::Rest, ModeOf(view, MMJ::Rest));
}

// Ends idling too, since the next idle step is part of the stopped action. Reactions already
// queued on the table still come.
void SeatRoles::Stop() {
    for (const RoleInfo& role : m_roles) {
        if (Sprite* sprite = role.getRoleSprite()) sprite->StopAllActions();
    }
}

}
