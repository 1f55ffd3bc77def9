#pragma once
#include "games/mahjong/wire/Codes.h"
#include "practice/games/mahjong/rules/Shapes.h"

namespace practice::mahjong {

/// What a player does on his turn, or about another's tile. Of several claims the later kind wins.
struct Play {
    enum Kind { Pass, Discard, Declare, OwnKong, Chow, Pon, Kong, Win };

    Kind kind = Pass;
    Tile tile = {};    // that he throws, or makes his own kong of
    int chowType = 0;  // one of Mj::ChowType
};

/// One player's tiles during a hand, and what they allow.
struct Hand {
    // On his turn
    Mj::ClaimFlags TurnOffers(bool wallHasTiles) const;
    bool MayThrow(Tile tile) const;
    bool IsReadyWithout(Tile tile) const;
    Tiles OwnKongs() const;

    // With another's tile
    Mj::ClaimFlags ClaimOffers(Tile tile, bool isNextInTurn, bool wallHasTiles) const;
    bool WinsWith(Tile tile) const { return IsWin(With(concealed, tile.Index())); }
    bool MayChow(Tile tile, int type) const;

    void Take(Tile tile);
    void Throw(Tile tile);
    void Claim(Meld meld, Tile tile);
    bool MakeOwnKong(Tile tile);  // true: it was added to a pon

    Counts WithoutPartners(Meld meld, Tile claimed) const;  // the concealed tiles after that claim
    int SetsToMake() const { return 5 - static_cast<int>(melds.size()); }

    Counts concealed{};  // with the drawn tile
    Tile drawn;          // in this turn
    Tile claimed;        // in this turn; its kind may not be thrown
    std::vector<Meld> melds;
    Tiles flowers, sea;
    int seatWind = 0;
    bool hasThrown = false;
    bool madeKong = false;  // in this turn
    bool isDeclared = false;
    bool declaredAtOnce = false;  // with his first discard
    bool isBarred = false;        // he has passed a win
};

Tiles TilesOf(Meld meld);

}
