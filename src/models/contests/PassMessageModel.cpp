/*
 * Loads the contests and their details, and keeps the monsters and jackpots that belong to them. A
 * list request clears the old update; once the new list is complete, `RequsetRankingInfoProcess`
 * picks the first contest whose flag in `m_updated` is false and asks for its standing. Each
 * answer triggers the next request, through descriptions, awards and extra awards to the
 * conditions, where `OnConditions` sets the flag and the next contest follows. Contests are held
 * as copies in `m_list`, `m_ready` and `m_contests`, so a change to one has to reach all three.
 */
#include "models/contests/PassMessageModel.h"

#include "app/gateway/ServerTime.h"
#include "models/PokerCommon.h"
#include "models/base/Lookup.h"

namespace Pv2 {
namespace {

// Both ends count: a contest that ends at 11:00:00 still runs at exactly 11:00:00.
bool Runs(const PreRankingInfo& contest, const Velkor::DateTime& time) {
    return contest.rankingInfo.startTime <= time && time <= contest.rankingInfo.endTime;
}

}

// clang-format off
const CommandTable<PassMessageModel> PassMessageModel::kCommands = {
    {ContestCode::List,          &PassMessageModel::OnList},
    {ContestCode::Standing,      &PassMessageModel::OnStanding},
    {ContestCode::Descriptions,  &PassMessageModel::OnDescriptions},
    {ContestCode::Awards,        &PassMessageModel::OnAwards},
    {ContestCode::ExAwards,      &PassMessageModel::OnExAwards},
    {ContestCode::Conditions,    &PassMessageModel::OnConditions},
    {ContestCode::ThemeState,    &PassMessageModel::OnThemeState},
    {ContestCode::AttackPoint,   &PassMessageModel::OnAttackPoint},
    {ContestCode::Monster,       &PassMessageModel::OnMonster},
    {ContestCode::Life,          &PassMessageModel::OnLife},
    {ContestCode::Location,      &PassMessageModel::OnLocation},
    {ContestCode::FinalAttack,   &PassMessageModel::OnFinalAttack},
    {ContestCode::AttackOrder,   &PassMessageModel::OnAttackOrder},
    {ContestCode::JackPots,      &PassMessageModel::OnJackPots},
    {ContestCode::JackPot,       &PassMessageModel::OnJackPot},
    {ContestCode::JackPotValue,  &PassMessageModel::OnJackPotValue},
    {ContestCode::JackPotWon,    &PassMessageModel::OnJackPotWon},
    {ContestCode::JackPotNotice, &PassMessageModel::OnJackPotNotice},
};
// clang-format on

PassMessageModel::PassMessageModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host)
    : PokerServiceModel(std::move(serviceClient), PokerServiceType::PassMessage, host) {}

void PassMessageModel::Start() {
    if (!IsServiceAvailable()) return;
    RequestAllJackPotSetting();
    // `Stop` clears `m_finished` but keeps the last list request, so a later `Start` loads the
    // same list again. After a finished update, `Start` without `Stop` leaves the contests alone.
    if (m_listRequest && !m_finished) RequestList(*m_listRequest);
}

void PassMessageModel::ProcessCommand() { ProcessNext(kCommands); }

// Queued commands and half-received lists go too, so that old parts can't mix with the answers to
// a new request. `m_contests` stays until the next list is complete, and notices in `m_deferred`
// wait for the next update to finish.
void PassMessageModel::Clear() {
    m_list.clear();
    m_ready.clear();
    m_commands.Clear();
    m_finished = false;
    m_updated.clear();
    m_updateIndex = -1;
    m_listReceiver.Reset();
    m_descriptions.receiver.Reset();
    m_awards.receiver.Reset();
    m_exAwards.receiver.Reset();
    m_conditions.receiver.Reset();
}

// Requests

void PassMessageModel::RequsetPreRankingInfo() { RequestList(Command(ContestCode::AskList)); }
void PassMessageModel::RequsetPreRankingInfo(unsigned short gameId) { RequestList(Command(ContestCode::AskListOfGame, gameId)); }
void PassMessageModel::RequestAllJackPotSetting() { SendCommand(Command(ContestCode::AskJackPots)); }
void PassMessageModel::Ask(ContestCode::Request request, std::uint32_t id) { SendCommand(Command(request, id)); }

