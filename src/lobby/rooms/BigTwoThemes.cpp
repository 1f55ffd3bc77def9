#include "lobby/rooms/BigTwoThemes.h"

#include "core/records/Fields.h"
#include "core/records/MemoryReader.h"
#include "core/trace/ExceptionCatcher.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "net/records/ThemeInfo.h"

namespace PvMobile {
namespace {

constexpr std::int32_t kLimitMultiple = 50;
constexpr int kFreeHalls[] = {1, 11};

struct Setting : Pv2::Poker::ComplexSetting {
    void Fields(Velkor::FieldVisitor& v) {
        v.U8("kind", lobbyId);
        v.Bool("autoAllocate", isAutoAllocate);
        v.I32("minMoney", minMoney);
        v.I32("maxMoney", maxMoney);
        v.Gap(4);
        v.U8("minLevel", minLevel);
        v.U8("maxLevel", maxLevel);
        v.U8("maxDisconnectedRate", maxDisconnectedRate);
        v.Gap(13);
        v.U8("scoreIndex", scoreIndex);
        v.U8("roundCount", roundCount);
        v.U8("changeThree", changeThree);
        v.I32("matchScore", matchScore);
        v.U8("themeGroup", themeGroup);
        v.U8("isJoinable", isJoinable);
    }
};

bool ReadSetting(const Velkor::SharedBuffer& bytes, Setting& setting) {
    if (bytes.IsEmpty()) return false;
    Velkor::MemoryReader reader(bytes.Bytes());
    if (Velkor::ExceptionCatcher<void>([&] { Velkor::ReadFields(reader, setting); }).IsCaught()) return false;
    setting.isFreeServer = std::ranges::count(kFreeHalls, static_cast<int>(setting.lobbyId)) > 0;
    setting.isJoinable = setting.isJoinable != 0;
    return true;
}

}

void SetBigTwoScoreTable() {
    ThemeInfoManager::Instance()->SetScoreTable(
        {0, 1, 2, 3, 5, 10, 20, 30, 50, 100, 200, 300, 500, 1000, 2000, 3000, 600, 700, 60, 70, 80, 800}, PlatformGame::BigTwo);
}

void FileBigTwoThemes(const std::vector<Pv2::ThemeInfo>& themes) {
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    std::vector<Pv2::Poker::ExThemeInfo> list;
    for (const Pv2::ThemeInfo& theme : themes) {
        Setting setting;
        if (!ReadSetting(theme.customStatus, setting)) continue;
        Pv2::Poker::ExThemeInfo& room = list.emplace_back();
        room.serverInfo.gameId = PlatformGame::BigTwo;
        room.info = {theme.themeName,  theme.themeTitle, theme.themeDesc,       theme.maxPlayers,
                     theme.numPlayers, theme.maxRooms,   theme.numPlayingRooms, theme.gameServerType};
        room.setting = setting;
        catalogue.AddLimitMultiplate({theme.themeName, kLimitMultiple}, PlatformGame::BigTwo);
    }
    catalogue.OnFoundThemes(PlatformGame::BigTwo, list);
}

}
