/*
 * Lets players take missions, counts their rounds towards them, and hands out the prizes of boxes
 * once the score is high enough. The constructor maps each game to its season, and progress is
 * kept per player and game, so games that share a season still have separate scores. Requests and
 * rounds first ask FindOpen for the season and then use RecordOf, which builds the record at first
 * use. m_watched remembers which game a client shows and decides who gets notices and detailed
 * progress.
 */
#include "models/base/Lookup.h"
#include "models/wire/missions/BoxMissionRecords.h"
#include "practice/Period.h"
#include "practice/services/Announcement.h"
#include "practice/services/missions/Goal.h"

namespace practice {
namespace {

using namespace Pv2;

constexpr std::uint32_t kLobby = 0;
constexpr std::uint32_t kClosed = 0, kOpened = 1;  // values of BoxMissionNotify::kind

struct Mission {
    std::uint32_t id = 0;
    std::wstring name;
    Goal goal;
    std::uint32_t points = 0;
    std::uint8_t picture = 1;
    TaskState state = TASK_STATE_NOT_TAKEN;  // state after each reset

    void Fields(Velkor::FieldVisitor& v) {
        v.U32("id", id);
        v.WideText("name", name);
        goal.Fields(v);
        v.U32("points", points);
        v.U8("picture", picture);
        v.U32("state", state);
    }
};

struct Box {
    // Claiming a box doesn't spend points. With boxes at 10 and 30, a score of 30 opens both.
    std::uint32_t score = 0;
    Prize prize;

    void Fields(Velkor::FieldVisitor& v) {
        v.U32("score", score);
        v.Record("prize", prize);
    }
};

struct Season {
    std::wstring name;
    // Game ids. 0 is the lobby, where the rounds of all games count. An empty list means all games that no other season names.
    std::vector<std::uint32_t> games;
    std::uint32_t maxTaken = 3;
    Period period;
    std::vector<Mission> missions;
    std::vector<Box> boxes;

    void Fields(Velkor::FieldVisitor& v) {
        v.WideText("name", name);
        v.List16("games", games);
        v.U32("maxTaken", maxTaken);
        period.Fields(v);
        v.List16("missions", missions);
        v.List16("boxes", boxes);
    }
};

struct Settings {
    std::vector<Season> seasons;

    void Fields(Velkor::FieldVisitor& v) { v.List16("seasons", seasons); }
};

// The client gets a different season id for each game, even if several games share a season.
constexpr std::uint32_t SeasonId(std::uint32_t game) { return game + 1; }
// The shift by one gives the lobby, game 0, the season id 1. RecordOf can therefore take the id 0
// as the mark of a record that isn't filled in yet. A request with id 0 wraps around to game
// 4294967295.
constexpr std::uint32_t GameOf(std::uint32_t seasonId) { return seasonId - 1; }

/// Missions that earn points, which open boxes with prizes. All of it starts again at noon. Its settings are "boxMissions" in
/// practice/world.
class BoxMissions : public ServicePart {
public:
    explicit BoxMissions(Hub& hub) : ServicePart(hub, {ServiceType::ZynMission, 51}) {
        hub.world.Read("boxMissions", m_settings);
        for (const Season& season : m_settings.seasons) {
            // Named games overwrite what is there, while the season without a list only fills gaps
            // with try_emplace. The order of the seasons in the settings thus doesn't matter: game
            // 5 goes to the season that names it, whether that one is read first or last. The map
            // points into m_settings.seasons, which must not change afterwards.
            for (const std::uint32_t game : season.games) m_seasons[game] = &season;
            if (!season.games.empty()) continue;
            for (const Game& game : hub.world.games) m_seasons.try_emplace(game.id, &season);
        }
        // A season is watched once for each of its games, because clients are notified by game.
        // The id is copied into the callback, which runs long after this loop.
        for (const auto& [game, season] : m_seasons)
            season->period.Watch(hub.calendar, [this, game = game](bool isOpen) { OnPeriod(game, isOpen); });
        hub.calendar.Daily(std::chrono::hours(12), [this] {
            // The records go first, so that a client that asks again after the reset gets new ones
            // and not the old progress.
            m_records.clear();
            m_reset.Make();
        });
    }

private:
    static const CommandTable<BoxMissions, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    // Only the shown game is forgotten. The player's progress stays in m_records until noon.
    void OnGone(Player& player) override { m_watched.erase(&player); }

