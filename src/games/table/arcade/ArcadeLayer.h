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
    const char* package = "";  // beside the one that these games share
    const char* leaveQuestion = kLeaveInRound;
    bool leavesForMain = false;  // or else for the page that the player came from

    engine::Vec2 broadcastPlace{0.5f, 0.8f}, broadcastAnchor{0.5f, 0.5f};
    int broadcastZ = 0;
};

/// A page of the lobby that is a whole game: it downloads, joins the room that fits, plays, and goes when that room is left.
/// After a failed download it has no screen, and none of the game's steps is called.
class ArcadeLayer : public PvMobile::SwitchLayerLua {
public:
    ArcadeLayer(const ArcadeLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<ArcadeManager> manager);
    ~ArcadeLayer() override;
    bool Init() override;

protected:
    // The game's steps
    virtual void InitUI() = 0;
    virtual void InitGameObject() {}  // a frame later
    virtual void ProcessCommnad();    // every frame: one command at most, for `OnCommand`
    virtual void OnCommand(const Pv2::Command&) {}
    virtual void StepGame() = 0;            // every frame, after that
    virtual bool IsInRound() const = 0;     // leaving now would break it off
    virtual void JudgeLeave() { Leave(); }  // he does want to leave
    virtual void OnRoomLeft() {}            // on every way out, perhaps twice

    // Ways out
    void KeyBackClicked(engine::Object* sender) override;
    void OnClickHideLayer();    // the back button: in a round it asks first
    void Leave();               // without a question; waits until the platform has let him go
    void OnOpenDepositLayer();  // the same, for the store
    void OnBackGame(engine::Object*) override { OnClickHideLayer(); }
    void TellAndLeave(const std::string& text);  // without a question

    // From the manager, by its events.
    virtual void OnJoinFailed(int result);
    void OnLeft(int reason);  // ends the page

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
    void LeaveAsHeWishes();

    const ArcadeLayerRow m_row;
    const engine::Strong<ArcadeManager> m_manager;
    Velkor::FiniteState<JOINSTATE> m_joinState;
    bool m_wantsOut = false, m_leavesForStore = false;
    engine::Strong<PvMobile::BroadcastView> m_broadcast;
    engine::Subscription m_onJoinFailed, m_onLeft;
};

}
