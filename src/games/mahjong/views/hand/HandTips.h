#pragma once
#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/rules/fan/MjFanType.h"
#include "games/mahjong/rules/tai/Tw16MjFanTypes.h"

namespace LumoMJ {

class MjNotify;
class TouchMj;

/// What the own hand waits for, what each win would earn, and how many copies are still unseen. An estimate: the server scores.
class HandTips {
public:
    explicit HandTips(TouchMj& hand) : m_hand(hand) { resetMjCardCount(); }

    Tw16MjFanTypes taiCounter;
    MjFanType fanCounter;

    // Finding them. Each answers whether the hand is ready, and fills the panel without opening it.
    bool TryDiscard(int slot, bool show, bool keepHand);
    bool CountTai();
    bool CountFan();
    const Tiles& Waits() const { return m_waits; }
    int getNotifyHuNum() const { return m_NotifyHuNum; }  // copies left of all waits
    void setNotifyHuNum(int copies) { m_NotifyHuNum = copies; }

    // Showing them
    void CheckNotify(int slot);  // a tile was picked
    void TinMenuOpen(int mode, bool force);
    bool showTinCard();  // with the copies counted anew
    void OpenTinCardTips();
    void CloseTinCardTips();
    void setTinCancel();
    void TinClear();
    void resetMjNotify();

    // The unseen copies
    void resetMjCardCount() { m_remaining.fill(4); }
    void MarkPai(int rank, int suit);
    int Remaining(Tile tile) const { return m_remaining[tile.Index()]; }
    void CheckCard() const;  // traces counts that can't be

private:
    MjNotify* Panel() const;
    bool FindWaits(bool checkLack);
    void ValueWaits(const std::function<int()>& count);
    void FillEntry(int index, const char* caller);

    TouchMj& m_hand;
    std::array<int, kKinds> m_remaining{};
    Tiles m_waits;
    std::vector<int> m_tai;  // of each wait
    int m_NotifyHuNum = 0;
};

}
