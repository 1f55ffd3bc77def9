#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

enum DepositActivityCommand : std::uint8_t {
    DEPOSIT_GROUPS = 1,          // a request and its answer, which also comes when a group of prizes opens or closes
    DEPOSIT_PLAYER_DATA = 2,     // a request and its answer
    DEPOSIT_CHECK_ACTIVITY = 3,  // a request and its answer
    DEPOSIT_REFRESH = 4,
};
enum LimitedDepositCommand : std::uint8_t { LIMITED_DEPOSIT_OFFERS = 1 };  // a request and its answer

struct DepositActivityPrize {
    std::string prizeCode;
    std::wstring prizeName;
    std::uint32_t prizeCount = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The prizes for players who have deposited the amount `target`.
struct DepositActivity {
    std::uint32_t activityId = 0;
    std::uint32_t target = 0;
    std::vector<DepositActivityPrize> prizes;

    void Fields(Velkor::FieldVisitor& v);
};

struct DepositActivityGroupData {
    std::uint32_t groupId = 0;
    std::string text;  // title of the group of prizes
    Velkor::DateTime beginTime = Velkor::DateTime::MinValue();
    Velkor::DateTime endTime = Velkor::DateTime::MinValue();
    std::vector<DepositActivity> activities;

    void Fields(Velkor::FieldVisitor& v);
};

struct ActivityData {
    std::uint32_t activityId = 0;
    bool received = false;

    void Fields(Velkor::FieldVisitor& v);
};

/// How far a player has come in one group of deposit prizes.
struct PlayerData {
    std::uint32_t groupId = 0;
    std::uint32_t amount = 0;
    std::vector<ActivityData> activities;

    void Fields(Velkor::FieldVisitor& v);
};

struct CheckActivityRequest {
    std::uint32_t groupId = 0;
    std::uint32_t activityId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct CheckActivityResult {
    enum Result : std::uint32_t { Given = 1, TooLittle, Expired, NoSuchActivity, GivenBefore, Unknown };

    std::uint32_t groupId = 0;
    std::uint32_t activityId = 0;
    std::uint32_t result = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// An offer for a limited time.
struct LimitedDepositPrize {
    std::string text1;
    std::uint32_t value2 = 0;
    std::uint32_t value3 = 0;
    std::string text4;
    std::uint32_t value5 = 0;
    Velkor::DateTime date6 = Velkor::DateTime::MinValue();
    Velkor::DateTime date7 = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

}
