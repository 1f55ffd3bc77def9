#pragma once
#include <span>

#include "models/wire/contests/ContestRecords.h"
#include "ui/lists/BaseCell.h"

class BaseTableView;

namespace PvMobile {

/// A cell of a contest's ranking: the podium with the first three players, or the row of one further player.
class ContestRankCell : public BaseCell {
public:
    static constexpr std::size_t kOnPodium = 3;
    using FirstThree = std::span<const Pv2::PlayerInfo, kOnPodium>;

    static ContestRankCell* create(FirstThree players, bool withHeader) { return engine::Make<ContestRankCell>(players, withHeader); }
    static ContestRankCell* create(int position, const Pv2::PlayerInfo& player) { return engine::Make<ContestRankCell>(position, player); }
    using BaseCell::Init;
    bool Init(FirstThree players, bool withHeader);
    bool Init(int position, const Pv2::PlayerInfo& player);  // `position` counts from 0

    engine::Size GetCellSize() override { return {ContentSize().width, ContentSize().height + m_roomAbove}; }

private:
    float m_roomAbove = 0;
};

/// The ranking of a contest's best fifteen players, in the platform's order.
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
