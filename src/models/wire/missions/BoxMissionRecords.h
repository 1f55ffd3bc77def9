#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

enum BoxMissionRequest : std::uint8_t {
    BOX_MISSION_U2S_USER_ACHIEVEMENTS_REQ = 2,
    BOX_MISSION_U2S_USER_MISSION_REPORT_REQ = 3,
    BOX_MISSION_U2S_CHANG_TASK_STATE_REQ = 9,
    BOX_MISSION_U2S_GAME_MISSION_SETTING_REQ = 11,
    BOX_MISSION_U2S_MISSION_AWARD_REQ = 13,
    BOX_MISSION_U2S_GAME_CHECK_MISSION_REQ = 14,
    BOX_MISSION_U2S_MISSION_CONDITION_REQ = 22,
};

enum BoxMissionAnswer : std::uint8_t {
    BOX_MISSION_S2U_USER_ACHIEVEMENTS_ACK = 2,
    MISSION_S2U_USER_MISSION_REPORT_ACK = 3,
    BOX_MISSION_S2U_WIN_TASK_POINT = 4,
    MISSION_S2U_WIN_BOX_SCORE = 5,
    MISSION_S2U_MSG = 6,
    BOX_MISSION_S2U_CHANG_TASK_STATE_ACK = 9,
    BOX_MISSION_S2U_MISSION_NOTIFY = 10,
    BOX_MISSION_S2U_GAME_MISSION_SETTING_ACK = 11,
    BOX_MISSION_S2U_MISSION_CONDITION_ACK = 12,
    BOX_MISSION_S2U_MISSION_AWARD_ACK = 13,
    BOX_MISSION_S2U_GAME_CHECK_MISSION_ACK = 14,
};

enum TaskState : std::uint32_t {
    TASK_STATE_NOT_TAKEN = 0,
    TASK_STATE_TAKEN = 1,
    TASK_STATE_CONSUME = 2,  // a spending mission: always counts, and can be neither taken nor given up
};

/// A season of missions.
struct NewBoxSetting {
    std::uint32_t id = 0;
    std::wstring name;
    std::uint32_t maxTaken = 0;  // how many missions the player may have taken at a time
    std::string text;
    Velkor::DateTime beginTime = Velkor::DateTime::MinValue();
    Velkor::DateTime endTime = Velkor::DateTime::MinValue();
    std::uint32_t kind = 0;
    std::uint16_t reserved = 0xFFFF;  // not sent

    void Fields(Velkor::FieldVisitor& v);
};

/// One mission.
struct BoxMissionConditionData {
    std::uint32_t taskId = 0;
    std::uint8_t flag = 0;
    std::wstring text;
    std::uint32_t target = 0;
    std::uint32_t points = 0;      // the player earns them by finishing the mission
    std::uint8_t missionType = 0;  // number of the mission's picture

    void Fields(Velkor::FieldVisitor& v);
};

/// A box with a prize. Points from missions open it.
struct NewBoxAwardData {
    std::uint32_t boxNo = 0;      // from 1
    std::uint32_t score = 0;      // points that open the box
    std::uint32_t awardKind = 0;  // if 2 or 5, `count` is a number of pieces, otherwise an amount
    std::string prizeCode;
    std::wstring name;
    std::uint32_t count = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionTaskPoint {
    std::uint32_t taskId = 0;
    std::uint32_t value = 0;
    TaskState state = TASK_STATE_NOT_TAKEN;
    std::uint32_t done = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionBoxState {
    std::uint32_t boxNo = 0;
    std::uint32_t received = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// A player's record in one season.
struct BoxMissionAchievementsData {
    std::uint32_t id = 0;
    std::uint32_t score = 0;
    std::vector<BoxMissionTaskPoint> taskPoints;
    std::vector<BoxMissionBoxState> boxStates;  // in the order of the season's awards

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionSingleTaskPoint {
    std::uint32_t id = 0;
    BoxMissionTaskPoint point;
    std::wstring text;
    std::uint32_t target = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionSingleBoxScore {
    std::uint32_t id = 0;
    std::uint32_t score = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionAwardResult {
    enum Result : std::uint32_t { Refused = 1, Claimed = 2, ClaimedBefore = 3 };

    std::uint32_t id = 0;
    std::uint32_t boxNo = 0;
    std::uint32_t result = 0;
    std::uint32_t packetNo = 0;  // the outfit's number, if the award is an outfit for a figure
    std::uint32_t days = 0;      // how long the outfit lasts

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionResultItem {
    std::uint32_t id = 0;
    std::uint32_t taskId = 0;
    std::uint32_t result = 0;  // 1: the player has taken the mission or given it up

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionPlayMsg {
    std::uint32_t value = 0;
    std::wstring text;

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionNotify {
    static constexpr std::uint32_t kReset = 3;

    std::uint32_t value = 0;
    std::uint32_t kind = 0;  // 0, 2, 5: the missions have closed; 1, 6: they have opened; or kReset

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionRequestItem {
    std::uint32_t id = 0;
    std::uint32_t taskId = 0;
    std::uint32_t action = 0;  // 1: take the mission; 0: give it up

    void Fields(Velkor::FieldVisitor& v);
};

struct BoxMissionAwardRequest {
    std::uint32_t id = 0;
    std::uint32_t boxNo = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
