#pragma once
#include "lobby/missions/tasks/PrizeActivityPanelBase.h"

/// The list of tasks on the lobby's mission page, one group after the other. If the player comes from a game's page, the list has the tasks
/// of that game, otherwise those of the lobby. Players claim the prizes here.
class PrizeActivityPanelV2 : public PrizeActivityPanelBase {
public:
    static PrizeActivityPanelV2* create(engine::Size size, std::shared_ptr<Pv2::PrizeActivityModel> model, std::uint32_t themeId) {
        return engine::Make<PrizeActivityPanelV2>(size, std::move(model), themeId);
    }

    void OnRecvPrizeResult(const Pv2::PrizeActivityReqPrizeResult& result) override;
    void OnNoPrizeResult() override;
    void OnRecvPrizeInfo(Pv2::ExtraMessage message) override;

protected:
    void OnExit() override { EndAnimation(); }

private:
    bool Admits(PrizeActivityCellEntry& entry) const override;
    bool SortPriority(const PrizeActivityCellEntry& a, const PrizeActivityCellEntry& b) const override;
    PrizeActivityCellBase* CreateRow() override;
    void OnRowsGone() override { EndAnimation(); }

    void OnClickCallBack(PrizeActivityCellV2* row);
    void StartAnimation(PrizeActivityCellV2& row);
    void OnAnimFinish(const std::string& frame);
    void EndAnimation();
    static void ShowPrizeMsg(const Pv2::ExtraMessage& message);

    engine::Strong<engine::Node> m_claimAnim;  // animation of a claimed prize, or null; while it runs, new message boxes are dropped
};
