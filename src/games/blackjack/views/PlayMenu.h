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
    virtual void OnClickBet(int value) = 0;  // the player has added a chip to their bet
    virtual void OnClickPass() = 0;          // never called: the menu has no button for a pass

protected:
    ~PlayMenuCallback() = default;
};

/// The local player's controls. It sends the player's requests itself: for a seat, the bet, and the actions. It sends at most one bet in a
/// round.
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
    void ResetData();  // prepares the menu for the next round

    // Controls to sit down, or to watch
    void EnableSitMenu(bool enable);
    void UpdateSitMenu() { m_sitMenu.SetEmptySeats(m_seats->GetEmptySeat()); }
    void EnableWatchBtn(bool enable);

    // The local player's bets
    void SetBetNumber(const std::vector<int>& values);  // sets the values of the four chips, from the left
    Money GetMyBet() const { return m_composed; }
    /// True after a bet was sent, until the server answers. The money may already be at stake.
    bool AwaitsBetResult() const { return m_awaitsBetResult; }
    void OnBetResult() { m_awaitsBetResult = false; }
    void OnBetTimeUp() { SendBet(m_composed); }
    void SetPreBet(Money amount);  // remembers the bet, to offer or repeat it in the next round; 0 is ignored
    bool IsAutoBet() const { return m_autoBet->Index() == 1; }
    void ResetAutoBet();

    // The local player's actions, such as a split
    void UpdateActionMenu(const ActionAckData& demand);
    void Act(PLAYER_ACTION action);

protected:
    void OnFrame(float) override;

private:
    /// `BTN_SHOWN` makes a button visible, but doesn't enable or disable it.
    enum ButtonState { BTN_NORMAL, BTN_DISABLED, BTN_HIDDEN, BTN_SHOWN };

    void InitBetMenu();
    void InitActionMenu();
    void InitAutoMenu();
    void InitWaitTip();

    void SetButton(std::string_view name, ButtonState state);
    void SetBetButtons(ButtonState state);
    void SetActionButtons(ButtonState state);

    void OpenBets();
    /// Switches the automatic bet off if there is no bet to repeat, or if the player can't afford it. Returns true if it is still on.
    bool CheckAutoBet();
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
    Money m_money = 0;                   // the player's money when betting began
    Money m_composed = 0, m_preBet = 0;  // the chips that the player has chosen in this round, and the last bet
    bool m_hasBet = false;               // the player has bet or passed in this round
    bool m_awaitsBetResult = false;
};

}
