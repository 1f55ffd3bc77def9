#pragma once
#include "games/niuniu/wire/Records.h"
#include "games/table/arcade/ArcadeManager.h"

namespace NiuNiu {

/// Bull-bull's command manager. It joins the most expensive room that the player can afford, and sends the player's requests.
class CommandMgr : public Table::ArcadeManager {
public:
    CommandMgr();

    // Settings of the chosen room
    const BaseSetting& GetSetting() const { return m_setting; }
    std::uint32_t GetBankerLimit() const { return m_setting.bankerLimit; }
    std::uint32_t GetCommissionValue() const { return m_setting.commission; }
    /// Returns how many coins a banker needs for one round.
    std::int64_t MoneyForBanker() const { return std::int64_t{m_setting.bankerLimit} + m_setting.commission; }
    std::int64_t MoneyForPlayer() const { return std::int64_t{m_setting.minBet} + m_setting.commission; }

    // The least money for the cheapest and for the most expensive room
    std::uint32_t GetMinGate() const;
    std::uint32_t GetMaxGate() const;

    void RequestAllocateRoom(bool isBanker);
    void RequestCancelAllocate();
    void SendEndMidwayOK();
    void SendReadyOK();
    void RequestBet(std::uint32_t money);
    void SendEndGameRoundOK();
    void RequestContinue();
    void RequestLeft(std::uint32_t index);

private:
    std::optional<Table::RoomTerms> ReadTerms(const Pv2::ThemeInfo& theme) const override;
    void TakeSetting(const Pv2::ThemeInfo& chosen) override { ReadCustomInfo(chosen, m_setting); }
    bool IsShortOfMoney() const override { return Money() <= static_cast<std::int32_t>(GetMinGate()); }
    void TellJoined() override { RequestRoomServices(); }

    BaseSetting m_setting;
};

}
