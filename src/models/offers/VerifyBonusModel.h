/*
 * Declares a model that is polled: a request or an answer changes the state, and the bonus record
 * is worth reading only in one of those states.
 */
#pragma once
#include "models/base/PokerServiceModel.h"
#include "models/wire/offers/VerifyBonus.h"

namespace Pv2 {

class VerifyBonusModelCallbacks : public Velkor::Watched {};  // the model reports nothing

/// The bonus that players get for verifying their account.
class VerifyBonusModel : public PokerServiceModel, public HasCallback<VerifyBonusModelCallbacks> {
public:
    enum class State { Idle, Requested, Received, NothingToClaim };

    using PokerServiceModel::PokerServiceModel;
    void Stop() override { ResetCallback(); }
    void ProcessCommand() override;

    void RequestBonusInfo();
    State GetState() const { return m_state; }
    // Read this only while GetState returns Received. OnNone changes the state but leaves an
    // earlier bonus in m_bonus.
    const PokerOperation::VerifyBonus& GetBonus() const { return m_bonus; }

private:
    static const CommandTable<VerifyBonusModel> kCommands;
    void SendVerifyBonusCommand(const Command& command);
    void OnBonus(const PokerOperation::VerifyBonus& bonus);
    void OnNone() { m_state = State::NothingToClaim; }

    PokerOperation::VerifyBonus m_bonus;
    State m_state = State::Idle;
};

}