// Takes the request by value because `Start` passes the stored one, which is overwritten at the
// end. The request must be sent before it is moved away.
void PassMessageModel::RequestList(Command request) {
    Clear();
    m_state = CONTEST_REQUESTED;
    SendCommand(request);
    m_listRequest = std::move(request);
}

void PassMessageModel::RequsetRankingInfo(unsigned rankingId) {
    // Must be read before the loop: resetting a flag there makes `IsUpdating` true by itself.
    const bool wasUpdating = IsUpdating();
    for (std::size_t i = 0; i < m_list.size(); ++i) {
        if (m_list[i].rankingId == rankingId) m_updated[i] = false;
    }
    // The running update will come to this contest, because it looks for the first false flag each
    // time. If contest 2 of 0 to 3 is in work and contest 0 is requested again, the order is 2, 0,
    // 3.
    if (wasUpdating) return;
    m_updateIndex = -1;
    RequestCheckRankingInfo(rankingId);
}

// The update of the contests' details

void PassMessageModel::RequsetRankingInfoProcess() {
    // An empty list gives -1 at once, so the listener is told of the finish without any request
    // for details.
    m_updateIndex = GetUpdateIndex();
    if (m_updateIndex >= 0) return RequestCheckRankingInfo(m_list[m_updateIndex].rankingId);
    m_finished = true;
    m_listener.Tell(&Callbacks::OnRecvRankingInfoFinish);
    // The exchange empties `m_deferred` before the first call. A listener may thus start a new
    // update, and notices deferred from then on don't disturb this loop.
    for (const ThemeStatNotify& notice : std::exchange(m_deferred, {})) m_listener.Tell(&Callbacks::OnThemeStateChange, notice);
}

template <class T>
std::optional<std::uint32_t> PassMessageModel::Lists<T>::Receive(const Command& part) {
    // Parts before the last one give no id, so the callers don't send their next request yet.
    if (!receiver.Receive(part)) return std::nullopt;
    const std::uint32_t id = receiver.GetTrailer();
    // Creates the entry even if the list is empty. The getters can then tell a contest without
    // awards, for which they return true, from one whose awards haven't arrived.
    receiver.AssignTo(stored[id]);
    receiver.Reset();
    return id;
}

void PassMessageModel::OnList(const Command& part) {
    if (!m_listReceiver.Receive(part)) return;
    m_listReceiver.AssignTo(m_list);
    m_listReceiver.Reset();
    m_contests.clear();
    // The marks belong to the old list. If they stayed, a contest that is listed again could no
    // longer be ended by a notice.
    m_closed.clear();
    // If an id occurs twice, `emplace` keeps the first contest.
    for (const PreRankingInfo& contest : m_list) m_contests.emplace(contest.rankingId, contest);
    // The flags share their indexes with `m_list`, so both have to be replaced together.
    m_updated.assign(m_list.size(), false);
    // `EndContestIn` compares against this clock. The check is needed because `back` must not be
    // called on an empty list.
    if (!m_list.empty()) PvMobile::ServerTime::Instance()->SetTime(m_list.back().serverTime);
    RequsetRankingInfoProcess();
}

void PassMessageModel::OnStanding(const RankingInfoWithRankingId& standing) {
    // The standing is stored even when no update is running, and the request for the remaining
    // details follows in any case.
    m_standings[standing.rankingId] = standing;
    RequestUpdateConditionDescription(standing.rankingId);
}

void PassMessageModel::OnDescriptions(const Command& part) {
    if (const auto id = m_descriptions.Receive(part)) RequestUpdateAwardDescription(*id);
}

void PassMessageModel::OnAwards(const Command& part) {
    if (const auto id = m_awards.Receive(part)) RequestUpdateExtraAward(*id);
}

void PassMessageModel::OnExAwards(const Command& part) {
    if (const auto id = m_exAwards.Receive(part)) RequestUpdateCondition(*id);
}

