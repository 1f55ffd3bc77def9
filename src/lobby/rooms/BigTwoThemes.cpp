/*
 * Converts room records to the form that `ThemeInfoManager` keeps, and files them under
 * `PlatformGame::BigTwo`. Each record carries its setting as bytes, which are decoded first; a
 * room that fails this step is left out, and the others are still filed.
 */
#include "lobby/rooms/BigTwoThemes.h"

#include "core/records/Fields.h"
#include "core/records/MemoryReader.h"
#include "core/trace/ExceptionCatcher.h"
#include "games/ruv2/wire/Codes.h"
#include "games/ruv2/wire/RoomRecords.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "net/records/ThemeInfo.h"

namespace PvMobile {
namespace {

using Setting = Ruv2::ServerDefaultSetting;

// On false, `setting` may be partly filled and mustn't be used. `FileBigTwoThemes` therefore
// declares a new one for each room.
bool ReadSetting(const Velkor::SharedBuffer& bytes, Setting& setting) {
    if (bytes.IsEmpty()) return false;
    Velkor::MemoryReader reader(bytes.Bytes());
    return !Velkor::ExceptionCatcher<void>([&] { Velkor::ReadFields(reader, setting); }).IsCaught();
}

}

void SetBigTwoScoreTable() {
    ThemeInfoManager::Instance()->SetScoreTable({std::begin(Ruv2::kScores), std::end(Ruv2::kScores)}, PlatformGame::BigTwo);
}

void FileBigTwoThemes(const std::vector<Pv2::ThemeInfo>& themes) {
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    std::vector<Pv2::Poker::ExThemeInfo> list;
    for (const Pv2::ThemeInfo& theme : themes) {
        Setting setting;
        if (!ReadSetting(theme.customStatus, setting)) continue;
        Pv2::Poker::ExThemeInfo& room = list.emplace_back();
        room.serverInfo.gameId = PlatformGame::BigTwo;
        // The values are matched by position, so their order must follow the fields of `info`.
        room.info = {theme.themeName,  theme.themeTitle, theme.themeDesc,       theme.maxPlayers,
                     theme.numPlayers, theme.maxRooms,   theme.numPlayingRooms, theme.gameServerType};
        room.setting = setting;
        catalogue.AddLimitMultiplate({theme.themeName, Ruv2::kLimitMultiple}, PlatformGame::BigTwo);
    }
    // Also called with an empty list, so the manager hears of a search that found no usable room.
    catalogue.OnFoundThemes(PlatformGame::BigTwo, list);
}

}
