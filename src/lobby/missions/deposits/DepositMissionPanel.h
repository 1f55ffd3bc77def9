#pragma once
#include "engine/Events.h"
#include "engine/tree/Node.h"
#include "models/missions/DepositActivityModel.h"
#include "models/missions/LimitedDepositModel.h"
#include "ui/View.h"

namespace PvMobile {

class DepositActivityPanel;

/// The missions for paying in: a column with a button for each kind, and the steps of the sum that was paid beside it.
class DepositMissionPanel : public engine::Node {
public:
    static DepositMissionPanel* create(std::shared_ptr<Pv2::DepositActivityModel> deposits,
                                       std::shared_ptr<Pv2::LimitedDepositModel> offers) {
        return engine::Make<DepositMissionPanel>(std::move(deposits), std::move(offers));
    }
    DepositMissionPanel();
    ~DepositMissionPanel() override;
    using Node::Init;
    bool Init(std::shared_ptr<Pv2::DepositActivityModel> deposits, std::shared_ptr<Pv2::LimitedDepositModel> offers);
    void InitPanel(engine::Size size);  // once

    bool IsHaveDepositMission() const { return m_deposits && m_deposits->GetHasRefillMission(); }

private:
    void CheckRefillMission();
    void CheckLimitedMission();
    void ShowButton(std::string_view name, bool show);
    void UpdateButtnSeat();

    std::shared_ptr<Pv2::DepositActivityModel> m_deposits;
    std::shared_ptr<Pv2::LimitedDepositModel> m_offers;
    ui::View m_view;
    engine::Strong<DepositActivityPanel> m_steps;  // null without a mission; it follows the model by itself
    std::vector<engine::Subscription> m_events;
};

}
