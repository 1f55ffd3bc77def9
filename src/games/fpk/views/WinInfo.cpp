/*
 * Shows the win as a figure beside an icon. Every change goes through `OnSetWinMoney`, which keeps
 * the stored amount and the figure equal and turns a negative amount into 0.
 */
#include "games/fpk/views/WinInfo.h"

#include "games/table/views/Idioms.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace FPK {

using namespace PvMobile;

bool WinInfo::Init() {
    ui::View().Build(*this, {"Lua/CrossCommonResource/Info/", {{"winIcon", ui::Picture, "Icon_Win.png", "", {0.42f, 0.14f}}}});
    m_figure = MoneyEffect::Create(0, Table::kWinFont, 0, 1);
    m_figure->SetScale(0.6f);
    m_figure->SetAnchor(ui::kCentre);
    m_figure->SetPosition(DisplayFix::Percent({0.5771f, 0.152f}));
    AddChild(m_figure);
    return true;
}

void WinInfo::OnSetWinMoney(std::int64_t amount) {
    m_winMoney = std::max<std::int64_t>(amount, 0);
    m_figure->SetValue(m_winMoney);
}

void WinInfo::OnGameResult(std::int64_t amount) {
    OnSetWinMoney(amount);
    m_figure->JumpMoney();
}

void WinInfo::OnDoubleUpResult(const FPK_DOUBLE_UP_RESULT& result) {
    // A lost double-up leaves 0, a won or stopped one the new pool. Values above `Stopped` change
    // nothing.
    if (result.result <= DoubleUp::Stopped) OnSetWinMoney(result.result == DoubleUp::Lost ? 0 : result.pool);
}

}
