#pragma once
#include <string>

#include "core/Alive.h"
#include "engine/pictures/Sprite.h"

namespace engine {
class Action;
}

namespace MMJ {

/// The motions of a figure. When a discard is claimed, the figure of the player who discarded it reacts: to a chow with `Annoyed`, to a
/// pung with `Hurt`. These two must have the next number after their claim, because `SeatRoles` adds 1 to find them.
enum Motion : int {
    Rest = 1,
    Discard = 2,
    Gesture = 3,
    Chow = 4,
    Annoyed = 5,
    Pon = 6,
    Hurt = 7,
    Kong = 8,
    Ready = 9,
    Win = 10,
    SelfDraw = 11,
    HurtByKong = 12,
    HurtToTheEnd = 13,
    LastMotion = 14,
};

/// What follows most motions: blinking, blinking with a gesture now and then, or nothing.
enum MotionMode : int { ThenWink = 0, ThenGesture = 1, Held = 2 };

/// The figure at a seat, in one of its outfits. Copies of this object share the sprite.
class RoleInfo {
public:
    enum CSB_ENUM { Front, Side, Hu, Tin, Zimo };

    unsigned getRoleId() const { return m_roleId; }
    void setRoleId(unsigned id) { m_roleId = id; }
    unsigned getSuitId() const { return m_suitId; }
    void setSuitId(unsigned id) { m_suitId = id; }
    const std::string& getDirection() const { return m_direction; }
    void setDirection(std::string direction) { m_direction = std::move(direction); }
    engine::Sprite* getRoleSprite() const { return m_sprite; }
    void setRoleSprite(engine::Sprite* sprite) { m_sprite = sprite; }
    unsigned getPlayerRoleSoundPlayID() const { return m_soundId; }
    void setPlayerRoleSoundPlayID(unsigned id) { m_soundId = id; }
    CSB_ENUM getCsbEnum() const { return m_csbEnum; }
    void setCsbEnum(CSB_ENUM kind) { m_csbEnum = kind; }
    void setPlayIndex(int seat) { m_playIndex = seat; }
    void setViewType(int view);
    void setBasePosition(engine::Vec2 position) { m_basePosition = position; }  // only used for the local player's figure
    bool isNull() const { return !m_sprite; }

    bool CheckBroken() const;  // true if the player is bankrupt or the round has ended; then the figure doesn't idle
    bool IsMirrored() const;   // true at the left seat, except for figures with pictures of their own for that side
    engine::Vec2 GetRoleXY(int motion) const;
    std::string getPacketFileName(int motion, int frame = 0) const;

    void ChangeRoleImg(int motion);
    void ChangeRoleAction(int motion, int mode);

private:
    engine::Vec2 RestOffset() const;
    engine::Action* Pictures(std::initializer_list<std::pair<int, int>> motionsAndFrames, float secondsEach) const;
    engine::Action* Then(void (RoleInfo::*next)(int), int mode);
    void MotionFinishCallBack(int mode);
    void RandomMotionCallBack(int);
    void WinkMotionCallBack(int);

    unsigned m_roleId = 1, m_suitId = 1;
    std::string m_direction = "Front";
    engine::Strong<engine::Sprite> m_sprite;
    unsigned m_soundId = 0;
    CSB_ENUM m_csbEnum = Front;
    int m_viewType = -1, m_playIndex = -1;
    engine::Vec2 m_basePosition;
    Velkor::Alive m_alive;
};

// Distances of the opponents' figures from the upper edge or corners of the screen, and of the local player's figure from its base
// position.
inline constexpr float roleRightLeftX = 47, roleRightLeftY = 20;
inline constexpr float kTopRoleLift = 10, kOwnRoleLift = 190;

}
