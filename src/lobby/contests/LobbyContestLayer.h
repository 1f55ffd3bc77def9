#pragma once
#include <memory>

#include "engine/Events.h"
#include "engine/tree/Layer.h"
#include "lobby/rooms/ThemeRecords.h"
#include "models/contests/PassMessageModel.h"

class BaseTableView;
namespace Pv2 {
class IUserClient;
}
namespace PvMobile {
class ContestCell;
class GameOptionCell;
}

/// The row of contest cards, which a game's room list shows in place of the rooms. It sends lobby events when the player opens or joins a
/// contest.
class LobbyContestLayer : public engine::Layer, public Pv2::PassMessageModelCallbacks, public PvMobile::ThemeHolder {
public:
    /// `gameOptionCell` is the button with which the player shows the row. It is disabled if there is no contest. It may be null.
    static LobbyContestLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, PvMobile::GameOptionCell* gameOptionCell) {
        return engine::Make<LobbyContestLayer>(std::move(userClient), gameOptionCell);
    }
    LobbyContestLayer();
    ~LobbyContestLayer() override;
    using Layer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient, PvMobile::GameOptionCell* gameOptionCell);

    // The room of a contest that the player joins from its card
    PvMobile::BasicThemeData getThemeData() const override { return m_themeData; }
    void setThemeData(PvMobile::BasicThemeData data) { m_themeData = std::move(data); }

    void OnRecvRankingInfo(unsigned rankingId) override;
    void OnRecvRankingInfoFinish() override;
    void OnThemeStateChange(const Pv2::ThemeStatNotify& notice) override;

    // The player's last tap, for the receivers of the events
    engine::Strong<PvMobile::ContestCell> selectedCell;
    bool isJoin = false;      // the tap was on the button for joining
    bool isOpenInfo = false;  // the tap was on the link to the contest's web page

private:
    void CreateTable();
    bool ReloadList();  // returns false if the list is empty
    bool PassTime();    // updates the contests' `serverTime`; returns true if one has begun or ended
    std::vector<Pv2::ConditionData> ConditionsOf(const Pv2::PreRankingInfo& contest) const;
    bool CanAfford(const Pv2::PreRankingInfo& contest) const;
    bool GoesBefore(const Pv2::PreRankingInfo& a, const Pv2::PreRankingInfo& b) const;
    void Process();
    void RebuildTable();
    void AddCell(const Pv2::PreRankingInfo& contest);

    bool Select(engine::Object* cell, bool join, bool openInfo);
    void OnCellClick(engine::Object* cell);
    void OnJoinContestClick(engine::Object* cell);
    void OnGoToPlayerNews(engine::Object* cell);
    void OnContestCountDown(engine::Node* card);
    void OnLeftGame();

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::shared_ptr<Pv2::PassMessageModel> m_model;
    engine::Weak<PvMobile::GameOptionCell> m_gameOptionCell;
    engine::Strong<BaseTableView> m_table;
    engine::Size m_tableSize;
    std::vector<Pv2::PreRankingInfo> m_contests;
    bool m_dirty = false;
    PvMobile::BasicThemeData m_themeData;
    engine::Subscription m_onCountDown, m_onLeftGame;
};
