#pragma once
#include "app/text/Common.h"
#include "models/wire/contests/ContestRecords.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

struct ContestRecharge;
struct UserProfile;
struct UserStatus;

using Gender = std::uint32_t;          // 'F' or 'M'
using EnablePlatform = std::uint32_t;  // a bit for each kind of client; 0 means all kinds

/// Small functions for the lobby's screens and the games. Any thread.
namespace Poker::PokerCommon {

// Stakes. A contest's conditions say which stakes count for it. For a condition with a lower limit but no upper one, `IsContestScore`
// accepts all higher stakes, and `GetContestThemeScores` accepts none.
bool IsContestScore(unsigned score, const std::vector<ConditionData>& conditions);
std::vector<int> GetContestThemeScores(const std::vector<ConditionData>& conditions, std::vector<int> themeScores);
/// Returns the range of the stakes that count for a contest, such as "100~300".
std::string CalculateContestScore(const std::vector<ConditionData>& conditions, const std::vector<int>& themeScores);

int GetConsumeLevelPercent(const ConsumeScoreSetting& setting, const ContestRecharge& recharge, unsigned add);

// Awards
int GetKindPriority(const std::string& prizeCode);
bool ExAwardSort(const ExAwardData& a, const ExAwardData& b);
void SortExAward(std::vector<ExAwardData>& awards);
std::string GetAwardImageName(const std::string& prizeCode);
std::string GetCommonAwardString(const std::string& prizeCode, const std::wstring& name, unsigned count);

// The player
/// Returns 2 for a verified player, 1 for any other member or if `isAlias` is true, and 0 for others, such as guests.
int GetPlayerIdentity(const UserProfile& profile, const UserStatus& status, bool isAlias);
bool IsEnablePlatform(UserClientType type, EnablePlatform platforms);
std::string GetAvatarImageName(unsigned id, Gender gender);
std::string GetAvatarFile(unsigned id, Gender gender);
std::string GetAvatarFile(const std::string& name);

// These functions convert a game's rank of a card to the number of the card's picture.
constexpr unsigned PK13TransCard(unsigned rank) { return rank + 2; }
constexpr unsigned Ruv2TransCrad(unsigned rank) { return rank == 12 ? 2 : rank + 3; }
constexpr unsigned FTTransCard(unsigned rank) { return rank == 0 ? 14 : rank + 1; }

using Service::Common::ConvertToSigned;
std::size_t GetStringSize(const std::string& text);  // counts characters, not bytes
inline std::size_t GetStringSize(const std::wstring& text) { return text.size(); }

}
}
