/*
 * Keeps the last diamond VIP record from the service and passes it, like the prize results, to the
 * listener. The request methods only send a command. The answers come back later through
 * ProcessCommand, which picks the handler from kCommands.
 */
#include "models/offers/DiamondVIPModel.h"

namespace Pv2 {

const CommandTable<DiamondVIPModel> DiamondVIPModel::kCommands = {
    {DIAMOND_VIP_INFO, &DiamondVIPModel::OnInfo},
    {DIAMOND_VIP_PRIZE, &DiamondVIPModel::OnPrize},
    {DIAMOND_VIP_NEW_DAY, &DiamondVIPModel::OnNewDay},
    {DIAMOND_VIP_CHANGED, &DiamondVIPModel::RequestDiamondVIPInfo},
};

void DiamondVIPModel::ProcessCommand() { ProcessNext(kCommands); }

void DiamondVIPModel::RequestDiamondVIPInfo() { SendCommand(Command(DIAMOND_VIP_INFO)); }
void DiamondVIPModel::RequestDiamondVIPPrize() { SendCommand(Command(DIAMOND_VIP_PRIZE)); }

bool DiamondVIPModel::IsHaveVIPActivity() const {
    return m_info.activeFlag || (m_info.activityFlag && Velkor::DateTime::Now() < m_info.activityTime);
}

void DiamondVIPModel::OnInfo(const DiamondVIPInfo& info) {
    m_info = info;
    m_listener.Tell(&DiamondVIPModelCallbacks::OnRecvDiamondVIPInfo, m_info);
}

void DiamondVIPModel::OnPrize(std::uint8_t result) { m_listener.Tell(&DiamondVIPModelCallbacks::OnRecvDiamondVIPPrize, result); }

void DiamondVIPModel::OnNewDay() {
    // Without activeFlag there is nothing to refresh, because IsHaveVIPActivity lets the activity
    // end by comparing activityTime with the clock.
    if (m_info.activeFlag) RequestDiamondVIPInfo();
}

}
