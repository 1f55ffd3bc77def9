#pragma once
#include <deque>

#include "core/Alive.h"
#include "games/ruv2/wire/Codes.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "games/ruv2/wire/RoomRecords.h"
#include "games/table/room/RoomListManager.h"
#include "lobby/rooms/WaitJoinInfo.h"
#include "net/CommandTable.h"

namespace Ruv2 {

namespace RoomEvent {
inline constexpr engine::Event<> kJoined{"BIG_2_EVENT_JOINED"};
inline constexpr engine::Event<int> kJoinFailed{"BIG_2_EVENT_JOINFAILED"};  // carries a `Pv2::UserJoinGameResult`
inline constexpr engine::Event<int> kLeft{"BIG_2_EVENT_LEFT"};              // carries a `Pv2::LeaveGameReason`
}

/// Receives events from the command manager. `Ruv2Layer` and `PlayStage` implement it.
class Ruv2CommandMgrCallback : public Velkor::Watched {
public:
    virtual void OnNotifyGameStart() {}
    virtual void OnReceivePlayerLostLink(const PlayerLostLink&) {}
    virtual void OnReceivePlayerAgent(const AgentInfo&) {}
    virtual void OnPermitEnableAgent(unsigned /*accountId*/, bool /*isAgent*/) {}
    virtual void OnReceivePause(unsigned /*seconds*/) {}
    virtual void OnReceiveCancelHourGlass(unsigned /*accountId*/) {}
    virtual void OnAllocatedReason(RoomAllocatePermission) {}
    virtual void UpdatePendingNumber(int) {}
    virtual void OnCancelAllocated(RoomAllocatePermission) {}

protected:
    ~Ruv2CommandMgrCallback() = default;
};

/// Big Two's command manager. It keeps the server's records until they are outdated.
/// The play stage's states wait for them.
class CommandMgr : public Table::RoomListManager {
public:
    CommandMgr();
    void SetCallback(Ruv2CommandMgrCallback* callback) { m_callback = callback; }

    void Process();  // handles one command, if one is waiting
    void Clear() override;
    void ClearPlayStageInfo();
    void Reset();  // clears the flags of this class, except `m_isRejoin`

    // The room that was chosen last, and messages for a player who gets no table there, or loses it
    const ServerDefaultSetting& GetSetting() const { return m_setting; }
    PvMobile::WaitJoinInfo GetWaitJoinInfo() const;
    static std::string RefusalText(RoomAllocatePermission permission);
    static std::string RemovalText(std::uint8_t reason);  // why the server has removed the player; may be empty

    void SendRequestCancelAllocate() override { Send(U2G_CANCEL_ALLOCATE); }
    void SendRequestOpenRoomAuto() { Send(U2G_OPEN_ROOM_AUTO, MatchOption{m_setting.ChangesThree(), m_score}); }
    void SendRequestRoomInfo();  // sends nothing if the answer is already known
    void SendRequestUserInfo();  // sends nothing if the answer is already known
    void SendRequestReplacementInfo();
    void SendRequestRoundOpenInfo();
    void SendRequestPlaying();
    void SendRequestChangeThree(const Cards& cards) { Send(U2G_CHANGE_THREE, ChangeThreeInfo{cards}); }
    void SendRequestChangeFinish() { Send(U2G_CHANGE_FINISH); }
    void SendRequestDiscard(const PokerHand& hand);
    void SendRequestPass();
    void SendRequestPause() { Send(U2G_PAUSE); }
    void SendRequestCancelPause() { Send(U2G_CANCEL_PAUSE); }
    void SendRequestNextRound();
    void SendRequestContinueGame();
    void SendRequestQuitGame(LeaveRoomReason reason) { Send(U2G_QUIT_GAME, std::uint8_t{reason}); }
    void SendRequestAgent(bool on) { Send(U2G_AGENT, on); }
    void SendRequestEnableMobileAgent(bool on) { Send(U2G_MOBILE_AGENT, on); }

