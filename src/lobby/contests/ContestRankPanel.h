#pragma once
#include <span>

#include "models/wire/contests/ContestRecords.h"
#include "ui/lists/BaseCell.h"

class BaseTableView;

namespace PvMobile {

/// The podium of a contest's first three, or the row of one of those behind them.
class ContestRankCell : public BaseCell {
public:
    static constexpr std::size_t kOnPodium = 3;
    using FirstThree = std::span<const Pv2::PlayerInfo, kOnPodium>;

    static ContestRankCell* create(FirstThree players, bool withHeader) { return engine::Make<ContestRankCell>(players, withHeader); }
    static ContestRankCell* create(int position, const Pv2::PlayerInfo& player) { return engine::Make<ContestRankCell>(position, player); }
    using BaseCell::Init;
    bool Init(FirstThree players, bool withHeader);
    bool Init(int position, const Pv2::PlayerInfo& player);  // from 0

    engine::Size GetCellSize() override { return {ContentSize().width, ContentSize().height + m_roomAbove}; }

private:
    float m_roomAbove = 0;
};

/// A contest's best fifteen, in the platform's order.
class ContestRankPanel : public engine::Node {
public:
    static ContestRankPanel* create(float tabBarHeight) { return engine::Make<ContestRankPanel>(tabBarHeight); }
    ContestRankPanel();
    ~ContestRankPanel() override;
    using Node::Init;
    bool Init(float tabBarHeight);

    void UpdatePreRankingInfo(const Pv2::PlayerRankInfo& standing);

private:
    engine::Strong<BaseTableView> m_table;
};

}
