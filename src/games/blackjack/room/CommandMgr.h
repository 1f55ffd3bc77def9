#pragma once
#include "games/blackjack/wire/Records.h"
#include "games/table/room/RoomListManager.h"
#include "games/table/rules/RoomByMoney.h"

namespace BlackJack {

/// Blackjack's side of the platform: its rooms, all that the player asks of one, and what the room has said of his place in it.
class CommandMgr : public Table::RoomListManager {
public:
    CommandMgr();

    // Rooms
    bool CheckThemeInfo() override { return !m_themes.empty(); }
    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    bool JoinOptimalTheme() override;
    void OnCommand(const Pv2::Command& command) override;

    // Requests
    void RequestAutoOpen() { SendCommand({BJ_U2G_ALLOCATE, RequestAllocated{}}); }
    void RequestPlayerData() { SendCommand(Pv2::Command(BJ_U2G_PLAYER_DATA)); }
    void RequestEnter() { SendCommand(Pv2::Command(BJ_U2G_ENTER)); }
    void RequestChangeSeat(int seat) { SendCommand({BJ_U2G_CHANGE_SEAT, static_cast<std::uint8_t>(seat)}); }  // the dealer's: to watch
    void RequestBet(std::uint32_t amount) { SendCommand({BJ_U2G_BET, amount}); }
    void RequestPass() { SendCommand({BJ_U2G_BET, std::int32_t{0}}); }
    void RequestDealCardEnd() { SendCommand(Pv2::Command(BJ_U2G_DEAL_CARD_END)); }
    void RequestInsurance(bool buys) { SendCommand({BJ_U2G_INSURANCE, buys}); }
    void RequestAction(PLAYER_ACTION action) { SendCommand({BJ_U2G_ACTION, PlayerActionRequest{action}}); }
    void RequestLeft();  // the table, and then the room

    // His place
    void RecvThemePlayerInfo(const ThemePlayerInfo& info) { m_limits = info; }
    void RecvRoomInfo(const RoomInfo& info);
    void RecvPlayerInfo(const GamePlayerInfo& info);
    void RecvStandingResult(const StandingResult& result);
    const ThemePlayerInfo& GetLimits() const { return m_limits; }
    std::vector<int> GetBetList() const;  // the four chips
    int GetOwnSeat() const { return m_ownSeat; }
    bool IsOnTable() const { return IsPlayerSeat(m_ownSeat); }
    static bool IsOwn(const GamePlayerInfo& player);

private:
    static std::optional<ThemeSetting> SettingOf(const Pv2::ThemeInfo& theme);
    bool ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting) override;
    std::optional<std::int32_t> GetLimitMultiple(const Pv2::Poker::ComplexSetting&) const override { return std::nullopt; }
    void TellJoined() override;
    void TellLeft(Pv2::LeaveGameReason reason) override;

    Table::RoomByMoney m_choice;
    ThemePlayerInfo m_limits;
    std::uint32_t m_tableNumber = ~0u;
    int m_ownSeat = kNoSeat;
};

}