void PassMessageModel::OnConditions(const Command& part) {
    const auto id = m_conditions.Receive(part);
    if (!id) return;
    // Keeps the index in a local variable, because the listener called below can change
    // `m_updateIndex`. With -1 there is no current contest to complete, and the search for open
    // ones starts directly.
    if (const int index = m_updateIndex; index >= 0) {
        // An answer for another contest belongs to a request from before the new list arrived. The current contest's answer will follow.
        if (m_list[index].rankingId != *id) return;
        // A contest without conditions isn't added to `m_ready` or announced, but it is still
        // marked as complete below. Otherwise the update would request it forever.
        if (!m_conditions.stored[*id].empty()) {
            // Removing the old entry first avoids duplicates. A contest whose details were
            // requested again moves to the end of the list.
            std::erase_if(m_ready, [&](const PreRankingInfo& contest) { return contest.rankingId == *id; });
            m_ready.push_back(m_list[index]);
            m_listener.Tell(&Callbacks::OnRecvRankingInfo, *id);
            // A new list request has emptied `m_updated`, so writing to the old index would go out
            // of range.
            if (m_updateIndex != index) return;  // the listener has asked for a new list
        }
        m_updated[index] = true;
    }
    RequsetRankingInfoProcess();
}

void PassMessageModel::OnThemeState(const ThemeStatNotify& notice) {
    // The end time changes at once, even if the listener hears of it later. That way the getters
    // are right during an update as well.
    if (notice.state == ThemeStatNotify::kClosed) EndContestIn(notice.themeId);
    // Listeners get the notice after `OnRecvRankingInfoFinish`, when the details of the whole list
    // are there.
    if (IsUpdating()) return m_deferred.push_back(notice);
    m_listener.Tell(&Callbacks::OnThemeStateChange, notice);
}

/// Marks a contest as ended, perhaps before its time. The platform's notice only names the room, and means the contest
/// there that was to end first.
void PassMessageModel::EndContestIn(std::uint32_t themeId) {
    const Velkor::DateTime now = PvMobile::ServerTime::Instance()->GetTime();
    PreRankingInfo* first = nullptr;
    for (auto& [id, contest] : m_contests) {
        const RankingInfo& info = contest.rankingInfo;
        // Contests whose end time has passed still count, since the notice may be theirs.
        // `m_closed` makes each notice end another contest: with ends at 11:00 and 13:00 and both
        // started, the first notice takes the 11:00 one and the second the 13:00 one.
        if (contest.themeId != themeId || info.startTime > now || m_closed.contains(id)) continue;
        if (!first || info.endTime < first->rankingInfo.endTime) first = &contest;
    }
    if (!first) return;
    m_closed.insert(first->rankingId);
    // One second is taken off because the end time itself still counts as running. At 12:00:00, a
    // contest planned until 13:00:00 gets 11:59:59; one that ended at 11:00:00 keeps its time.
    first->rankingInfo.endTime = std::min(first->rankingInfo.endTime, now - std::chrono::seconds(1));
    // `m_contests` is already changed through the pointer, but these lists hold copies. The one in
    // `m_list` matters too, because `OnConditions` later copies it to `m_ready`.
    for (auto* const list : {&m_list, &m_ready}) {
        const auto copy = std::ranges::find(*list, first->rankingId, &PreRankingInfo::rankingId);
        if (copy != list->end()) copy->rankingInfo = first->rankingInfo;
    }
}

int PassMessageModel::GetUpdateIndex() const {
    // The flags true, false, true give 1; an empty list or one with all flags true gives -1.
    const auto open = std::find(m_updated.begin(), m_updated.end(), false);
    return open == m_updated.end() ? -1 : static_cast<int>(open - m_updated.begin());
}

int PassMessageModel::GetContestState() {
    // `IsFinished` is also true without a service, so the state is then idle. If neither branch
    // applies, the state stays as it was, which after `RequestList` is `CONTEST_REQUESTED`.
    if (IsFinished())
        m_state = CONTEST_IDLE;
    else if (IsContest())
        m_state = IsContestRunning() ? CONTEST_RUNNING : CONTEST_NOT_RUNNING;
    return m_state;
}

