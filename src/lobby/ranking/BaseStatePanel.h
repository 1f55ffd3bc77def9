#pragma once
#include "models/contests/RankingBaseModel.h"
#include "ui/View.h"

namespace PvMobile {

/// Shows one ranking at a table: its name and period, three players, the time in which scores are multiplied, and a prize. The three are
/// the local player and the players just above and below, or the first three if the local player has no rank.
class BaseStatePanel : public engine::Node, public Pv2::RankingBaseModelCallbacks {
public:
    struct RankScoreInfo {
        std::int32_t rank = 0;
        std::int32_t score = 0;
        std::wstring nickname;

        // These functions return "--" if there is no value.
        std::string GetRankString() const;
        std::string GetScoreString() const;
        std::string GetRankName() const;
    };

    virtual void InitPanel(engine::Node* /*container*/, std::shared_ptr<Pv2::IUserClient>) {}
    virtual void SetRankingModel(std::shared_ptr<Pv2::RankingBaseModel> model);
    virtual void RequestCurrentRoundScore() {}

    // Update the view with the model's present data.
    void SetRankingName();
    void SetRankingDataUser();
    void UpdateAward();
    virtual void SetRankingDataRound() {}
    virtual void ShowMonsterFinalAttack() {}

    bool GetPlayerRankInfo(Pv2::RankInfo& info);
    int GetPlayerRank();
    bool IsOnScoreMultipleTime() const;

protected:
    /// The part of the layout that differs between the derived classes. Positions and distances are fractions of the panel's background
    /// picture.
    struct TableLayout {
        float fontSize;
        float firstStep, step;  // distance from the captions to the first row, and from each row to the next
        engine::Vec2 award;
        float awardScale;
        engine::Vec2 highlight;
    };
    static constexpr float kCaptionsY = 0.62f, kRankX = 0.12f, kScoreX = 0.63f;

    void InitBasePanel(std::shared_ptr<Pv2::IUserClient> userClient, const TableLayout& layout);
    static ui::Look WhiteLabel(engine::Vec2 anchor, float size);
    static ui::Look YellowLabel(engine::Vec2 anchor, float size);

    ui::View m_view;
    std::shared_ptr<Pv2::RankingBaseModel> m_model;

private:
    void InitMultipleTime(const TableLayout& layout);
    void InitTable(const TableLayout& layout);
    void UpdatePlayerRankScoreInfo();
    void SetRow(int row, const RankScoreInfo& player);
    std::string GetRechargeScore() const;
    bool IsDescAward(std::string& title, std::string& text) const;
    bool IsBiggestAward(int rank, Pv2::ExAwardData& award) const;
    void SetAwardText(const std::string& text, bool isHeadline);

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    RankScoreInfo m_own, m_ahead, m_behind;
};

}
