#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/script/ScriptValue.h"
#include "net/records/PokerThemes.h"

namespace PvMobile {

/// One way to enter a room of a game, as players choose it: a room may be listed once for each of its stakes.
struct BasicThemeData {
    Pv2::Poker::BaseThemeInfo themeInfo;
    Pv2::Poker::LobbyId lobbyId = Pv2::Poker::LobbyId::None;
    bool isChangeThree = true;  // three cards are exchanged
    bool isEnable = false;      // the player has the money, and where cards are played, there is a seat
    bool isRunning = false;     // its contest is
    bool isContest = false;
    std::int32_t score = 0;       // stake a point; 0: none
    std::int32_t limitMoney = 0;  // what the player needs to enter
    std::int32_t maxMoney = 0;    // 0 or less: no bound
    std::int32_t minMoney = 0;
    std::uint8_t roundNum = 0;
    std::string description;
    std::int32_t serverType = 0;  // of casino rooms, with the two bets
    std::int32_t betMin = 0;
    std::int32_t betMax = 0;
    std::int32_t dei = 0;  // base stake of a mahjong server; what follows is also of those
    std::string serverTitle;
    bool enableGoldCard = false;
    std::vector<std::uint32_t> time;
    std::uint8_t themeGroup = 0;  // 0: none
    bool isJoinable = false;

    /// For who has so much. A list may be older than his last coins.
    bool Takes(std::int64_t money) const { return money >= limitMoney && (maxMoney <= 0 || money <= maxMoney); }
    bool LacksOnlyASeat(std::int64_t money) const { return themeInfo.IsFull() && Takes(money); }

    void Fields(Velkor::FieldVisitor& v);
    engine::ScriptValue GetLuaTable() const;  // as scripts know it
};

/// A node that stands for a room to join: the lobby asks it when an event names it.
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
