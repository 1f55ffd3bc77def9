#pragma once
#include "lobby/missions/deposits/DepositActivityCell.h"
#include "ui/lists/BaseTableView.h"

class CountDownLabel;

namespace PvMobile {

/// The current prizes for deposits: the remaining time, the amount that the player has deposited, and a row for each amount that wins
/// prizes. Its owner must register it as the model's listener.
class DepositActivityPanel : public engine::Node, public Pv2::DepositActivityModelCallbacks {
public:
    static DepositActivityPanel* create(const engine::Rect& /*unused*/, engine::Size size,
                                        std::shared_ptr<Pv2::DepositActivityModel> model) {
        return engine::Make<DepositActivityPanel>(size, std::move(model));
    }
    DepositActivityPanel();
    ~DepositActivityPanel() override;
    using Node::Init;
    bool Init(engine::Size size, std::shared_ptr<Pv2::DepositActivityModel> model);

    void OnRecvMissionSetting(std::vector<Pv2::DepositActivityGroupData>& groups) override;
    void OnRevPlayerData(Pv2::PlayerData& data) override;
    void OnRevCheckResult(Pv2::CheckActivityResult& result) override;
    void OnClaimRefused(Pv2::CheckActivityResult& result) override;
    void OnNoCheckResult() override;
    void OnRevRefresh() override { m_model->RequestPlayerData(m_activity.groupId); }

private:
    void BuildHeader();
    void OnDepositBtnClick() const;
    std::vector<DepositActivityCellEntry> SaveDepositActivityEnty() const;  // lowest amount first
    void UpdateDisplay();

    std::shared_ptr<Pv2::DepositActivityModel> m_model;
    Pv2::DepositActivityGroupData m_activity;
    Pv2::PlayerData m_playerData;
    ui::View m_view;
    engine::Strong<CountDownLabel> m_countDown;
    engine::Strong<BaseTableView> m_tableView;
};

}
