#pragma once
#include <bitset>
#include <optional>
#include <vector>

#include "core/StateTable.h"
#include "core/guarded/ConcurrentSequence.h"
#include "engine/Events.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/room/Allocation.h"
#include "games/mahjong/stage/roles/SeatRoles.h"
#include "games/mahjong/stage/table/AutoPlay.h"
#include "games/mahjong/stage/table/Banners.h"
#include "games/mahjong/stage/table/BounceEvent.h"
#include "games/mahjong/stage/table/HandAccount.h"
#include "games/mahjong/stage/table/MjGamePacket.h"
#include "games/mahjong/stage/table/PlayState.h"
#include "games/mahjong/stage/table/TableMusic.h"
#include "games/mahjong/stage/table/WaitHit.h"
#include "games/mahjong/views/TableScene.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "net/PlatformEnums.h"

namespace Pv2 {
class Command;
template <class Owner, class... Context>
class CommandTable;
}
namespace PvMobile {
class WaitJoinLayer;
}

namespace LumoMJ {

/// The parts of a table. `BuildOn` builds some of them, and the others are built when they are first needed.
enum ResourceEnum {
    RES_CLOTH = 0,
    RES_HUD = 1,
    RES_CLOCK = 3,
    RES_STAND_CARD = 4,
    RES_HAND = 5,
    RES_PLAYERS = 6,
    RES_HUD_PARTS = 7,
    RES_WALL = 8,
    RES_EXCHANGE = 9,
    RES_BACK_CARD = 10,
    RES_SEA = 11,
    RES_OPEN_CARD = 12,
    RES_EFFECTS = 13,
    RES_RESULT = 14,
    RES_FINAL_RESULT = 15,
    RES_PROPERTY = 16,
    RES_WAIT_JOIN = 17,
    RES_COUNT,
};

/// A mahjong table. Commands about the table take effect at once. Commands about the play become packets, which wait in a queue: for most
/// packets, the table enters a play state, and that starts the step that shows the event. BaseMJCommands.cpp handles the commands,
/// BaseMJStates.cpp has the play states.
class BaseMJ : public TableScene {
public:
    BaseMJ();
    ~BaseMJ() override;
    bool Init() override;

    // Functions for the play stage
    /// Builds the table in portions, at most one in each frame, so that no frame takes too long. Returns false until all portions are
    /// built. Call `MainProcess` only after it has returned true.
    bool BuildOn();
    bool IsReady() const { return m_isReady; }  // true if the table accepts commands
    virtual bool OnCommand(const Pv2::Command& command) = 0;
    virtual void MainProcess(float dt);

    // The event `PlayEvent::kGiveCard` calls `addGiveCard`. Nothing calls `UpdateMoney`, `RejoinGameStart` or `removeGiveCard`.
    void UpdateMoney(int amount, Pv2::CurrencyType currency);
    void RejoinGameStart();
    void addGiveCard();  // shows the `RolePreview`, a tool for artists
    void removeGiveCard();

    // The play state. A state that is set begins with the next call of `MainProcess`.
    PLAYSTATE GetPlayState() const { return m_state; }
    void SetPlayState(PLAYSTATE state) { m_state = state; }
    const MjGamePacket& getMjGP() const { return m_packet; }                           // latest packet that was taken from the queue
    bool IsAtIntake() const { return m_state == PS_PLAYING && !m_state.IsPending(); }  // true in the state in which the table takes packets
    std::size_t WaitingPackets() const { return m_mjQueue.Size() + m_notices.Size(); }
    bool GetEffectiveDowait();  // false if so many packets are queued that steps must skip most of their waits
    bool GetSelfHu() const;     // true if the next packet is a `Notify` that offers a win
    /// True if a queued packet shows that the game has gone on since the event that the player sees. The server would take a move for the
    /// answer to a newer event.
    bool IsMoveTooLate() const;

    // Members for the steps, and for parts of the table such as `AutoPlay`
    SeatRoles& Roles() { return m_roles; }
    WaitHit& GetWaitHit() { return m_waitHit; }
    Banners& GetBanners() { return m_banners; }
    BounceEvent& Bounce() { return *m_bounce; }
    HandAccount& GetAccount() { return m_account; }
    AutoPlay& GetAutoPlay() { return m_autoPlay; }
    void PlayRoleAction(int seat, int target, int action, float delay) { m_roles.PlayRoleAction(seat, target, action, delay); }
    void PlayMusic(TableMusic::MUSIC_TYPE type, bool save) { m_music.Play(type, save); }
    void TakeSeats();  // ends the seat draw, and shows each player at their seat
    void TakeWallTile(bool fromTail);
    virtual void SendArrival();  // tells the server that the deal has been shown
    virtual void CheckChangeCard() {}
    void PlayerRulePonNotifyCheck();
    void SetWinData(const Tw16::MjServerPlayWin& win);
    void RemoveGameObject();
    virtual void SendAutoPlay(bool) {}
    int getThrowCount() const { return m_throwCount; }
    int flowersToReplace = 0;
    int kongsRunning = 0;

protected:
    void OnEnter() override;
    void OnExit() override;
    virtual bool LoadResource(ResourceEnum kind);  // builds this part of the table; returns false if it exists already
    /// Calls `handle` each time the event is sent, until the table leaves the scene. `trace` is a format for the log, and gets the event's
    /// name.
    void Hear(engine::Event<> event, const char* trace, std::function<void()> handle);

