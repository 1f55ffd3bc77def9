/*
 * Finds out whether the player can still get the verification bonus. The outcome is kept as a
 * state, which the owner reads with GetState, since no listener is told.
 */
#include "models/offers/VerifyBonusModel.h"

#include "net/IUserClient.h"
#include "net/records/UserRecords.h"

namespace Pv2 {

const CommandTable<VerifyBonusModel> VerifyBonusModel::kCommands = {
    {PokerOperation::VERIFY_BONUS_INFO, &VerifyBonusModel::OnBonus},
    {PokerOperation::VERIFY_BONUS_NONE, &VerifyBonusModel::OnNone},
};

void VerifyBonusModel::ProcessCommand() { ProcessNext(kCommands); }

void VerifyBonusModel::RequestBonusInfo() {
    // A verified player gets the same outcome as from VERIFY_BONUS_NONE, without a command. If
    // there is no user client, the service is asked.
    if (const auto user = GetUserClient(); user && user->GetUserStatus().verified) return OnNone();
    SendVerifyBonusCommand(Command(PokerOperation::VERIFY_BONUS_INFO));
    m_state = State::Requested;
}

void VerifyBonusModel::SendVerifyBonusCommand(const Command& command) { SendWhileAvailable(command, "VerifyBonus not Running %d"); }

void VerifyBonusModel::OnBonus(const PokerOperation::VerifyBonus& bonus) {
    m_bonus = bonus;
    m_state = State::Received;
}

}
