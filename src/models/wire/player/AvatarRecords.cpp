#include "models/wire/player/AvatarRecords.h"

namespace Pv2 {

void PlayerAvatar::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.U32("avatarId", avatarId);
}

void PlayerFBInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.Text("fbId", fbId);
}

void OwnAvatar::Fields(Velkor::FieldVisitor& v) {
    v.U32("avatarId", avatarId);
    v.Bool("flag", flag);
    v.Date("time", time);
}

void OwnAvatarInfo::Fields(Velkor::FieldVisitor& v) {
    v.Date("time", time);
    v.List16("avatars", avatars);
}

void AvatarSellDetail::Fields(Velkor::FieldVisitor& v) {
    v.U32("detailValue1", detailValue1);
    v.U32("detailValue2", detailValue2);
    v.U32("detailValue3", detailValue3);
}

void AvatarSellSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("avatarId", avatarId);
    v.List16("details", details);
}

void AvatarPurchase::Fields(Velkor::FieldVisitor& v) {
    v.U32("avatarId", avatarId);
    v.U32("currency", currency);
}

void AvatarLoginPrzieInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("value", value);
    v.List16("avatarIds", avatarIds);
}

}
