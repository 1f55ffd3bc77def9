#pragma once
#include <array>

#include "games/ruv2/wire/Cards.h"
#include "models/wire/player/PokerPlayerData.h"
#include "net/records/PokerThemes.h"

namespace Ruv2 {

/// A room's settings, as the room list gets them. Two members have other names in `Fields`: `themeGroup` is "optionByte" there, and
/// `isJoinable` is "optionFlag".
struct ServerDefaultSetting : Pv2::Poker::ComplexSetting {
    static bool IsFree(Pv2::Poker::LobbyId hall) { return hall == Pv2::Poker::LobbyId(1) || hall == Pv2::Poker::LobbyId(11); }
    bool ChangesThree() const { return changeThree == 1 || changeThree == 3; }
    void Fields(Velkor::FieldVisitor& v);
};

struct CareerReply {
    Pv2::PokerPlayerData player;
    void Fields(Velkor::FieldVisitor& v);
};

struct RoomBasicInfo {
    std::uint32_t roomId = ~0u;
    std::wstring roomName;
    std::uint8_t roomByte1 = 0;  // number of rounds in a game
    std::uint8_t roomByte2 = 0;  // time limit of a turn, in seconds
    std::uint32_t scorePerCard = 0;
    std::uint32_t ruleFlags = 0;
    std::uint32_t roomValue = 0;
    std::vector<std::uint32_t> roomValues = {0, 0, 0, 0};

    void Fields(Velkor::FieldVisitor& v);
};

struct RoomDefaultSetting : RoomBasicInfo {
    std::uint32_t defaultValue1 = 0, defaultValue2 = 0;
    std::uint8_t defaultByte1 = 0, defaultByte2 = 0, defaultByte3 = 0, defaultByte4 = 0;
    std::uint8_t magnificationOff = 0;  // if not 0, the multiplier of all rounds, which then isn't shown

    void Fields(Velkor::FieldVisitor& v);
};

struct RoomInfo : RoomBasicInfo {
    std::array<std::uint8_t, 16> roomKey{};
    std::uint8_t infoByte1 = 0, infoByte2 = 0, infoByte3 = 0;
    bool infoFlag = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct MatchOption {
    bool isChangeThreeTheme = false;
    std::uint32_t score = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ContestScoreData {
    std::array<std::int32_t, 7> values{};
    void Fields(Velkor::FieldVisitor& v);
};

struct UserInfo {
    std::uint32_t accountId = 0;
    std::wstring nickname = {};
    std::uint32_t userByte1 = 0, userByte2 = 0, userByte3 = 0;
    std::string userText = {};  // the player's id in a social network
    std::int32_t money = 0;
    std::uint32_t level = 0;
    std::uint16_t userShort = 0;
    bool userFlag = false;
    std::int32_t userInt = 0;
    std::vector<ContestScoreData> contestScores = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayUserInfo {
    std::array<UserInfo, kSeats> users;
    void Fields(Velkor::FieldVisitor& v);
};

/// The order in which the players take turns.
struct SeatOrder {
    std::vector<std::uint32_t> accountIds;  // always four
    void Fields(Velkor::FieldVisitor& v);
};

}
