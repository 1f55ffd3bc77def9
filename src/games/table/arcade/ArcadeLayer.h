#pragma once
#include <memory>

#include "app/names/LobbyLayerType.h"
#include "games/table/arcade/ArcadeManager.h"
#include "games/table/views/Idioms.h"
#include "ui/layers/SwitchLayerLua.h"

namespace Pv2 {
class IUserClient;
}
namespace PvMobile {
class BroadcastView;
}

namespace Table {

struct ArcadeLayerRow {
    const char* name = "";
    PvMobile::LOBBY_LAYER_TYPE type = PvMobile::LOBBY_LAYER_NONE;
    const char* package = "";  // the game's own package; the page also loads `CrossCommonResource.zip`
    const char* leaveQuestion = kLeaveInRound;
    bool leavesForMain = false;  // if true, leaving opens the lobby's main page, not the page that the player came from

    engine::Vec2 broadcastPlace{0.5f, 0.8f}, broadcastAnchor{0.5f, 0.5f};
    int broadcastZ = 0;
};

/// A page of the lobby that contains a whole game. It downloads the game's packages, joins the room that fits the player's money, and
/// closes when the room is left. If the download fails, the page stays empty, and `InitUI` isn't called.
class ArcadeLayer : public PvMobile::SwitchLayerLua {
public:
    ArcadeLayer(const ArcadeLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<ArcadeManager> manager);
    ~ArcadeLayer() override;
    bool Init() override;

protected:
    // What a game implements
    virtual void InitUI() = 0;
    virtual void InitGameObject() {}  // called one frame after `InitUI`
    virtual void ProcessCommnad();    // called every frame in the room; passes at most one command to `OnCommand`
    virtual void OnCommand(const Pv2::Command&) {}
    virtual void StepGame() = 0;            // called every frame after `ProcessCommnad`
    virtual bool IsInRound() const = 0;     // true if leaving now would interrupt a round
    virtual void JudgeLeave() { Leave(); }  // called at the table when the player asks to leave or closes the message of `TellAndLeave`
    virtual void OnRoomLeft() {}            // called when the room is left, and when the page closes

    // Leaving the page
    void KeyBackClicked(engine::Object* sender) override;
    void OnClickHideLayer();    // handles the back button; during a round, asks the player before leaving
    void Leave();               // asks no question; leaves the room if one is joined, and then closes the page
    void OnOpenDepositLayer();  // leaves the room if one is joined, and then opens the store
    void OnBackGame(engine::Object*) override { OnClickHideLayer(); }
    void TellAndLeave(const std::string& text);  // shows a message, and leaves when the player has closed it

    // Notifications of the game's `ArcadeManager`
    virtual void OnJoinFailed(int result);
    void OnLeft(int reason);  // closes the page

    void Create() override;
    void Destroy() override;

    bool HasScreen() const { return m_broadcast != nullptr; }
    std::uint32_t Money() const;

    const std::shared_ptr<Pv2::IUserClient> m_userClient;

private:
    enum JOINSTATE { JOIN_WAIT_THEME, JOIN_REQUESTED, JOIN_DONE };

    bool IsReady(float dt) final;
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) final;
    void OnNotReady() final;
    void OnReady() final;
    void LayerProcess(float dt) final;
    bool IsAtMachine() const;
    void LeaveOnRequest();

    const ArcadeLayerRow m_row;
    const engine::Strong<ArcadeManager> m_manager;
    Velkor::FiniteState<JOINSTATE> m_joinState;
    bool m_wantsOut = false, m_leavesForStore = false;
    engine::Strong<PvMobile::BroadcastView> m_broadcast;
    engine::Subscription m_onJoinFailed, m_onLeft;
};

}
