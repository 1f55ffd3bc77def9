#include "lobby/missions/tasks/PrizeActivityPanelV2.h"

#include "app/gateway/UserApplication.h"
#include "app/names/SharedNames.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Particles.h"
#include "engine/scenes/Timeline.h"
#include "lobby/prizes/RewardNotice.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/motion/AnimationCreater.h"

using namespace PvMobile;
using Result = Pv2::PrizeActivityReqPrizeResult;

namespace {

constexpr char kAnimation[] = "CommonResource/Activity/MissionReceiveEffects/MissionCompleted.csb";
constexpr float kLongestAnimation = 3;  // seconds; the animation pauses while its row is scrolled out of view
constexpr int kMostParticles = 20;
constexpr float kNoticeDelay = 1;
constexpr std::uint8_t kLastCondition = 99;

constexpr const char* kRefusals[] = {"未定義", "", "任務未完成", "任務過期", "任務已領取", "查無任務", "任務類型錯誤"};  // by result
const std::map<std::uint32_t, MessageType> kRewards = {
    {1, MESSAGE_TYPE_GOLDEN_POINT}, {2, MESSAGE_TYPE_BOX}, {10, MESSAGE_TYPE_ICOIN}, {11, MESSAGE_TYPE_DIAMOND}};

int RankOf(Pv2::PokerActivityGiveType status) {
    constexpr int kRanks[] = {2, 3, 1};  // by status: tasks whose prize can be claimed come first, those whose prize was claimed last
    return status < std::size(kRanks) ? kRanks[status] : 0;
}

}

// --- Rows

bool PrizeActivityPanelV2::Admits(PrizeActivityCellEntry& entry) const {
    const Pv2::ZynPrizeDataSetting& task = entry.task;
    const bool inGame = UserApplication::sharedUserApplication()->m_gameId != 0;
    if (inGame != (task.themeId != 0)) return false;
    if (task.preActivityId != 0) {
        Pv2::PlayerAchievementsNew before;
        m_model->GetAchievement(entry.groupId, task.preActivityId, before);
        if (before.status == Pv2::PRIZE_GIVE_NONE) return false;
    }
    entry.themeName = Velkor::NarrowString(ThemeInfoManager::Instance()->GetExThemeInfo(task.themeKey).info.themeTitle);
    return true;
}

bool PrizeActivityPanelV2::SortPriority(const PrizeActivityCellEntry& a, const PrizeActivityCellEntry& b) const {
    const auto place = [](const PrizeActivityCellEntry& entry) {
        const Pv2::ZynPrizeDataSetting& task = entry.task;
        return std::tuple(entry.groupId, -std::int64_t{task.themeId}, RankOf(entry.status), task.conditionType == kLastCondition,
                          -task.conditionType, task.target);
    };
    return place(a) < place(b);
}

PrizeActivityCellBase* PrizeActivityPanelV2::CreateRow() {
    PrizeActivityCellV2* row = PrizeActivityCellV2::create(PrizeActivityCellV2::PRIZE_CELL_ACTIVITY);
    row->OnSetBtnClickCallBack({this, &PrizeActivityPanelV2::OnClickCallBack});
    return row;
}

// --- A claim

void PrizeActivityPanelV2::OnClickCallBack(PrizeActivityCellV2* row) {
    if (m_model->IsClaimOpen() || m_claimAnim) return;
    const PrizeActivityCellEntry& entry = row->GetEntry();
    Velkor::Trace::WriteInfo("GroupId[%d] activityId[%d]", entry.groupId, entry.task.activityId);
    m_model->RequestReceivePrize(entry.task.activityId);
}

void PrizeActivityPanelV2::OnRecvPrizeResult(const Result& result) {
    EndAnimation();
    if (result.result != Result::Given) {
        m_model->RequestIsHavePrizeActivity(m_model->GetGameId());  // the rows must have shown old data
        return TellPlayer(result.result < std::size(kRefusals) ? kRefusals[result.result] : "");
    }

    m_model->OnChangeReceiveStatus(result.groupId, result.activityId, Pv2::PRIZE_GIVE_RECEIVED);
    if (PrizeActivityCellEntry* entry = FindEntry(result.groupId, result.activityId)) entry->status = Pv2::PRIZE_GIVE_RECEIVED;
    for (const auto& row : m_rows) {
        if (!row->CheckGroupId(result.groupId) || !row->CheckActivityId(result.activityId)) continue;
        auto& claimed = static_cast<PrizeActivityCellV2&>(*row);
        claimed.SetReceiveType(Pv2::PRIZE_GIVE_RECEIVED);
        return StartAnimation(claimed);
    }
}

void PrizeActivityPanelV2::OnNoPrizeResult() { TellOfNoAnswer(); }

void PrizeActivityPanelV2::StartAnimation(PrizeActivityCellV2& row) {
    PlaySound(SoundFile("CommonResource/Sound/Common/MissionReceive.mp3"));
    engine::Timeline* timeline = engine::Timeline::Create(kAnimation);
    m_claimAnim = timeline && IsEntered() ? MossCreater::GetMossView(kAnimation) : nullptr;
    if (!m_claimAnim) return;
    MsgBoxMgr::GetInstance()->OnSetLock(true);
    m_claimAnim->SetAnchor(ui::kCentre);
    row.AddOverButton(m_claimAnim);
    m_claimAnim->RunAction(timeline);
    timeline->OnNamedFrame({this, &PrizeActivityPanelV2::OnAnimFinish});
    timeline->PlayFrom(0, false);
    Once("claim", kLongestAnimation, {this, &PrizeActivityPanelV2::EndAnimation});
}

void PrizeActivityPanelV2::OnAnimFinish(const std::string& frame) {
    if (frame == "end") EndAnimation();
    auto* const particles = m_claimAnim ? dynamic_cast<engine::Particles*>(m_claimAnim->Need("Particle")) : nullptr;
    if (!particles) return;
    particles->Set().total = kMostParticles;
    if (frame == "BrilliantStart") particles->SetVisible(false);
}

void PrizeActivityPanelV2::EndAnimation() {
    if (!m_claimAnim) return;
    EndTimer("claim");
    std::exchange(m_claimAnim, nullptr)->RemoveFromParent();
    MsgBoxMgr::GetInstance()->OnSetLock(false);
}

void PrizeActivityPanelV2::OnRecvPrizeInfo(Pv2::ExtraMessage message) {
    RunAction(engine::Sequence({engine::Delay(kNoticeDelay), engine::Call([message] { ShowPrizeMsg(message); })}));
}

void PrizeActivityPanelV2::ShowPrizeMsg(const Pv2::ExtraMessage& message) {
    const auto reward = kRewards.find(message.type);
    const MessageType kind = reward == kRewards.end() ? MessageType{} : reward->second;
    ActivityMessage::Instance()->AddMessage(RewardNotice("成功領取獎勵", kind, message.amount, Velkor::NarrowString(message.itemName)));
}