    void OnCheck(Player& player, std::uint16_t game) {
        // The game is remembered even if it has no open season. This is how OnPeriod finds the
        // players to notify when one opens.
        m_watched[&player] = game;
        Send(player, Message::Of(BOX_MISSION_S2U_GAME_CHECK_MISSION_ACK, FindOpen(game) != nullptr));
    }

    void OnSetting(Player& player, std::uint16_t game) {
        const Season* const season = FindOpen(game);
        // OnCheck then answers in place of the settings and tells the client that there is nothing
        // to show.
        if (!season) return OnCheck(player, game);
        m_watched[&player] = game;
        const NewBoxSetting setting{
            SeasonId(game), season->name, season->maxTaken, {}, season->period.Begin(m_hub.calendar), season->period.End(m_hub.calendar)};
        Send(player, Message::Of(BOX_MISSION_S2U_GAME_MISSION_SETTING_ACK, setting));
    }

    void OnConditions(Player& player, std::uint32_t id) {
        const Season* const season = FindOpen(GameOf(id));
        if (!season) return;
        std::vector<BoxMissionConditionData> list;
        for (const Mission& mission : season->missions)
            list.push_back({mission.id, 0, mission.name, mission.goal.target, mission.points, mission.picture});
        SendList(player, BOX_MISSION_S2U_MISSION_CONDITION_ACK, list, 5, id);
    }

    void OnAwards(Player& player, std::uint32_t id) {
        const Season* const season = FindOpen(GameOf(id));
        if (!season) return;
        std::vector<NewBoxAwardData> list;
        // The number is taken before the box is appended, so boxes are counted from 1. Claim
        // expects the same numbers. The binding needs Box to have exactly these two fields.
        for (const auto& [score, prize] : season->boxes)
            list.push_back({static_cast<std::uint32_t>(list.size() + 1), score, RewardKindOf(prize), prize.code, prize.name, prize.amount});
        SendList(player, BOX_MISSION_S2U_MISSION_AWARD_ACK, list, 5, id);
    }

    void OnAchievements(Player& player, std::uint32_t id) {
        if (FindOpen(GameOf(id))) Send(player, Message::Of(BOX_MISSION_S2U_USER_ACHIEVEMENTS_ACK, RecordOf(player, GameOf(id))));
    }

    void OnChange(Player& player, const BoxMissionRequestItem& request) {
        const auto refusal = Refusal(player, BOX_MISSION_S2U_CHANG_TASK_STATE_ACK);
        // The bool from Change becomes 1 for success and 0 for failure.
        const std::uint32_t result = refusal ? *refusal : Change(player, request);
        Send(player, Message::Of(BOX_MISSION_S2U_CHANG_TASK_STATE_ACK, BoxMissionResultItem{request.id, request.taskId, result}));
    }

    bool Change(const Player& player, const BoxMissionRequestItem& request) {
        const Season* const season = FindOpen(GameOf(request.id));
        if (!season) return false;
        std::vector<BoxMissionTaskPoint>& points = RecordOf(player, GameOf(request.id)).taskPoints;
        BoxMissionTaskPoint* const point = FindBy(points, &BoxMissionTaskPoint::taskId, request.taskId);
        // Any other action gives the mission back.
        const bool takes = request.action == 1;
        // A finished mission can't be taken again before the next reset, although its state is
        // back to not taken. A mission that starts in some third state can be neither taken nor
        // given back.
        if (!point || point->done || point->state != (takes ? TASK_STATE_NOT_TAKEN : TASK_STATE_TAKEN)) return false;
        // Only missions in the taken state use up room. With maxTaken 3 and three of them running,
        // a fourth is refused; giving one back makes room. Taking and giving back both set the
        // progress to 0, so a returned mission starts from scratch.
        if (takes && std::ranges::count(points, TASK_STATE_TAKEN, &BoxMissionTaskPoint::state) >= season->maxTaken) return false;
        *point = {point->taskId, 0, takes ? TASK_STATE_TAKEN : TASK_STATE_NOT_TAKEN};
        return true;
    }

