/*
 * Stores the rooms reported for each game and turns those of the current game into entries for the
 * room list, with one room picked for automatic seating. `OnFoundThemes` replaces a game's rooms
 * and, for the current game, runs `Update`, which builds the entries by game family, arranges them
 * and caches the list and the pick under the game's id. `GetOptionalThemeData` and
 * `GetAutoThemeData` return copies from these caches and run `Update` first if nothing is cached.
 * Lookups by name see only the current game, so its id has to be set before them. Card rooms also
 * need their score table before `Update`, or they get no entries.
 */
#include "lobby/rooms/ThemeInfoManager.h"

#include <algorithm>
#include <limits>
#include <tuple>

#include "core/text/Format.h"
#include "lobby/rooms/RoomContests.h"
#include "net/IUserClient.h"

namespace PvMobile {
namespace {

namespace PlatformGame = Pv2::PlatformGame;
using Pv2::GameFamily;
using Pv2::UserJoinGameResult;
using Pv2::Poker::ComplexSetting;

constexpr UserJoinGameResult kMayJoin{0}, kNotActive{11}, kTooPoor{81}, kTooRich{82};
constexpr std::size_t kFewestCells = 3;  // a shorter list also shows rooms for which the player has too much money

// Returns null for a missing key, so a lookup never adds an entry as `operator[]` would. The
// pointer leads into the map and is good only until that entry is erased or the map is cleared.
template <class Map, class Key>
const typename Map::mapped_type* In(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

// `changeThree` is 1 for play with the exchange, 2 for play without it and 3 for both. With 3,
// `FilterOptionalTheme` makes two entries for each stake.
bool ChangesThree(const ComplexSetting& setting) { return setting.changeThree == 1 || setting.changeThree == 3; }
bool KeepsCards(const ComplexSetting& setting) { return setting.changeThree == 2 || setting.changeThree == 3; }
// A maximum of 0 or less means no limit. The maximum itself still fits: with 5000, a player with
// 5000 may stay and one with 5001 has outgrown the room.
bool IsOutgrown(const ComplexSetting& setting, std::int64_t money) { return setting.maxMoney > 0 && setting.maxMoney < money; }

// Clamps, so that a huge amount stays huge: 3,000,000,000 becomes 2,147,483,647, where a plain
// cast would turn it negative.
std::int32_t Narrow(std::int64_t money) {
    using Limits = std::numeric_limits<std::int32_t>;
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(money, Limits::min(), Limits::max()));
}

/// The values that count as a difference between two lists. Names and limits of money aren't among them.
auto Shown(const BasicThemeData& e) {
    // The tuple holds references into `e`, so it must not outlive the entry.
    return std::tie(e.score, e.roundNum, e.isChangeThree, e.isEnable, e.description, e.isRunning, e.isContest, e.themeGroup, e.isJoinable);
}

}

void ThemeInfoManager::Init(std::shared_ptr<Pv2::IUserClient> userClient, std::uint16_t gameId) {
    m_userClient = std::move(userClient);
    m_gameId = gameId;
}

// The client is dropped too, so `Update` does nothing until `Init` has been called again.
void ThemeInfoManager::Reset() {
    // The assignment overwrites every field, so the id is saved before it and put back after it.
    const std::uint16_t gameId = m_gameId;
    *this = {};
    m_gameId = gameId;
}

// The platform uses both 0 and 17 for rooms that aren't active.
bool ThemeInfoManager::CheckLobbyId(Pv2::Poker::LobbyId id) { return id != Pv2::Poker::LobbyId::None && id != Pv2::Poker::LobbyId(17); }

// --- Data from the games

void ThemeInfoManager::SetScoreTable(std::vector<std::uint16_t> scores, std::uint16_t gameId) { m_scoreTables[gameId] = std::move(scores); }

void ThemeInfoManager::AddLimitMultiplate(const ThemeLimitMultiplate& limit, std::uint16_t gameId) {
    m_limitMultiplates[gameId].try_emplace(limit.themeName, limit.multiple);
}

// Rooms missing from the new list disappear, and if a name occurs twice, the later room wins. Even
// an empty list leaves an entry for the game, which makes `IsRecvTheme` true.
void ThemeInfoManager::OnFoundThemes(std::uint16_t gameId, const std::vector<ExThemeInfo>& themes) {
    auto& rooms = m_exThemeMaps[gameId];
    rooms.clear();
    for (const ExThemeInfo& theme : themes) rooms[theme.info.themeName] = theme;
    // `Update` works on the current game alone. Another game's cached list stays as it was until
    // `Update` runs with that game as the current one.
    if (gameId == m_gameId) Update();
}

BasicThemeDataList ThemeInfoManager::GetJoinBasicThemeDataList(std::uint16_t gameId) const {
    const auto* list = In(m_joinThemeLists, gameId);
    return list ? *list : BasicThemeDataList();
}

// --- One room

const ThemeInfoManager::ExThemeInfo* ThemeInfoManager::Find(const std::string& name) const {
    const auto* rooms = In(m_exThemeMaps, m_gameId);
    return rooms ? In(*rooms, name) : nullptr;
}

ThemeInfoManager::ExThemeInfo ThemeInfoManager::GetExThemeInfo(const std::string& name) const {
    const ExThemeInfo* theme = Find(name);
    return theme ? *theme : ExThemeInfo();
}

std::vector<ThemeInfoManager::ExThemeInfo> ThemeInfoManager::GetExThemeInfos() const {
    std::vector<ExThemeInfo> themes;
    if (const auto* rooms = In(m_exThemeMaps, m_gameId)) {
        for (const auto& [name, theme] : *rooms) themes.push_back(theme);
    }
    return themes;
}

// `matchScore` is a bit mask over the game's score table: bit 0 admits the first score, bit 1 the
// second, and so on. With the table 10, 20, 50 and the mask 5, the result is 10 and 50.
std::vector<std::int32_t> ThemeInfoManager::GetThemeScores(const std::string& name) const {
    const ExThemeInfo* theme = Find(name);
    const auto* table = In(m_scoreTables, m_gameId);
    if (!theme || !table) return {};
    std::vector<std::int32_t> scores;
    for (std::size_t i = 0; i < table->size(); ++i) {
        if ((theme->setting.matchScore >> std::min<std::size_t>(i, 31)) & 1) scores.push_back((*table)[i]);
    }
    return scores;
}

// A multiple reported for this very room takes precedence over the game's general one.
std::int32_t ThemeInfoManager::GetLimitMultiplates(const ExThemeInfo& theme) const {
    const auto* limits = In(m_limitMultiplates, m_gameId);
    if (const auto* own = limits ? In(*limits, theme.info.themeName) : nullptr) return *own;
    return PlatformGame::Find(m_gameId).limitMultiple;
}

// --- Money

std::int32_t ThemeInfoManager::Money() const { return m_userClient ? m_userClient->GetMoney(Pv2::CurrencyType::Coin) : 0; }

// Calculated in 64 bits, because the product can exceed 32: a stake of 50,000 with a multiple of
// 50,000 gives 2,500,000,000.
std::int64_t ThemeInfoManager::MoneyFor(std::int32_t score, const ExThemeInfo& theme) const {
    return std::int64_t{score} * GetLimitMultiplates(theme);
}

bool ThemeInfoManager::IsConformMoney(const ComplexSetting& setting) const {
    return m_userClient && Money() >= setting.minMoney && !IsOutgrown(setting, Money());
}

// The room's minimum is checked first, whatever the family. A casino room asks for no more, a card
// room must also cover the stake times its multiple unless it is free, and other families get
// false. The maximum isn't checked here; `IsConformMoney` and `IsTooMuchMoney` look at it.
bool ThemeInfoManager::IsEnoughMoney(const std::string& name, std::int32_t score) const {
    const ExThemeInfo* theme = Find(name);
    if (!m_userClient || !theme || Money() < theme->setting.minMoney) return false;
    const GameFamily family = CheckGameType(theme->serverInfo.gameId);
    if (family != GameFamily::Cards) return family == GameFamily::Casino;
    if (theme->setting.isFreeServer) return true;
    if (score == 0) {
        const auto* table = In(m_scoreTables, m_gameId);
        // Without a table, or with an index past its end, the room's own stake is unknown, so the
        // answer is false.
        if (!table || theme->setting.scoreIndex >= table->size()) return false;
        score = (*table)[theme->setting.scoreIndex];
    }
    return Money() >= MoneyFor(score, *theme);
}

// At card games, one affordable fee is enough, so an empty list of fees gives false. A fee of 0 is
// checked as the room's own stake.
bool ThemeInfoManager::IsContestEnoughMoney(const std::vector<std::int32_t>& fees, const std::string& name) const {
    const ExThemeInfo* theme = Find(name);
    const GameFamily family = theme ? CheckGameType(theme->serverInfo.gameId) : GameFamily::Other;
    if (family == GameFamily::Casino) return IsEnoughMoney(name, 0);
    return family == GameFamily::Cards && std::ranges::any_of(fees, [&](std::int32_t fee) { return IsEnoughMoney(name, fee); });
}

bool ThemeInfoManager::IsTooMuchMoney(const std::string& name) const {
    const ExThemeInfo* theme = Find(name);
    return m_userClient && theme && IsOutgrown(theme->setting, Money());
}

UserJoinGameResult ThemeInfoManager::CheckScoreThreshold(const std::string& name, std::int32_t score, std::uint32_t money,
                                                         bool strict) const {
    const ExThemeInfo* theme = Find(name);
    if (!theme || !CheckLobbyId(theme->setting.lobbyId)) return kNotActive;
    const ComplexSetting& setting = theme->setting;
    // A signed 64-bit copy keeps the comparisons with the room's signed limits free of conversions
    // to unsigned.
    const std::int64_t purse = money;
    if (setting.minMoney == 0) return strict ? kTooPoor : kMayJoin;
    if (setting.minMoney > purse) return kTooPoor;
    if (IsOutgrown(setting, purse)) return kTooRich;
    const GameFamily family = CheckGameType(theme->serverInfo.gameId);
    // In a card room with a multiple of 50, a stake of 40 needs 2000, so a player with exactly
    // 2000 may join; a stake of 50 needs 2500 and gives `kTooPoor`. Casino rooms ask for the
    // smallest bet, other families for nothing more.
    const std::int64_t needed = family == GameFamily::Cards ? MoneyFor(score, *theme) : family == GameFamily::Casino ? setting.betMin : 0;
    return needed > purse ? kTooPoor : kMayJoin;
}

// --- Entries

void ThemeInfoManager::SetBasicThemeData(BasicThemeData& entry, const ExThemeInfo& theme) const {
    const auto* table = In(m_scoreTables, m_gameId);
    // Without a score table, the entry is left as the caller passed it.
    if (!table) return;
    const ComplexSetting& setting = theme.setting;
    entry.themeInfo = theme.info;
    entry.isChangeThree = ChangesThree(setting);
    entry.score = setting.scoreIndex < table->size() ? (*table)[setting.scoreIndex] : 0;
    entry.roundNum = setting.roundCount;
    // The stricter of the two limits counts: a stake of 100 with a multiple of 40 needs 4000, but
    // with a minimum of 5000 the limit is 5000. `score` has to be set before this.
    entry.limitMoney = std::max(Narrow(MoneyFor(entry.score, theme)), setting.minMoney);
    entry.lobbyId = setting.lobbyId;
    entry.isEnable = IsEnoughMoney(theme.info.themeName, 0);
    entry.maxMoney = setting.maxMoney;
    entry.minMoney = setting.minMoney;
    entry.themeGroup = setting.themeGroup;
    entry.isJoinable = setting.isJoinable;
}

// Starts with the room's own values and then replaces those that depend on the stake and the
// exchange. `SetBasicThemeData` must therefore run first, or it would overwrite them. `enable`
// comes from the caller, who has also checked for a free seat.
BasicThemeData ThemeInfoManager::CreateOptionalThemeData(const std::string& name, std::int32_t score, bool changeThree, bool enable) const {
    BasicThemeData entry;
    const ExThemeInfo* theme = Find(name);
    if (!theme) return entry;
    SetBasicThemeData(entry, *theme);
    entry.description = Velkor::Sprintf("張值：%d ", score);
    if (enable && m_gameId != PlatformGame::Fantan) entry.description += changeThree ? "換三張" : "不換三張";
    entry.score = score;
    entry.isChangeThree = changeThree;
    entry.isEnable = enable;
    entry.isContest = RoomContests::IsContest(name, score);
    entry.isRunning = RoomContests::IsRunning(name);
    entry.limitMoney = std::max(Narrow(MoneyFor(score, *theme)), entry.minMoney);
    return entry;
}

// `score` stays 0, which makes `SortOptionalData` compare the smallest bets instead.
BasicThemeData ThemeInfoManager::CreateCasinoOptionalThemeData(const std::string& name) const {
    BasicThemeData entry;
    const ExThemeInfo* theme = Find(name);
    if (!theme) return entry;
    const ComplexSetting& setting = theme->setting;
    entry.themeInfo = theme->info;
    entry.minMoney = setting.minMoney;
    entry.maxMoney = setting.maxMoney;
    entry.serverType = setting.serverType;
    entry.betMin = Narrow(setting.betMin);
    entry.betMax = Narrow(setting.betMax);
    entry.themeGroup = setting.themeGroup;
    entry.isJoinable = setting.isJoinable;
    // The player needs both the room's minimum and enough for the smallest bet. `isEnable` below
    // relies on this value.
    entry.limitMoney = std::max(entry.minMoney, entry.betMin);
    entry.description = Velkor::Sprintf("大小注:%d/%d", entry.betMin, entry.betMax);
    entry.isContest = RoomContests::HasRankings(name);
    entry.isRunning = RoomContests::IsRunning(name);
    entry.isEnable = m_userClient && (entry.maxMoney == 0 || entry.maxMoney >= Money()) && Money() >= entry.limitMoney;
    return entry;
}

// The room supplies only `themeInfo`; stakes, limits and rounds come from `server`. Entries of one
// room can thus differ in what they cost.
BasicThemeData ThemeInfoManager::CreateMJOptionalThemeData(const std::string& name,
                                                           const Pv2::Poker::MjMobileGameServerInfo& server) const {
    BasicThemeData entry;
    const ExThemeInfo* theme = Find(name);
    if (!theme) return entry;
    entry.themeInfo = theme->info;
    entry.score = Narrow(server.tai);
    entry.dei = Narrow(server.dei);
    entry.isChangeThree = server.enableChangeCard;
    entry.maxMoney = Narrow(server.coinUnder);
    entry.minMoney = entry.limitMoney = Narrow(server.coinLimit);
    entry.isContest = server.isContestServer;
    entry.roundNum = static_cast<std::uint8_t>(server.rounds);
    entry.serverTitle = server.serverTitle;
    entry.enableGoldCard = server.enableGoldCard;
    entry.time = server.time;
    entry.themeGroup = server.serverType;
    entry.isJoinable = server.isJoinable;
    const auto money = static_cast<std::uint32_t>(Money());
    // A `coinUnder` of 0 means that there is no upper limit.
    entry.isEnable = m_userClient && money >= server.coinLimit && (server.coinUnder == 0 || money <= server.coinUnder);
    return entry;
}

// --- The list

void ThemeInfoManager::FilterOptionalTheme(const std::string& name, Entries& list) const {
    const ExThemeInfo* theme = Find(name);
    if (!theme) return;
    for (const std::int32_t score : GetThemeScores(name)) {
        const bool canPay = theme->setting.isFreeServer || Money() >= MoneyFor(score, *theme);
        // Stakes that the player can't enter still get their entries, only disabled. Two stakes in
        // a room that offers both ways of exchanging give four entries.
        const bool enable = !theme->info.IsFull() && IsConformMoney(theme->setting) && canPay;
        if (ChangesThree(theme->setting)) list.push_back(CreateOptionalThemeData(name, score, true, enable));
        if (KeepsCards(theme->setting)) list.push_back(CreateOptionalThemeData(name, score, false, enable));
    }
}

void ThemeInfoManager::FilterOptionalCasinoTheme(const std::string& name, Entries& list) const {
    list.push_back(CreateCasinoOptionalThemeData(name));
}

void ThemeInfoManager::FilterOptionalMahjongTheme(const std::string& name, Entries& list) const {
    // `Find` can't return null here, because `Update` takes the names from the current game's own
    // map.
    for (const auto& server : Find(name)->setting.serverInfoList) list.push_back(CreateMJOptionalThemeData(name, server));
}

void ThemeInfoManager::FilterHappyTheme(Entries& list) const {
    const BasicThemeData* room = In(m_happyThemes, m_gameId);
    // The free room is only added if the player can't enter any other. Closed rooms, and those without a group, don't count as others:
    // `FilterThemeGroup` removes them, and the list could become empty.
    const auto isOpen = [](const BasicThemeData& entry) { return entry.isEnable && entry.isJoinable && entry.themeGroup != 0; };
    if (!room || std::ranges::any_of(list, isOpen)) return;
    // The free room goes through the same function as the others, so it also gets an entry for
    // each of its stakes. They are affordable whatever the stake, but a full room or the money
    // limits can still disable them.
    Entries free;
    FilterOptionalTheme(room->themeInfo.themeName, free);
    list.insert(list.begin(), free.begin(), free.end());
}

/// Removes rooms that are closed or have no group. Rooms of one group are alike, so only the first room of each group stays.
void ThemeInfoManager::FilterThemeGroup(Entries& list) {
    std::map<std::uint8_t, std::string> chosen;
    Entries kept;
    for (BasicThemeData& entry : list) {
        if (entry.themeGroup == 0 || !entry.isJoinable) continue;
        const std::string& name = entry.themeInfo.themeName;
        // The first entry of a group claims it for its room, and later entries pass only if they
        // bear the same name. From rooms A, B, A in one group, both entries of A stay and B goes.
        if (chosen.try_emplace(entry.themeGroup, name).first->second == name) kept.push_back(std::move(entry));
    }
    list = std::move(kept);
}

// Entries that the player can enter come first, then lower stakes, fewer rounds, play with the
// exchange, and higher group numbers. False sorts before true, hence the negated flags. The
// smallest bet only counts if the stake is 0.
bool ThemeInfoManager::SortOptionalData(const BasicThemeData& a, const BasicThemeData& b) {
    const auto order = [](const BasicThemeData& e) {
        return std::tuple(!e.isEnable, e.score, e.score == 0 ? e.betMin : 0, e.roundNum, !e.isChangeThree, -e.themeGroup);
    };
    return order(a) < order(b);
}

// The order of steps matters. Free entries must be in the list before it is sorted, and
// `FilterThemeGroup` keeps the first room of a group, so it needs a sorted list to keep the one
// that ranks best.
void ThemeInfoManager::Arrange(Entries& list, Entries tooRich) const {
    FilterHappyTheme(list);
    std::ranges::stable_sort(list, SortOptionalData);
    FilterThemeGroup(list);
    if (list.size() >= kFewestCells) return;
    std::size_t moved = 0;
    // Fills the list from the end of `tooRich` until it has three cells or nothing is left. With
    // one entry in the list and five in reserve, two are moved.
    for (; list.size() < kFewestCells && !tooRich.empty(); ++moved) {
        list.push_back(std::move(tooRich.back()));
        tooRich.pop_back();
    }
    if (moved < kFewestCells) std::ranges::stable_sort(list, SortOptionalData);
}

/// Chooses the most expensive room that the player can afford. A full room is chosen only if all of them are full, and
/// a card game's room with the stake 0 never. If there is no such room, the previous choice stays, unless the list is
/// empty.
void ThemeInfoManager::ChooseAutoTheme(const Entries& list, GameFamily family) {
    if (list.empty()) m_autoThemes.clear();
    if (family == GameFamily::Other || family == GameFamily::Mahjong) return;
    const BasicThemeData* dearest = nullptr;
    for (const BasicThemeData& entry : list) {
        const auto answer = CheckScoreThreshold(entry.themeInfo.themeName, entry.score, Money(), false);
        if (answer != kMayJoin || (family == GameFamily::Cards && entry.score == 0)) continue;
        // Stakes rise along the enabled entries, so a later match replaces an earlier one, but a
        // full room never displaces one with a seat. With stakes 10 and 50 open and 100 full, 50
        // is chosen.
        if (!dearest || dearest->themeInfo.IsFull() || !entry.themeInfo.IsFull()) dearest = &entry;
    }
    if (dearest) m_autoThemes[m_gameId] = *dearest;
}

void ThemeInfoManager::Update() {
    if (!m_userClient) return;
    const std::vector<ExThemeInfo> themes = GetExThemeInfos();
    // The old free room has to go first, because the loop only sets one again if the player's
    // money still allows it.
    m_happyThemes.erase(m_gameId);
    Entries list, tooRich;
    for (const ExThemeInfo& theme : themes) {
        const std::string& name = theme.info.themeName;
        const bool outgrown = IsOutgrown(theme.setting, Money());
        switch (CheckGameType(theme.serverInfo.gameId)) {
            case GameFamily::Cards:
                // A free room is held back here, and `FilterHappyTheme` decides later whether it
                // is needed.
                if (theme.setting.isFreeServer && !outgrown)
                    SetBasicThemeData(m_happyThemes[m_gameId], theme);
                else
                    FilterOptionalTheme(name, outgrown ? tooRich : list);
                break;
            case GameFamily::Casino:
                FilterOptionalCasinoTheme(name, outgrown ? tooRich : list);
                break;
            case GameFamily::Mahjong:
                // Mahjong rooms that the player has outgrown are dropped, since this list is never
                // filled up from `tooRich`.
                if (!outgrown) FilterOptionalMahjongTheme(name, list);
                break;
            case GameFamily::Other:
                break;
        }
    }
    // Mahjong entries keep the order of room names and, within a room, of its servers. Their
    // `themeGroup` holds the type of server, so filtering by group would remove rooms that aren't
    // alike.
    if (m_gameId != PlatformGame::Mahjong) Arrange(list, std::move(tooRich));
    ChooseAutoTheme(list, themes.empty() ? GameFamily::Other : CheckGameType(themes.front().serverInfo.gameId));
    // The list is moved away only after `ChooseAutoTheme` has read it.
    m_optionalThemes[m_gameId] = std::move(list);
    m_isUpdated = true;
}

ThemeInfoManager::Entries ThemeInfoManager::GetOptionalThemeData() {
    // Without a client, `Update` caches nothing: the result is an empty list, and the next call
    // tries again.
    if (!m_optionalThemes.contains(m_gameId)) Update();
    const Entries* list = In(m_optionalThemes, m_gameId);
    return list ? *list : Entries();
}

BasicThemeData ThemeInfoManager::GetAutoThemeData() {
    // As long as no room could be chosen, each call works out the whole list again.
    if (!m_autoThemes.contains(m_gameId)) Update();
    const BasicThemeData* entry = In(m_autoThemes, m_gameId);
    return entry ? *entry : BasicThemeData();
}

bool ThemeInfoManager::CheckIsTheSameTheme(const Entries& shown) {
    // Nothing has been rebuilt since the last full comparison, so the lists aren't compared again.
    if (!m_isUpdated) return true;
    const Entries present = GetOptionalThemeData();
    if (present.size() != shown.size()) return false;
    // Cleared after `GetOptionalThemeData`, which may itself run `Update` and set the flag. If the
    // sizes differ, the function returns before this, and the next call compares again.
    m_isUpdated = false;
    return std::ranges::equal(present, shown, {}, Shown, Shown);
}

}
