#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

enum PrizeActivityRequest : std::uint8_t {
    PRIZE_ACTIVITY_U2S_CHECK_ALL_ACTIVITY_REQ = 1,
    PRIZE_ACTIVITY_U2S_NEW_GAME_ACTIVITY_SETTING_REQ = 2,
    PRIZE_ACTIVITY_U2S_NEW_GAME_USER_ACHIEVEMENTS_REQ = 3,
    PRIZE_ACTIVITY_U2S_NEW_THEME_ACTIVITY_SETTING_REQ = 4,
    PRIZE_ACTIVITY_U2S_NEW_THEME_USER_ACHIEVEMENTS_REQ = 5,
    PRIZE_ACTIVITY_U2S_REWARD_REQ = 11,
};

enum PrizeActivityAnswer : std::uint8_t {
    PRIZE_ACTIVITY_S2U_CHECK_ALL_ACTIVITY_ACK = 1,
    PRIZE_ACTIVITY_S2U_NEW_GAME_ACTIVITY_SETTING_ACK = 2,
    PRIZE_ACTIVITY_S2U_NEW_GAME_USER_ACHIEVEMENTS_ACK = 3,
    PRIZE_ACTIVITY_S2U_NEW_THEME_ACTIVITY_SETTING_ACK = 4,
    PRIZE_ACTIVITY_S2U_NEW_THEME_USER_ACHIEVEMENTS_ACK = 5,
    PRIZE_ACTIVITY_S2U_UPDATE_PLAYER_DATA = 9,
    PRIZE_ACTIVITY_S2U_REWARD_ACK = 10,
    PRIZE_ACTIVITY_S2U_NEW_NOTIFY_ACHIEVEMENTS_REFRESH = 11,
    PRIZE_ACTIVITY_S2U_PRIZE_ACTIVITY_NOTIFY = 12,
    PRIZE_ACTIVITY_S2U_MSG = 13,
    PRIZE_ACTIVITY_S2U_EXTRA_MESSAGE = 14,
};

enum PokerActivityGiveType : std::uint32_t { PRIZE_GIVE_NONE = 0, PRIZE_GIVE_RECEIVED = 1, PRIZE_GIVE_CLAIMABLE = 2 };

/// A group of tasks.
struct NewPrizeGroupData {
    std::uint32_t groupId = 0;
    std::wstring name;
    std::wstring text;
    std::uint32_t kind = 0;
    Velkor::DateTime beginTime = Velkor::DateTime::MinValue();
    Velkor::DateTime endTime = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

/// One task.
struct ZynPrizeDataSetting {
    std::uint32_t themeId = 0;  // the room in which the task counts; 0: a task of the lobby
    std::string themeKey;       // name of the room `themeId`
    std::uint32_t activityId = 0;
    std::wstring text;
    std::uint8_t conditionType = 0;  // chooses the task's picture
    std::wstring name;
    std::uint32_t target = 0;
    std::uint32_t value8 = 0;
    std::uint32_t prizeKind = 0;  // if 2 or 5, `prizeCount` is a number of pieces, otherwise an amount
    std::string prizeCode;
    std::wstring prizeName;
    std::uint32_t prizeCount = 0;
    Velkor::DateTime beginTime = Velkor::DateTime::MinValue();
    Velkor::DateTime endTime = Velkor::DateTime::MinValue();
    std::uint32_t value15 = 1;
    std::uint32_t needClaim = 0;
    std::uint32_t preActivityId = 0;  // the task that has to be finished first; 0: none

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerAchievementsNew {
    std::uint32_t activityId = 0;
    std::uint32_t value = 0;
    Velkor::DateTime time = Velkor::DateTime::MinValue();
    PokerActivityGiveType status = PRIZE_GIVE_NONE;

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerUpdateAchievements {
    std::uint32_t groupId = 0;
    std::uint32_t activityId = 0;
    std::uint32_t value = 0;
    PokerActivityGiveType status = PRIZE_GIVE_NONE;
    std::wstring name;  // text of the notice when the task is finished; if empty, there is no notice

    void Fields(Velkor::FieldVisitor& v);
};

struct PrizeActivityReqPrizeResult {
    enum Result : std::uint32_t { Given = 1, NotFinished, Expired, GivenBefore, NoSuchTask, WrongKind };

    std::uint32_t groupId = 0;
    std::uint32_t activityId = 0;
    std::uint32_t result = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PrizeActivityNotify {
    std::uint32_t groupId = 0;
    bool open = false;

    void Fields(Velkor::FieldVisitor& v);
};

/// The prize of a task, to be shown to the player.
struct ExtraMessage {
    std::uint32_t type = 0;
    std::uint32_t value4 = 0;
    std::uint32_t amount = 0;
    std::uint32_t value12 = 0;
    std::wstring itemName;
    std::wstring text2;

    void Fields(Velkor::FieldVisitor& v);
};

struct PrizeRequestWithGameId {
    std::uint16_t gameId = 0;
    bool flag = true;

    void Fields(Velkor::FieldVisitor& v);
};

struct PrizeRequestWithThemeId {
    std::uint32_t themeId = 0;
    bool flag = true;

    void Fields(Velkor::FieldVisitor& v);
};

}