    bool GetPlayActionInfo(PlayActionInfo& out);  // takes the oldest action; returns false if there is none
    /// Returns why the server has refused the last play (a `PLAY_RUV2_HINT`), but only once. 0 if it hasn't.
    std::uint8_t GetActionErrorCode() { return std::exchange(m_actionErrorCode, 0); }
    /// From a round's first turn on, true if the player can't play: it isn't their turn, or the server hasn't answered their last play yet.
    bool getIsSendDiscardOrPass() const { return m_isSendDiscardOrPass; }
    void setIsSendDiscardOrPass(bool isSent) { m_isSendDiscardOrPass = isSent; }

    std::uint32_t m_score = 0;  // the chosen stake
    RoomDefaultSetting m_roomDefaultSetting;
    std::uint32_t m_magnification = 0;
    std::uint8_t m_level = 0;
    bool m_isRejoin = false;  // the player continues at another table

    std::optional<RoomInfo> m_roomInfo;
    std::optional<PlayUserInfo> m_playUserInfo;
    std::optional<SeatOrder> m_seatOrder;
    std::optional<RoundOpenInfo> m_roundOpenInfo;
    std::optional<ChangeThreeResult> m_changeResult;
    std::optional<RoundResultInfo> m_roundResult;
    std::optional<GameResultInfo> m_gameResult;
    /// Account ids of players who have made their choice in the exchange. The play stage shows this, and removes the ids.
    std::vector<std::uint32_t> m_noticeIds;
    bool m_isGameStart = false, m_isChangeStart = false, m_isChangeFinished = false;
    bool m_isRoomLeft = false;  // the player isn't at a table any more
    std::uint8_t m_leaveReason = LEAVE_NONE;

private:
    bool ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting) override;
    std::optional<std::int32_t> GetLimitMultiple(const Pv2::Poker::ComplexSetting&) const override { return std::nullopt; }
    bool TakeSetting(const Pv2::ThemeInfo& theme) override;
    void OnRoomChosen(const PvMobile::BasicThemeData* picked) override;
    void ReadCareer(Velkor::MemoryReader& reader) override;
    void TellJoined() override;

    template <class... Content>
    void Send(RequestCode code, const Content&... content) {
        SendCommand(Pv2::Command(code, content...));
    }

    static const Pv2::CommandTable<CommandMgr> kCommands;
    void CmdPermitOpenRoomAuto(std::uint8_t permission);
    void CmdPermitOpenRoomAutoCancel(std::uint8_t permission);
    void CmdReplyRoomDefaultSetting(const RoomDefaultSetting& setting);
    void OnPendingNumber(std::uint8_t players);
    void OnGameStart();
    void OnRoomInfo(const RoomInfo& info) { m_roomInfo = info; }
    void OnUserInfo(const PlayUserInfo& info) { m_playUserInfo = info; }
    void OnSeatOrder(const SeatOrder& order) { m_seatOrder = order; }
    void OnRoundOpen(const RoundOpenInfo& info);
    void OnCancelHourGlass(std::uint32_t accountId);
    void OnChangeStart() { m_isChangeStart = true; }
    void OnChangeError(std::uint8_t error);
    void OnChangeNotice(std::uint32_t accountId) { m_noticeIds.push_back(accountId); }
    void OnChangeResult(const ChangeThreeResult& result) { m_changeResult = result; }
    void OnChangeFinish();
    void OnPlayAction(const PlayActionInfo& action) { m_playActions.push_back(action); }
    void OnActionError(std::uint8_t code) { m_actionErrorCode = code; }
    void OnRoundResult(const RoundResultInfo& result) { m_roundResult = result; }
    void OnGameResult(const GameResultInfo& result) { m_gameResult = result; }
    void OnLeaveRoom(std::uint8_t reason);
    void OnLostLink(const PlayerLostLink& link);
    void OnPause(std::uint32_t seconds);
    void OnAgent(const AgentInfo& info);

    Velkor::WatchedPtr<Ruv2CommandMgrCallback> m_callback;
    ServerDefaultSetting m_setting;
    std::deque<PlayActionInfo> m_playActions;
    std::uint8_t m_actionErrorCode = 0;
    bool m_isSendDiscardOrPass = false;
};

}
