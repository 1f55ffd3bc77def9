/*
 * Builds the texts that describe a table from its numbers: theme, stakes, fee, winds and rounds.
 * The constructors choose a wording by which numbers are zero, and `setWind` adds the winds later.
 */
#include "games/mahjong/data/TableInfo.h"

#include "core/text/Format.h"
#include "games/mahjong/data/PlayData.h"
#include "games/mahjong/data/Resources.h"

namespace LumoMJ {
namespace {

using Velkor::Sprintf;

const char* ThemeName(std::uint8_t theme) {
    static constexpr const char* kNames[] = {"新手场", "初级场", "中级场", "高级场", "特级场", "免费场"};
    // A theme past the end of the list gets an empty name instead of reading outside the array.
    return theme < std::size(kNames) ? kNames[theme] : "";
}

}

// `text` is only used if no tiles are exchanged: a `changeCount` of 3 gives "换3张" and drops it.
TableInfo::TableInfo(std::uint8_t theme, std::uint32_t base, int changeCount, int fee, std::uint32_t tai, std::string text)
    : themeName(ThemeName(theme)),
      firstText(changeCount > 0 ? Sprintf("换%d张", changeCount) : std::move(text)),
      stakeText(tai != 0 ? Sprintf("底/台 %d/%d", base, tai) : Sprintf("底分 %d", base)),
      feeText(fee != 0 ? Sprintf("入场费 %d", fee) : "") {}

// With a `base` of 0, `tai` is shown as the only stake.
TableInfo::TableInfo(std::uint8_t theme, std::uint32_t base, std::uint32_t tai)
    : themeName(ThemeName(theme)), stakeText(base != 0 ? Sprintf("底/台 %d/%d", base, tai) : Sprintf("底分 %d", tai)) {}

void TableInfo::setWind(std::uint8_t round, std::uint8_t hand) {
    // Round 1 and hand 6 give "南風西", since 6 % 4 is 2. The fields below keep the unreduced
    // numbers.
    windText = std::string(Res::WIND_CHARACTERS[round % 4]) + "風" + Res::WIND_CHARACTERS[hand % 4];
    roundWind = round;
    handWind = hand;
}

void TableInfo::clear() { *this = {}; }

std::string RulesText(const PLAYDATA& play) {
    const std::string tiles = play.kind == MJKIND_16 ? "16張 " : "13張 ";
    return tiles + (play.rounds > 0 ? Sprintf("%d圈\n%d/%d", play.rounds, play.base, play.taiValue)
                                    : Sprintf("1/4圈\n%d/%d", play.base, play.taiValue));
}

}
