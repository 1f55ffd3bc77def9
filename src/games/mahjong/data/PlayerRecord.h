#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "games/mahjong/wire/Tile.h"

namespace LumoMJ {

using Mj::kKinds;
using Mj::kSeats;
using Mj::Meld;
using Mj::Tile;

/// Slots 0 to 15 hold a player's concealed tiles, sorted and right-aligned. Slot 16 holds the drawn tile. After a chow or pung, it holds
/// the highest tile of the hand, because the player must discard then, too.
using Hand = std::array<Tile, 17>;
inline constexpr int kDrawnSlot = 16;
using Melds = std::array<Meld, 5>;
using FlowerList = std::array<Tile, 20>;

/// Returns the entries before the first empty one.
template <class T, std::size_t N>
std::span<const T> Filled(const std::array<T, N>& list) {
    return {list.begin(), std::find(list.begin(), list.end(), T{})};
}

enum class HandDisplay { Standing, FaceUp, Covered };

/// What the client knows of a player at the table. Until a round's result, opponents' hands contain placeholders: only the number of tiles
/// is right.
struct tagPLAYER_ori {
    // The current round
    Hand hand;
    Melds melds;
    FlowerList flowers;
    std::array<Tile, 85> sea;
    int seaCount = 0;
    int seatWind = 0;
    std::uint8_t chowOptions = 0;  // Mj::ChowType: the possible chows, then the chosen one
    Meld lastPon;                  // pung that the player has claimed in this turn; it can't become a kong yet
    /// True from the start of the round until the player discards. Becomes false earlier if the server lets them declare ready, but not
    /// win.
    bool bFirstDiu = false;
    bool bServerFirstHu = false;  // true if the server has offered a win while `bFirstDiu` was true
    /// True if the player may declare ready before their first discard, or has done so. False if they may also win then.
    bool bSListen = false;
    bool firstTurnReady = false;
    bool declaredReady = false;
    bool bloodWin = false;  // bloody mode: true if the player has won in this round
    int lackSuit = -1;      // bloody mode: the suit that the player must get rid of, or -1

    // How the player is shown
    int view = 0;  // screen seat: 0 is the local player, 1 right, 2 opposite, 3 left
    HandDisplay display = HandDisplay::Standing;
    int meldTileCounter = 0;
    int rolePicture = 0;  // number of the figure
    int roleNumber = 0;   // number of the figure's outfit
    int gameProp = 0;     // item number of the prop in use; 0 if there is none

    // The person
    std::uint32_t userId = 0;
    std::uint32_t secondId = 0;  // another id, by which the server may name the player
    std::wstring nickname;
    std::uint32_t money = 0;
    int level = -1;
    std::uint8_t title = 0;
    bool lostLink = false;
    int lostLinkState = -1;  // the last `LostLink::state`, or -1
    bool bankrupt = false;

    // The game's results
    std::int32_t tableMoneyChange = 0;  // money that the player has won or lost in this game so far
    std::int32_t contestScore = 0;
    std::int32_t moneyResult = 0;
    std::int32_t extraContestScore = 0;

    // Set, but never read
    bool madeExposedKong = false;
    bool madeOwnKong = false;
    std::string text;  // a text that the server sends with the nickname
    std::uint8_t attributeA = 0;
    bool stayAnswered = false;  // true if the player has decided about another game
    int stayAnswer = 0;
};
using Players = std::array<tagPLAYER_ori, kSeats>;

/// Sorts slots 0 to 15 and the flowers; empty slots keep their places. Either may be null.
void PlayerSortMJ(Hand* hand, FlowerList* flowers);
/// Moves the drawn tile into slots 0 to 15, and sorts and right-aligns these. If all 17 slots are full, the drawn tile stays in slot 16.
void PlayerResortMJ(Hand& hand);
/// Moves every tile one slot up, so that the last one gets into the slot of the drawn tile.
void PlayerShiftMJ(Hand& hand);
/// Returns the flower's place in the list; 20 if the list was full.
int PlayerAddFlowerMJ(FlowerList& flowers, Tile flower);
/// Adds a meld, unless the player has five already. The arguments are those of `Meld::Of`.
void PlayerSaveEatPonGun(tagPLAYER_ori& player, Meld::Kind kind, Tile tile, int place);
/// Turns the player's pung of this tile into a kong. Returns false if there is no such pung.
bool PlayerRaisePon(tagPLAYER_ori& player, Tile tile);
/// Adds a discard, unless the list is full.
void PlayerAddSeaMJ(tagPLAYER_ori& player, Tile tile);

}
