#pragma once
#include <cstdint>
#include <string>

namespace LumoMJ {

struct PLAYDATA;

/// The rules and the title of a table. `TableInfoView` shows them to the players.
struct TableInfo {
    TableInfo() = default;
    TableInfo(std::uint8_t theme, std::uint32_t base, int changeCount, int fee, std::uint32_t tai, std::string text);
    TableInfo(std::uint8_t theme, std::uint32_t base, std::uint32_t tai);

    void setWind(std::uint8_t round, std::uint8_t hand);
    void setTableNum(std::uint32_t number) { tableNumber = number; }
    void setServerTitle(std::wstring title) { serverTitle = std::move(title); }
    void clear();

    bool IsFriendsTable() const { return serverTitle.find(L"好友") != std::wstring::npos; }

    std::uint8_t flags = 0;  // Mj::RuleOption
    std::uint8_t rounds = 0;
    std::wstring serverTitle;

    // Never shown: `TableInfoView` writes a text of its own.
    std::string themeName;
    std::string firstText;  // lists the exchange, the gold cards and the number of wind rounds
    std::string stakeText;
    std::string feeText;
    std::string windText;
    int value = 0;
    std::wstring wideText;
    std::uint8_t roundWind = 0;
    std::uint8_t handWind = 0;
    std::uint32_t tableNumber = 0;
};

/// Returns the rules of the running game, for its entry in the list of the player's last games (`PvMobile::GameRecord`).
std::string RulesText(const PLAYDATA& play);

}
