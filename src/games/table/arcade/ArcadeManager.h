#pragma once
#include "games/table/room/GameManager.h"
#include "games/table/rules/RoomByMoney.h"

namespace Table {

struct ArcadeRow {
    ManagerRow manager;
    std::uint16_t gameId = 0;  // the platform's

    // Why no room fits
    const char* noRooms = "";
    const char* tooPoor = "";  // a "%d" in it is the entry money
    const char* tooRich = "";
};

/// The manager of a game that has no room list: it joins the room that fits the player's money, or tells him why there is none.
class ArcadeManager : public GameManager {
public:
    explicit ArcadeManager(const ArcadeRow& row) : GameManager(row.manager), m_row(row) {}

    std::uint16_t GetGameId() const { return m_row.gameId; }

    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    bool JoinOptimalTheme() override;
    const Pv2::ThemeInfo& GetJoinedTheme() const { return m_joinedTheme; }  // or the last one

    virtual void NotifyLeftTheme() {}  // to the room, just before it is left

protected:
    /// None: its setting can't be read, or it isn't for the automatic choice.
    virtual std::optional<RoomTerms> ReadTerms(const Pv2::ThemeInfo& theme) const = 0;
    virtual void TakeSetting(const Pv2::ThemeInfo& chosen) = 0;
    /// No room fits: is that for lack of money?
    virtual bool IsShortOfMoney() const { return NeededMoney() > 0; }

    std::uint32_t NeededMoney() const { return m_choice.NeededMoney(); }
    std::vector<std::optional<RoomTerms>> AllTerms() const;  // by room

private:
    void TellWhyNoRoomFits();

    const ArcadeRow m_row;
    RoomByMoney m_choice;
    Pv2::ThemeInfo m_joinedTheme;
};

}
