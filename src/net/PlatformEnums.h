#pragma once
#include <cstdint>

// The codes that the platform and its clients exchange. Servers may send other values, too.
namespace Pv2 {

/// The platform's services. The app has no names for the numbers 21, 26 and 27.
enum class ServiceType : std::uint32_t {
    None = 0,
    Message = 1,
    Admin = 2,
    Test = 3,
    Jackpot = 4,
    Finance = 5,
    Inventory = 6,
    Empty = 7,
    Weibo = 8,
    Pillar = 9,
    Poker = 10,
    PokerOperation = 11,
    GoldRush = 12,
    Bingo = 13,
    PokerRanking = 14,
    PokerClub = 15,
    PokerAgent = 16,
    Chat = 17,
    GoldBank = 18,
    MoneyAnalysis = 19,
    ScratchTicket = 20,
    ZynRefill = 22,
    ZynMission = 23,
    ZynMechanics = 24,
    ZynRanking = 25,
    NewArrival = 28,
};

/// Whether a service is available to this user. A service client ignores `NoChange`. Unknown numbers mean that it isn't available.
enum class ServiceUserState : std::uint32_t { NotAvailable = 0, Available = 1, NoChange = 2 };

enum class CurrencyType : std::uint32_t {
    None = 0,
    Coin = 1,
    Diamond = 2,
    GoldDust = 5,
    GoldPig = 6,
    RedDiamond = 7,
    Dragon = 9,
    Poker = 10
};

enum UserJoinGameResult : std::uint32_t {
    USER_JOIN_GAME_SUCCESS = 0,
    USER_JOIN_GAME_INVALID_THEME_NAME = 10,
    USER_JOIN_GAME_THEME_NOT_ACTIVE = 11,
    USER_JOIN_GAME_GAME_SERVER_TIMEOUT = 12,
    USER_JOIN_GAME_USER_IP_NOT_ALLOWED = 13,
    USER_JOIN_GAME_VERSION_NOT_MATCHED = 14,
    USER_JOIN_GAME_USER_ALREADY_JOINED = 15,
    USER_JOIN_GAME_CANNOT_JOIN_MORE_GAMES = 16,
    USER_JOIN_GAME_TEMPORARY_NOT_ALLOW = 17,
    USER_JOIN_GAME_PREPARING_SHUTDOWN = 18,
    USER_JOIN_GAME_INVALID_THEME_IP = 20,
    USER_JOIN_GAME_THEME_IS_FULL = 30,
    USER_JOIN_GAME_USER_IS_DUPLICATE = 31,
    USER_JOIN_GAME_GAME_SERVER_IS_SHUTTINGDOWN = 32,
    USER_JOIN_GAME_GAME_SERVER_HAS_EXCEPTION = 33,
    USER_JOIN_GAME_GAME_SERVER_BAD_REJECTION = 34,
    USER_JOIN_GAME_VALIDATION_TIMEOUT = 35,
    USER_JOIN_GAME_REJECTED = 80,
    USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM = 81,
    USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM = 82,
    USER_JOIN_GAME_LEVEL_IS_BELOW_MINIMUM = 83,
    USER_JOIN_GAME_LEVEL_IS_ABOVE_MAXIMUM = 84,
    USER_JOIN_GAME_REPEATED_DISCONNECT = 85,
    USER_JOIN_GAME_GUILD_CONTEST_HAS_NO_GUILD = 89,
    USER_JOIN_GAME_GUILD_CONTEST_AUDIT = 90,
    USER_JOIN_GAME_UNJOINED = 254,
    USER_JOIN_GAME_UNDEF = 255,
};

/// Why a game client left its game.
enum class LeaveGameReason : std::uint32_t {
    UserRequest = 0,
    GameServerDisconnected = 2,
    GameLinkLost = 3,
    KickedByAdmin = 4,
    UserClientDisconnecting = 7,
    GameTimeout = 41,
    MoneyBelowMinimum = 81,
    MoneyAboveMaximum = 82,
    LevelBelowMinimum = 83,
    LevelAboveMaximum = 84,
    RepeatedDisconnect = 85,
    NotLeft = 254,
    None = 255,
};

/// Why a login was refused.
enum class AccessDenyReason : std::uint32_t {
    None = 0,
    UserNameNotFound = 2,
    DuplicateLogin = 3,
    PasswordIncorrect = 5,
    LinkDropped = 6,
    InvalidProtocolVersion = 9,
    AccountBanned = 10,
    UserNameEmpty = 20,
    PassedOn = 22,
    RejectedByFirstTier = 24,
    NoBaseServer = 27,
    DisconnectedByBase = 28,
    VerificationNumberError = 29,
    NoNickname = 30,
    ReloginTooFast = 33,
    Other = 255,
};

/// Why the user client is disconnected; also the reason inside a request to leave a game.
enum class UserDisconnectReason : std::uint32_t {
    ClosedByBase = 5,
    ClosedByBaseWithReset = 6,  // the platform reset the TCP connection
    ClosedByApplication = 24,
    LeaveGameRequest = 62,
    NotConnected = 254,
};

/// The login server's answer to the request for a base server.
enum TransferResult : std::int32_t {
    TRANSFER_RESULT_UNDEF = -1,
    TRANSFER_RESULT_ALLOWED = 0,
    TRANSFER_RESULT_DENIED_BUSY = 1,
    TRANSFER_RESULT_DENIED_FULL = 2,
    TRANSFER_RESULT_DENIED_DUPLICATE = 3,
    TRANSFER_RESULT_DENIED_NO_BASE = 4,
    TRANSFER_RESULT_DENIED_TIMEOUT = 5,
    TRANSFER_RESULT_ALREADY_TRANSFERING = 6,
    TRANSFER_RESULT_ALREADY_TRANSFERED = 7,
};

enum MuteResult : std::uint32_t {
    MUTE_SUCCESS = 0,
    MUTE_OFFLINE_SUCCESS = 1,
    MUTE_USER_NOT_EXIST = 2,
    MUTE_END_TIME_INVALIED = 3,
    MUTE_INSERT_TABLE_FAIL = 4,
    MUTE_GET_DATABASE_ERROR = 5,
    MUTE_UNKNOWN_TYPE = 6,
};

enum UnmuteResult : std::uint32_t {
    UNMUTE_SUCCESS = 0,
    UNMUTE_USER_NOT_EXIST = 1,
    UNMUTE_NO_MUTE_DATA = 2,
    UNMUTE_DELETE_MUTE_DATA_FAIL = 3,
    UNMUTE_GM_NOT_EXISTED = 4,
    UNMUTE_LOG_FAIL = 5,
    UNMUTE_UNKNOWN_TYPE = 6,
};

enum class ChatType : std::uint32_t { Room = 0, Whisper = 1, System = 2, AdminAnnounce = 3, Channel = 4 };

enum class CountryId : std::uint32_t { None = 0, Taiwan = 1, Hongkong = 2, China = 3 };

/// The program that a user plays with. Bit 8 means desktop, bit 9 web and bit 10 mobile; the other bits tell the kind.
enum class UserClientType : std::uint32_t {
    None = 0,
    Win32 = 0x101,
    Web = 0x200,
    Flash = 0x201,
    Unity = 0x202,
    Mobile = 0x400,
    Ios = 0x410,
    Ipad = 0x411,
    Iphone = 0x412,
    Android = 0x421,
    AndroidOrvel = 0x422,
    Win8 = 0x441,
    Win32Robot = 0x1101,
    Win32Puppet = 0x2101,
    Win32Master = 0x4039,  // no mistake: the platform's number, although it lacks the bit for desktop
};

enum class VipLevel : std::uint32_t { None = 0, Gold = 1, Platinum = 2, Titanium = 3, Unlimited = 4 };

/// The web portal that a player comes from.
enum class WebDomainType : std::uint32_t { None = 0 };

/// The kind of a player. Nothing in the app sets or reads it.
enum class PlayerType : std::uint32_t {};

}
