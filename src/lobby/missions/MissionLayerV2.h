#pragma once
#include "lobby/missions/MissionShared.h"
#include "lobby/pages/CommonLayer.h"
#include "ui/layers/LoadingHold.h"

class PrizeActivityPanelV2;
namespace Pv2 {
class BoxMissionModel;
class DepositActivityModel;
class LimitedDepositModel;
class PrizeActivityModel;
}

namespace PvMobile {

class BoxMissionPanelV2;
class DepositMissionPanel;

/// The lobby's page of missions: daily ones, tasks, and those for paying in. It waits a while for its models, and then has a tab for
/// each that has something, also when that begins later.
class MissionLayerV2 : public CommonLayer {
public:
    enum Tab { TAB_BOX_MISSION = 0, TAB_DEPOSIT_MISSION = 1, TAB_PRIZE_ACTIVITY = 2 };
    struct Models {
        std::shared_ptr<Pv2::BoxMissionModel> boxes;
        std::shared_ptr<Pv2::PrizeActivityModel> tasks;
        std::shared_ptr<Pv2::DepositActivityModel> deposits;
        std::shared_ptr<Pv2::LimitedDepositModel> offers;
    };

    /// A room's id keeps the tasks to that room's; 0 doesn't. Null when a model is missing.
    static MissionLayerV2* create(ActivityType type, std::uint32_t themeId, std::shared_ptr<Pv2::IUserClient> userClient, Models models) {
        return engine::Make<MissionLayerV2>(type, themeId, std::move(userClient), std::move(models));
    }
    MissionLayerV2();
    ~MissionLayerV2() override;
    using CommonLayer::Init;
    bool Init(ActivityType type, std::uint32_t themeId, std::shared_ptr<Pv2::IUserClient> userClient, Models models);

    void SelectItem(int tab) override;
    void ShowBoxMissionPanel(bool show);  // nothing while there are none
    void ShowPrizeActivityPanel(bool show);
    void ShowDepositMissionPanel(bool show);
    void UpdateActivityData();

protected:
    void Destroy() override { EndWait(); }
    void OnExit() override { EndWait(); }
    void OnCloseClick(engine::Object* sender) override;
    void OnMemoClick(engine::Object*) override {}

private:
    void Process(float dt);
    void AskForMissing();
    void EndWait();
    std::optional<int> AddTabs();  // with their panels, for what had none yet. The first of them.

    ActivityType m_activityType = ACTIVITY_TYPE_LOBBY;
    std::uint32_t m_activityValue = 0;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    Models m_models;
    LoadingHold m_loading;
    float m_waited = 0;
    engine::Strong<BoxMissionPanelV2> m_boxPanel;
    engine::Strong<PrizeActivityPanelV2> m_prizePanel;
    engine::Strong<DepositMissionPanel> m_depositPanel;
    engine::Subscription m_onBoxMissionOpen, m_onBoxMissionClose;
};

}
