#pragma once
#include "engine/input/Input.h"

namespace LumoMJ {

class BaseMJ;

/// The computer plays for the player, until he taps his figure. A member of the table.
class AutoPlay {
public:
    explicit AutoPlay(BaseMJ& table) : m_table(table) {}

    void Attach();  // to the HUD
    void Start();
    void Cancel();
    void Hide() { ShowCover(false); }  // for a result; the next deal ends it

private:
    void MakeDueMove();
    void AutoPlayNoBtnCallBack();
    void ShowCover(bool on);
    void SetAutoPlayRoleVisibleAndTouchEvent(bool on);
    bool IsOnFigure(const engine::Touch& touch) const;

    BaseMJ& m_table;
};

}
