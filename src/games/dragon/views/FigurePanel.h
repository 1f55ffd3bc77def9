#pragma once
#include "ui/View.h"

namespace DragonShoot {

enum ICOIN_TYPE { ICOIN_BET, ICOIN_WIN };

/// The plate at the lower edge of the table. It shows the player's money, and above that either the stake or the win.
class FigurePanel : public engine::Node {
public:
    static FigurePanel* Create() { return engine::Make<FigurePanel>(); }
    bool Init() override;

    void ShowRoomIcon(std::uint8_t roomKind);
    void ChangeICoinType(ICOIN_TYPE type);

    void ShowStake(std::int64_t stake);  // also shows it as the post amount, which is always equal to the stake
    void PulseStake();
    void UpdateMoney(std::int64_t money);
    void UpdateWin(std::int64_t win);
    std::int64_t ShownMoney() const { return m_ShownMoney; }
    std::int64_t ShownWin() const { return m_WinShown; }

private:
    PvMobile::ui::View m_view;
    std::int64_t m_ShownMoney = 0, m_WinShown = 0;
};

}
