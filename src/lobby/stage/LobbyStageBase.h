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
    Starting = 0,  // leaves a table that is still joined
    Connecting = 1,
    Preparing = 2,  // waits for what the first page needs
    Ready = 3,
    Joining = 4,  // a party's table
    Joined = 5,
    Ended = 10,  // on the way back to the login stage
};

/// What the lobby does whatever the product: it hears the platform, and turns a tap on a room into a request to join it.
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

    /// Two copies of a picture that scroll to the right for ever, by its width in the time given.
    static void RunBgWave(engine::Node& node, engine::Vec2 position, const std::string& picture, float seconds);

protected:
    virtual void OnCommandToGame(const Pv2::Command&) = 0;
    virtual void AddLobbyEvent() {}
    virtual void RemoveLobbyEvent() {}
    virtual void OnMoreGameHideEvent() {}
    virtual void OnQueryCommentApp() {}
    virtual void AddCustomLayer(CommonStageMenuEntryV2&) {}  // the menu is there, and has shown no page yet

    void CreateCommonStageMenu(CommonStageMenuEntryV2 entry, engine::Callback<void()> onShown);  // over three frames
    void AddCrossGameLayer(const CommonStageMenuEntryV2& entry);  // for each listed game that has no command manager yet
    void AddServiceLayer();
    /// To be asked every frame. An answer that doesn't come in time counts as one above the limits: the list doesn't hold for him.
    bool IsWhitelistDataReady();
    void OnLeaveGame();  // signs out
    void End(std::string message);
    bool HasEnded() const { return m_state.Latest() == LobbyState::Ended; }

    Velkor::FiniteState<LobbyState> m_state;
    engine::Strong<engine::Node> m_rootLayer;
    engine::Strong<CommonStageMenuV2> m_menu;
    std::string m_message;       // why the lobby has ended
    bool m_isConnected = false;  // as the application's core has told, which by then has read the catalogue of games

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
