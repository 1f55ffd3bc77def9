#pragma once
#include "games/mahjong/stage/table/BaseMJ.h"

namespace PvMobile {
class BroadcastView;
}

namespace LumoMJ {

/// The table of the sixteen-tile game. It adds, for example, the exchange, gold cards, and what friends' tables need.
/// Tw16MJCommands.cpp handles its commands.
class Tw16MJ : public BaseMJ {
public:
    static Tw16MJ* Create() { return engine::Make<Tw16MJ>(); }
    Tw16MJ();
    ~Tw16MJ() override;
    bool Init() override;

    bool OnCommand(const Pv2::Command& command) override;
    void MainProcess(float dt) override;
    void SendArrival() override;
    void CheckChangeCard() override;
    void SendAutoPlay(bool on) override;

private:
    /// How much of a round's start has been shown. The server waits for a table that is behind, but only for a limited time. So the first
    /// draw may arrive while the deal is still being shown.
    enum class Opening { Over, Dealing, Exchanging, Arrived, Starting };

    static const Pv2::CommandTable<Tw16MJ> kCommands;

    void OnEnter() override;
    void OnExit() override;
    bool LoadResource(ResourceEnum kind) override;
    void BuildBroadcasts();
    void CheckBroadcastMessage();
    void ResetGameData();
    void AwaitLaggard();

    // Handling commands from the server
    void OnCancelAutoAssignAck(const Mj::CancelAutoAssignAck& answer);
    void OnFriendNames(const Mj::FriendNames& friends);
    void OnManualGameStart() { ResetGameData(); }
    void OnRoomKey(const Mj::RoomKey& key);
    void OnOwnerDecision(const PvMobile::tagRequest& decision);
    void OnStayResponse(const Mj::StayResponse& answer);
    void OnFirstData(const Tw16::MjServerFirstData& data);
    void OnRoleSelectEnd(const Mj::RoleSelectEnd& roles);
    void OnGameStart() override;
    void OnReplacement(const Mj::MJ_GAME_REPLACEMENT& draw) override;
    void OnItemStatus(const Tw16::TableItemStatus& status);
    void OnPlayBase(const Tw16::MjServerPlayBase& deal);
    void OnGoldCards(const Tw16::MjGoldMjCard& cards);
    void OnChangeCard(const Mj::MjChangeCardData& result);
    void OnGameArrive(const Mj::Arrive& arrival);
    void OnPlayThrow(const Mj::PlayThrow& discard);
    void OnPlayWin(const Tw16::MjServerPlayWin& win);
    void OnPlayFinish(const Mj::GameFinish& finish);
    void OnMoneyUpdate(const Mj::MoneyUpdate& update);
    void OnCMD2State(TableEvent event) override;

    // Functions for the play states
    void State_PlayInit() override;
    void ThrowSeatDice();
    void DrawSeats();
    void State_WaitPlay() override;
    void State_SortMJ() override;
    void ReplaceFlowers();
    void BeginExchange();
    void EndExchange();
    void ReadyMjCard(const Mj::MjChangeCardData& result);
    void TakeExchangedTiles(const Mj::MjChangeCardData& result);
    void StartWhenAllHaveArrived();
    void State_TINMJ();
    void State_WINMJ();
    void State_PlayResult() override;
    void EndWithoutWin();
    void State_FinalResult();

    // Handling the table's events
    void OnExchangeChosen(const Mj::MjChangeCardData& given);
    void OnResultShown();
    void OnPlayOn();
    void OnFinalReinit();
    void CloseFinalResult();

    Tw16::MjClientTableCreate m_settings;
    Tw16::MjGoldMjCard m_goldCards;
    std::vector<std::string> m_friendNames;
    std::uint32_t m_roomKey = 0;
    bool m_hasDealt = false;  // this game has had a deal
    Opening m_opening = Opening::Over;
    int m_arrivals = 0;             // number of `Arrive` commands since the deal
    bool m_awaitsExchange = false;  // the result of the exchange hasn't arrived
    engine::Strong<PvMobile::BroadcastView> m_broadcasts;
    engine::Subscription m_onExchangeChosen;
};

}
