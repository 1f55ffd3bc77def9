/*
 * Runs groups of tasks in which rounds build up progress until a prize is due. The constructor
 * turns each configured task into one copy per room, and from then on the settings stay fixed.
 * OnRound passes a round to the tasks it counts for, and Count stores the progress and either pays
 * at once or leaves the prize to be claimed through OnClaim. Progress is kept by player and task
 * id, is created on first use by ProgressOf, and is removed for daily groups by OnNewDay.
 */
#include "models/base/Lookup.h"
#include "models/wire/missions/PrizeActivityRecords.h"
#include "practice/Period.h"
#include "practice/services/Announcement.h"
#include "practice/services/missions/Goal.h"

namespace practice {
namespace {

using namespace Pv2;

constexpr std::uint32_t kSlotTheme = 25001111;
// A task that exists in several rooms gets another id in each, by adding these numbers. So the ids in practice/world must be below 100.
constexpr std::uint32_t kIdsOfGame = 1000, kIdsOfRoom = 100;

struct Task {
    std::uint32_t id = 0;
    std::wstring name;
    // Where rounds count for the task: "lobby" (all rounds), "slot", or the name of a room. The name of a game makes one task for each of
    // its rooms, and "games" makes one for the first room of each game that no task names.
    std::string in = "lobby";
    Goal goal;
    std::uint8_t picture = 1;
    Prize prize;
    bool byItself = false;    // the prize is paid without a claim
    std::uint32_t after = 0;  // id of the task that has to be finished before this one counts; 0 means none

    // This and themeKey aren't read from the settings: Place fills them. A themeId of 0 remains
    // for "lobby" and lets the task count rounds of any room.
    std::uint32_t themeId = 0;
    std::string themeKey;

    void Fields(Velkor::FieldVisitor& v) {
        v.U32("id", id);
        v.WideText("name", name);
        v.Text("in", in);
        goal.Fields(v);
        v.U8("picture", picture);
        v.Record("prize", prize);
        v.Bool("byItself", byItself);
        v.U32("after", after);
    }
};

struct Group {
    std::uint32_t id = 0;
    std::wstring name;
    Period period;
    bool daily = false;  // starts again at midnight
    std::vector<Task> tasks;

    void Fields(Velkor::FieldVisitor& v) {
        v.U32("id", id);
        v.WideText("name", name);
        period.Fields(v);
        v.Bool("daily", daily);
        v.List16("tasks", tasks);
    }
};

struct Settings {
    std::vector<Group> groups;

