#pragma once
#include "games/table/room/GameManager.h"
#include "games/table/rules/RoomByMoney.h"

namespace Table {

struct ArcadeRow {
    ManagerRow manager;
    std::uint16_t gameId = 0;  // the platform's number of the game

    // Messages for the player if no room fits
    const char* noRooms = "";
    const char* tooPoor = "";  // may contain a "%d" for the least money
    const char* tooRich = "";
};

/// Base of the command managers of games without a room list. Joins the room that fits the player's money, or tells the player why there is
/// none.
class ArcadeManager : public GameManager {
public:
    explicit ArcadeManager(const ArcadeRow& row) : GameManager(row.manager), m_row(row) {}

    std::uint16_t GetGameId() const { return m_row.gameId; }

    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    bool JoinOptimalTheme() override;
    const Pv2::ThemeInfo& GetJoinedTheme() const { return m_joinedTheme; }  // the room that was chosen last

    virtual void NotifyLeftTheme() {}  // called just before the client leaves the room; a game can tell its server

protected:
    /// Returns nullopt if the room's settings can't be decoded, or if the room must not be chosen automatically.
    virtual std::optional<RoomTerms> ReadTerms(const Pv2::ThemeInfo& theme) const = 0;
    virtual void TakeSetting(const Pv2::ThemeInfo& chosen) = 0;  // keeps the settings of the chosen room
    /// Called if no room fits. Returns true if the reason is that the player has too little money.
    virtual bool IsShortOfMoney() const { return NeededMoney() > 0; }

    std::uint32_t NeededMoney() const { return m_choice.NeededMoney(); }
    std::vector<std::optional<RoomTerms>> AllTerms() const;  // one entry for each room

private:
    void TellWhyNoRoomFits();

    const ArcadeRow m_row;
    RoomByMoney m_choice;
    Pv2::ThemeInfo m_joinedTheme;
};

}
