#pragma once
#include "games/dragon/wire/Records.h"
#include "games/table/arcade/ArcadeManager.h"
#include "net/CommandTable.h"

namespace DragonShoot {

/// Notifications about received records, and about joining and leaving the room. The records themselves are in `DSCommandMgr::Last`.
class DSCommandMgrCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvArcadeSetting() {}
    virtual void OnRecvArcadeBetResult() {}
    virtual void OnRecvArcadeDealResult() {}
    virtual void OnRecvArcadeGameResult() {}  // not called for adjacent cards, which end the round without a third card
    virtual void OnRecvFlushFeverSetting() {}
    virtual void OnRecvFlushFeverStart() {}
    virtual void OnRecvFlushFeverEnd() {}
    virtual void OnRecvFlushFeverBonus() {}
    virtual void OnRecvFlushFeverAdd() {}
    virtual void OnRecvCrashBonusSetting() {}
    virtual void OnRecvBonusPlayerData() {}
    virtual void OnRecvBonusAward() {}

    virtual void OnJoined(const Pv2::ThemeInfo& theme) = 0;
    virtual void OnJoinFailed(Pv2::UserJoinGameResult result) = 0;
    virtual void OnLeft(Pv2::LeaveGameReason reason) = 0;

protected:
    ~DSCommandMgrCallbacks() = default;
};

/// The last record of each kind.
struct Received {
    ArcadeSetting setting;
    ArcadeBetResult bet;
    ArcadeDealResult deal;
    ArcadeGameResult game;
    FlushFeverSetting feverSetting;
    FlushFeverStart feverStart;
    FlushFeverEnd feverEnd;
    FlushFeverBonus feverBonus;
    FlushFeverAdd feverAdd;
    CrashBonusSetting crashSetting;
    BonusPlayerData collection, completedCollection;
    BonusAward award;
};

/// Dragon-gate's command manager. It also decodes the commands, and keeps the last record of each kind.
class DSCommandMgr : public Table::ArcadeManager {
public:
    DSCommandMgr();

    void SetCallbacks(DSCommandMgrCallbacks* listener) { m_Callbacks = listener; }
    void RemoveCallbacks(const DSCommandMgrCallbacks* listener);  // does nothing if another listener has been set since
    const DSCustomStatus& GetRoomStatus() const { return m_roomStatus; }
    /// Finds the room with the highest grade. If several have it, the highest order decides. Leaves `out` unchanged if there is none.
    void GetMaxTheme(Pv2::ThemeInfo& out) const;

    void ProcessCommand();  // called every frame; handles at most one command
    const Received& Last() const { return m_last; }
    void Clear() override;

    void SendRequestArcadeBet(const ArcadeBetRequest& request);  // also forgets the last round's result
    void SendRequestArcadeDeal() { SendCommand(Pv2::Command(Code::Deal)); }
    void SendRequestArcadeLastCard(const ArcadeShootRequest& request) { SendCommand({Code::LastCard, request}); }
    void NotifyLeftTheme() override { SendCommand(Pv2::Command(Code::Leave)); }
    void SendCommand(const Pv2::Command& command) override;

private:
    static const Pv2::CommandTable<DSCommandMgr> kCommands;

    std::optional<Table::RoomTerms> ReadTerms(const Pv2::ThemeInfo& theme) const override;
    void TakeSetting(const Pv2::ThemeInfo& chosen) override { ReadCustomInfo(chosen, m_roomStatus); }
    void TellJoined() override;
    void TellJoinFailed(Pv2::UserJoinGameResult result) override;
    void TellLeft(Pv2::LeaveGameReason reason) override;
    void Tell(void (DSCommandMgrCallbacks::*news)()) const;

    void OnSetting(const ArcadeSetting& setting);
    void OnBet(const ArcadeBetResult& bet);
    void OnDeal(const ArcadeDealResult& deal);
    void OnResult(const ArcadeGameResult& game);
    void OnCrashSetting(const CrashBonusSetting& setting);
    void OnCollection(const BonusPlayerData& collection);
    void OnAward(const BonusAward& award);
    void OnFeverSetting(const FlushFeverSetting& setting);
    void OnFeverStart(const FlushFeverStart& start);
    void OnFeverEnd(const FlushFeverEnd& end);
    void OnFeverBonus(const FlushFeverBonus& bonus);
    void OnFeverAdd(const FlushFeverAdd& add);

    Velkor::WatchedPtr<DSCommandMgrCallbacks> m_Callbacks;
    DSCustomStatus m_roomStatus;
    Received m_last;
};

}
