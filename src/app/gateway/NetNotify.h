#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "app/gateway/GameClientId.h"
#include "net/records/BaseRecords.h"
#include "net/records/ThemeInfo.h"

namespace PvMobile {

/// What happened on the platform. The application object passes it on to the current stage and the games.
/// If a type has data, its comment names the struct with the data.
enum NetNotifyType : std::int32_t {
    NET_NOTIFY_CONNECTED = 7,
    NET_NOTIFY_CONNECT_FAILED = 8,  // the user client doesn't try again by itself
    NET_NOTIFY_ACCESS_DENIED = 9,
    NET_NOTIFY_DISCONNECTED = 10,
    NET_NOTIFY_FOUND_THEMES = 11,  // data: NetOnFoundThemeNotify
    NET_NOTIFY_CAREER_STATS = 12,  // data: NetOnReplyCareerStatsNotify
    NET_NOTIFY_LC_ENCODE = 13,     // `UserApplication::GetLcEncodeResult` returns the code
    NET_NOTIFY_SERVICE_EVENT = 14,
    NET_NOTIFY_JOINED = 15,
    NET_NOTIFY_JOIN_FAILED = 16,  // data: NetOnJoinFailedNotify
    NET_NOTIFY_LEFT = 17,         // data: NetOnLeftNotify
    NET_NOTIFY_MONEY_CHANGE = 18,
    NET_NOTIFY_LOGIN_COUNT = 19,    // data: NetUintValueNotify
    NET_NOTIFY_DEPOSIT_VALUE = 20,  // data: NetUintValueNotify
};

struct NetNotify {
    explicit NetNotify(NetNotifyType type, GameClientId gameClientId = {}) : type(type), gameClientId(gameClientId) {}
    virtual ~NetNotify() = default;

    NetNotifyType type;
    GameClientId gameClientId;  // 0 if the notification doesn't belong to a game
};

struct NetUintValueNotify : NetNotify {
    NetUintValueNotify(NetNotifyType type, std::uint32_t value) : NetNotify(type), value(value) {}

    std::uint32_t value;
};

struct NetOnJoinFailedNotify : NetNotify {
    NetOnJoinFailedNotify(GameClientId gameClientId, Pv2::UserJoinGameResult result)
        : NetNotify(NET_NOTIFY_JOIN_FAILED, gameClientId), result(result) {}

    Pv2::UserJoinGameResult result;
};

struct NetOnLeftNotify : NetNotify {
    NetOnLeftNotify(GameClientId gameClientId, Pv2::LeaveGameReason reason) : NetNotify(NET_NOTIFY_LEFT, gameClientId), reason(reason) {}

    Pv2::LeaveGameReason reason;
};

struct NetOnFoundThemeNotify : NetNotify {
    NetOnFoundThemeNotify(std::string name, std::vector<Pv2::ThemeInfo> themes)
        : NetNotify(NET_NOTIFY_FOUND_THEMES), name(std::move(name)), themes(std::move(themes)) {}

    std::string name;
    std::vector<Pv2::ThemeInfo> themes;
};

struct NetOnReplyCareerStatsNotify : NetNotify {
    explicit NetOnReplyCareerStatsNotify(Pv2::CareerStats stats) : NetNotify(NET_NOTIFY_CAREER_STATS), stats(std::move(stats)) {}

    Pv2::CareerStats stats;
};

}
