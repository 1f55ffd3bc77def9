/*
 * Chooses the kind of cell for the mission list at a table and in the lobby, and handles what is
 * particular to each. At a table, a tap on a mission leads to a request to take it, or to a
 * question whose confirmation sends the request to give it up. Lobby cells get no tap callback
 * here; that panel instead announces the prize of a claimed box.
 */
#include "lobby/missions/boxes/BoxMissionPanel.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "lobby/missions/boxes/BoxMissionCell.h"
#include "lobby/missions/boxes/BoxMissionCellV2.h"
#include "models/StarAgent.h"
#include "script/LuaConnecter.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

using Velkor::Sprintf;

constexpr char kOutfitCode[] = "10020002";

}

// --- At a table

BoxMissionCellBase* BoxMissionPanel::CreateProgressCell(const Pv2::NewBoxSetting& season) { return BoxMissionCell::CreatePrograss(season); }

BoxMissionCellBase* BoxMissionPanel::CreateMissionCell(const BoxMissionCellEntry& entry) {
    BoxMissionCell* cell = BoxMissionCell::CreateMission(entry);
    cell->SetCallback({this, &BoxMissionPanel::OnCellClick});
    return cell;
}

void BoxMissionPanel::OnCellClick(BaseCell* cell) {
    if (!IsWholeChainVisible() || (m_detailPanel && m_detailPanel->IsVisible())) return;
    // Cell 1 stands for m_entries[0]. An index of 0 would become -1 and wrap to a huge value,
    // which the range check in DoOnClickSelectMission refuses.
    DoOnClickSelectMission(static_cast<std::size_t>(cell->getIndex() - 1));
}

void BoxMissionPanel::DoOnClickSelectMission(std::size_t index) {
    engine::Log(Sprintf("DoDoOnClickSelectMission %d", index));
    // Finished missions do not react, and neither do those in a state other than the two handled
    // below, such as TASK_STATE_CONSUME.
    if (index >= m_entries.size() || m_entries[index].done) return;
    const BoxMissionCellEntry& entry = m_entries[index];
    if (entry.state == Pv2::TASK_STATE_NOT_TAKEN) {
        const std::uint32_t most = m_model->GetSetting().maxTaken;
        // With a limit of 3 and three missions taken, the player gets a message and no request is
        // sent. std::cmp_equal compares the signed count with the unsigned limit by value.
        if (std::cmp_equal(std::ranges::count(m_entries, Pv2::TASK_STATE_TAKEN, &BoxMissionCellEntry::state), most))
            return TellPlayer(Sprintf("一次最多只能接%d個任務", most));
        m_requestedStates[entry.taskId] = Pv2::TASK_STATE_TAKEN;
        const Pv2::BoxMissionRequestItem take{entry.settingId, entry.taskId, 1};
        m_model->RequestChangeState(&take);
    } else if (entry.state == Pv2::TASK_STATE_TAKEN) {
        // Kept in a member because the answer comes after this method has returned. The last field
        // is 0 to give up and 1 to take.
        m_giveUp = {entry.settingId, entry.taskId, 0};
        AskPlayer("累積的進度不會保留，\n確定要放棄任務嗎?", {this, &BoxMissionPanel::AbortMission});
    }
}

void BoxMissionPanel::AbortMission() {
    m_requestedStates[m_giveUp.taskId] = Pv2::TASK_STATE_NOT_TAKEN;
    m_model->RequestChangeState(&m_giveUp);
}

// --- In the lobby

BoxMissionCellBase* BoxMissionPanelV2::CreateProgressCell(const Pv2::NewBoxSetting& season) {
    return BoxMissionCellV2::CreatePrograss(season);
}

BoxMissionCellBase* BoxMissionPanelV2::CreateMissionCell(const BoxMissionCellEntry& entry) {
    return BoxMissionCellV2::CreateMission(entry);
}

void BoxMissionPanelV2::OnBoxClaimed(const Pv2::NewBoxAwardData& award, const Pv2::BoxMissionAwardResult& result) {
    // Most prizes need only their name and count. The outfit's message instead uses the packet
    // number and the days from the claim's result, and only this path asks the Lua side for new
    // star data.
    if (award.prizeCode != kOutfitCode)
        return TellNews(Sprintf("恭喜獲得%s X %d，虛寶稍後請至領取專區確認。", Velkor::NarrowString(award.name), award.count));

    const StarAgent& stars = *StarAgent::Instance();
    const StarAgent::RolePacket packet = stars.getPacketByPacketNo(static_cast<int>(result.packetNo));
    TellNews(
        Sprintf("恭喜獲得\n%s %s%d日套裝\n請至【換明星】更換造型", stars.getRoleInfoByRoleID(packet.role).name, packet.name, result.days));
    LuaConnecter::GetInstance()->TryLuaCall("MallModel", "RequestStarUserInfo");
}

}