    void OnClaim(Player& player, const BoxMissionAwardRequest& request) {
        const auto refusal = Refusal(player, MISSION_S2U_USER_MISSION_REPORT_ACK);
        BoxMissionAwardResult answer{request.id, request.boxNo};
        // Claim writes the details of a star into the same answer, and its return value becomes
        // the result.
        answer.result = refusal ? *refusal : Claim(player, request, answer);
        Send(player, Message::Of(MISSION_S2U_USER_MISSION_REPORT_ACK, answer));
    }

    BoxMissionAwardResult::Result Claim(Player& player, const BoxMissionAwardRequest& request, BoxMissionAwardResult& answer) {
        const Season* const season = FindOpen(GameOf(request.id));
        if (!season || request.boxNo < 1 || request.boxNo > season->boxes.size()) return BoxMissionAwardResult::Refused;
        BoxMissionAchievementsData& record = RecordOf(player, GameOf(request.id));
        const Box& box = season->boxes[request.boxNo - 1];
        // This has to come before the next line, which marks the box as received. Otherwise a
        // claim that comes too early would use up the box.
        if (record.score < box.score) return BoxMissionAwardResult::Refused;
        // Reads the old mark and sets the new one in a single step, before the prize is given, so
        // a repeated claim gives nothing.
        if (std::exchange(record.boxStates[request.boxNo - 1].received, 1)) return BoxMissionAwardResult::ClaimedBefore;
        if (box.prize.Code().IsVitem())
            m_hub.Give(player, box.prize.From(season->name), Prize::Waiting);  // the client sends players to the finance service for items
        else
            m_hub.Give(player, box.prize);
        // For a star, `amount` is its id, as in the mall.
        if (box.prize.code == Prize::kStar) {
            answer.packetNo = box.prize.amount;
            answer.days = box.prize.days;
        }
        return BoxMissionAwardResult::Claimed;
    }

    void OnRound(const Round& round) override {
        // A round counts for the lobby and for its own game, each with its own record. The set
        // merges the two if the round's game id is 0, or such a round would count twice.
        for (const std::uint32_t game : std::set{kLobby, round.GameId()}) {
            if (const Season* const season = FindOpen(game)) Count(round, *season, game);
        }
    }

    // If the client doesn't show this season, it only gets the finished missions, which it announces.
    void Count(const Round& round, const Season& season, std::uint32_t game) {
        Player& player = round.player;
        BoxMissionAchievementsData& record = RecordOf(player, game);
        const bool isShown = Watches(player, game);
        for (std::size_t i = 0; i < season.missions.size(); ++i) {
            const Mission& mission = season.missions[i];
            // Missions and task points share an index, because RecordOf adds the points in the
            // order of the season's missions. Reordering either list would credit the wrong
            // mission.
            BoxMissionTaskPoint& point = record.taskPoints[i];
            const std::uint32_t value = mission.goal.Advance(point.value, round);
            // An unchanged value is skipped, which also keeps a finished mission at its target
            // from earning its points again.
            if (point.state == TASK_STATE_NOT_TAKEN || value == point.value) continue;
            point.value = value;
            // The test is for equality, so this relies on Goal::Advance to stop at the target.
            // With a target of 3, the values 1 and 2 only show progress, and 3 finishes the
            // mission and adds its points once.
            point.done = value == mission.goal.target;
            // A finished mission makes room, so that the player can take another one.
            if (point.done && point.state == TASK_STATE_TAKEN) point.state = TASK_STATE_NOT_TAKEN;
            if (isShown || point.done)
                Send(player, Message::Of(BOX_MISSION_S2U_WIN_TASK_POINT,
                                         BoxMissionSingleTaskPoint{record.id, point, mission.name, mission.goal.target}));
            if (!point.done) continue;
            // The score grows whether or not the client shows this season. A client that opens the
            // page later gets the total from OnAchievements.
            record.score += mission.points;
            if (!isShown) continue;
            Send(player, Message::Of(MISSION_S2U_WIN_BOX_SCORE, BoxMissionSingleBoxScore{record.id, record.score}));
            Send(player, Message::Of(MISSION_S2U_MSG, BoxMissionPlayMsg{mission.points, L"完成任務「" + mission.name + L"」"}));
        }
    }

