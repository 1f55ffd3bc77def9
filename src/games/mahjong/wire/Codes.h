#pragma once
#include <cstdint>

namespace Mj {

inline constexpr wchar_t kFriendsRoomTitle[] = L"好友廳";

/// Commands from the game server. The comments name their records.
namespace ServerCode {
enum : std::uint8_t {
    AssignAck = 1,            // contains Mj::AssignAck
    MoneyChange = 5,          // ignored
    TableQuit = 6,            // contains Mj::TableQuitAck
    CancelAutoAssignAck = 7,  // contains Mj::CancelAutoAssignAck
    FriendNames = 11,         // contains Mj::FriendNames
    ManualGameStart = 12,     // no data
    RoleSelectEnd = 100,      // contains Mj::RoleSelectEnd
    FirstData = 101,          // contains Tw16::MjServerFirstData
    GameStart = 102,          // no data is read
    Arrive = 103,             // contains Mj::Arrive
    Replacement = 104,        // contains Mj::MJ_GAME_REPLACEMENT
    PlayBase = 105,           // contains Tw16::MjServerPlayBase
    Flower = 106,             // contains PvMobile::tagMjServerPlayPermission
    Take = 108,               // contains Mj::PlayTake
    Tin = 110,                // contains Mj::PlayTin
    Pon = 111,                // contains PvMobile::tagMjServerPlayPermission
    Gon = 112,                // contains PvMobile::tagMjServerPlayPermission
    Eat = 113,                // contains Mj::PlayEat
    Win = 114,                // contains Tw16::MjServerPlayWin
    Pass = 115,               // contains Mj::PlayPass
    Water = 116,              // contains PvMobile::tagRequest
    RuleNotify = 117,         // contains PvMobile::tagRequest
    GoldCards = 118,          // contains Tw16::MjGoldMjCard
    Finish = 120,             // contains Mj::GameFinish
    StayResponse = 122,       // contains Mj::StayResponse
    LostLink = 124,           // contains Mj::LostLink
    ChangeCard = 125,         // contains Mj::MjChangeCardData
    MoneyUpdate = 126,        // contains Mj::MoneyUpdate
    RejoinEnd = 131,          // no data is read
    Emote = 132,              // contains Mj::Emote
    ItemStatus = 133,         // contains Tw16::TableItemStatus
    BounceNotice = 134,       // contains Mj::BounceNotice
    BounceGain = 135,         // contains Mj::BounceGain
    Notify = 136,             // contains PvMobile::tagMjPlayNotify
    Throw = 137,              // contains Mj::PlayThrow
    OwnerDecision = 138,      // contains PvMobile::tagRequest
    RoomKey = 139,            // contains Mj::RoomKey
    // Commands for the lobby's page of friends' tables
    FriendTableOpened = 241,   // contains Mj::FriendTableAnswer
    FriendTableEntered = 243,  // contains Mj::FriendTableAnswer
    FriendsSeated = 244,       // contains Mj::FriendSeats
};
}

/// Commands from the client, and their records.
namespace ClientCode {
enum : std::uint8_t {
    Assign = 1,              // contains Mj::AssignRequest
    CancelAssign = 3,        // contains Mj::CancelAssign
    GameQuit = 7,            // contains Mj::MjGameQuitReq
    PlayReady = 100,         // no data; at a thirteen-tile table PvMobile::tagMjClientRoleSelect
    Arrive = 101,            // no data
    Throw = 103,             // contains Tw16::MjClientPlayCard
    Tin = 104,               // contains Tw16::MjClientPlayCard
    Pon = 105,               // contains Tw16::MjClientPlayPermission
    MinGon = 106,            // contains Tw16::MjClientPlayPermission: kong of a discard
    OnGon = 107,             // contains Tw16::MjClientPlayCard: concealed or added kong
    Eat = 108,               // Tw16::MjClientPlayCard with a ChowWord
    Win = 110,               // contains Tw16::MjClientPlayPermission
    Pass = 111,              // contains Tw16::MjUserGamePass
    ThrowAck = 112,          // contains Mj::ThrowAck
    Continue = 113,          // contains PvMobile::tagRequest
    ChangeCardStart = 115,   // no data
    ChangeCardEnd = 116,     // contains Mj::MjChangeCardData
    AutoPlay = 117,          // contains Mj::AutoPlay
    Emote = 118,             // contains Tw16::MjClientEmote
    OpenFriendTable = 240,   // contains Mj::FriendStakes
    EnterFriendTable = 242,  // contains Mj::RoomKey
};
}

/// The client's command codes for moves. Thirteen-tile tables use other codes than sixteen-tile tables, with the same records.
struct MoveCodes {
    std::uint8_t discard, tin, pon, minGon, onGon, eat, win, pass;
};
inline constexpr MoveCodes kMoveCodes13 = {21, 22, 23, 24, 41, 25, 27, 37};
inline constexpr MoveCodes kMoveCodes16 = {ClientCode::Throw, ClientCode::Tin, ClientCode::Pon, ClientCode::MinGon,
                                           ClientCode::OnGon, ClientCode::Eat, ClientCode::Win, ClientCode::Pass};

/// The moves that the server offers to a player, as a sum of `Claim` values.
using ClaimFlags = std::uint8_t;
namespace Claim {
enum : ClaimFlags {
    Chow = 0x01,
    Pon = 0x02,
    Kong = 0x04,     // kong with the discard
    Win = 0x08,      // win with a discard, or with a tile that an opponent adds to a pung
    OwnKong = 0x10,  // concealed kong, or a tile added to a pung
    Ready = 0x20,
    SelfDraw = 0x40,
    AutoWin = 0x80,  // win with flowers; the client accepts it without asking the player
    AnyWin = Win | SelfDraw,
};
}

/// Bits of a table's rule options. With `WindByWind`, a triplet of any wind earns tai.
namespace RuleOption {
enum : std::uint8_t { WindByWind = 0x01, FourWinds = 0x04, AllPay = 0x08, GoldCards = 0x10, NoWindText = 0x20 };
}

/// Values of `action` in the records of kongs and ready declarations.
namespace Action {
enum : std::uint8_t { OwnKong = 2, Ready = 5, KongOfDiscard = 6, FirstTurnReady = 7 };
}

/// Types of `ServerCode::Water`, the command about a passed win (過水). After `MissedWin` and `TimedOut`, the player may not win for now.
/// `Lifted` allows it again.
namespace Water {
enum : std::uint8_t { Lifted, MissedWin, TimedOut };
}

/// Why a game has ended; other values are a plain end.
namespace EndKind {
enum : std::uint8_t { Plain = 0, Bankrupt = 3, ShortOfMoney = 5 };
}

}
