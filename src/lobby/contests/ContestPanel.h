#pragma once
#include "engine/tree/Node.h"
#include "models/wire/contests/ContestRecords.h"
#include "ui/View.h"

class CountDownLabel;

/// What a card calls, and with what.
struct LobbyContestEvent {
    engine::Slot handler;
    engine::Weak<engine::Object> sender;

    void Fire() const { handler(sender); }
};

/// One contest's card: its picture, headline award, time left and stakes, and the buttons for its detail and for playing it.
class ContestPanel : public engine::Node {
public:
    /// The record's server time is the present one.
    static ContestPanel* create(const Pv2::PreRankingInfo& data, bool enoughMoney, engine::Size size) {
        return engine::Make<ContestPanel>(data, enoughMoney, size);
    }
    ContestPanel();
    ~ContestPanel() override;
    using Node::Init;
    bool Init(const Pv2::PreRankingInfo& data, bool enoughMoney, engine::Size size);
    static engine::Size BackgroundSize();

    void SetCallback(LobbyContestEvent info) { m_info = std::move(info); }
    void SetCallback(LobbyContestEvent join, bool joinEnabled);
    void SetCallbackPlayerNews(LobbyContestEvent playerNews) { m_playerNews = std::move(playerNews); }
    void UpdateScoreDescription(const std::string& stakes);
    void UpdateBetDescription(const std::string& bets);

    const Pv2::PreRankingInfo& getData() const { return m_data; }
    void setData(Pv2::PreRankingInfo data) { m_data = std::move(data); }
    bool getIsRunning() const { return m_running; }
    Velkor::TimeSpan GetRemainTime() const;

    void OnClickContestInfo();
    void OnClickJoinContest();
    void OnClickGoToPlayerNews() { IsGoToPlayerNews(true); }
    void IsGoToPlayerNews(bool goes) { m_goToPlayerNews = goes; }
    void OnCellTouched();  // reports a tap that was on the light

protected:
    void OnFrame(float) override;

private:
    void ShowAward();
    void ShowExtraAward();
    void WriteStakes(const std::string& text);

    Pv2::PreRankingInfo m_data;
    bool m_running = false, m_goToPlayerNews = false, m_joinEnabled = false;
    LobbyContestEvent m_info, m_join, m_playerNews;
    PvMobile::ui::View m_view;
    engine::Strong<CountDownLabel> m_countdown;  // only while it ran when the card was made
};