// Contests

std::vector<PreRankingInfo> PassMessageModel::GetRankingInfoList() {
    // The extra awards are stored apart from the contests, so they are filled in on each call.
    // This also picks up awards that were received again since the last call.
    for (PreRankingInfo& contest : m_ready) GetExAwardSet(contest.rankingId, contest.exAwards);
    return m_ready;
}

bool PassMessageModel::IsContest() const { return FindBy(m_ready, &PreRankingInfo::isContest, true); }

bool PassMessageModel::IsContestRunning() const {
    return std::any_of(m_ready.begin(), m_ready.end(), [now = Velkor::DateTime::Now()](const auto& contest) { return Runs(contest, now); });
}

bool PassMessageModel::GetRankingId(const std::string& themeName, std::vector<unsigned>& out) const {
    out.clear();
    // Searches `m_contests`, so it also finds contests whose details are still on their way. The
    // ids come out in ascending order, as the map is sorted by them.
    for (const auto& [id, contest] : m_contests) {
        if (contest.themeName == themeName) out.push_back(id);
    }
    return !out.empty();
}

bool PassMessageModel::IsContest(const std::string& themeName, unsigned score) const {
    for (const auto& [id, contest] : m_contests) {
        if (contest.themeName != themeName) continue;
        const auto conditions = m_conditions.stored.find(id);
        // One contest that accepts the score is enough. Contests whose conditions haven't arrived
        // are skipped, and the times play no part here.
        if (conditions != m_conditions.stored.end() && Poker::PokerCommon::IsContestScore(score, conditions->second)) return true;
    }
    return false;
}

bool PassMessageModel::IsContestRunning(const std::string& themeName, const Velkor::DateTime& time) const {
    return std::any_of(m_contests.begin(), m_contests.end(),
                       [&](const auto& entry) { return entry.second.themeName == themeName && Runs(entry.second, time); });
}

bool PassMessageModel::GetPreRankingInfo(unsigned id, PreRankingInfo& out) const { return CopyEntry(m_contests, id, out); }
bool PassMessageModel::GetRankingInfoWithRankingId(unsigned id, RankingInfoWithRankingId& out) const {
    return CopyEntry(m_standings, id, out);
}
bool PassMessageModel::GetAwardDescriptionGroup(unsigned id, AwardDescriptionGroup& out) const {
    return CopyEntry(m_awards.stored, id, out);
}
bool PassMessageModel::GetConditionDescriptionGroup(unsigned id, ConditionDescriptionGroup& out) const {
    return CopyEntry(m_descriptions.stored, id, out);
}
bool PassMessageModel::GetConditionSet(unsigned id, std::vector<ConditionData>& out) const {
    return CopyEntry(m_conditions.stored, id, out);
}
bool PassMessageModel::GetExAwardSet(unsigned id, std::vector<ExAwardData>& out) const { return CopyEntry(m_exAwards.stored, id, out); }

// Monsters

void PassMessageModel::OnMonster(const MonsterSetting& setting) {
    // A repeated message for the same monster replaces its setting, including the life that
    // `OnLife` has updated.
    m_monsters[setting.rankingId][setting.monsterNo] = setting;
    m_listener.Tell(&Callbacks::OnRecvMonsterSetting);
}

void PassMessageModel::OnLife(const MonsterLife& life) {
    const auto contest = m_monsters.find(life.rankingId);
    // Without this check, `operator[]` would create a monster that has nothing but its life, and
    // `GetMonsterSetting` might return it as the newest. The listener isn't told of a new life, so
    // a screen has to read it.
    if (contest == m_monsters.end() || !contest->second.contains(life.monsterNo)) return;
    contest->second[life.monsterNo].life = static_cast<std::int32_t>(life.life);
}

void PassMessageModel::OnLocation(const MonsterLocation& location) {
    m_locations[location.rankingId] = location;
    // In any state but 1, the attack order is dropped, and `GetMonsterAttackOrder` returns false
    // until a new one arrives.
    if (location.state != 1) m_attackOrders.erase(location.rankingId);
    m_listener.Tell(&Callbacks::OnRecvMonsterLocation);
}

