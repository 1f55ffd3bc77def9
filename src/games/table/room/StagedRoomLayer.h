#pragma once
#include "games/table/room/RoomLayer.h"
#include "games/table/stage/PlayStageBase.h"

namespace Table {

/// What differs between games that are played inside the lobby.
struct StagedLayerRow {
    RoomLayerRow list;
    engine::Event<> leftPlay{};     // asks the game's page to leave the room
    engine::Event<> hideLayer{};    // calls `HideLayer`
    bool hideSwitchesLayer = true;  // `HideLayer` also leaves the game's page
    int stageDepth = 99;
    const char* music = nullptr;  // music at the table; null if the lobby's music goes on
    int musicMode = 0;            // 0 starts the music at once, 1 fades it in
    bool reJoinsRoom = true;      // after leaving the room, join it again if the stage's `GetReJoin` returns true
    const char* traceName = list.name;
};

/// A room list that also contains the game's table, the play stage. The stage is hidden at first. Once the game shows it, it covers the
/// list, and message boxes belong to it until the player is back in the list. Commands are passed to the stage one per frame.
class StagedRoomLayer : public RoomLayer {
public:
    StagedRoomLayer(const StagedLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<RoomListManager> manager);

    void KeyBackClicked(engine::Object* sender) override;
    void OnBackGame(engine::Object* sender) override;

protected:
    // What a game implements
    virtual PlayStageBase* MakePlayStage() = 0;
    virtual void InitGameObject() { CreateNewPlayStage(); }       // called once, when the layer is ready
    virtual void OnRoomJoined() {}                                // called after the stage's `InitStage`
    virtual bool HandleCommand(const Pv2::Command& command) = 0;  // returns false to keep the command from the stage
    virtual void StepState() = 0;                                 // called every frame
    virtual bool IsChoosing() const = 0;                          // true while the player can choose a room
    virtual void OnBackInList() = 0;                              // called when the player can choose a room again, and by `OnBackGame`
    /// Called when the player has waited too long behind the loading view for an answer of the room. By default, leaves the room and tells
    /// the player why.
    virtual void OnSilence();

    void Create() override;
    void Destroy() override;
    void OnReady() override;
    void Process() override;
    bool HoldsNotices() const override { return m_playStage && m_playStage->IsVisible() && m_playStage->HoldsNotices(); }
    bool IsListShown() const override { return m_playStage && !m_playStage->IsVisible(); }
    void HideLayer(engine::Object* sender) override;
    void OnClickCommonThemeCell(engine::Object* sender) override;

    void OnJoined();
    void OnJoinFailed(int result);
    virtual void OnLeft(int reason);

    void SwitchPlayStage(bool show);
    void LeftGame();  // leaves the room, and shows the loading view until the platform has answered
    void LeftPlayStage() { LeftGame(); }
    /// Leaves the room and returns to the list, even if the stage wants to join the room again.
    void GiveUp();
    void ForgoReJoin() { m_mayReJoin = false; }  // the room won't be joined again after the player has left it
    /// Shows a message box in front of the room list. While a table covers the list, the box waits. With `onOk`, it has a Cancel button,
    /// too.
    static void TellInList(const std::string& text, engine::Slot onOk = {});

    engine::Strong<PlayStageBase> m_playStage;

private:
    void CreateNewPlayStage();
    void ResetPlayStage();
    void GiveBackToLobby();
    void WatchForSilence();
    bool AskAtTable() const { return m_playStage && m_playStage->IsVisible() && m_playStage->AskToLeave(); }

    const StagedLayerRow m_row;
    bool m_joinPending = false;  // the room was joined before the layer was ready
    bool m_mayReJoin = true;
    bool m_hasScreen = false;  // message boxes belong to the stage
    bool m_wasSilent = false;  // the player is leaving because the room didn't answer
    std::vector<engine::Subscription> m_subscriptions;
};

}
