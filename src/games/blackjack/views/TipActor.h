#pragma once
#include "games/blackjack/wire/Codes.h"
#include "ui/View.h"
#include "ui/effects/CountDownBar.h"

namespace BlackJack {

/// Shows that a round begins, whose turn it is, how much time is left, and the room's name on the table.
class TipActor : public engine::Node {
public:
    static TipActor* create(engine::Node* table) { return engine::Make<TipActor>(table); }
    using Node::Init;
    bool Init(engine::Node* table);

    void SetThemeInfo(std::uint32_t grade);
    void ShowStartTip();
    bool IsStartTipVisible() const { return m_startTip->IsVisible(); }

    void SetPlayArrow(int seat, int hand, bool show);  // shows the arrow if `show` is true and the seat is a player's; otherwise, hides it
    int getArrowSeat() const { return m_arrowSeat; }
    int getArrowHand() const { return m_arrowHand; }

    void ShowCountDown(int seat, float time, engine::Slot onTimeUp = {});
    void StopCountDown() { m_countDown->Stop(); }
    void StopTip(int seat);  // hides the clock and the arrow if they are at this seat

    // How often the local player has passed since they came to the table
    void SetPassNumber() { ++m_passes; }
    void ResetPassNumber() { m_passes = 0; }
    int GetPassNumber() const { return m_passes; }

private:
    void InitArrow();
    void InitStarTip();

    engine::Strong<engine::Node> m_table, m_arrow, m_startTip;
    engine::Strong<PvMobile::CountDownBar> m_countDown;  // its tag is the seat where it is shown
    int m_arrowSeat = kDealerSeat, m_arrowHand = 0;
    int m_passes = 0;
};

}
