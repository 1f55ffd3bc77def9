#pragma once
#include <string>

#include "core/Random.h"
#include "games/mahjong/data/PlayData.h"
#include "games/mahjong/wire/TableRecords.h"

// The state of the current game, which the table, its steps and its views share. Main thread only.
namespace LumoMJ {

struct ViewSeat {
    int seat = 0;
    std::uint32_t userId = 0;
};

extern std::uint32_t GameID;               // user id of the local player
extern PLAYDATA* const gp;                 // the table and the current round; never null
extern Players Player;                     // the players by server seat
extern const TypeMJ* mt;                   // sizes of hands and of the wall in the current kind of game
extern TileStock infoMJ;                   // tiles that can still be dealt to the opponents as placeholders
extern Mj::MJ_GAME_REPLACEMENT g_RPMData;  // the seat draw
extern bool ReplacementDataReady;          // true if a seat draw has arrived, and its dice haven't been shown yet
extern std::array<ViewSeat, kSeats> VT;    // server seats and user ids by screen seat
extern int BeforeIndex;                    // set, but never read

/// Random numbers for the table and its views. Tests assign a generator with a fixed seed.
Velkor::Random& Chance();

// Resetting `Player`. The views remove the tiles' sprites themselves.
void PlayerClear();              // called when the table closes; keeps the players' tiles
void PlayerPlayInit();           // called before a round; removes the players' tiles
void PlayerPlayInitReconnect();  // resets less than `PlayerPlayInit`, and keeps the tiles

// The deal
void MJInit(MJKIND kind);
void MJStartInit();  // removes all players' tiles and refills `infoMJ`
/// Puts the dealt tiles into the local player's hand. Opponents get random tiles as placeholders.
void MJAssignMJ();
/// Fills all players' flower lists, and replaces the flowers in the local player's hand. Returns the number of all flowers.
int MJAssignMJ2();
/// Sets `infoMJ` to the full set of tiles minus those in hands and flower lists.
void RecountStock();
/// Moves `gp->iTailGet` to the next tile at the wall's tail.
void calculateTailGet();

// Players and seats. These functions return -1 or null if there is no such player.
int GetPlayerIndex(std::uint32_t id);      // `id` is a `userId` or a `secondId`; returns the server seat
int GetSelfIndex();                        // server seat of the local player
tagPLAYER_ori* GetPlayerByView(int view);  // `view` is a screen seat

int PlayGetClothesNo(int view);  // outfit number of the figure at a screen seat; 301 if nobody sits there
int GetSeat(int slot);           // number of a hand's slot in names of nodes, such as 5 in "Player0StandMj05"

// The seat draw. It gives each player a place: 0 is east, 1 south, 2 west and 3 north.
void SetReplacementData(const Mj::MJ_GAME_REPLACEMENT& draw);
/// Sets all players' screen seats by the seat draw. Returns false, and changes nothing, if the draw doesn't contain exactly the players at
/// the table.
bool ReplacementViewtypeChange();
int ReplacementPlayerIndex(std::uint32_t id);  // place of a user id in the seat draw, or -1
std::uint32_t ReplacementPlayerID(int index);  // user id at a place of the seat draw
void ReplacementLostLink(std::uint32_t oldId, std::uint32_t newId);

/// Returns the tile with this picture number, or no tile if there is none. The high byte is 0xFF, so compare the tile's `Plain()`.
Tile IMG_TO_Mj_CODE(int picture);
inline std::string ReadCard(Tile tile) { return tile.Text(); }
std::string GetCardString(int rank, int suit);  // returns a tile's name, such as "4條"; empty for honours and flowers

}
