#pragma once
#include "games/fpk/wire/Records.h"
#include "games/table/arcade/OddsBoard.h"

namespace FPK {

/// The pay table: what hands win for the current bet. A button moves it in from the left, and out again.
class OddTable : public engine::Node {
public:
    static OddTable* Create() { return engine::Make<OddTable>(); }
    bool Init() override;

    void SetOddsTableValue(const FPK_ODDS_TABLE& odds) { m_odds = odds; }
    void SetOddsTable(std::uint32_t bet);

    void SetHilight(const FPK_WIN_INFO& win);     // highlights what the dealt cards make
    void SetWinHilight(const FPK_WIN_INFO& win);  // highlights only the winning hand
    void ResetHilight();

private:
    void Colour(int kind, engine::Rgb colour) const;  // ignores kinds of hands that aren't in the pay table
    void OnShowOdds();
    void OnClickOdds();

    FPK_ODDS_TABLE m_odds;
    bool m_isShown = false;  // true when the pay table is visible and doesn't move
    PvMobile::ui::View m_view;
    Table::OddsBoard m_board;
};

}
