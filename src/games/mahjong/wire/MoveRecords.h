#pragma once
#include <cstdint>

#include "core/records/Fields.h"
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/Tile.h"

// The moves of a hand, in both directions.
namespace PvMobile {

/// A draw, a flower, a claim or a ready declaration.
struct tagMjServerPlayPermission {
    std::uint32_t actor = 0;
    std::uint32_t source = 0;  // who discarded a claimed tile
    std::uint8_t action = 0;   // Mj::Action
    Mj::Tile tile;             // none for another player's concealed kong
    bool flag = false;
    std::uint8_t imageCode = 0;  // with a kong at a gold-card table: the picture number of one more gold card

    void Fields(Velkor::FieldVisitor& v);

protected:
    void FieldsWhere(Velkor::FieldVisitor& v, bool (*tileFits)(Mj::Tile));
};

struct tagRequest {
    std::uint8_t type = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// What the receiver may do now.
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

/// The tile of another player's draw may be anything, so the receiver asks `IsSoundFor` before he takes the record.
struct PlayTake : PvMobile::tagMjServerPlayPermission {
    bool IsSoundFor(std::uint32_t receiver) const;
    void Fields(Velkor::FieldVisitor& v);
};

/// Its tile isn't read.
struct PlayTin : PvMobile::tagMjServerPlayPermission {
    void Fields(Velkor::FieldVisitor& v);
};

/// Its tile is a `ChowWord`, and its run stays inside the suit.
struct PlayEat : PvMobile::tagMjServerPlayPermission {
    PlayEat() { tile = ChowWord(Tile::Of(Characters, 0), ChowType::Lowest); }
    Meld Run() const { return Meld::OfChow(tile, ChowTypeOf(tile)); }
    void Fields(Velkor::FieldVisitor& v);
};

struct PlayThrow {
    std::uint32_t thrower = 0;
    std::uint32_t source = 0;
    std::uint8_t action = 0;
    Tile tile;  // the card action stands in the low four bits of its high byte
    bool flag = false;
    Tile secondTile;
    ClaimFlags claims = 0;  // of the receiver

    void Fields(Velkor::FieldVisitor& v);
};

/// Nobody took the discard. Without a tile it only closes an offer.
struct PlayPass {
    std::uint32_t discarder = 0;
    Tile tile;

    void Fields(Velkor::FieldVisitor& v);
};

/// The client has shown a discard.
struct ThrowAck {
    std::uint32_t userId = 0;
    std::uint16_t throwCount = 0;  // discards of the hand so far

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
    Mj::MJ_CARD tile;  // always none

    void Fields(Velkor::FieldVisitor& v);
};

struct MjClientEmote {
    std::uint32_t userId = 0;
    std::uint8_t emote = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
