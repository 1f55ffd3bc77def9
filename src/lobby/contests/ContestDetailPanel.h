#pragma once
#include "lobby/pages/CommonLayer.h"
#include "models/player/AvatarChangerModel.h"
#include "models/wire/contests/ContestRecords.h"
#include "net/records/PokerThemes.h"

/// One contest on three tabs: the way in, the ranking and the awards. It shows what the contest model knew when it was made.
class ContestDetailPanel : public PvMobile::CommonLayer, public Pv2::AvatarChangerModelCallbacks {
public:
    enum Tab { TAB_PLAY = 0, TAB_AWARD = 1, TAB_CONDITION = 3 /* has no button */, TAB_RANK = 4 };

    /// The sender is the row of cards, whose selected one is meant. Any other stands for the contest that was shown last.
    static ContestDetailPanel* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Object* sender) {
        return engine::Make<ContestDetailPanel>(std::move(userClient), sender);
    }
    ContestDetailPanel();
    using CommonLayer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient, engine::Object* sender);

    void SelectItem(int tab) override;
    void OnBtnRankDetailClick();  // opens the contest's web page
    const Pv2::PreRankingInfo& getPreRankingInfo() const { return m_contest; }
    void setPreRankingInfo(Pv2::PreRankingInfo contest) { m_contest = std::move(contest); }

    void OnRecvMultiPlayerAvatar(const std::vector<Pv2::PlayerAvatar>& avatars) override;

protected:
    void Create() override;
    void Destroy() override { m_pages.clear(); }
    void OnCloseClick(engine::Object* sender) override;
    void OnMemoClick(engine::Object*) override {}

private:
    void ReadContest(const Pv2::PreRankingInfo& contest);
    void RequestAvatar();
    engine::Node* CreatePage(int tab) const;  // null: there is no such tab
    engine::Node* CreatePlayPanel() const;
    engine::Node* CreateAwardTable() const;
    engine::Node* CreateConditionTable() const;

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    bool m_hasData = false, m_joinClicked = false;
    Pv2::PreRankingInfo m_contest;
    Pv2::Poker::BaseThemeInfo m_theme;
    std::vector<Pv2::ConditionData> m_conditions;
    Pv2::ConditionDescriptionGroup m_descriptions;
    Pv2::AwardDescriptionGroup m_awards;  // in their order
    Pv2::PlayerRankInfo m_standing;
    std::map<int, engine::Strong<engine::Node>> m_pages;  // those that have been shown
};
