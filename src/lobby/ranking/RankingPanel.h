#pragma once
#include <memory>

#include "engine/tree/Layer.h"
#include "ui/layout/BasePanel.h"

namespace Pv2 {
class IUserClient;
class RankingMultipleModel;
}

/// The icon of a running contest on a table, and the standings that show while a finger holds it.
class RankingPanel : public engine::Layer, public PvMobile::BasePanel {
public:
    static RankingPanel* Create(std::shared_ptr<Pv2::RankingMultipleModel>, std::shared_ptr<Pv2::IUserClient>) {
        return engine::Make<RankingPanel>();
    }
    RankingPanel() { m_menu = this; }

    void SetIconPosition(engine::Vec2) {}
    void SetIsShowRankingIcon(bool) {}
    void SetThemeScore(int /*the table's stake*/) {}
    void UpdateRankingData() {}
    bool IsOnRanking() const { return false; }
};
