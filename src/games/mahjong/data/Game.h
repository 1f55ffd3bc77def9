#pragma once
#include <string>

#include "core/Random.h"
#include "games/mahjong/data/PlayData.h"
#include "games/mahjong/wire/TableRecords.h"

// The one game that runs, as the table, its steps and its views share it. Main thread only.
namespace LumoMJ {

struct ViewSeat {
    int seat = 0;
    std::uint32_t userId = 0;
};

extern std::uint32_t GameID;  // the own user id
extern PLAYDATA* const gp;
extern Players Player;  // in the server's seat order
extern const TypeMJ* mt;
extern TileStock infoMJ;
extern Mj::MJ_GAME_REPLACEMENT g_RPMData;  // the seat draw
extern bool ReplacementDataReady;          // its dice are still to be shown
extern std::array<ViewSeat, kSeats> VT;    // by view
extern int BeforeIndex;

/// Whatever the module draws by chance comes from here. A test assigns one with a seed.
Velkor::Random& Chance();

// A new table, and a new hand. The views keep the sprites and drop them themselves.
void PlayerClear();
void PlayerPlayInit();
void PlayerPlayInitReconnect();
void MJInit(MJKIND kind);
void MJStartInit();
/// The own record gets the dealt tiles, the others as many by chance.
void MJAssignMJ();
/// Lays out the flowers of the deal and replaces the own ones. Gives their number at all seats.
int MJAssignMJ2();
/// Counts `infoMJ` anew: the whole set without what hands and flower lists hold.
void RecountStock();
void calculateTailGet();

// Seats. -1 or null: nobody.
int GetPlayerIndex(std::uint32_t id);  // by user id, else by second id
int GetSelfIndex();
tagPLAYER_ori* GetPlayerByView(int view);
int PlayGetClothesNo(int view);
int GetSeat(int slot);  // a hand slot's number in the names of nodes

// The seat draw.
void SetReplacementData(const Mj::MJ_GAME_REPLACEMENT& draw);
/// Gives every record its view. False, and nothing changed: the draw lacks the own id or names somebody without a seat.
bool ReplacementViewtypeChange();
int ReplacementPlayerIndex(std::uint32_t id);
std::uint32_t ReplacementPlayerID(int index);
void ReplacementLostLink(std::uint32_t oldId, std::uint32_t newId);

/// The tile of a picture number, with a high byte of all ones; none for other numbers. Compare its `Plain()`.
Tile IMG_TO_Mj_CODE(int picture);
inline std::string ReadCard(Tile tile) { return tile.Text(); }
std::string GetCardString(int rank, int suit);  // of numbered tiles only

}
