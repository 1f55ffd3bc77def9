#pragma once
#include "games/blackjack/rules/SeatMoney.h"
#include "games/blackjack/wire/Records.h"
#include "lobby/avatar/FramedAvatar.h"
#include "ui/View.h"

namespace BlackJack {

/// The label with a hand's total. Its node comes from the table's scene file.
class TotalView {
public:
    void Attach(engine::Node& table, const std::string& name);
    engine::Node& Node() const { return *m_node; }

    void Show(const CardNum& num);  // an unfinished hand with an ace can show two totals, such as "7/17"
    void Reset();

private:
    engine::Strong<engine::Node> m_node;
    PvMobile::ui::View m_parts;
};

/// The labels and the avatar of one seat. `PlayerInfo` has the amounts.
class SeatView {
public:
    void Attach(engine::Node& table, int seat);

    void ShowPlayer(const GamePlayerInfo& player);
    void RemovePlayer();
    void ShowPanel(bool on) { m_panel->SetVisible(on); }
    void SetWaiting(bool waiting);

    void SetMoney(Money money);
    void SetBet(int hand, Money amount);  // an amount of 0 hides the label
    void HideBets();
    void HideTotals();
    TotalView& Total(int hand) { return m_totals[hand]; }
    void ShowSplit(bool animate);  // moves the first hand's labels to their places after a split
    void Reset();                  // prepares the seat for the next round

    void FloatAmount(Money amount, bool isWon);

private:
    engine::Vec2 At(engine::Vec2 fromAnchor) const;

    int m_seat = 0;
    engine::Strong<engine::Node> m_table, m_panel;
    PvMobile::ui::View m_parts;  // the nodes of `m_panel`
    engine::Strong<PvMobile::FramedAvatar> m_avatar;
    std::array<engine::Strong<engine::Node>, kHands> m_bets;
    std::array<TotalView, kHands> m_totals;
};

}
