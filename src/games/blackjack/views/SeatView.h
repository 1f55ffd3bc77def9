#pragma once
#include "games/blackjack/rules/SeatMoney.h"
#include "games/blackjack/wire/Records.h"
#include "lobby/avatar/FramedAvatar.h"
#include "ui/View.h"

namespace BlackJack {

/// A hand's total, in its node of the table's scene.
class TotalView {
public:
    void Attach(engine::Node& table, const std::string& name);
    engine::Node& Node() const { return *m_node; }

    void Show(const CardNum& num);  // "7/17" while an ace may count either way
    void Reset();

private:
    engine::Strong<engine::Node> m_node;
    PvMobile::ui::View m_parts;
};

/// The labels and the picture of one seat. It knows no amounts of its own.
class SeatView {
public:
    void Attach(engine::Node& table, int seat);

    void ShowPlayer(const GamePlayerInfo& player);
    void RemovePlayer();
    void ShowPanel(bool on) { m_panel->SetVisible(on); }
    void SetWaiting(bool waiting);

    void SetMoney(Money money);
    void SetBet(int hand, Money amount);  // 0 hides it
    void HideBets();
    void HideTotals();
    TotalView& Total(int hand) { return m_totals[hand]; }
    void ShowSplit(bool animate);  // the first hand's labels make room
    void Reset();                  // for another round

    void FloatAmount(Money amount, bool isWon);

private:
    engine::Vec2 At(engine::Vec2 fromAnchor) const;

    int m_seat = 0;
    engine::Strong<engine::Node> m_table, m_panel;
    PvMobile::ui::View m_parts;  // of the panel
    engine::Strong<PvMobile::FramedAvatar> m_avatar;
    std::array<engine::Strong<engine::Node>, kHands> m_bets;
    std::array<TotalView, kHands> m_totals;
};

}
