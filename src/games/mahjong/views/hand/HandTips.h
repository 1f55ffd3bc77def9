#pragma once
#include <functional>

#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/rules/fan/MjFanType.h"
#include "games/mahjong/rules/tai/Tw16MjFanTypes.h"

namespace LumoMJ {

class MjNotify;
class TouchMj;

/// The tips for the local player: the hand's waits, how many tai a win with each of them is worth, and how many copies the player hasn't
/// seen yet. The tai are an estimate, since the server computes the result.
class HandTips {
public:
    explicit HandTips(TouchMj& hand) : m_hand(hand) { resetMjCardCount(); }

    Tw16MjFanTypes taiCounter;
    MjFanType fanCounter;

    // Finding the tips. `TryDiscard`, `CountTai` and `CountFan` return true if the hand is ready, and fill `MjNotify` without opening it.
    bool TryDiscard(int slot, bool show, bool keepHand);
    bool CountTai();
    bool CountFan();
    int getNotifyHuNum() const { return m_NotifyHuNum; }  // unseen copies of all waits
    void setNotifyHuNum(int copies) { m_NotifyHuNum = copies; }

    // Showing the tips
    void CheckNotify(int slot);  // must be called when the player raises a tile
    void TinMenuOpen(int mode, bool force);
    bool showTinCard();  // counts the unseen copies again, and updates the panel
    void OpenTinCardTips();
    void CloseTinCardTips();
    void setTinCancel();
    void TinClear();
    void resetMjNotify();

    // Counting the copies of each tile that the player hasn't seen yet
    void resetMjCardCount() { m_remaining.fill(4); }
    void MarkPai(int rank, int suit);
    int Remaining(Tile tile) const { return m_remaining[tile.Index()]; }
    void CheckCard() const;  // logs an error if a count of unseen copies is impossible

private:
    MjNotify* Panel() const;
    bool FindWaits(bool checkLack);
    void ValueWaits(const std::function<int()>& count);
    void FillEntry(int index, const char* caller);

    TouchMj& m_hand;
    std::array<int, kKinds> m_remaining{};
    Tiles m_waits;
    std::vector<int> m_tai;  // tai of each wait
    int m_NotifyHuNum = 0;
};

}
