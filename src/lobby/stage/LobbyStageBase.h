#pragma once
#include <string>
#include <vector>

#include "app/gateway/GameClientId.h"
#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "core/FiniteState.h"
#include "core/time/AwakeLimit.h"
#include "engine/Events.h"

namespace PvMobile {

class CommonStageMenuV2;
struct BasicThemeData;
struct CommonStageMenuEntryV2;

enum class LobbyState : std::int32_t {
    Starting = 0,  // leaves a game that is still joined, or starts to connect
    Connecting = 1,
    Preparing = 2,  // waits for what the first page needs
    Ready = 3,
    Joining = 4,  // joins the room of Big Two in which the slot machine is played (the party)
    Joined = 5,
    Ended = 10,  // on the way back to the login stage
};

/// The base of the lobby's stage. It handles the platform's notifications, and joins the room that the player taps.
class LobbyStageBase : public StageBase, public GameStage {
public:
    LobbyStageBase();
    ~LobbyStageBase() override;
    bool Init() override;

    void StageBegin() override;
    void StageEnd() override;
    void KeyBackClicked() override;

    void OnConnected() override;
    void OnConnectFailed(bool& reconnect, std::uint32_t& delayMs) override;
    void OnAccessDenied() override;
    void OnDisconnected() override;
    void OnJoined(GameClientId gameClientId) override;
    void OnJoinFailed(GameClientId gameClientId) override;
    void OnLeft(GameClientId gameClientId) override;
    void OnCommand(PvMobile::GameClientId, const Pv2::Command& command) override { OnCommandToGame(command); }
    void OnReceiveLoginCount(std::uint32_t count) override;
    void OnReceiveDepositValue(std::uint32_t value) override;
    void ParseEvent(const GameEvent& event) override;

    LobbyState GetState() const { return m_state; }
    CommonStageMenuV2* GetMenu() const { return m_menu; }  // null until the lobby is ready

    /// Adds two copies of a picture that scroll to the right forever, by one picture width in `seconds`.
    static void RunBgWave(engine::Node& node, engine::Vec2 position, const std::string& picture, float seconds);

protected:
    virtual void OnCommandToGame(const Pv2::Command&) = 0;
    virtual void AddLobbyEvent() {}
    virtual void RemoveLobbyEvent() {}
    virtual void OnMoreGameHideEvent() {}
    virtual void OnQueryCommentApp() {}
    virtual void AddCustomLayer(CommonStageMenuEntryV2&) {}  // registers pages with the menu, before it shows the first one

    void CreateCommonStageMenu(CommonStageMenuEntryV2 entry, engine::Callback<void()> onShown);  // takes three frames
    /// Registers the pages of the games that scripts draw. Call this after the native games have got their command managers, because it
    /// skips games that have one. The pages of friends' tables, and of games that the catalogue lists as new, need no registration.
    void AddCrossGameLayer(const CommonStageMenuEntryV2& entry);
    void AddServiceLayer();
    /// Call this in each `StageProcess` until it returns true. Then it is known whether the lobby hides some features from the player, as
    /// it does from new players (see `Whitelisting`). If the platform doesn't answer in time, nothing is hidden.
    bool IsWhitelistDataReady();
    void OnLeaveGame();  // signs out
    void End(std::string message);
    bool HasEnded() const { return m_state.Latest() == LobbyState::Ended; }

    Velkor::FiniteState<LobbyState> m_state;
    engine::Strong<engine::Node> m_rootLayer;
    engine::Strong<CommonStageMenuV2> m_menu;
    std::string m_message;       // why the lobby has ended
    bool m_isConnected = false;  // set by `OnConnected`, which is called after the catalogue of games has been read

private:
    void AddBaseEvent();
    void RemoveBaseEvent();
    static void SendRequestDepositRelativeStats();
    void RequestWhitelistData();
    void ShowMenu(CommonStageMenuV2* menu, CommonStageMenuEntryV2 entry);

    void OnAutoThemeClick();
    void OnOptionalCellClick(engine::Node* cell);
    void OnContestThemePlayClick(engine::Node* cell);
    void OnEnterParty();
    void LeaveParty();
    void OnPurchaseEvent();

    bool m_isLoginCountReceived = false;
    bool m_isDepositValueReceived = false;
    Velkor::AwakeLimit m_whitelistLimit;
    std::vector<engine::Subscription> m_events;
};

}