void PassMessageModel::OnFinalAttack(const MonsterFinalAttack& attack) {
    // The index identifies an attack within its contest, so a repeated message doesn't add a
    // second entry.
    m_finalAttacks[attack.rankingId][attack.index] = attack;
    m_listener.Tell(&Callbacks::OnRecvMonsterFinalAttack);
}

bool PassMessageModel::GetMonsterSetting(unsigned id, MonsterSetting& out) const {
    const auto contest = m_monsters.find(id);
    // The map is sorted by `monsterNo`, so of the monsters 1, 2 and 3 this takes 3. The inner map
    // can't be empty, because `OnMonster` creates it together with its first entry.
    if (contest != m_monsters.end()) out = contest->second.rbegin()->second;
    return contest != m_monsters.end();
}

bool PassMessageModel::GetMonsterLocation(unsigned id, MonsterLocation& out) const { return CopyEntry(m_locations, id, out); }
bool PassMessageModel::GetMonsterAttackOrder(unsigned id, MonsterAttackOrder& out) const { return CopyEntry(m_attackOrders, id, out); }

bool PassMessageModel::GetMonsterRankingList(unsigned id, std::vector<RankInfo>& out) const {
    MonsterAttackOrder order;
    if (!GetMonsterAttackOrder(id, order)) return false;
    // The ranks are moved out of the local copy, so the stored order stays whole.
    out = std::move(order.ranks);
    return true;
}

int PassMessageModel::GetMonsterAttackPoint(unsigned id) const {
    MonsterAttackPoint point;
    // The result isn't checked: for an unknown contest, the default value of `MonsterAttackPoint`
    // is returned.
    CopyEntry(m_attackPoints, id, point);
    return point.attackPoint;
}

void PassMessageModel::GetMonsterFinalAttack(std::vector<MonsterFinalAttack>& attacks, std::vector<MonsterSetting>& settings) const {
    attacks.clear();
    settings.clear();
    for (const auto& [id, ofContest] : m_finalAttacks) {
        MonsterSetting setting;
        // Skipping a contest without a monster before adding its attacks keeps the two lists
        // equally long.
        if (!GetMonsterSetting(id, setting)) continue;
        for (const auto& [index, attack] : ofContest) attacks.push_back(attack);
        // Fills up `settings` to the length of `attacks` with this contest's monster. If the first
        // contest has two attacks and the second three, the lengths go from 2 to 5: entries 0 and
        // 1 get the first monster, 2 to 4 the second.
        settings.resize(attacks.size(), setting);
    }
}

// Jackpots

void PassMessageModel::OnJackPots(const std::vector<JackPotInfo>& jackPots) {
    // Jackpots that the message doesn't name stay stored.
    for (const JackPotInfo& jackPot : jackPots) OnJackPot(jackPot);
}

void PassMessageModel::OnJackPotValue(const JPValueInfo& info) {
    // A value for an unknown jackpot or key is dropped, but the listener is told either way.
    if (const auto jackPot = m_jackPots.find(info.name); jackPot != m_jackPots.end()) {
        for (JackPotPair& pair : jackPot->second.values) {
            if (pair.key == info.key) pair.value = info.value;
        }
    }
    m_listener.Tell(&Callbacks::OnRecvJackPotRenew);
}

void PassMessageModel::OnJackPotWon(const JPRewardInfo& reward) {
    // The win ends the notice, so `GetJackPotBracast` returns false until the next one arrives.
    m_jackPotNotices.erase(reward.name);
    m_listener.Tell(&Callbacks::OnRecvJackPotReward);
}

void PassMessageModel::OnJackPotNotice(const JPValueInfo& info) {
    // Keeps one notice per jackpot; a newer one replaces it.
    m_jackPotNotices[info.name] = info;
    m_listener.Tell(&Callbacks::OnRecvJackPotBrocase);
}

bool PassMessageModel::GetJackPotInfo(const std::string& name, JackPotInfo& out) const { return CopyEntry(m_jackPots, name, out); }

}
