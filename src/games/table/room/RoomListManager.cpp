/*
 * Turns the rooms that the server reports into entries of the lobby's list, and joins the one that
 * is chosen. `OnFoundThemes` decodes the settings and passes the usable rooms to
 * `ThemeInfoManager`. Joining keeps the room's settings in `m_serverSetting`, then the room in
 * `m_joinedTheme`, calls `OnRoomChosen` and joins; overrides of `OnRoomChosen` can rely on that
 * order. The gate methods decode `m_themes` afresh rather than use `m_listedThemes`. The career
 * and the ids by nickname are kept independently of the rooms.
 */
#include "games/table/room/RoomListManager.h"

#include <algorithm>
#include <bit>

#include "app/names/LobbyEvents.h"
#include "app/text/MultiLanguage.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "net/records/BaseRecords.h"
#include "ui/layers/Boxes.h"

namespace Table {
namespace {

namespace Trace = Velkor::Trace;
using Pv2::Poker::ComplexSetting, Pv2::Poker::ExThemeInfo, Pv2::Poker::ServerSetting;
using PvMobile::ThemeInfoManager;

constexpr std::int32_t kLimitMultiples[] = {0, 6, 12, 18, 24, 36, 48, 60, 84, 108, 20, 30, 40, 0, 0};  // by bit of `multiplier`

// Leaves `setting` at its default; `ReadSetting` fills it in. The values of `info` are matched by
// position, so their order must follow the fields of that struct.
ExThemeInfo Head(const Pv2::ThemeInfo& theme, std::uint16_t gameId) {
    ExThemeInfo room;
    room.serverInfo.gameId = gameId;
    room.info = {theme.themeName,  theme.themeTitle, theme.themeDesc,       theme.maxPlayers,
                 theme.numPlayers, theme.maxRooms,   theme.numPlayingRooms, theme.gameServerType};
    return room;
}

}

// --- Rooms

void RoomListManager::OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) {
    // The loop below reads `m_themes` and not the argument, so the base class has to take the new
    // rooms first.
    GameManager::OnFoundThemes(themes);
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    m_listedThemes.clear();
    const bool hasCards = ThemeInfoManager::CheckGameType(m_row.gameId) == Pv2::GameFamily::Cards;
    for (const Pv2::ThemeInfo& theme : m_themes) {
        if (IsHidden(theme) || theme.customStatus.IsEmpty()) continue;
        ExThemeInfo room = Head(theme, m_row.gameId);
        // A room that can't be decoded is skipped without ending the loop. `ReadSetting` must run
        // before the check of `lobbyId`, which it sets.
        if (!ReadSetting(theme, room.setting) || (hasCards && room.setting.lobbyId == Pv2::Poker::LobbyId::None)) continue;
        // A multiple of 0 is still registered; only nullopt leaves the game's default in force.
        if (const auto multiple = GetLimitMultiple(room.setting)) catalogue.AddLimitMultiplate({theme.themeName, *multiple}, m_row.gameId);
        m_listedThemes.push_back(std::move(room));
    }
    catalogue.OnFoundThemes(m_row.gameId, m_listedThemes);
}

// Decodes into a local record, so `setting` stays untouched if this fails.
bool RoomListManager::ReadSetting(const Pv2::ThemeInfo& theme, ComplexSetting& setting) {
    ServerSetting read;
    if (!ReadCustomInfo(theme, read)) return false;
    setting.lobbyId = static_cast<Pv2::Poker::LobbyId>(read.lobbyId);
    setting.isAutoAllocate = read.isAutoAllocate;
    setting.minMoney = static_cast<std::int32_t>(read.minMoney);
    setting.maxMoney = static_cast<std::int32_t>(read.maxMoney);
    setting.minLevel = read.minLevel;
    setting.maxLevel = read.maxLevel;
    setting.maxDisconnectedRate = read.maxDisconnectedRate;
    setting.scoreIndex = read.scoreIndex;
    setting.matchScore = static_cast<std::int32_t>(read.matchScore);
    setting.roundCount = read.roundCount;
    setting.changeThree = static_cast<std::int32_t>(read.changeThree);
    setting.multiplier = read.multiplier;
    setting.themeGroup = read.themeGroup;
    setting.isJoinable = read.isJoinable;
    return true;
}

// With a multiplier of 40 (binary 101000) the lowest set bit is 3, so the result is 18; bit 5 has
// no effect. The range check also covers bits beyond the table's 15 entries.
std::optional<std::int32_t> RoomListManager::GetLimitMultiple(const ComplexSetting& setting) const {
    const int bit = std::countr_zero(setting.multiplier);
    if (bit >= std::ssize(kLimitMultiples)) return std::nullopt;
    return kLimitMultiples[bit];
}

bool RoomListManager::CheckThemeInfo() {
    return std::ranges::any_of(m_themes, [this](const Pv2::ThemeInfo& theme) { return !IsHidden(theme); });
}

// Skips rooms whose settings can't be decoded, but not hidden ones or those that `OnFoundThemes`
// drops for their `lobbyId`. The limits can therefore come from a room that the player doesn't
// see.
std::vector<std::int32_t> RoomListManager::Gates() {
    std::vector<std::int32_t> gates;
    for (const Pv2::ThemeInfo& theme : m_themes) {
        if (ComplexSetting setting; ReadSetting(theme, setting)) gates.push_back(GateOf(setting));
    }
    return gates;
}

