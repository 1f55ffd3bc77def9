#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

namespace EmotionCode {
enum : std::uint8_t { PaidRoles = 2, ToAll, ToSomeone, ToGroup, Refused, Purchase, Roles };
}

struct FacialData {
    std::uint8_t facialId = 0;
    std::wstring name;
    std::wstring text2;
    std::wstring text3;

    void Fields(Velkor::FieldVisitor& v);
};

/// A set of emotes.
struct NewRoleData {
    std::uint8_t roleId = 0;
    std::wstring name;
    std::wstring text2;       // the emote set's name in the shop
    std::wstring text3;       // how players get the set if it isn't for sale
    std::int32_t value1 = 0;  // 0 if the set is free, positive if for sale, negative if not for sale
    std::uint32_t cost = 0;
    std::uint32_t value3 = 0;
    std::uint32_t value4 = 0;
    /// Players who buy the set can use it until this time. Afterwards, `EmotionModel` allows it without payment.
    Velkor::DateTime payTime = Velkor::DateTime::MinValue();
    std::vector<FacialData> facials;

    void Fields(Velkor::FieldVisitor& v);
};

struct RolePaidInfo {
    std::uint8_t roleId = 0;
    Velkor::DateTime paidUntil = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

struct EmotionRequest {
    std::uint8_t roleId = 0;
    std::uint8_t facialId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct EmotionInfo {
    std::uint32_t accountId = 0;
    std::uint8_t roleId = 0;
    std::uint8_t facialId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

using EmotionToSomeone = EmotionInfo;  // here, `accountId` is the target's

struct EmotionRefuse {
    std::uint8_t value1 = 0;   // number of the emote set
    std::uint8_t value2 = 0;   // number of the emote in its set
    std::uint32_t value3 = 0;  // why the emote was refused; the app only logs this number

    void Fields(Velkor::FieldVisitor& v);
};

struct PurchaseRequest {
    std::uint8_t kind = 1;
    std::uint8_t roleId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
