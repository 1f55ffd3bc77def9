#pragma once
#include "engine/tree/Layer.h"
#include "games/niuniu/room/CommandMgr.h"
#include "ui/View.h"
#include "ui/effects/CountDownBar.h"

namespace NiuNiu {

/// The bar at the bottom: the player's money and bet, and the buttons to choose and place a bet.
/// During a round, it counts the money itself, because the platform's amount would reveal the result before the cards are shown.
class PlayMenu : public engine::Layer {
public:
    static PlayMenu* Create(CommandMgr* commandMgr, engine::Node* host) { return engine::Make<PlayMenu>(commandMgr, host); }
    using Layer::Init;
    bool Init(CommandMgr* commandMgr, engine::Node* host);

    void OnRoomInfo(const RoomInfo& room, std::uint32_t money, bool isBanker);
    void StartBetting();
    void OnPlayerBetResult(const PlayerBetResult& confirmed);
    void OnGameResult(const WinLostInfo& own);

    /// Shows the account's money. It already contains the last round's result, so this stops the timer that would add the result to the
    /// displayed money.
    void RefreshMoney(std::uint32_t money);
    void Reset() { ShowBetingView(false); }

private:
    void OnClickBet();
    void OnClickDeal();
    void CheckBetLimit();
    void ShowBetingView(bool betting);
    void HoldBack(std::uint32_t stake);
    void UpdateBetMoney() { m_view.Write("betAmount", std::to_string(m_bet)); }
    void UpdateMoney(std::int64_t money);
    void ChangeMoney(std::int64_t delta) { UpdateMoney(m_money + delta); }
    void TakeFee();

    engine::Strong<CommandMgr> m_commandMgr;
    PvMobile::ui::View m_view;
    engine::Strong<PvMobile::CountDownBar> m_countdown;
    std::optional<RoomInfo> m_room;
    std::uint32_t m_bet = 0;    // the chosen bet, for this round or the next
    std::uint32_t m_stake = 0;  // the bet that has been subtracted from `m_money` in this round
    std::int64_t m_money = 0;
    bool m_isBetting = false;
};

}
