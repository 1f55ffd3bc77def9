#pragma once
#include "games/fpk/wire/Records.h"
#include "games/table/arcade/ArcadeManager.h"

namespace FPK {

/// Video poker's command manager. It chooses the room and sends the requests. `FPKLayer` handles the answers.
class CommandMgr : public Table::ArcadeManager {
public:
    CommandMgr();

    const FPK_GAME_CUSTOM_INFO& GetCustomInfo() const { return m_customInfo; }  // settings of the room that was chosen last
    /// Offers the coins that the player lacks for the cheapest room, but at least enough for one bet step.
    void OfferMissingMoney(std::uint32_t betStep);
    void GetMaxTheme(Pv2::ThemeInfo& out);  // chooses the room with the highest level, whatever the player's money

    void RequestAutoOpen() { Request(U2G_AUTO_OPEN); }
    void RequestGlobalInfo() { Request(U2G_GLOBAL_INFO); }
    void RequestGameInfo() { Request(U2G_GAME_INFO); }
    void RequestBet(std::uint32_t bet) { SendTraced({U2G_BET, FPK_DEAL_ONE_REQ{bet}}); }
    void RequestHold(const Hand& cards) { SendTraced({U2G_HOLD, FPK_DEAL_TWO_REQ{cards}}); }
    void RequestFlushFever() { Request(U2G_FLUSH_FEVER); }
    void RequestFlushFeverHold(const Hand& cards) { SendCommand({U2G_FLUSH_FEVER_HOLD, FPK_FEVER_DEAL_TWO_REQ{cards}}); }
    void RequestDoubleUp() { Request(U2G_DOUBLE_UP); }
    void RequestDoubleUpChoice(FPK_DU_CHOICE_TYPE choice) { SendCommand({U2G_DOUBLE_UP_CHOICE, FPK_DOUBLE_UP_CHOICE{choice}}); }
    void RequestTakeMoney() { SendTraced(Pv2::Command(U2G_TAKE_MONEY)); }
    void RequestReserveArcade() { SendCommand({U2G_RESERVE_ARCADE, FPK_RESERVE_ARCADE_REQ{}}); }
    void RequestLeft() { Request(U2G_LEFT); }
    void NotifyLeftTheme() override { RequestLeft(); }
    void RequestLogout();  // asks the lobby to sign the player out

private:
    std::optional<Table::RoomTerms> ReadTerms(const Pv2::ThemeInfo& theme) const override;
    void TakeSetting(const Pv2::ThemeInfo& chosen) override { ReadCustomInfo(chosen, m_customInfo); }
    void TellJoined() override { RequestAutoOpen(); }

    void Request(FPKCommandType_UserToGame type) { SendCommand(Pv2::Command(type)); }
    void SendTraced(const Pv2::Command& command);

    FPK_GAME_CUSTOM_INFO m_customInfo;
};

}