    void Fields(Velkor::FieldVisitor& v) { v.List16("groups", groups); }
};

/// Returns a copy of the task for each room that `in` means.
std::vector<Task> Place(Task task, const Hub& hub, const std::set<std::string>& named) {
    if (task.in == "slot") task.themeId = kSlotTheme;
    if (task.in == "slot" || task.in == "lobby") return {task};
    // `after` moves by the same offset as the id, so a chain of tasks stays within its room, and 0
    // stays 0. The task it names must therefore be placed with the same offset, which in practice
    // means the same `in`.
    const auto placed = [&](const Theme& theme, std::uint32_t offset) {
        Task copy = task;
        copy.themeId = theme.id;
        copy.themeKey = theme.name;
        copy.id += offset;
        if (copy.after) copy.after += offset;
        return copy;
    };
    std::vector<Task> tasks;
    if (const auto game = std::ranges::find(hub.world.games, task.in, &Game::name); game != hub.world.games.end()) {
        std::uint32_t offset = game->id * kIdsOfGame;
        // The offset grows before it is used, so the first room gets 100, not 0. For a game with
        // id 12, task 7 becomes 12107 in the first room and 12207 in the second.
        for (const Theme& theme : game->themes) tasks.push_back(placed(theme, offset += kIdsOfRoom));
        return tasks;
    }
    // A task for one named room keeps its id from the settings, because the offset is 0.
    if (task.in != "games") return {placed(hub.GetRoom(task.in).GetTheme(), 0)};
    std::set<std::uint32_t> gameIds;  // several games of the world may have the same id
    for (const Game& game : hub.world.games) {
        // The insertion comes last, so that a game skipped for another reason doesn't use up an id
        // it shares with a later game.
        if (game.themes.empty() || named.contains(game.name) || !gameIds.insert(game.id).second) continue;
        // No room number is added here: task 7 in a game with id 12 becomes 12007, apart from the
        // ids 12107 and up of tasks placed by the game's name.
        tasks.push_back(placed(game.themes.front(), game.id * kIdsOfGame));
    }
    return tasks;
}

ExtraMessage MessageOf(const Prize& prize) {
    constexpr std::uint32_t kItem = 2, kCoins = 10, kDiamonds = 11;
    const PrizeCode code = prize.Code();
    return {.type = code.IsMoney() ? kCoins : code.IsDiamond() ? kDiamonds : kItem, .amount = prize.amount, .itemName = prize.name};
}

/// Groups of tasks. Each task has a prize of its own. The module's settings are "prizeActivities" in practice/world.
class PrizeActivities : public ServicePart {
public:
    explicit PrizeActivities(Hub& hub) : ServicePart(hub, {ServiceType::ZynMission, 52}) {
        hub.world.Read("prizeActivities", m_settings);
        std::set<std::uint32_t> ids;
        std::set<std::string> named;
        for (const Group& group : m_settings.groups) {
            // The names are gathered from all groups before any task is placed, because "games" in
            // one group must skip a game that a later group names.
            for (const Task& task : group.tasks) named.insert(task.in);
        }
        for (Group& group : m_settings.groups) {
            // The configured tasks are moved out first, since the copies are appended to the same
            // vector that held them.
            for (const Task& task : std::exchange(group.tasks, {}))
                std::ranges::copy(Place(task, hub, named), std::back_inserter(group.tasks));
            for (const Task& task : group.tasks) {
                // Ids must be unique across groups, not just within one: progress is stored by
                // task id alone, and OnClaim finds the group through it.
                if (!ids.insert(task.id).second) throw std::runtime_error("two prize tasks have the id " + std::to_string(task.id));
            }
            group.period.Watch(hub.calendar, [this, id = group.id](bool isOpen) {
                for (Player* player : m_hub.Online())
                    Send(*player, Message::Of(PRIZE_ACTIVITY_S2U_PRIZE_ACTIVITY_NOTIFY, PrizeActivityNotify{id, isOpen}));
            });
        }
    }

private:
    using Filter = std::function<bool(const Task&)>;
    static Filter OfGame(std::uint32_t game) {
        // The game is the theme id without its last four digits: 25001111 / 10000 = 2500. Tasks
        // for all rooms have theme id 0 and so fall under game 0.
        return [game](const Task& task) { return task.themeId / 10000 == game; };
    }
    static Filter OfTheme(std::uint32_t themeId) {
        return [themeId](const Task& task) { return task.themeId == themeId; };
    }

    static const CommandTable<PrizeActivities, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }

    void OnCheck(Player& player, std::uint16_t game) {
        const bool hasAny =
            std::ranges::any_of(OpenGroups(), [&](const Group* group) { return std::ranges::any_of(group->tasks, OfGame(game)); });
        Send(player, Message::Of(PRIZE_ACTIVITY_S2U_CHECK_ALL_ACTIVITY_ACK, hasAny));
    }
    void OnGameTasks(Player& player, std::uint16_t game) {
        SendTasks(player, PRIZE_ACTIVITY_S2U_NEW_GAME_ACTIVITY_SETTING_ACK, OfGame(game));
    }
    void OnGameProgress(Player& player, std::uint16_t game) {
        SendProgress(player, PRIZE_ACTIVITY_S2U_NEW_GAME_USER_ACHIEVEMENTS_ACK, OfGame(game));
    }
    void OnThemeTasks(Player& player, std::uint32_t themeId) {
        SendTasks(player, PRIZE_ACTIVITY_S2U_NEW_THEME_ACTIVITY_SETTING_ACK, OfTheme(themeId));
    }
    void OnThemeProgress(Player& player, std::uint32_t themeId) {
        SendProgress(player, PRIZE_ACTIVITY_S2U_NEW_THEME_USER_ACHIEVEMENTS_ACK, OfTheme(themeId));
    }

