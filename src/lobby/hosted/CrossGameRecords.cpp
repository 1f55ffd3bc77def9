/*
 * Maps the catalogue's records to named fields, so that the script's JSON answers can be read into
 * them. The quoted names have to agree with those the script uses; renaming a C++ member alone
 * changes nothing for the script.
 */
#include "lobby/hosted/CrossGameRecords.h"

namespace PvMobile {

void CrossGameObject::Fields(Velkor::FieldVisitor& v) {
    v.I32("gameClientId", gameClientId);
    v.U16("gameId", gameId);
    v.I16("gameKind", gameKind).Between(0, 32767);  // refuses negative numbers, such as the default -3, which means unknown
    v.Text("gameName", gameName);
    v.Text("gameTitle", gameTitle);
}

void LobbyLayerObject::Fields(Velkor::FieldVisitor& v) {
    v.I32("gameClientId", gameClientId);
    v.I32("layerType", layerType);
    v.Text("layerName", layerName);
    v.I32("gameType", gameType);
}

void PopoverLayerObject::Fields(Velkor::FieldVisitor& v) {
    v.I32("layerType", layerType);
    v.Text("layerName", layerName);
    v.Text("luaFileName", luaFileName);
}

// No range is set here; `CrossGame::GetGameReleaseVersion` checks that the phase lies between 0
// and 3.
void CrossGameVersion::Fields(Velkor::FieldVisitor& v) {
    v.I32("phase", phase);
    v.I32("number", number);
}

void CrossGameList::Fields(Velkor::FieldVisitor& v) { v.List16("gameList", gameList); }
void LobbyLayerList::Fields(Velkor::FieldVisitor& v) { v.List16("layerList", layerList); }
void PopoverLayerList::Fields(Velkor::FieldVisitor& v) { v.List16("layerList", layerList); }
void FileList::Fields(Velkor::FieldVisitor& v) { v.List16("list", list); }

}
