/*
 * Works out which stakes count for a contest, how awards are ordered, pictured and worded, and a
 * few facts about players, platforms and texts. The functions keep no state. Those for awards go
 * through `KindOf`, which parses the prize code and finds its row in `kAwardKinds`, so a change to
 * a row reaches the order, the picture and the text alike.
 */
#include "models/PokerCommon.h"

#include <algorithm>

#include "core/text/Format.h"
#include "net/records/PrizeCode.h"
#include "net/records/UserRecords.h"

namespace Pv2::Poker::PokerCommon {
namespace {

struct AwardKind {
    PrizeKind kind;
    int priority;
    const char* picture;
    bool isAmount;  // the count is an amount of money or points, not a number of pieces
};

constexpr char kGift[] = "CommonResource/RefillWheel/RefillWheel_Item_Gift.png";

// clang-format off
constexpr AwardKind kAwardKinds[] = {
    {PrizeKind::WebPrize,   5, kGift,                                                          false},
    {PrizeKind::BonusPoint, 4, "CommonResource/ContestPanel/ContestPanel_AwardBonusPoint.png", true},
    {PrizeKind::Currency,   4, kGift,                                                          false},
    {PrizeKind::Diamond,    3, "CommonResource/RefillWheel/RefillWheel_Item_Diamond.png",      true},
    {PrizeKind::Vitem,      2, kGift,                                                          false},
    {PrizeKind::Money,      1, "CommonResource/ContestPanel/ContestPanel_AwardIcoin.png",      true},
    {PrizeKind::Cash,       0, "CommonResource/ContestPanel/ContestPanel_AwardCash.png",       true},
};

constexpr std::pair<UserClientType, int> kPlatformBits[] = {
    {UserClientType::Win32,      0},
    {UserClientType::Flash,      1},
    {UserClientType::Ipad,       2}, {UserClientType::Iphone,       2},
    {UserClientType::Android,    3}, {UserClientType::AndroidOrvel, 3},
    {UserClientType::Unity,      4},
    {UserClientType::Win8,       5},
    {UserClientType::Win32Robot, 6}, {UserClientType::Win32Puppet,  6},
};
// clang-format on

AwardKind KindOf(const std::string& text) {
    PrizeCode code;
    code.TryParse(text);
    for (const AwardKind& row : kAwardKinds) {
        if (row.kind == code.Kind()) return row;
    }
    // A kind without a row shares the lowest priority, 0, with cash, and is shown as a gift that
    // is counted in pieces.
    return {code.Kind(), 0, kGift, false};
}

}

// Without conditions the result is false, even for a score of 0, which otherwise passes. Limits of
// 100 and 0 accept 100 and everything above it.
bool IsContestScore(unsigned score, const std::vector<ConditionData>& conditions) {
    return std::any_of(conditions.begin(), conditions.end(), [&](const ConditionData& condition) {
        return score == 0 || (condition.minScore <= score && (condition.maxScore == 0 || score <= condition.maxScore));
    });
}

// Keeps a stake if at least one condition covers it. Limits of 100 and 300 keep 100 and 200 out of
// 50, 100, 200 and 500; limits of 0 and 0 keep all four. An empty list of conditions removes every
// stake.
std::vector<int> GetContestThemeScores(const std::vector<ConditionData>& conditions, std::vector<int> themeScores) {
    std::erase_if(themeScores, [&](int score) {
        return std::none_of(conditions.begin(), conditions.end(), [&](const ConditionData& condition) {
            const int low = static_cast<int>(condition.minScore), high = static_cast<int>(condition.maxScore);
            return (low == 0 && high == 0) || (low <= score && score <= high);
        });
    });
    return themeScores;
}

std::string CalculateContestScore(const std::vector<ConditionData>& conditions, const std::vector<int>& themeScores) {
    if (conditions.empty() || themeScores.empty()) return {};
    int low = -1, high = -1;
    for (const ConditionData& condition : conditions) {
        // A 0 in either limit settles the range as the first and last theme score, whatever the
        // other conditions say. The theme scores must therefore be in ascending order.
        if (condition.minScore == 0 || condition.maxScore == 0) {
            low = themeScores.front();
            high = themeScores.back();
            break;
        }
        // Seen as unsigned, the initial -1 is the largest value, so the first lower limit replaces
        // it. Conditions of 200 to 300 and 100 to 150 end as "100~300".
        low = static_cast<int>(std::min(static_cast<std::uint32_t>(low), condition.minScore));
        high = std::max(high, static_cast<int>(condition.maxScore));
    }
    if (low == high) return std::to_string(low);
    return low == -1 || high == -1 ? std::string() : Velkor::Sprintf("%d~%d", low, high);
}

int GetConsumeLevelPercent(const ConsumeScoreSetting& setting, const ContestRecharge& recharge, unsigned add) {
    if (setting.mode != 1 && setting.mode != 2) return 100;
    // The index is unsigned: a sum below 2 wraps to a huge number, fails the size check and gives
    // 100 percent. A value of 1 with an `add` of 1 picks the first entry.
    const unsigned index = (setting.mode == 1 ? recharge.value1 : recharge.value2) + add - 2;
    return index < setting.levelPercent.size() ? static_cast<int>(setting.levelPercent[index]) : 100;
}

int GetKindPriority(const std::string& prizeCode) { return KindOf(prizeCode).priority; }

// Lower ranks come first, and within a rank the higher priority does, so a web prize (5) precedes
// diamonds (3). Awards that tie on both may end up in either order.
bool ExAwardSort(const ExAwardData& a, const ExAwardData& b) {
    return a.rank != b.rank ? a.rank < b.rank : GetKindPriority(a.prizeCode) > GetKindPriority(b.prizeCode);
}

void SortExAward(std::vector<ExAwardData>& awards) { std::sort(awards.begin(), awards.end(), ExAwardSort); }

std::string GetAwardImageName(const std::string& prizeCode) { return KindOf(prizeCode).picture; }

std::string GetCommonAwardString(const std::string& prizeCode, const std::wstring& name, unsigned count) {
    // An amount goes on its own line below the name, while a number of pieces follows it directly,
    // as in "X3".
    return Velkor::NarrowString(name) + Velkor::Sprintf(KindOf(prizeCode).isAmount ? "\n%d" : "X%d", count);
}

int GetPlayerIdentity(const UserProfile& profile, const UserStatus& status, bool isAlias) {
    if (status.verified) return 2;
    return profile.accountKind == UserProfile::kMember || isAlias ? 1 : 0;
}

bool IsEnablePlatform(UserClientType type, EnablePlatform platforms) {
    for (const auto& [client, bit] : kPlatformBits) {
        // Tests the bit of this client. A mask of 12 has bits 2 and 3 set, so it admits iPad and
        // Android but not Unity. A type without a row passes only if the mask is 0.
        if (client == type && (platforms >> bit & 1)) return true;
    }
    return platforms == 0;
}

// The id alone picks one of five pictures: 7 gives "man03.png".
std::string GetAvatarImageName(unsigned id, Gender) { return Velkor::Sprintf("man%02d.png", id % 5 + 1); }
std::string GetAvatarFile(unsigned id, Gender gender) { return GetAvatarFile(GetAvatarImageName(id, gender)); }
std::string GetAvatarFile(const std::string& name) { return "CommonResource/Avatar/" + name; }

std::size_t GetStringSize(const std::string& text) {
    // In UTF-8, the bytes after a character's first have the form 10xxxxxx. Skipping them counts
    // each character once, however many bytes it takes.
    return static_cast<std::size_t>(std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

}
