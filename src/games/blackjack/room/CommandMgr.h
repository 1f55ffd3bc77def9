#pragma once
#include "games/blackjack/wire/Records.h"
#include "games/table/room/RoomListManager.h"
#include "games/table/rules/RoomByMoney.h"

namespace BlackJack {

/// Blackjack's command manager. It sends the player's requests, and keeps the player's seat and the limits for bets.
class CommandMgr : public Table::RoomListManager {
public:
    CommandMgr();

    // The room list, and the choice of a room
    bool CheckThemeInfo() override { return !m_themes.empty(); }
    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    bool JoinOptimalTheme() override;  // nothing in the app calls it

    void OnCommand(const Pv2::Command& command) override;

    // Requests
    void RequestAutoOpen() { SendCommand({BJ_U2G_ALLOCATE, RequestAllocated{}}); }
    void RequestPlayerData() { SendCommand(Pv2::Command(BJ_U2G_PLAYER_DATA)); }
    void RequestEnter() { SendCommand(Pv2::Command(BJ_U2G_ENTER)); }
    /// With `kDealerSeat`, the player leaves their seat and watches.
    void RequestChangeSeat(int seat) { SendCommand({BJ_U2G_CHANGE_SEAT, static_cast<std::uint8_t>(seat)}); }
    void RequestBet(std::uint32_t amount) { SendCommand({BJ_U2G_BET, amount}); }
    void RequestPass() { SendCommand({BJ_U2G_BET, std::int32_t{0}}); }
    void RequestDealCardEnd() { SendCommand(Pv2::Command(BJ_U2G_DEAL_CARD_END)); }
    void RequestInsurance(bool buys) { SendCommand({BJ_U2G_INSURANCE, buys}); }
    void RequestAction(PLAYER_ACTION action) { SendCommand({BJ_U2G_ACTION, PlayerActionRequest{action}}); }
    void RequestLeft();  // leaves the table, and then the room

    // The local player's seat, and the limits for bets
    void RecvThemePlayerInfo(const ThemePlayerInfo& info) { m_limits = info; }
    void RecvRoomInfo(const RoomInfo& info);
    void RecvPlayerInfo(const GamePlayerInfo& info);
    void RecvStandingResult(const StandingResult& result);
    const ThemePlayerInfo& GetLimits() const { return m_limits; }
    std::vector<int> GetBetList() const;  // the values of the four chips, from the left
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
