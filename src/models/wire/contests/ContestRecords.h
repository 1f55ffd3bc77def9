#pragma once
#include <array>

#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

// The contest service's commands. Each is sent inside another command, whose number is in `PokerServiceModels.cpp`.
namespace ContestCode {
enum Request : std::uint8_t {
    AskList = 1,
    AskAwards = 3,
    AskDescriptions = 4,
    AskExAwards = 5,
    AskConditions = 6,
    AskListOfGame = 7,
    AskExtraPlayers = 11,
    AskExtraSetting = 21,
    AskStanding = 32,
    AskJackPots = 91,
    AskJackPot = 92,
};
enum Answer : std::uint8_t {
    List = 1,
    Standing = 2,
    Awards = 3,
    Descriptions = 4,
    ExAwards = 5,
    Conditions = 6,
    AttackPoint = 14,
    ThemeState = 21,
    Monster = 31,
    Life = 32,
    Location = 33,
    FinalAttack = 34,
    AttackOrder = 35,
    JackPots = 91,
    JackPot = 92,
    JackPotValue = 93,
    JackPotWon = 94,
    JackPotNotice = 95,
};
}

enum RankingType : std::uint32_t { RANKING_NONE, RANKING_ACCUMULATION, RANKING_ROUND, RANKING_TICKET, RANKING_MONSTER };

struct ExAwardData {
    std::uint32_t rank = 0;
    std::uint32_t secondValue = 0;
    std::string prizeCode;
    std::wstring name;
    std::uint32_t count = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// A period in which all scores are multiplied.
struct ScoreMultipleData {
    std::uint32_t multiple = 1;
    Velkor::DateTime startTime = Velkor::DateTime::MaxValue();
    Velkor::DateTime endTime = Velkor::DateTime::MaxValue();

    void Fields(Velkor::FieldVisitor& v);
};

/// How much a player's scores count, in percent. It depends on their level, which they reach by depositing money.
struct ConsumeScoreSetting {
    std::uint32_t mode = 0;                                            // 1 or 2: which value of the `ContestRecharge` is the level
    std::array<std::uint32_t, 4> levelPercent = {100, 100, 100, 100};  // for the levels 2 to 5; it is 100 for all others

    void Fields(Velkor::FieldVisitor& v);
};

struct RankingInfo {
    RankingType type = RANKING_NONE;
    std::wstring name;
    Velkor::DateTime startTime = Velkor::DateTime::MaxValue();
    Velkor::DateTime endTime = Velkor::DateTime::MaxValue();
    ScoreMultipleData multipleInfo;
    ConsumeScoreSetting consumeScoreSetting;

    void Fields(Velkor::FieldVisitor& v);
};

/// An entry in the list of contests.
struct PreRankingInfo {
    std::uint32_t themeId = ~0u;
    std::string themeName;
    std::uint32_t rankingId = 0;
    bool isContest = false;
    std::string infoUrl;
    std::string extraText;
    std::vector<ExAwardData> exAwards;
    RankingInfo rankingInfo;
    Velkor::DateTime serverTime = Velkor::DateTime::MaxValue();

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerInfo {
    std::uint32_t accountId = 0;
    std::wstring nickname;
    std::int32_t score = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The best players, beginning with the first place. Places without a player are empty.
struct TopPlayerInfo {
    std::array<PlayerInfo, 15> players = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerRankInfo {
    TopPlayerInfo topPlayerInfo;
    std::int32_t myRank = 0;  // 0 if the player has no rank
    std::int32_t myScore = 0;
    std::int32_t befoerPlayerScore = 0;  // score of the player one rank higher
    std::wstring befoerPlayerNickname;
    Velkor::DateTime requestTime = Velkor::DateTime::MaxValue();  // not on the wire

    void Fields(Velkor::FieldVisitor& v);
};

/// The standing of one contest.
struct RankingInfoWithRankingId {
    std::uint32_t rankingId = 0;
    PlayerRankInfo playerRankInfo;
    TopPlayerInfo extraPlayerInfo;  // shown instead of the best players while nobody has a score

    void Fields(Velkor::FieldVisitor& v);
};

struct AwardDescription {
    std::int32_t orderIndex = 0;  // 0 for the headline
    std::wstring rankDescription;
    std::wstring awardDescription;

    void Fields(Velkor::FieldVisitor& v);
};

using AwardDescriptionGroup = std::vector<AwardDescription>;

struct ConditionDescription {
    std::int32_t orderIndex = 0;
    std::wstring conditionDescription;
    std::int32_t score = 0;

    void Fields(Velkor::FieldVisitor& v);
};

using ConditionDescriptionGroup = std::vector<ConditionDescription>;

/// The stakes that count for a contest.
struct ConditionData {
    std::uint32_t minScore = 0;
    std::uint32_t maxScore = 0;
    std::uint8_t flag = 0;
    std::wstring text;
    std::int32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RankInfo {
    std::int32_t value1 = 0;  // rank
    std::int32_t value2 = 0;  // score
    std::wstring text;        // nickname

    void Fields(Velkor::FieldVisitor& v);
};

struct ThemeStatNotify {
    static constexpr std::uint32_t kClosed = 2;

    std::uint32_t themeId = ~0u;
    std::uint32_t state = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
