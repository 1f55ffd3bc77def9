#pragma once
#include "engine/widgets/ToggleItem.h"
#include "games/blackjack/views/AskPanel.h"
#include "games/blackjack/views/PlayerInfo.h"
#include "games/blackjack/views/SitMenu.h"
#include "games/blackjack/views/TipActor.h"
#include "games/table/views/WaitingText.h"

namespace BlackJack {

class CommandMgr;

class PlayMenuCallback {
public:
    virtual void OnClickBet(int value) = 0;  // a chip was added to the bet that is being composed
    virtual void OnClickPass() = 0;          // this menu has no button for it

protected:
    ~PlayMenuCallback() = default;
};

/// The player's controls. It sends his wishes for a seat, his bet and his actions itself: one bet a round, one action a decision.
class PlayMenu : public engine::Node {
public:
    enum State { MENU_WAIT_ROUND, MENU_BET, MENU_WAIT_BET, MENU_ACTION, MENU_WAIT_ACTION, MENU_LOCK, MENU_CHOOSE_SEAT };

    static PlayMenu* create(CommandMgr* manager, engine::Node* table, PlayerInfo* seats, TipActor* tips, PlayMenuCallback* callback);
    PlayMenu();
    ~PlayMenu() override;
    using Node::Init;
    bool Init(CommandMgr* manager, engine::Node* table, PlayerInfo* seats, TipActor* tips, PlayMenuCallback* callback);

    State getState() const { return m_state; }
    void ChangeState(State state);
    void ResetData();  // for another round

    // Seats
    void EnableSitMenu(bool enable);
    void UpdateSitMenu() { m_sitMenu.SetEmptySeats(m_seats->GetEmptySeat()); }
    void EnableWatchBtn(bool enable);

    // Bets
    void SetBetNumber(const std::vector<int>& values);  // of the four chips, from the left
    Money GetMyBet() const { return m_composed; }
    bool AwaitsBetResult() const { return m_awaitsBetResult; }  // his money may be at stake already
    void OnBetResult() { m_awaitsBetResult = false; }
    void OnBetTimeUp() { SendBet(m_composed); }
    void SetPreBet(Money amount);  // what is offered again, and what auto-bet bets
    bool IsAutoBet() const { return m_autoBet->Index() == 1; }
    void ResetAutoBet();

    // Actions
    void UpdateActionMenu(const ActionAckData& demand);
    void Act(PLAYER_ACTION action);

protected:
    void OnFrame(float) override;

private:
    enum ButtonState { BTN_NORMAL, BTN_DISABLED, BTN_HIDDEN, BTN_SHOWN };

    void InitBetMenu();
    void InitActionMenu();
    void InitAutoMenu();
    void InitWaitTip();

    void SetButton(std::string_view name, ButtonState state);
    void SetBetButtons(ButtonState state);
    void SetActionButtons(ButtonState state);

    void OpenBets();
    bool CheckAutoBet();  // whether it is on, and the money covers it
    void OnBetClick(int value);
    void UpdateBetMenu();
    void CheckRepeatBet();
    void ReqestBet() { SendBet(m_composed != 0 ? m_composed : m_preBet); }
    void SendBet(Money amount);

    engine::Strong<CommandMgr> m_manager;
    engine::Strong<PlayerInfo> m_seats;
    engine::Strong<TipActor> m_tips;
    PlayMenuCallback* m_callback = nullptr;

    PvMobile::ui::View m_view;
    SitMenu m_sitMenu;
    engine::Strong<engine::ToggleItem> m_autoBet;
    engine::Strong<Table::WaitingText> m_waitTip;
    engine::Strong<AskPanel> m_splitQuestion;

    State m_state = MENU_WAIT_ROUND;
    Money m_money = 0;  // of his seat, when bets were opened
    Money m_composed = 0, m_preBet = 0;
    bool m_hasBet = false;  // or passed, in this round
    bool m_awaitsBetResult = false;
};

}
