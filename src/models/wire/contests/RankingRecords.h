#pragma once
#include "models/wire/contests/ContestRecords.h"

namespace Pv2 {

// The commands about the rankings of a joined game, the lobby or the slot machine.
namespace RankingCode {
// clang-format off
enum Request : std::uint8_t {
    AskScore = 7, AskStart = 11, AskRoundScore = 12, AskPlayerRank = 13, AskAwards = 14, AskDescriptions = 15, AskList = 18,
    AskMultiple = 20,
};
enum Answer : std::uint8_t {
    HaveRanking = 1, Score = 2, WinScore = 3, TopPlayers = 4, Play = 5, Result = 6, Info = 7, RoundOver = 8, RoundScore = 9,
    PlayerRank = 10, RoundHistory = 11, Running = 12, Descriptions = 13, Awards = 14, OldList = 18, Multiple = 20, Neighbours = 21,
    MultiplePeriod = 23, TableRanks = 24, Conditions = 25, ExAwards = 26, List = 29, ListEntry = 30,
    TicketScore = 73, Tickets = 74, TicketsUsedUp = 75, TicketsKept = 76, TicketRank = 77,
    Monster = 91, Life = 92, Attack = 93, Attacks = 94, Location = 95, FinalAttack = 96, AttackSpent = 97, AttackFailed = 98,
    AttackPoint = 99, MonsterScore = 100, MonsterTop = 101, MonsterOther = 102,
    Qualifications = 216, Validated = 217,
};
// clang-format on
}

/// One entry of the list of rankings.
struct NewRankingListInfo {
    std::uint32_t orderId = 0;  // number by which screens choose a ranking: usually 1, at the slot machine the `PokerSlotMode`
    std::wstring name;
    std::uint32_t rankingId = 0;
    std::vector<ExAwardData> exAwards;
    bool valid = false;
    std::wstring listText1;
    std::wstring listText2;
    RankingType rankingType = RANKING_NONE;

    void Fields(Velkor::FieldVisitor& v);
};

struct HaveRankingMsg {
    std::wstring rankName;
    std::wstring beginMsg;
    std::string webLink;

    void Fields(Velkor::FieldVisitor& v);
};

struct ScoreWithDescription {
    std::uint32_t scoreCode = 0;
    std::int32_t score = 0;
    std::wstring description;

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayMsg {
    std::wstring text;

    void Fields(Velkor::FieldVisitor& v);
};

/// A ranking's final result, in the form in which the platform sends it.
struct ResultInfoOld {
    std::wstring result;
    std::array<std::wstring, 3> names = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct ResultInfo {
    std::wstring result;
    std::array<std::wstring, 15> names;
};

struct RankOrderInfo {
    std::uint32_t accountId = 0;
    std::int32_t rank = 0;  // 0 if the player has no rank
    std::int32_t orderExtra = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The ranks of the players at one table.
struct RankOrderInfoGroup {
    std::uint32_t rankingId = 0;
    std::vector<RankOrderInfo> orders;

    void Fields(Velkor::FieldVisitor& v);
};

/// The player's rank, and those just above and below it.
struct PlayerRankOrder {
    std::uint32_t rankingId = 0;
    std::vector<RankInfo> ranks;

    void Fields(Velkor::FieldVisitor& v);
};

struct QualificationsData {
    std::uint32_t rankingId = 0;
    std::int32_t value1 = 0;
    std::wstring text1;
    std::uint32_t value2 = 0;
    std::wstring text2;
    std::uint32_t value3 = 0;
    std::uint32_t value4 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ValidateResult {
    std::uint32_t rankingId = 0;
    std::uint8_t result = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct MultipleInfo {
    std::uint32_t rankingId = 0;
    bool active = false;
    std::uint32_t multiple = 1;

    void Fields(Velkor::FieldVisitor& v);
};

struct RankingRoundInfo {
    std::int32_t roundScore = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RankingRoundCurScore {
    std::int32_t turnIndex = 0;
    std::int32_t totalTurn = 0;
    std::int32_t currentRoundScore = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RoundScoreHistory {
    std::int32_t historyLimit = 0;  // how many of the best rounds count
    std::vector<std::int32_t> scores;

    void Fields(Velkor::FieldVisitor& v);
};

struct TicketPlayerScore {
    std::uint32_t rankingId = 0;
    std::array<std::int32_t, 6> values = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct TicketStep {
    std::array<std::int32_t, 3> values = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct TicketSetting {
    std::uint32_t rankingId = 0;
    std::array<std::int32_t, 3> values = {};
    std::vector<TicketStep> steps;

    void Fields(Velkor::FieldVisitor& v);
};

struct TicketBuffer {
    std::uint32_t rankingId = 0;
    std::uint32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct TicketPlayerRank {
    std::uint32_t rankingId = 0;
    std::int32_t value1 = 0;
    std::int32_t value2 = 0;
    std::vector<RankInfo> ranks;

    void Fields(Velkor::FieldVisitor& v);
};

}
