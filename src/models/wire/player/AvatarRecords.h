#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

enum AvatarCommand : std::uint8_t {
    AVATAR_OF_PLAYERS = 7,  // a request and its answer
    AVATAR_CURRENT = 20,
    AVATAR_OWNED = 21,
    AVATAR_CHANGE_RESULT = 23,
    AVATAR_SELL_SETTING = 24,  // a request and its answer
    AVATAR_PURCHASE = 25,      // a request and its answer
    AVATAR_LOGIN_PRIZE = 30,
    AVATAR_FB_INFO = 40,  // a request and its answer
};

struct PlayerAvatar {
    std::uint32_t accountId = 0;
    std::uint32_t avatarId = 0;  // 0: none; 127: the picture of the player's social account

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerFBInfo {
    std::uint32_t accountId = 0;
    std::string fbId;

    void Fields(Velkor::FieldVisitor& v);
};

struct OwnAvatar {
    std::uint32_t avatarId = 0;
    bool flag = false;
    Velkor::DateTime time = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

struct OwnAvatarInfo {
    Velkor::DateTime time = Velkor::DateTime::MinValue();  // the platform's time
    std::vector<OwnAvatar> avatars;

    void Fields(Velkor::FieldVisitor& v);
};

struct AvatarSellDetail {
    std::uint32_t detailValue1 = 0;
    std::uint32_t detailValue2 = 0;
    std::uint32_t detailValue3 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct AvatarSellSetting {
    std::uint32_t avatarId = 0;
    std::vector<AvatarSellDetail> details;

    void Fields(Velkor::FieldVisitor& v);
};

struct AvatarPurchase {
    std::uint32_t avatarId = 0;
    CurrencyType currency = CurrencyType::None;

    void Fields(Velkor::FieldVisitor& v);
};

struct AvatarLoginPrzieInfo {
    std::uint32_t value = 0;
    std::vector<std::uint32_t> avatarIds;

    void Fields(Velkor::FieldVisitor& v);
};

}