    void SendTasks(Player& player, std::uint8_t type, const Filter& isWanted) const {
        for (const Group* group : OpenGroups()) {
            const NewPrizeGroupData data{
                group->id, group->name, {}, 1, group->period.Begin(m_hub.calendar), group->period.End(m_hub.calendar)};
            std::vector<ZynPrizeDataSetting> list;
            for (const Task& task : group->tasks) {
                if (!isWanted(task)) continue;
                list.push_back({.themeId = task.themeId,
                                .themeKey = task.themeKey,
                                .activityId = task.id,
                                .conditionType = task.picture,
                                .name = task.name,
                                .target = task.goal.target,
                                .prizeKind = RewardKindOf(task.prize),
                                .prizeCode = task.prize.code,
                                .prizeName = task.prize.name,
                                .prizeCount = task.prize.amount,
                                .beginTime = data.beginTime,
                                .endTime = EndOf(*group),
                                .needClaim = !task.byItself,
                                .preActivityId = task.after});
            }
            SendList(player, type, list, 3, data);
        }
    }

    Velkor::DateTime EndOf(const Group& group) const {
        // For a daily group the next midnight is a limit too. At 15:30, subtracting the time of
        // day gives 00:00 today, and 24 hours more give the coming midnight. If the period ends at
        // 20:00 today, that earlier time wins.
        const Velkor::DateTime end = group.period.End(m_hub.calendar), now = m_hub.calendar.Now();
        return group.daily ? std::min(end, now - now.TimeOfDay() + std::chrono::hours(24)) : end;
    }

    void SendProgress(Player& player, std::uint8_t type, const Filter& isWanted) {
        for (const Group* group : OpenGroups()) {
            std::vector<PlayerAchievementsNew> list;
            for (const Task& task : group->tasks) {
                // A task the player hasn't begun is listed too, since ProgressOf creates its
                // record.
                if (isWanted(task)) list.push_back(ProgressOf(player, task.id));
            }
            SendList(player, type, list, 20, group->id);
        }
    }

    void OnClaim(Player& player, std::uint32_t taskId) {
        PrizeActivityReqPrizeResult answer{0, taskId, PrizeActivityReqPrizeResult::NoSuchTask};
        const Task* task = nullptr;
        // All groups are searched, not just the open ones, so that a claim after the end is
        // answered with Expired rather than NoSuchTask.
        for (const Group& group : m_settings.groups) {
            if (!(task = FindBy(group.tasks, &Task::id, taskId))) continue;
            const auto refusal = Refusal(player, PRIZE_ACTIVITY_S2U_REWARD_ACK);
            answer = {group.id, taskId, refusal ? *refusal : Claim(player, group, *task)};
            break;
        }
        Send(player, Message::Of(PRIZE_ACTIVITY_S2U_REWARD_ACK, answer));
        // `task` can't be null here: without a match the result stays NoSuchTask.
        if (answer.result == PrizeActivityReqPrizeResult::Given)
            Send(player, Message::Of(PRIZE_ACTIVITY_S2U_EXTRA_MESSAGE, MessageOf(task->prize)));
    }

    PrizeActivityReqPrizeResult::Result Claim(Player& player, const Group& group, const Task& task) {
        PlayerAchievementsNew& progress = ProgressOf(player, task.id);
        // Tested before the period, so a player who already has the prize is told so even after
        // the group has ended.
        if (progress.status == PRIZE_GIVE_RECEIVED) return PrizeActivityReqPrizeResult::GivenBefore;
        if (group.period.IsOver(m_hub.calendar)) return PrizeActivityReqPrizeResult::Expired;
        if (progress.status != PRIZE_GIVE_CLAIMABLE) return PrizeActivityReqPrizeResult::NotFinished;
        // `progress` is a reference into m_progress, so this marks the stored record, and a
        // repeated claim stops at the first check.
        progress.status = PRIZE_GIVE_RECEIVED;
        m_hub.Give(player, task.prize);
        return PrizeActivityReqPrizeResult::Given;
    }

    void OnRound(const Round& round) override {
        for (const Group* group : OpenGroups()) {
            std::vector<const Task*> counting;  // chosen before counting, because the round that opens a task doesn't count for it
            for (const Task& task : group->tasks) {
                // The earlier task opens this one as soon as it is finished. Its prize may still
                // be waiting for a claim, since any status but PRIZE_GIVE_NONE will do.
                const bool isOpen = !task.after || ProgressOf(round.player, task.after).status != PRIZE_GIVE_NONE;
                if (isOpen && (task.themeId == 0 || task.themeId == round.themeId)) counting.push_back(&task);
            }
            for (const Task* task : counting) Count(round, *group, *task);
        }
    }

