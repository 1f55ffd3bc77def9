#pragma once
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

class SeatPanels;

/// What a hand's end changes for the rest of the game. Each change is made once: when its result shows, or by the next deal.
class HandAccount {
public:
    void Open(const Tw16::MjServerPlayWin& win);

    void MarkBankrupt() const;
    void BookMoney(SeatPanels& panels);
    void PassBank();  // or 莊家 keeps it

private:
    Tw16::MjServerPlayWin m_win;
    bool m_isMoneyDue = false, m_isBankDue = false;
};

}