// Here 0 stands for "no gate yet", so the first gate is taken as it is. For 500, 200 and 900,
// `least` becomes 500, 200 and stays 200.
std::int32_t RoomListManager::GetMinGate() {
    std::int32_t least = 0;
    for (const std::int32_t gate : Gates()) least = least == 0 ? gate : std::min(least, gate);
    return least;
}

std::int32_t RoomListManager::GetMaxGate() {
    // `std::ranges::max` must not be called with an empty range.
    const std::vector<std::int32_t> gates = Gates();
    return gates.empty() ? 0 : std::ranges::max(gates);
}

// --- Joining

bool RoomListManager::TakeSetting(const Pv2::ThemeInfo& theme) {
    // Decoding into a local record keeps the previous room's settings if this one's are
    // unreadable.
    ServerSetting read;
    if (!ReadCustomInfo(theme, read)) return false;
    m_serverSetting = read;
    return true;
}

// Tries the list's automatic room, then the preferred one, which replaces the first if it exists
// and its settings can be taken. Otherwise the automatic room stays. `TakeSetting` runs only for a
// matching name because it overwrites the kept settings, which must belong to the room in `out`.
bool RoomListManager::GetOptimalTheme(Pv2::ThemeInfo& out) {
    if (m_themes.empty()) return false;
    bool found = false;
    const auto take = [&](const std::string& name) {
        for (const Pv2::ThemeInfo& theme : m_themes) {
            if (theme.themeName != name || !TakeSetting(theme)) continue;
            out = theme;
            found = true;
        }
    };
    take(ThemeInfoManager::Instance()->GetAutoThemeData().themeInfo.themeName);
    if (m_row.preferredRoom) take(m_row.preferredRoom);
    return found;
}

bool RoomListManager::JoinOptimalTheme() {
    if (CheckThemeInfo() && GetOptimalTheme(m_joinedTheme)) {
        OnRoomChosen(nullptr);
        Join(m_joinedTheme.themeName);
        return true;
    }
    // Too little money is a likely reason only if there are rooms at all; an empty list means
    // maintenance.
    if (!m_themes.empty() && Money() <= GetMinGate())
        AskToRefill(Velkor::Sprintf("財產不符廳館限制\n無法進入%s", m_row.title));
    else
        ShowMaintenance();
    return false;
}

void RoomListManager::RequestJoinGame(const PvMobile::BasicThemeData& room) {
    // A disabled room is refused only if it doesn't take the player's money. With a limit of 5000
    // and 3200 in hand, the offer is for the missing 1800.
    if (!room.isEnable && !room.Takes(Money())) return OfferRecharge(room.limitMoney - Money(), BankruptcyText());
    // The entry comes from the list, and the room may have gone since, so it is looked up again by
    // name.
    const Pv2::ThemeInfo* theme = FindTheme(room.themeInfo.themeName);
    if (!theme) return ShowMaintenance();
    if (!TakeSetting(*theme)) return;
    m_joinedTheme = *theme;
    // Must follow `TakeSetting`: `SeatingManager` reads `isAutoAllocate` of the new room here.
    OnRoomChosen(&room);
    engine::Events::Send(PvMobile::LobbyEvent::kCreateCrossGame, GetGameClientId());
    Join(m_joinedTheme.themeName, Loading::Translucent);
}

// Cancels the request for a seat first: the table may fill before the player has left the room, and leaving a running game can cost coins.
void RoomListManager::GiveUpSeat() {
    SendRequestCancelAllocate();
    Leave();
}

void RoomListManager::ShowMaintenance() const {
    PvMobile::TellPlayer(Velkor::Sprintf("%s目前維修中，請靜候片刻，感謝您的耐心等候。", m_row.title));
}

std::string RoomListManager::BankruptcyText() { return PvMobile::MultiLanguage::SystemInfoString("STRING_APP_STORE_BANKRUPTCY"); }

// --- The players

void RoomListManager::OnReplyCareerStats(const Pv2::CareerStats& stats) {
    if (stats.result != 0) return;
    try {
        Velkor::MemoryReader reader(stats.data.Bytes());
        ReadCareer(reader);
        // Set after `ReadCareer`, so a career that fails to decode doesn't count as received and
        // can be requested again.
        m_hasCareerStats = true;
    } catch (const std::exception& error) {
        Trace::WriteWarning("OnReplyCareerStats : the career of %s is dropped, %s", stats.gameName, error.what());
    }
}

void RoomListManager::UpdateFacebookId(bool add, const std::wstring& nickname, const std::string& fbId) {
    const std::string name = Velkor::NarrowString(nickname);
    // Removing an unknown nickname does nothing. To change an id, remove the nickname before
    // adding it again, as `try_emplace` leaves an existing entry alone.
    if (!add) {
        m_fbIds.erase(nickname);
        Trace::WriteInfo("Erase user: %s", name);
    } else if (m_fbIds.try_emplace(nickname, fbId).second) {
        Trace::WriteInfo("Add user: %s, id : %s", name, fbId);
    } else {
        Trace::WriteWarning("Nickname already existed!");
        Trace::WriteInfo("nickname : %s, id : %s", name, fbId);
    }
}

std::string RoomListManager::GetFacebookId(const std::wstring& nickname) const {
    if (const auto found = m_fbIds.find(nickname); found != m_fbIds.end()) return found->second;
    Trace::WriteWarning("Could not found fb id");
    Trace::WriteInfo("Nickname : %s", Velkor::NarrowString(nickname));
    return {};
}

}