    void Count(const Round& round, const Group& group, const Task& task) {
        PlayerAchievementsNew& progress = ProgressOf(round.player, task.id);
        const std::uint32_t value = task.goal.Advance(progress.value, round);
        // Stores the new value and stops if nothing has changed. This also keeps a finished task
        // from paying twice: Advance leaves its value at the target, so the code below isn't
        // reached again.
        if (std::exchange(progress.value, value) == value) return;
        progress.time = m_hub.calendar.Now();
        // A task that pays by itself skips the claimable state. A later claim then gets
        // GivenBefore, and OnNewDay finds no prize left to hand over.
        if (value == task.goal.target) progress.status = task.byItself ? PRIZE_GIVE_RECEIVED : PRIZE_GIVE_CLAIMABLE;
        std::wstring notice = task.name;
        if (progress.status == PRIZE_GIVE_RECEIVED) {
            m_hub.Give(round.player, task.prize);
            notice += L"，得" + task.prize.Text();
        }
        Send(round.player, Message::Of(PRIZE_ACTIVITY_S2U_UPDATE_PLAYER_DATA,
                                       PlayerUpdateAchievements{group.id, task.id, value, progress.status, notice}));
    }

    // Prizes that were won but not claimed by the end of the day aren't lost: they wait at the finance service.
    void OnNewDay() override {
        for (const Group& group : m_settings.groups) {
            if (!group.daily) continue;
            for (auto& [player, progress] : m_progress) {
                for (const Task& task : group.tasks) {
                    // Taking the record out is what restarts the task, as the next call of
                    // ProgressOf creates a new one. Unfinished progress is dropped with it. The
                    // handle is empty if the player had no record for this task.
                    const auto entry = progress.extract(task.id);
                    if (entry && entry.mapped().status == PRIZE_GIVE_CLAIMABLE)
                        m_hub.Give(m_hub.GetPlayer(player->account.name), task.prize.From(task.name), Prize::Waiting);
                }
            }
            m_refresh.Make();
        }
    }

    // The pointers lead into m_settings.groups and hold because that vector isn't altered after
    // construction.
    std::vector<const Group*> OpenGroups() const {
        std::vector<const Group*> open;
        for (const Group& group : m_settings.groups) {
            if (group.period.IsOpen(m_hub.calendar)) open.push_back(&group);
        }
        return open;
    }

    PlayerAchievementsNew& ProgressOf(const Player& player, std::uint32_t taskId) {
        // An existing record is left as it is, and a new one starts with just the task id. The
        // reference survives later insertions, because std::map doesn't move its entries.
        return m_progress[&player].try_emplace(taskId, PlayerAchievementsNew{taskId}).first->second;
    }

    Settings m_settings;
    ByPlayer<std::map<std::uint32_t, PlayerAchievementsNew>> m_progress;  // by task id
    Announcement m_refresh{m_hub, [this](Player& player) { Send(player, Message(PRIZE_ACTIVITY_S2U_NEW_NOTIFY_ACHIEVEMENTS_REFRESH)); }};
};

const CommandTable<PrizeActivities, Player&> PrizeActivities::kCommands = {
    {PRIZE_ACTIVITY_U2S_CHECK_ALL_ACTIVITY_REQ, &PrizeActivities::OnCheck},
    {PRIZE_ACTIVITY_U2S_NEW_GAME_ACTIVITY_SETTING_REQ, &PrizeActivities::OnGameTasks},
    {PRIZE_ACTIVITY_U2S_NEW_GAME_USER_ACHIEVEMENTS_REQ, &PrizeActivities::OnGameProgress},
    {PRIZE_ACTIVITY_U2S_NEW_THEME_ACTIVITY_SETTING_REQ, &PrizeActivities::OnThemeTasks},
    {PRIZE_ACTIVITY_U2S_NEW_THEME_USER_ACHIEVEMENTS_REQ, &PrizeActivities::OnThemeProgress},
    {PRIZE_ACTIVITY_U2S_REWARD_REQ, &PrizeActivities::OnClaim},
};

const Module::Kind s_kind = Module::Kind::Of<PrizeActivities>("prizeActivities");

}
}
