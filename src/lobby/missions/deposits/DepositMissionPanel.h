#pragma once
#include "engine/Events.h"
#include "engine/tree/Node.h"
#include "models/missions/DepositActivityModel.h"
#include "models/missions/LimitedDepositModel.h"
#include "ui/View.h"

namespace PvMobile {

class DepositActivityPanel;

/// The tab with the missions for deposits: a column with a button for each kind and, beside it, the prizes for depositing certain amounts.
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
    void InitPanel(engine::Size size);  // must be called once, after `create`

    bool IsHaveDepositMission() const { return m_deposits && m_deposits->GetHasRefillMission(); }

private:
    void CheckRefillMission();
    void CheckLimitedMission();
    void ShowButton(std::string_view name, bool show);
    void UpdateButtnSeat();

    std::shared_ptr<Pv2::DepositActivityModel> m_deposits;
    std::shared_ptr<Pv2::LimitedDepositModel> m_offers;
    ui::View m_view;
    engine::Strong<DepositActivityPanel> m_steps;  // the prizes for certain amounts; null until the model has some
    std::vector<engine::Subscription> m_events;
};

}
