#pragma once
#include <memory>

#include "engine/pictures/Sprite.h"
#include "engine/tree/Layer.h"
#include "models/wire/contests/RankingRecords.h"
#include "ui/layout/BasePanel.h"

namespace Pv2 {
class IUserClient;
class RankingBaseModel;
class RankingMultipleModel;
}

namespace PvMobile {
class BaseStatePanel;
}

/// The icon of a running contest at a table, and the ranking, which is visible while the player holds the icon. The icon is a child of this
/// layer; `GetPanel` returns the node with the ranking. A `BasePanelManager` places both.
/// The owner doesn't need to call `ProcessRankingCommand` of the model: this class does so every frame.
class RankingPanel : public engine::Layer, public PvMobile::BasePanel {
public:
    static RankingPanel* Create(std::shared_ptr<Pv2::RankingMultipleModel> model, std::shared_ptr<Pv2::IUserClient> userClient) {
        return engine::Make<RankingPanel>(std::move(model), std::move(userClient));
    }
    RankingPanel();
    ~RankingPanel() override;
    using Layer::Init;
    bool Init(std::shared_ptr<Pv2::RankingMultipleModel> model, std::shared_ptr<Pv2::IUserClient> userClient);

    void SetIconPosition(engine::Vec2 position) { m_icon->SetPosition(position); }
    void SetIsShowRankingIcon(bool show) { m_showsIcon = show; }  // if true, the icon is visible while `IsOnRanking` returns true
    void SetRankingIconEnable(bool on) { m_icon->SetVisible(on); }
    void SetThemeScore(int stake) { m_themeScore = stake; }
    void SetIsShowRankingPanel(bool show);
    void ResetBasePanel();

    void OnJoinGame(std::shared_ptr<Pv2::RankingMultipleModel> model);
    void OnLeaveGame() { m_model = nullptr; }
    void RequestList();
    void SwitchOrderId(unsigned orderId);
    void UpdateRankingData();  // requests the data from the platform

    bool IsOnRanking() const;  // true if a ranking is running that counts rounds at this table's stake
    std::shared_ptr<Pv2::RankingBaseModel> GetDefaultModel() const;
    Pv2::RankingType GetRankingType() const;
    int GetPlayerRank() const;  // 0 if the player has no rank
    bool GetPlayerRankInfo(Pv2::RankInfo& info) const;
    bool GetRankOrderInfoList(std::vector<Pv2::RankOrderInfo>& out) const;  // the ranks of all players at the table

protected:
    void OnFrame(float) override;
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;

private:
    void Initailize();
    bool InitRankingPanel();
    void SetRankingData();
    void IsOnScoreMultipleTime();
    void SetFadeEffect(bool on);
    void SetRankinButtonTouched(bool pressed);
    void SetRankinButtonEffect(bool on);

    engine::Strong<engine::Node> m_container;
    engine::Strong<engine::Sprite> m_icon, m_flash;
    engine::Strong<PvMobile::BaseStatePanel> m_statePanel;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::shared_ptr<Pv2::RankingMultipleModel> m_model;
    int m_themeScore = 0;
    bool m_isShowing = false, m_showsIcon = false, m_isInitialised = false;
    unsigned m_rankingId = 0;  // the ranking whose data was requested last
};
