#pragma once
#include "lobby/pages/CommonLayer.h"
#include "models/player/AvatarChangerModel.h"
#include "models/wire/contests/ContestRecords.h"
#include "net/records/PokerThemes.h"

/// The page of one contest, with tabs for playing, the ranking and the awards. It shows the data that the contest model had when the page
/// was created.
class ContestDetailPanel : public PvMobile::CommonLayer, public Pv2::AvatarChangerModelCallbacks {
public:
    enum Tab { TAB_PLAY = 0, TAB_AWARD = 1, TAB_CONDITION = 3 /* has no button: the play tab shows the conditions */, TAB_RANK = 4 };

    /// `sender` is the `LobbyContestLayer` on which the player has tapped a contest. With any other sender, the page shows the contest
    /// that was open last.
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
    engine::Node* CreatePage(int tab) const;  // null if there is no such tab
    engine::Node* CreatePlayPanel() const;
    engine::Node* CreateAwardTable() const;
    engine::Node* CreateConditionTable() const;

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    bool m_hasData = false, m_joinClicked = false;
    Pv2::PreRankingInfo m_contest;
    Pv2::Poker::BaseThemeInfo m_theme;
    std::vector<Pv2::ConditionData> m_conditions;
    Pv2::ConditionDescriptionGroup m_descriptions;
    Pv2::AwardDescriptionGroup m_awards;  // sorted by `orderIndex`
    Pv2::PlayerRankInfo m_standing;
    std::map<int, engine::Strong<engine::Node>> m_pages;  // the pages that have been shown, by tab
};
