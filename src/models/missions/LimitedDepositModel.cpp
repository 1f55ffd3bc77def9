/*
 * Requests the limited deposit offers, stores the answer and passes it to the listener. An empty
 * list is stored too, and means that there is no limited mission.
 */
#include "models/missions/LimitedDepositModel.h"

namespace Pv2 {

const CommandTable<LimitedDepositModel> LimitedDepositModel::kCommands = {
    {LIMITED_DEPOSIT_OFFERS, &LimitedDepositModel::OnOffers, "S2U_SEND_LIMITED_DEPOSIT_DATA"},
};

void LimitedDepositModel::Stop() {
    // Clear reaches the view through the listener, so the listener is removed afterwards.
    Clear();
    m_listener.Set(nullptr);
}

void LimitedDepositModel::ProcessCommand() { ProcessNext(kCommands); }

void LimitedDepositModel::Clear() {
    m_hasLimitedMission = false;
    m_listener.Tell(&LimitedDepositModelCallbacks::Clear);
}

void LimitedDepositModel::RequestLimitedMission() { SendCommand(Command(LIMITED_DEPOSIT_OFFERS)); }

void LimitedDepositModel::OnOffers(const std::vector<LimitedDepositPrize>& offers) {
    m_prizes = offers;
    m_hasLimitedMission = !m_prizes.empty();
    m_listener.Tell(&LimitedDepositModelCallbacks::OnRecvMissionNotify, m_prizes);
}

}
