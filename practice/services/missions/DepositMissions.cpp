/*
 * Answers three client commands about deposit groups: which groups are open, how far a player has
 * come in one group, and the claim of a single step. The groups are read once in the constructor.
 * After that only the players' deposit totals, raised by Deposit, and the sets of paid steps,
 * filled by Claim, change. A claim compares the total with the step's target and takes nothing
 * from it, so one total can earn several steps.
 */
#include "practice/services/missions/DepositMissions.h"

#include "models/base/Lookup.h"
#include "practice/Hub.h"

namespace practice {

using namespace Pv2;

namespace {

const Module::Kind s_kind = Module::Kind::Of<DepositMissions>("depositMissions");

}

void DepositMissions::Step::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("target", target);
    v.List16("prizes", prizes);
}

void DepositMissions::Group::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Text("name", name);
    period.Fields(v);
    v.List16("steps", steps);
}

const CommandTable<DepositMissions, Player&> DepositMissions::kCommands = {
    {DEPOSIT_GROUPS, &DepositMissions::OnGroups},
    {DEPOSIT_PLAYER_DATA, &DepositMissions::OnPlayerData},
    {DEPOSIT_CHECK_ACTIVITY, &DepositMissions::OnClaim},
};

DepositMissions::DepositMissions(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation, 65}) {
    hub.world.Read("depositMissions", m_settings);
    for (const Group& group : m_settings.groups) {
        group.period.Watch(hub.calendar, [this](bool) {
            // The flag is ignored because OnGroups builds the whole list afresh from the calendar,
            // whichever way the period has changed.
            for (Player* player : m_hub.Online()) OnGroups(*player);
        });
    }
}

void DepositMissions::Deposit(Player& player, std::uint32_t amount) {
    // The sum stops at UINT32_MAX instead of wrapping round to a small total. With a total of
    // 4294967290 and an amount of 10, only 5 is added.
    player.account.deposit += std::min(amount, UINT32_MAX - player.account.deposit);
    Send(player, Message(DEPOSIT_REFRESH));
}

void DepositMissions::OnGroups(Player& player) {
    const Calendar& calendar = m_hub.calendar;
    std::vector<DepositActivityGroupData> list;
    for (const Group& group : m_settings.groups) {
        if (!group.period.IsOpen(calendar)) continue;
        list.push_back({group.id, group.name, group.period.Begin(calendar), group.period.End(calendar)});
        for (const Step& step : group.steps) {
            DepositActivity& activity = list.back().activities.emplace_back(DepositActivity{step.id, step.target});
            for (const Prize& prize : step.prizes) activity.prizes.push_back({prize.code, prize.name, prize.amount});
        }
    }
    Send(player, Message::Of(DEPOSIT_GROUPS, list));
}

// The answer must list every step. Otherwise the client would ignore the success of a claim.
void DepositMissions::OnPlayerData(Player& player, std::uint32_t groupId) {
    PlayerData data{groupId, player.account.deposit};
    // An unknown group id still gets an answer: the player's total with an empty list.
    if (const Group* const group = FindBy(m_settings.groups, &Group::id, groupId)) {
        for (const Step& step : group->steps) data.activities.push_back({step.id, m_paid[&player].contains(&step)});
    }
    Send(player, Message::Of(DEPOSIT_PLAYER_DATA, data));
}

void DepositMissions::OnClaim(Player& player, const CheckActivityRequest& request) {
    const auto refusal = Refusal(player, DEPOSIT_CHECK_ACTIVITY);
    // A refusal replaces the claim entirely, so the step isn't marked as paid and can be claimed
    // later.
    const std::uint32_t result = refusal ? *refusal : Claim(player, request);
    Send(player, Message::Of(DEPOSIT_CHECK_ACTIVITY, CheckActivityResult{request.groupId, request.activityId, result}));
}

CheckActivityResult::Result DepositMissions::Claim(Player& player, const CheckActivityRequest& request) {
    const Group* const group = FindBy(m_settings.groups, &Group::id, request.groupId);
    const Step* const step = group ? FindBy(group->steps, &Step::id, request.activityId) : nullptr;
    if (!step) return CheckActivityResult::NoSuchActivity;
    if (!group->period.IsOpen(m_hub.calendar)) return CheckActivityResult::Expired;
    if (player.account.deposit < step->target) return CheckActivityResult::TooLittle;
    // The insertion both tests and marks: `second` is false if the step was in the set already. It
    // has to follow the other checks, or a claim made too early would use up the step.
    if (!m_paid[&player].insert(step).second) return CheckActivityResult::GivenBefore;
    for (const Prize& prize : step->prizes) m_hub.Give(player, prize);
    return CheckActivityResult::Given;
}

}
