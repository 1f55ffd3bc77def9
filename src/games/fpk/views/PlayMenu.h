#pragma once
#include "games/fpk/room/CommandMgr.h"
#include "ui/View.h"

namespace Table {
class BetButton;
}

namespace FPK {

/// Money, bet, and the buttons of a game. A press becomes a request or an event, and the step says which was the last.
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
    std::int64_t GetMoney() const { return m_money; }  // as it shows: without the bet
    std::uint32_t GetBet() const { return m_bet; }
    std::uint32_t GetBetStep() const { return m_info.betStep; }
    Step GetStep() const { return m_step; }

    // A game, in its order
    void InitBet();
    bool CheakBet() const { return m_bet != 0 || m_money >= m_info.betStep; }
    void OnClickDeal();
    void OnDealCard();
    void OnWaitHoldCard() { Enable("hold", true); }
    void OnClickHold();
    void OnShowGameResult();
    void OnShowTakeMoney();
    void OnClickTake();

    // A free game
    void OnFeverCard() { Enable("feverHold", false); }
    void InitFever();
    void OnClickHoldFever();
    void EndFever() { m_view.Hide("feverHold"); }

    void OnAdClick();  // leaves the machine and signs out; no button of this menu does it

private:
    void OnFrame(float dt) override;
    void OnClickBet();
    bool OnKeepBet();
    bool RaiseBet();  // false: it can't rise
    void ChangeBet(std::uint32_t bet);
    void OnClickMultiple();
    bool Advance(Step step, std::initializer_list<const char*> buttonsToDisable);  // false: it is there already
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
