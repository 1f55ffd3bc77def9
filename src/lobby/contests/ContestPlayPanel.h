#pragma once
#include "engine/tree/Node.h"
#include "lobby/rooms/ThemeRecords.h"
#include "models/wire/contests/ContestRecords.h"
#include "ui/View.h"

namespace PvMobile {

/// The tab for playing a contest: its conditions, its headline award, the player's standing, the choice of a stake, and the start button.
class ContestPlayPanel : public engine::Node, public ThemeHolder {
public:
    /// `joinClicked` is meant for players who have tapped the join button of a `ContestPanel`. With it, at card games, the start button
    /// takes the last of the contest's stakes, whatever stake the player has chosen with the arrows. The app always passes false, because
    /// that join button joins a room at once.
    static ContestPlayPanel* create(bool joinClicked, const Pv2::ConditionDescriptionGroup& conditions,
                                    const Pv2::AwardDescription& headline, float tabBarHeight) {
        return engine::Make<ContestPlayPanel>(joinClicked, conditions, headline, tabBarHeight);
    }
    using Node::Init;
    bool Init(bool joinClicked, const Pv2::ConditionDescriptionGroup& conditions, const Pv2::AwardDescription& headline,
              float tabBarHeight);

    // Call the three `Update…` functions in the order in which they are declared.
    void UpdateThemeInfo(const Pv2::Poker::BaseThemeInfo& theme) { m_themeName = theme.themeName; }
    void UpdatePreRankingInfo(const std::vector<Pv2::ConditionData>& conditions);
    void UpdatePlayerRankInfo(const Pv2::PlayerRankInfo& standing);

    BasicThemeData getThemeData() const override { return m_themeData; }  // the room that the start button has chosen
    void setThemeData(BasicThemeData data) { m_themeData = std::move(data); }

private:
    void CreateConditionPanel(const Pv2::ConditionDescriptionGroup& conditions);
    void CreateNewChangeThreePanel(const Pv2::AwardDescription& headline);
    void CreatePokerUI();
    void CreateCasinoUI();
    void SetContestScore(std::size_t index);  // an index past the end wraps around
    void OnBtnAddScoreClick() { SetContestScore(m_index + 1); }
    void OnBtnSubScoreClick() { SetContestScore(m_index + m_scores.size() - 1); }
    void OnBtnStartClick();

    ui::View m_view;
    bool m_joinClicked = false;
    std::string m_themeName;
    std::vector<int> m_scores;
    std::size_t m_index = 0;
    BasicThemeData m_themeData;
};

}