    void OnPeriod(std::uint32_t game, bool isOpen) {
        for (Player* player : m_hub.Online()) {
            // Players who show another game, or none, get no notice.
            if (!Watches(*player, game)) continue;
            Notify(*player, isOpen ? kOpened : kClosed);
            if (isOpen) Notify(*player, BoxMissionNotify::kReset);  // a page that is already open reloads the missions only after a reset
        }
    }

    void Notify(Player& player, std::uint32_t kind) const {
        // The noon reset calls this without checking what a client shows, so a player without a
        // remembered game has to be passed over here.
        if (const auto watched = m_watched.find(&player); watched != m_watched.end())
            Send(player, Message::Of(BOX_MISSION_S2U_MISSION_NOTIFY, BoxMissionNotify{SeasonId(watched->second), kind}));
    }

    bool Watches(const Player& player, std::uint32_t game) const { return m_watched.contains(&player) && m_watched.at(&player) == game; }

    const Season* FindOpen(std::uint32_t game) const {
        // Null stands for both a game without a season and a season that isn't open now, so the
        // callers treat the two alike.
        const auto found = m_seasons.find(game);
        return found != m_seasons.end() && found->second->period.IsOpen(m_hub.calendar) ? found->second : nullptr;
    }

    BoxMissionAchievementsData& RecordOf(const Player& player, std::uint32_t game) {
        BoxMissionAchievementsData& record = m_records[&player][game];
        // operator[] creates an empty record with id 0. The exchange sets the real id and tells
        // from the old one whether the lists below must still be filled. Callers must have found a
        // season for the game with FindOpen, or `at` throws.
        if (std::exchange(record.id, SeasonId(game)) != 0) return record;
        const Season& season = *m_seasons.at(game);
        for (const Mission& mission : season.missions) record.taskPoints.push_back({mission.id, 0, mission.state});
        // Box number n is stored at index n - 1, which is where Claim looks for it.
        for (std::uint32_t boxNo = 1; boxNo <= season.boxes.size(); ++boxNo) record.boxStates.push_back({boxNo});
        return record;
    }

    Settings m_settings;
    std::map<std::uint32_t, const Season*> m_seasons;                         // by game id
    ByPlayer<std::map<std::uint32_t, BoxMissionAchievementsData>> m_records;  // by game
    ByPlayer<std::uint32_t> m_watched;                                        // id of the game that the client asked for last
    Announcement m_reset{m_hub, [this](Player& player) { Notify(player, BoxMissionNotify::kReset); }};
};

const CommandTable<BoxMissions, Player&> BoxMissions::kCommands = {
    {BOX_MISSION_U2S_GAME_CHECK_MISSION_REQ, &BoxMissions::OnCheck},
    {BOX_MISSION_U2S_GAME_MISSION_SETTING_REQ, &BoxMissions::OnSetting},
    {BOX_MISSION_U2S_MISSION_CONDITION_REQ, &BoxMissions::OnConditions},
    {BOX_MISSION_U2S_MISSION_AWARD_REQ, &BoxMissions::OnAwards},
    {BOX_MISSION_U2S_USER_ACHIEVEMENTS_REQ, &BoxMissions::OnAchievements},
    {BOX_MISSION_U2S_CHANG_TASK_STATE_REQ, &BoxMissions::OnChange},
    {BOX_MISSION_U2S_USER_MISSION_REPORT_REQ, &BoxMissions::OnClaim},
};

const Module::Kind s_kind = Module::Kind::Of<BoxMissions>("boxMissions");

}
}
