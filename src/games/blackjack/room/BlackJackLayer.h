/*
 * Leads a player from blackjack's room list to a table and back, as a small state machine.
 * StepState runs m_state through the rows of kStates, and returning to the list sets
 * BJ_WAIT_CHOOSE, the one state in which IsChoosing is true. The page holds its command manager
 * for its whole life.
 */
#pragma once
#include "games/blackjack/room/CommandMgr.h"
#include "games/table/room/StagedRoomLayer.h"
#include "games/table/stage/States.h"

namespace BlackJack {

/// Blackjack's page in the lobby: the room list, and the table that covers it during a game.
class BlackJackLayer : public Table::StagedRoomLayer {
public:
    static BlackJackLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);
    BlackJackLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr);

private:
    enum class BJState { BJ_INIT, BJ_WAIT_CHOOSE, BJ_WAIT_JOIN_FULL, BJ_START_PLAY, BJ_REFUSED };
    // One row for each of the five BJState values, so a new state needs a row here too.
    static const Table::StateRow<BlackJackLayer> kStates[5];

    void InitGameData() override;
    std::string GetOptionText(const PvMobile::BasicThemeData& automaticRoom) const override;
    bool WantsCareer() const override { return false; }
    Table::PlayStageBase* MakePlayStage() override;

    bool HandleCommand(const Pv2::Command& command) override;
    void RecvAllcated(const AllocatedResult& answer);
    void OnLeft(int reason) override;

    void StepState() override { Table::StepStates(*this, m_state, kStates); }
    bool IsChoosing() const override { return m_state == BJState::BJ_WAIT_CHOOSE; }
    void OnBackInList() override { m_state = BJState::BJ_WAIT_CHOOSE; }
    void AwaitTable();
    void StartPlay();

    const engine::Strong<CommandMgr> m_commandMgr;
    Velkor::FiniteState<BJState> m_state;
};

}
