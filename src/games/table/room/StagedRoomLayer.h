#pragma once
#include "games/table/room/RoomLayer.h"
#include "games/table/stage/PlayStageBase.h"

namespace Table {

/// What a game that is played inside the lobby differs in.
struct StagedLayerRow {
    RoomLayerRow list;
    engine::Event<> leftPlay{};   // the stage wants out of the room
    engine::Event<> hideLayer{};  // calls `HideLayer`
    bool hideSwitchesLayer = true;
    int stageDepth = 99;
    const char* music = nullptr;  // at the table; null: the stage plays its own
    int musicMode = 0;            // see `PlayBackGroundMusic`
    bool reJoinsRoom = true;      // for a stage that goes on; false: its next game needs no new join
    const char* traceName = list.name;
};

/// A room list that keeps the game's play stage hidden above itself. It hears the manager's events, hands the stage one command a frame,
/// and gives it the screen, the music and the message boxes until the room is left.
class StagedRoomLayer : public RoomLayer {
public:
    StagedRoomLayer(const StagedLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<RoomListManager> manager);

    void KeyBackClicked(engine::Object* sender) override;
    void OnBackGame(engine::Object* sender) override;

protected:
    // A game's steps
    virtual PlayStageBase* MakePlayStage() = 0;
    virtual void InitGameObject() { CreateNewPlayStage(); }       // once, when the layer is ready
    virtual void OnRoomJoined() {}                                // after the stage's `InitStage`
    virtual bool HandleCommand(const Pv2::Command& command) = 0;  // false: it is dropped, and the stage doesn't get it
    virtual void StepState() = 0;
    virtual bool IsChoosing() const = 0;  // the state in which a room can be picked
    virtual void OnBackInList() = 0;      // go to that state
    /// The room has kept the player behind the loading view for long. Unless overridden: tells him, and `GiveUp`.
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
    void LeftGame();  // behind the loading view
    void LeftPlayStage() { LeftGame(); }
    /// Out of the room and back to the list, whatever the stage had in mind.
    void GiveUp();
    void ForgoReJoin() { m_mayReJoin = false; }
    /// A box that shows over the list, also when a table still covers it. With a handler it is a question.
    static void TellInList(const std::string& text, engine::Slot onOk = {});

    engine::Strong<PlayStageBase> m_playStage;

private:
    void CreateNewPlayStage();
    void ResetPlayStage();
    void GiveBackToLobby();
    void WatchForSilence();
    bool AskAtTable() const { return m_playStage && m_playStage->IsVisible() && m_playStage->AskToLeave(); }

    const StagedLayerRow m_row;
    bool m_joinPending = false;  // it came before the layer was ready
    bool m_mayReJoin = true;
    bool m_hasScreen = false;  // the stage has the boxes and the music
    bool m_wasSilent = false;  // the room that he is leaving
    std::vector<engine::Subscription> m_subscriptions;
};

}
