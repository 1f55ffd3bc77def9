#pragma once
#include "engine/tree/Node.h"
#include "models/wire/contests/ContestRecords.h"
#include "ui/View.h"

class CountDownLabel;

/// A callback of a contest's card (`ContestPanel`), and the object that the callback gets as its argument.
struct LobbyContestEvent {
    engine::Slot handler;
    engine::Weak<engine::Object> sender;

    void Fire() const { handler(sender); }
};

/// The card of one contest: its picture, headline award, remaining time and stakes, and the buttons for its page and for playing.
class ContestPanel : public engine::Node {
public:
    /// `data.serverTime` must be the current time.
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
    /// Called after each tap on the `ContestCell` that contains this card. If the tap was on the turning light, which is the card's button
    /// for the contest's web page, calls the callback of `SetCallbackPlayerNews`.
    void OnCellTouched();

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
    engine::Strong<CountDownLabel> m_countdown;  // null if the contest wasn't running when the card was created
};
