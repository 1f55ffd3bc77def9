/*
 * Builds the contests from the platform's settings and runs them by the calendar: each is added
 * with its timed events, is offered every round, and is closed by End, which gives players their
 * prizes, tells the watchers and may announce the winner. The callbacks in the calendar keep
 * references to contests, so m_contests must stay a container whose elements don't move. A web
 * page describes a single contest by its id.
 */
#include "practice/services/contests/Contests.h"

#include "practice/Hub.h"
#include "practice/services/Broadcasts.h"
#include "practice/services/Mail.h"
#include "practice/services/chance/Slot.h"

namespace practice {
namespace {

struct Plans {
    std::vector<ContestPlan> list;

    // True if a plan's theme is the name of one of the game's themes. Such a game gets none of the
    // plans without a theme.
    bool Name(const Game& game) const {
        return std::ranges::find_first_of(list, game.themes, {}, &ContestPlan::theme, &Theme::name) != list.end();
    }
    void Fields(Velkor::FieldVisitor& v) { v.List16("list", list); }
};

const Module::Kind s_kind = Module::Kind::Of<Contests>("contests");

// The web page that describes a contest.
const web::Page s_page("/contest", [](Hub& hub, const web::Request& request) -> web::Answer {
    // Text that isn't a number becomes 0 here. Ids begin at 1, so such a request gets the 404
    // below.
    const Contest* const contest = hub.Find<Contests>()->Find(static_cast<std::uint32_t>(std::atol(request.Field("id").c_str())));
    if (!contest) return {404, ""};
    std::wstring page =
        L"<meta charset=\"utf-8\"><h1>" + contest->plan.name + L"</h1>\n<p>" + contest->Conditions().front().text + L"</p>\n";
    for (const Pv2::AwardDescription& award : contest->Awards()) {
        if (award.orderIndex) page += L"<p>" + award.rankDescription + L"：" + award.awardDescription + L"</p>\n";
    }
    return {200, Velkor::NarrowString(page)};
});

}

Contests::Contests(Hub& hub) : Module(hub) {
    Plans plans;
    hub.world.Read("contests", plans);
    for (const ContestPlan& plan : plans.list) {
        if (plan.theme == ContestPlan::kSlot) Add(plan, Slot::kThemeId);
        if (const Room* const room = hub.FindRoom(plan.theme)) Add(plan, room->GetTheme().id);
    }
    for (const Game& game : hub.world.games) {
        for (ContestPlan plan : plans.list) {
            // A plan without a theme is a pattern for the games that no plan names. Its room is an
            // index into the game's themes: with room 1, a game of three themes gets the contest
            // in its second, and a game of one theme gets none.
            if (!plan.theme.empty() || plan.room >= game.themes.size() || plans.Name(game)) continue;
            plan.theme = game.themes[plan.room].name;
            Add(plan, game.themes[plan.room].id);
        }
    }
}

void Contests::Add(const ContestPlan& plan, std::uint32_t themeId) {
    Contest& contest = m_contests.emplace_back(m_hub, static_cast<std::uint32_t>(m_contests.size() + 1), plan, themeId);
    const Pv2::RankingInfo& info = contest.Info();
    const auto tellAt = [&](const Velkor::DateTime& time, auto tell) {
        // Moments that have passed at the start get no event, nor do those at or after the end,
        // where End tells the watchers itself.
        if (time <= m_hub.calendar.Start() || time >= info.endTime) return;
        m_hub.calendar.At(time, [this, &contest, tell] {
            // EndIn may have ended the contest before this moment comes.
            if (!contest.IsOver()) Tell(tell, contest);
        });
    };
    tellAt(info.startTime, &ContestWatcher::OnBegun);
    tellAt(info.multipleInfo.startTime, &ContestWatcher::OnMultipleChanged);
    tellAt(info.multipleInfo.endTime, &ContestWatcher::OnMultipleChanged);
    m_hub.calendar.At(info.endTime, [this, &contest] { End(contest); });
}

const Contest* Contests::Find(std::uint32_t id) const {
    const auto found = std::ranges::find(m_contests, id, &Contest::id);
    return found == m_contests.end() ? nullptr : &*found;
}

void Contests::OnRound(const Round& round) {
    for (Contest& contest : m_contests) {
        if (!contest.Count(round)) continue;
        for (ContestWatcher* watcher : m_watchers) watcher->OnScored(contest, round.player);
    }
}

bool Contests::RunIn(const Room& room) const {
    return std::ranges::any_of(m_contests,
                               [&](const Contest& contest) { return contest.themeId == room.GetTheme().id && contest.IsRunning(); });
}

void Contests::EndIn(const std::string& theme) {
    for (Contest& contest : m_contests) {
        if (contest.plan.theme == theme && contest.IsRunning()) End(contest);
    }
}

void Contests::End(Contest& contest) {
    // After EndIn, the calendar still calls this at the planned end. Without this check the prizes
    // would be given twice.
    if (contest.IsOver()) return;
    contest.End();
    const Standing standing = contest.GetStanding();
    bool hadPlayers = false;
    std::uint32_t rank = 0;
    for (const Pv2::PlayerInfo& ranked : standing.players) {
        // The rank grows for rivals too, so they use up places: a player behind one rival gets the
        // award of rank 2.
        const Prize* const prize = contest.AwardOf(++rank);
        Player* const player = m_hub.FindPlayer([&](const Player& p) { return p.account.id == ranked.accountId; });
        if (!player || !contest.EntryOf(*player).score) continue;  // a rival: an invented player without an account
        // Set before the prize is looked at, so a contest with players is announced even if none
        // of them won anything.
        hadPlayers = true;
        if (!prize) continue;
        m_hub.Give(*player, *prize);
        m_hub.Tell([player](Module& module) { module.OnContestWon(*player); });
        m_hub.Find<Mail>()->TellOfAward(*player, contest.plan.name, prize->Text());
    }
    Tell(&ContestWatcher::OnEnded, contest);

    // Many contests end at the same time, and the marquee would be busy for minutes if all of them were announced.
    if (standing.players.empty() || (!hadPlayers && !contest.plan.inLobby)) return;
    using enum Pv2::MsgColor;
    m_hub.Find<Broadcasts>()->Announce(
        {{Cyan, contest.plan.name}, {White, L" 結束，恭喜 "}, {Yellow, standing.players.front().nickname}, {White, L" 奪得冠軍！"}});
}

// Serves the events that pass only a contest. OnScored also needs the player, so OnRound has its
// own loop.
void Contests::Tell(void (ContestWatcher::*tell)(const Contest&), const Contest& contest) const {
    for (ContestWatcher* watcher : m_watchers) (watcher->*tell)(contest);
}

}
