#pragma once
#include "games/fpk/wire/Records.h"
#include "games/table/arcade/OddsBoard.h"

namespace FPK {

/// What each hand pays for the bet. Its button slides it in from the left, and out again.
class OddTable : public engine::Node {
public:
    static OddTable* Create() { return engine::Make<OddTable>(); }
    bool Init() override;

    void SetOddsTableValue(const FPK_ODDS_TABLE& odds) { m_odds = odds; }
    void SetOddsTable(std::uint32_t bet);

    void SetHilight(const FPK_WIN_INFO& win);     // what the dealt cards make
    void SetWinHilight(const FPK_WIN_INFO& win);  // in its place
    void ResetHilight();

private:
    void Colour(int kind, engine::Rgb colour) const;  // one without a bar changes nothing
    void OnShowOdds();
    void OnClickOdds();

    FPK_ODDS_TABLE m_odds;
    bool m_isShown = false;  // and at rest
    PvMobile::ui::View m_view;
    Table::OddsBoard m_board;
};

}
