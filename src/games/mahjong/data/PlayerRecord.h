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

/// Slots 0 to 15 are the concealed hand, sorted and right-aligned; the last holds the tile just drawn or claimed.
using Hand = std::array<Tile, 17>;
inline constexpr int kDrawnSlot = 16;
using Melds = std::array<Meld, 5>;
using FlowerList = std::array<Tile, 20>;

/// A list up to its first empty entry.
template <class T, std::size_t N>
std::span<const T> Filled(const std::array<T, N>& list) {
    return {list.begin(), std::find(list.begin(), list.end(), T{})};
}

enum class HandDisplay { Standing, FaceUp, Covered };

/// What the table knows of one seat. The tiles in another player's hand only stand for their number.
struct tagPLAYER_ori {
    // The running hand.
    Hand hand;
    Melds melds;
    FlowerList flowers;
    std::array<Tile, 85> sea;
    int seaCount = 0;
    int seatWind = 0;
    std::uint8_t chowOptions = 0;  // Mj::ChowType: those that are open, then the chosen one
    Meld lastPon;                  // claimed in this very turn
    bool bFirstDiu = false;        // he hasn't discarded yet
    bool bServerFirstHu = false;
    bool bSListen = false;  // ready before his first discard
    bool firstTurnReady = false;
    bool declaredReady = false;
    bool bloodWin = false;  // bloody mode: he has won already
    int lackSuit = -1;      // bloody mode

    // How it is shown.
    int view = 0;  // 0 the own seat, 1 right, 2 opposite, 3 left
    HandDisplay display = HandDisplay::Standing;
    int meldTileCounter = 0;
    int rolePicture = 0;
    int roleNumber = 0;
    int gameProp = 0;

    // Who sits there.
    std::uint32_t userId = 0;
    std::uint32_t secondId = 0;
    std::wstring nickname;
    std::uint32_t money = 0;
    int level = -1;
    std::uint8_t title = 0;
    bool lostLink = false;
    int lostLinkState = -1;
    bool bankrupt = false;

    // The game's results.
    std::int32_t tableMoneyChange = 0;
    std::int32_t contestScore = 0;
    std::int32_t moneyResult = 0;
    std::int32_t extraContestScore = 0;

    // Set, but nobody here asks for them.
    bool madeExposedKong = false;
    bool madeOwnKong = false;
    std::string text;  // it came with his nickname
    std::uint8_t attributeA = 0;
    bool stayAnswered = false;  // he has said whether he plays on
    int stayAnswer = 0;
};
using Players = std::array<tagPLAYER_ori, kSeats>;

/// Sorts slots 0 to 15 and the flowers; empty slots keep their places. Either may be null.
void PlayerSortMJ(Hand* hand, FlowerList* flowers);
/// The drawn tile joins the hand, which ends sorted and right-aligned. Of 17 tiles the drawn one stays where it is.
void PlayerResortMJ(Hand& hand);
/// Every tile moves one slot up, so that the last counts as drawn.
void PlayerShiftMJ(Hand& hand);
/// Gives the flower's place; 20 when there is none.
int PlayerAddFlowerMJ(FlowerList& flowers, Tile flower);
void PlayerSaveEatPonGun(tagPLAYER_ori& player, Meld::Kind kind, Tile tile, int place);
/// The pon of this tile becomes a kong where it lies. False: there is none.
bool PlayerRaisePon(tagPLAYER_ori& player, Tile tile);
/// A full sea takes no more.
void PlayerAddSeaMJ(tagPLAYER_ori& player, Tile tile);

}
