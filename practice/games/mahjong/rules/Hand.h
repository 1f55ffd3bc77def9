#pragma once
#include "games/mahjong/wire/Codes.h"
#include "practice/games/mahjong/rules/Shapes.h"

namespace practice::mahjong {

/// What a player does on their turn, or with another player's tile. If several players claim a tile, the kind that comes last in this list
/// wins.
struct Play {
    enum Kind { Pass, Discard, Declare, OwnKong, Chow, Pon, Kong, Win };

    Kind kind = Pass;
    Tile tile = {};    // the tile of a discard or an `OwnKong`; for a chow, the claimed tile
    int chowType = 0;  // one of Mj::ChowType
};

/// One player's tiles during a round, and the moves that they allow.
struct Hand {
    // What the player may do on their turn
    Mj::ClaimFlags TurnOffers(bool wallHasTiles) const;
    bool MayThrow(Tile tile) const;
    bool IsReadyWithout(Tile tile) const;
    Tiles OwnKongs() const;

    // What the player may do with another player's tile
    Mj::ClaimFlags ClaimOffers(Tile tile, bool isNextInTurn, bool wallHasTiles) const;
    bool WinsWith(Tile tile) const { return IsWin(With(concealed, tile.Index())); }
    bool MayChow(Tile tile, int type) const;

    void Take(Tile tile);
    void Throw(Tile tile);
    void Claim(Meld meld, Tile tile);
    bool MakeOwnKong(Tile tile);  // returns true if the tile was added to a pung

    Counts WithoutPartners(Meld meld, Tile claimed) const;  // the concealed tiles that are left after a claim
    int SetsToMake() const { return 5 - static_cast<int>(melds.size()); }

    Counts concealed{};  // includes the drawn tile
    Tile drawn;          // the tile that the player has drawn in this turn
    Tile claimed;        // the tile that the player has claimed in this turn; they may not discard one of the same kind
    std::vector<Meld> melds;
    Tiles flowers, sea;
    int seatWind = 0;
    bool hasThrown = false;
    bool madeKong = false;        // the player has made a kong since their last discard
    bool isDeclared = false;      // the player has declared that they are ready
    bool declaredAtOnce = false;  // the player has declared with their first discard that they are ready
    bool isBarred = false;        // the player has passed a win, and may not take the next one yet
};

Tiles TilesOf(Meld meld);

}
