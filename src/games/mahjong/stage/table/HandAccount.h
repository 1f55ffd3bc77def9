#pragma once
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

class SeatPanels;

/// Applies the result of a round to the players' money and to the dealer's streak. Each change is made only once: when the result is shown,
/// or with the next deal if it wasn't shown.
class HandAccount {
public:
    void Open(const Tw16::MjServerPlayWin& win);

    void MarkBankrupt() const;
    void BookMoney(SeatPanels& panels);
    void PassBank();  // counts another round for the dealer, or ends their streak

private:
    Tw16::MjServerPlayWin m_win;
    bool m_isMoneyDue = false, m_isBankDue = false;
};

}
