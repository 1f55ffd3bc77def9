#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/script/ScriptValue.h"
#include "net/records/PokerThemes.h"

namespace PvMobile {

/// An entry of a game's room list. A room that offers several stakes has an entry for each of them.
struct BasicThemeData {
    Pv2::Poker::BaseThemeInfo themeInfo;
    Pv2::Poker::LobbyId lobbyId = Pv2::Poker::LobbyId::None;
    bool isChangeThree = true;  // players exchange cards or tiles; no meaning for casino games
    bool isEnable = false;      // the player may enter with their money; in a card game's room list, false if the room is full
    bool isRunning = false;     // the room's contest is running; always false at mahjong
    bool isContest = false;
    std::int32_t score = 0;       // stake per point, card or tai; 0 if the game has bets instead
    std::int32_t limitMoney = 0;  // least money to enter, with the stake taken into account
    std::int32_t maxMoney = 0;    // most money to enter; 0 or less means no limit
    std::int32_t minMoney = 0;    // the room's own minimum, whatever the stake; at mahjong, the same as `limitMoney`
    std::uint8_t roundNum = 0;
    std::string description;
    // Casino games only
    std::int32_t serverType = 0;
    std::int32_t betMin = 0;
    std::int32_t betMax = 0;
    // Mahjong only
    std::int32_t dei = 0;  // base stake
    std::string serverTitle;
    bool enableGoldCard = false;
    std::vector<std::uint32_t> time;  // time for a move, in seconds; only the first value is used
    // All games
    std::uint8_t themeGroup = 0;  // number of a group of similar rooms; 0 if the room has none. At mahjong, the type of the server
    bool isJoinable = false;      // false if the room is closed

    /// True if a player with this much money may enter. Unlike `isEnable`, this doesn't depend on the money that the player had when the
    /// list was made.
    bool Takes(std::int64_t money) const { return money >= limitMoney && (maxMoney <= 0 || money <= maxMoney); }
    bool LacksOnlyASeat(std::int64_t money) const { return themeInfo.IsFull() && Takes(money); }

    void Fields(Velkor::FieldVisitor& v);
    engine::ScriptValue GetLuaTable() const;  // this record as a table for scripts
};

/// An object that holds the record of a room, such as the room's cell in the room list. Events that ask the lobby to
/// join a certain room carry a node of this kind.
class ThemeHolder {
public:
    virtual BasicThemeData getThemeData() const = 0;

protected:
    ~ThemeHolder() = default;
};

struct BasicThemeDataList {
    std::vector<BasicThemeData> list;

    void Fields(Velkor::FieldVisitor& v);
};

}
