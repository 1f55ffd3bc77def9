#pragma once
#include "core/records/Fields.h"
#include "core/records/SharedBuffer.h"
#include "net/PlatformEnums.h"

// The records that a user client and its base server exchange. LinkCommands.h has the codes of their commands.
namespace Pv2 {

// Records that the base server sends.

struct ServiceInfo {
    ServiceType type = ServiceType::None;
    ServiceUserState state = ServiceUserState::NotAvailable;

    void Fields(Velkor::FieldVisitor& v);
};

struct PermitJoinGameContent {
    UserJoinGameResult result = USER_JOIN_GAME_UNDEF;
    std::uint32_t gameIndex = 0;
    std::uint32_t themeId = 0;
    std::string themeName;
    std::wstring themeTitle;

    void Fields(Velkor::FieldVisitor& v);
};

struct PermitLeaveGameContent {
    bool rejected = false;
    std::uint32_t gameIndex = 0;
    std::uint32_t value = 0;
    std::string themeName;

    void Fields(Velkor::FieldVisitor& v);
};

struct NotifyLeaveGameContent {
    std::uint32_t gameIndex = 0;
    LeaveGameReason reason = LeaveGameReason::None;

    void Fields(Velkor::FieldVisitor& v);
};

/// The answer to an exchange of currencies. The app doesn't use the numbered values.
struct ExchangeReply {
    std::uint32_t result = 0;
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::uint32_t value3 = 0;
    std::uint32_t value4 = 0;
    std::uint32_t value5 = 0;
    std::uint32_t themeId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// A notice from a service, for the `IChatClient`s. The app has none, so it doesn't show the notice.
struct AnnounceContent {
    std::wstring name;
    std::uint32_t scope = 0;      // rooms that get the notice: 1 all, 2 those of one game, 3 one room
    std::uint32_t parameter = 0;  // id of the game, or theme id of the room, that gets the notice
    std::wstring text;
    std::uint32_t color = 0;
    std::uint8_t last = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// A notice from a game, also for the `IChatClient`s.
struct Proclaim {
    std::wstring text;
    std::uint32_t color = 0;
    std::uint32_t scope = 0;      // rooms that get the notice: 0 one room, 1 those of one game
    std::uint32_t parameter = 0;  // theme id of the room, or id of the game, that gets the notice
    std::uint8_t last = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ReplyCareerStatsContent {
    std::string gameName;
    std::int8_t type = 0;  // 0 success, 1 to 3 failures
    Velkor::SharedBuffer data;

    void Fields(Velkor::FieldVisitor& v);
};

/// The answer to a question for career statistics, as the application gets it. The format of `data` depends on the game.
struct CareerStats {
    std::string gameName;
    std::int32_t result = 0;  // 0 success; 2 to 4 failures, which the server numbers from 1 to 3
    Velkor::SharedBuffer data;
};

/// The answer to the request for a login code.
struct LcEncodeReply {
    std::uint8_t result = 0;
    std::uint8_t kind = 0;
    bool isWebFrame = false;
    std::string text;

    void Fields(Velkor::FieldVisitor& v);
};

// Records that the client sends to the base server.

struct RequestJoinGame {
    std::string themeName;
    std::uint32_t region = 0;
    std::uint32_t kind = 0;
    std::uint32_t number = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RequestJoinGameByIp {
    std::string server;  // the game server's endpoint as text
    std::uint32_t region = 0;
    std::uint32_t kind = 0;
    std::uint32_t number = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RequestLeaveGame {
    std::uint32_t gameIndex = 0;
    UserDisconnectReason reason = UserDisconnectReason::LeaveGameRequest;

    void Fields(Velkor::FieldVisitor& v);
};

struct GameProfile {
    std::string gameName;
    std::uint16_t gameKind = 0;
    std::uint16_t userClientType = 0;  // the low half of a UserClientType
    std::uint8_t variation = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RequestExchangeCurrency {
    CurrencyType source = CurrencyType::None;
    CurrencyType target = CurrencyType::None;
    std::int32_t amount = 0;
    std::uint32_t themeId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct LcEncodeRequest {
    std::uint8_t one = 1;  // always 1
    std::uint8_t kind = 0;
    std::uint8_t isWebFrame = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
