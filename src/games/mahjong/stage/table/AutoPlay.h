#pragma once
#include "engine/input/Input.h"

namespace LumoMJ {

class BaseMJ;

/// Automatic play: the app plays for the player until they tap their figure or a button that ends it, at most until the next deal.
class AutoPlay {
public:
    explicit AutoPlay(BaseMJ& table) : m_table(table) {}

    void Attach();  // makes the figure in the HUD take touches
    void Start();
    void Cancel();
    void Hide() { ShowCover(false); }  // hides the figure and its cover, but doesn't end automatic play

private:
    void MakeDueMove();
    bool AwaitsWinOffer() const;  // true if the drawn tile wins, but no offer from the server has arrived yet
    void AutoPlayNoBtnCallBack();
    void ShowCover(bool on);
    void SetAutoPlayRoleVisibleAndTouchEvent(bool on);
    bool IsOnFigure(const engine::Touch& touch) const;

    BaseMJ& m_table;
};

}
