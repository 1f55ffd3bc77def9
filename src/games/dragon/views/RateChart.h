#pragma once
#include "games/dragon/rules/Rules.h"
#include "ui/View.h"

namespace DragonShoot {

enum RATE_CHART_MODE { RATE_CHART_NORMAL, RATE_CHART_FLUSH_FEVER };

/// The pay table: what the stake wins for each gap between the two cards. The gap of the dealt cards is lit.
class RateChart : public engine::Node {
public:
    static RateChart* Create() { return engine::Make<RateChart>(); }
    bool Init() override;
    void Init(const std::vector<RegionRate>& regionRates, std::int64_t bet);

    void SetBet(std::int64_t bet);  // 0 means the bet from `Init`
    void SetLightRegion(const ArcadeDealResult& deal);
    void SetRateChartMode(RATE_CHART_MODE mode);
    void Reset();  // turns off the lit cells of the pay table

private:
    void ShowLights();

    std::array<PvMobile::ui::View, CELL_COUNT> m_cells;
    RATE_CHART_MODE m_mode = RATE_CHART_NORMAL;
    std::vector<RegionRate> m_regionRates;
    std::optional<RateCell> m_litCell;
    bool m_straightFlushLit = false;
    std::int64_t m_defaultBet = 0;
};

}
