#pragma once
#include "games/fpk/room/CommandMgr.h"
#include "ui/View.h"

namespace Table {
class BetButton;
}

namespace FPK {

/// The player's money and bet, and the buttons of a game. A button sends a request or an event. `GetStep` tells how far the player is in
/// the game.
class PlayMenu : public engine::Node {
public:
    enum Step { Betting, DealSent, HoldSent, TakeSent, DoubleUpSent };

    static PlayMenu* Create(CommandMgr* commandMgr) { return engine::Make<PlayMenu>(commandMgr); }
    PlayMenu();
    ~PlayMenu() override;
    using Node::Init;
    bool Init(CommandMgr* commandMgr);

    void OnGlobalInfo(const FPK_GLOBAL_INFO& info);
    void UpdateMoney(std::int64_t money);
    std::int64_t GetMoney() const { return m_money; }  // the displayed money, from which the bet has been subtracted
    std::uint32_t GetBet() const { return m_bet; }
    std::uint32_t GetBetStep() const { return m_info.betStep; }
    Step GetStep() const { return m_step; }

    // The steps of a game, in their order
    void InitBet();
    bool CheakBet() const { return m_bet != 0 || m_money >= m_info.betStep; }
    void OnClickDeal();
    void OnDealCard();
    void OnWaitHoldCard() { Enable("hold", true); }
    void OnClickHold();
    void OnShowGameResult();
    void OnShowTakeMoney();
    void OnClickTake();

    // The steps of free games
    void OnFeverCard() { Enable("feverHold", false); }
    void InitFever();
    void OnClickHoldFever();
    void EndFever() { m_view.Hide("feverHold"); }

    void OnAdClick();  // leaves the room and signs the player out; no button calls it

private:
    void OnFrame(float dt) override;
    void OnClickBet();
    bool OnKeepBet();
    bool RaiseBet();  // returns false if the bet can't be raised
    void ChangeBet(std::uint32_t bet);
    void OnClickMultiple();
    bool Advance(Step step, std::initializer_list<const char*> buttonsToDisable);  // returns false if the menu is at this step already
    void Enable(const char* button, bool on);

    engine::Strong<CommandMgr> m_commandMgr;
    FPK_GLOBAL_INFO m_info;
    Step m_step = Betting;
    std::int64_t m_money = 0;
    std::uint32_t m_bet = 0;
    PvMobile::ui::View m_view;
    engine::Strong<Table::BetButton> m_betButton;
};

}