    // Handling commands from the server
    bool Dispatch(const Pv2::Command& command);  // returns false if the command isn't in `kCommands`
    void Queue(const MjGamePacket& packet) { m_mjQueue.PushBack(packet); }
    void OnFirstData();
    virtual void OnGameStart();
    virtual void OnReplacement(const Mj::MJ_GAME_REPLACEMENT& draw);
    virtual void OnCMD2State(TableEvent event);

    // Functions for the play states
    /// Only for use after the first deal: returns true if the round's result has been shown, and no other round has begun.
    bool HasClosedResult() const;
    void State_WaitInit();
    virtual void State_PlayInit();
    virtual void State_WaitPlay();
    virtual void State_SortMJ();
    void State_ThrowMJ();
    virtual void State_PlayResult();
    void ThrowDice(const Mj::Dice& dice, int count, PLAYSTATE next);
    void ChangeOnEnd();
    void RoleHandler();
    void saveEffectRole();
    std::vector<engine::Strong<engine::Node>> Steps() const;  // the running steps

    // Leaving the table, and asking for the next one
    void OnLeavePlay();
    void GoBackLobby();
    void SendAllocateAssign();

    Velkor::FiniteState<PLAYSTATE, PS_UNKOWN_WAIT> m_state;
    Velkor::ConcurrentDeque<MjGamePacket> m_mjQueue;
    Velkor::ConcurrentDeque<PvMobile::tagMjPlayNotify> m_notices;
    engine::Strong<PvMobile::WaitJoinLayer> m_waitJoin;
    Tw16::MjServerPlayWin m_lastWin;
    bool m_isInCycle = false;       // a round of this game has ended, and it wasn't the last
    bool m_isContinueGame = false;  // the next game was announced before the last one's results were closed
    int m_throwCount = 0;
    int m_totalPoint = 0;  // sum of the last dice

private:
    static const Pv2::CommandTable<BaseMJ> kCommands;

    void BuildPlayers();
    void BuildHudParts();
    void BuildWaitJoin();
    void AskToLeave();
    static void SendContinueGame();

    void OnAssignAck(const Mj::AssignAck& answer);
    void OnAssignTableQuit(const Mj::TableQuitAck& answer);
    void OnPlayTake(const Mj::PlayTake& move);
    void OnPlayTin(const Mj::PlayTin& move) { Queue({TableEvent::Tin, MjGamePacket::Move(move)}); }
    void OnPlayPon(const MjGamePacket::Move& move) { Queue({TableEvent::Pon, move}); }
    void OnPlayGon(const MjGamePacket::Move& move) { Queue({TableEvent::Gon, move}); }
    void OnPlayEat(const Mj::PlayEat& move);
    void OnPlayFlower(const MjGamePacket::Move& move) { Queue({TableEvent::Flower, move}); }
    void OnPlayNotify(const PvMobile::tagMjPlayNotify& notice) { Queue({TableEvent::Notify, notice}); }
    void OnPlayPass(const Mj::PlayPass& pass);
    void OnPlayWater(const PvMobile::tagRequest& notice);
    void OnRuleNotify(const PvMobile::tagRequest& notice) { Queue({TableEvent::RuleNotify, notice}); }
    void OnPlayEmote(const Mj::Emote& emote);
    void OnNotifyBounce(const Mj::BounceNotice& notice) { m_bounce->OnNotifyBounce(notice); }
    void OnGainBounce(const Mj::BounceGain& gain) { m_bounce->OnGainBounce(gain); }
    void State_LostLink(const Mj::LostLink& link);
    void RejoinGameEnd();

    void TraceWait();
    void ResetViews();
    void BeginGame();
    void BeginWaitPlay();
    void State_MountainInit();
    void ThrowDoorDice();
    void State_DealMJ();
    void TakePacket();
    void State_GetNotify();
    template <class Step>
    void Play();  // starts a step, but only while a round is being played
    void State_PassMJ();
    void State_PlayNotify();
    void State_GetMJ();
    void State_AddFlower();
    void State_EatMJ();
    void State_PONMJ();
    void State_GONMJ();
    void State_UnderWater();
    void PlayerUnderWater();
    void State_RuleNotify() { PlayerRuleNotify(); }
    void PlayerRuleNotify();
    void State_WaiContineGame();
    void ShowWaitingCount();
    void BeginLastSecond();
    void AwaitLastSecond();

    PLAYSTATE m_currentState = PS_WAIT_INIT;  // latest state other than PS_UNKOWN_WAIT
    MjGamePacket m_packet;
    bool m_isReady = false;
    std::bitset<RES_COUNT> m_loaded;
    std::size_t m_builtPortions = 0;
    std::optional<std::uint64_t> m_builtInFrame;  // frame in which the latest portion of the table was built
    SeatRoles m_roles{*this};
    WaitHit m_waitHit{*this};
    AutoPlay m_autoPlay{*this};
    Banners m_banners;
    HandAccount m_account;
    TableMusic m_music;
    engine::Strong<BounceEvent> m_bounce;
    AllocationTimer m_allocation;
    Velkor::TimedBool m_waitHitTimer;
    std::vector<engine::Subscription> m_subscriptions;
};

}
