#pragma once
#include "core/records/Fields.h"

namespace Velkor {
class MemoryReader;
}

// Records that describe rooms: the settings as the platform sends them, and all data of a room as the lobby keeps it.
namespace Pv2::Poker {

/// A room's settings, as `ThemeInfo::customStatus` contains them for Fantan and thirteen-card poker. Other games have records of their own.
struct ServerSetting {
    std::uint32_t lobbyId = 0;    // a LobbyId; rooms with 0 aren't listed
    bool isAutoAllocate = false;  // the server assigns the tables
    std::uint32_t minMoney = 0;
    std::uint32_t maxMoney = 0;  // 0: no maximum
    std::uint8_t minLevel = 0;
    std::uint8_t maxLevel = 0;
    std::uint8_t maxDisconnectedRate = 0;
    std::uint8_t scoreIndex = 0;
    std::uint32_t matchScore = 0;  // one bit for each of the game's stakes, set if the room offers it
    std::uint8_t roundCount = 0;
    std::uint32_t changeThree = 0;  // 1: the players exchange three cards; 2: they don't; 3: the room list offers both
    std::uint32_t multiplier = 0;   // the lowest set bit selects the least money, as a multiple of the stake
    std::uint8_t themeGroup = 0;
    bool isJoinable = false;

    void Fields(Velkor::FieldVisitor& v);
    void ReadFromStream(Velkor::MemoryReader& reader);
};

/// A group of rooms on the platform. Rooms with 0 or 17 count as not active.
enum class LobbyId : std::int32_t { None = 0 };

/// The stakes and rules of one of a mahjong room's game servers.
struct MjMobileGameServerInfo {
    std::string serverTitle;
    std::uint8_t serverType = 0;
    std::uint32_t coinLimit = 0;
    std::uint32_t coinUnder = 0;
    std::uint32_t dei = 0;
    std::uint32_t tai = 0;
    std::uint32_t rounds = 0;
    bool enableChangeCard = false;
    bool isContestServer = false;
    bool enableGoldCard = false;
    std::vector<std::uint32_t> time;
    bool isJoinable = false;

    void Fields(Velkor::FieldVisitor& v, Velkor::Encoding title = Velkor::Encoding::Utf8);
};

struct ExServerInfo {
    std::uint32_t themeId = 0xFFFFFFFF;
    std::uint16_t gameId = 0xFFFF;
    std::int16_t gameKind = -3;
    std::string gameName;
    std::wstring gameTitle;

    void Fields(Velkor::FieldVisitor& v);
};

struct BaseThemeInfo {
    std::string themeName;
    std::wstring themeTitle;
    std::wstring themeDesc;
    std::uint32_t maxPlayers = 0;
    std::uint32_t numPlayers = 0;
    std::uint32_t maxRooms = 0;
    std::uint32_t numPlayingRooms = 0;
    std::uint8_t gameServerType = 0;

    bool IsFull() const { return numPlayers >= maxPlayers; }
    void Fields(Velkor::FieldVisitor& v);
};

struct ComplexSetting {
    LobbyId lobbyId = LobbyId::None;
    bool isAutoAllocate = false;
    std::int32_t minMoney = 0;
    std::int32_t maxMoney = 0;
    std::uint8_t minLevel = 0;
    std::uint8_t maxLevel = 0;
    std::uint8_t maxDisconnectedRate = 0;
    std::uint8_t scoreIndex = 0;
    std::int32_t matchScore = 0;
    std::uint8_t roundCount = 0;
    std::int32_t changeThree = 0;
    std::uint32_t multiplier = 0;
    bool isFreeServer = false;
    // `Fields` leaves out `themeGroup`, `isJoinable` and `optionFlags`, so JSON texts and the Lua tables for scripts don't have them.
    std::uint8_t themeGroup = 0;
    std::uint8_t isJoinable = 0;
    std::uint32_t optionFlags = 0;
    std::int32_t serverType = 0;
    std::wstring raceThemeRaceTitle;
    bool isRaceTheme = false;
    std::uint32_t betMin = 0;
    std::uint32_t betMax = 0;
    std::vector<MjMobileGameServerInfo> serverInfoList;

    void Fields(Velkor::FieldVisitor& v);
};

/// The full description of a room, as the lobby keeps it in its ThemeInfoManager.
struct ExThemeInfo {
    ExServerInfo serverInfo;
    BaseThemeInfo info;
    ComplexSetting setting;

    void Fields(Velkor::FieldVisitor& v);
};

struct ExThemeInfoList {
    std::vector<ExThemeInfo> list;

    void Fields(Velkor::FieldVisitor& v);
};

}
