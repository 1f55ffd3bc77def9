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

/// The lobby's page of missions. It waits for the box missions and tasks, with a timeout. Then it adds a tab for each kind that the player
/// has: box missions, tasks, and missions for deposits. If a kind begins later, its tab is added later.
class MissionLayerV2 : public CommonLayer {
public:
    enum Tab { TAB_BOX_MISSION = 0, TAB_DEPOSIT_MISSION = 1, TAB_PRIZE_ACTIVITY = 2 };
    struct Models {
        std::shared_ptr<Pv2::BoxMissionModel> boxes;
        std::shared_ptr<Pv2::PrizeActivityModel> tasks;
        std::shared_ptr<Pv2::DepositActivityModel> deposits;
        std::shared_ptr<Pv2::LimitedDepositModel> offers;
    };

    /// With a room's id, the page only has that room's tasks; 0 sets no such limit. Returns null if a model is missing.
    static MissionLayerV2* create(ActivityType type, std::uint32_t themeId, std::shared_ptr<Pv2::IUserClient> userClient, Models models) {
        return engine::Make<MissionLayerV2>(type, themeId, std::move(userClient), std::move(models));
    }
    MissionLayerV2();
    ~MissionLayerV2() override;
    using CommonLayer::Init;
    bool Init(ActivityType type, std::uint32_t themeId, std::shared_ptr<Pv2::IUserClient> userClient, Models models);

    void SelectItem(int tab) override;
    void ShowBoxMissionPanel(bool show);  // the panel stays hidden while there are no box missions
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
    /// Adds the tabs and panels that don't exist yet and whose data has arrived. Returns the first new tab.
    std::optional<int> AddTabs();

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
