#pragma once
#include <cstdint>

#include "core/records/Fields.h"
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/Tile.h"

// Records of moves, offers and other small messages, from the client and from the server.
namespace PvMobile {

/// From the server: a player has drawn a tile or a flower, claimed a tile, made a kong or declared ready.
struct tagMjServerPlayPermission {
    std::uint32_t actor = 0;   // user id
    std::uint32_t source = 0;  // user id of the player who discarded the claimed tile
    std::uint8_t action = 0;   // Mj::Action
    Mj::Tile tile;             // "no tile" for an opponent's concealed kong
    bool flag = false;
    std::uint8_t imageCode = 0;  // at tables with gold cards: picture number of the gold card that a kong adds; 0xFF if none

    void Fields(Velkor::FieldVisitor& v);

protected:
    void FieldsWhere(Velkor::FieldVisitor& v, bool (*tileFits)(Mj::Tile));
};

/// The command decides what `type` means.
struct tagRequest {
    std::uint8_t type = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The moves that the server offers to the receiver.
struct tagMjPlayNotify {
    Mj::ClaimFlags claims = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct tagMjClientRoleSelect {
    std::uint32_t userId = 0;
    std::uint32_t value = 1;

    void Fields(Velkor::FieldVisitor& v);
};

}

namespace Mj {

/// A draw. The server hides what opponents draw, so decoding accepts any value as the tile. Call `IsSoundFor` before you use the record: it
/// returns false if the receiver has drawn something that isn't a tile.
struct PlayTake : PvMobile::tagMjServerPlayPermission {
    bool IsSoundFor(std::uint32_t receiver) const;
    void Fields(Velkor::FieldVisitor& v);
};

/// A ready declaration. Its tile has no meaning and may have any value.
struct PlayTin : PvMobile::tagMjServerPlayPermission {
    void Fields(Velkor::FieldVisitor& v);
};

/// A chow. `tile` is a `ChowWord`: the claimed tile, and its place in the run. Decoding fails if the suit has no such run.
struct PlayEat : PvMobile::tagMjServerPlayPermission {
    PlayEat() { tile = ChowWord(Tile::Of(Characters, 0), ChowType::Lowest); }
    Meld Run() const { return Meld::OfChow(tile, ChowTypeOf(tile)); }
    void Fields(Velkor::FieldVisitor& v);
};

/// A discard.
struct PlayThrow {
    std::uint32_t thrower = 0;
    std::uint32_t source = 0;
    std::uint8_t action = 0;
    Tile tile;  // bits 8-11 hold the "card action", which the client only logs
    bool flag = false;
    Tile secondTile;
    ClaimFlags claims = 0;  // claims that the receiver may make

    void Fields(Velkor::FieldVisitor& v);
};

/// Nobody has claimed the discard. If `tile` is "no tile", the record only closes the menu in which the player could claim a tile.
struct PlayPass {
    std::uint32_t discarder = 0;
    Tile tile;

    void Fields(Velkor::FieldVisitor& v);
};

/// Tells the server that the client has shown a discard.
struct ThrowAck {
    std::uint32_t userId = 0;
    std::uint16_t throwCount = 0;  // discards in this round so far

    void Fields(Velkor::FieldVisitor& v);
};

struct AutoPlay {
    bool on = false;

    void Fields(Velkor::FieldVisitor& v);
};

}

namespace Tw16 {

struct MjClientPlayCard {
    std::uint32_t userId = 0;
    Mj::Tile tile;

    void Fields(Velkor::FieldVisitor& v);
};

struct MjClientPlayPermission {
    std::uint32_t userId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct MjUserGamePass {
    std::uint32_t userId = 0;
    Mj::MJ_CARD tile;  // always "no tile"

    void Fields(Velkor::FieldVisitor& v);
};

struct MjClientEmote {
    std::uint32_t userId = 0;
    std::uint8_t emote = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
