#include "models/wire/player/PokerPlayerData.h"

namespace Pv2 {

void PokerPlayerData::Results::Fields(Velkor::FieldVisitor& v) {
    v.U32("wins", wins);
    v.U32("losses", losses);
    v.U32("draws", draws);
    v.U32("winningStreaks", winningStreaks);
}

void PokerPlayerData::Count::Fields(Velkor::FieldVisitor& v) {
    v.U8("type", type);
    v.U32("value", value);
}

void PokerPlayerData::LevelUpInfo::Fields(Velkor::FieldVisitor& v) {
    v.WideText("conditionDesc", conditionDesc);
    v.U32("value", value);
}

void PokerPlayerData::Fields(Velkor::FieldVisitor& v) {
    v.U8("level", level);
    v.U32("exp", exp);
    v.U32("totalRound", totalRound);
    v.U32("disconnect", disconnect);
    v.U32("totalPlayTime", totalPlayTime);
    v.Record("Record", record);
    v.List16("career", career);
    v.Record("levelUpInfo", levelUpInfo);
}

}
