#pragma once
#include <compare>
#include <cstdint>
#include <string>

namespace Mj {

using MJWORD = std::uint16_t;

enum Suit : std::uint8_t { Characters, Dots, Bamboo, Honours, Flowers };

inline constexpr int kSeats = 4;
inline constexpr int kKinds = 34;     // different tiles without the flowers; there are four of each
inline constexpr int kPictures = 42;  // tile pictures: one for each kind, and the eight flowers

/// A tile, as the platform encodes it: the suit in bits 4-7, and the rank, counted from 0, in bits 0-3. The default value means "no tile".
/// Some records store something else in the high byte; `Plain` removes it.
struct MJ_CARD {
    static constexpr MJWORD kNone = 0xFFFF;
    MJWORD value = kNone;

    static constexpr MJ_CARD Of(int suit, int rank) { return {static_cast<MJWORD>(suit * 16 + rank)}; }
    static constexpr MJ_CARD FromIndex(int index) { return Of(index / 9, index % 9); }
    /// Returns no tile if there is no such picture.
    static constexpr MJ_CARD FromPicture(int picture) {
        if (picture < 0 || picture >= kPictures) return {};
        return picture < kKinds ? FromIndex(picture) : Of(Flowers, picture - kKinds);
    }

    constexpr explicit operator bool() const { return value != kNone; }
    constexpr int Suit() const { return value >> 4 & 15; }
    constexpr int Rank() const { return value & 15; }
    constexpr int High() const { return value >> 8; }
    constexpr MJ_CARD Plain() const { return {static_cast<MJWORD>(value & 0xFF)}; }  // returns the tile without the high byte

    constexpr int Index() const { return Suit() * 9 + Rank(); }                       // 0-33; greater for flowers and "no tile"
    constexpr int Picture() const { return IsFlower() ? kKinds + Rank() : Index(); }  // number in the names of picture files
    constexpr bool IsNumber() const { return Suit() < Honours && Rank() < 9; }
    constexpr bool IsHonour() const { return Suit() == Honours && Rank() < 7; }
    constexpr bool IsFlower() const { return Suit() == Flowers && Rank() < 8; }
    constexpr bool IsKind() const { return IsNumber() || IsHonour(); }
    constexpr bool IsTile() const { return IsKind() || IsFlower(); }
    std::string Text() const;  // for example "4條", "白" or "花"; empty if this isn't a tile

    constexpr MJ_CARD operator+(int ranks) const { return {static_cast<MJWORD>(value + ranks)}; }
    constexpr MJ_CARD operator-(int ranks) const { return *this + -ranks; }
    constexpr auto operator<=>(const MJ_CARD&) const = default;
};
using Tile = MJ_CARD;

/// Which tile of a chow's run is the claimed one. Several possible chows are a sum of these values.
namespace ChowType {
enum : std::uint8_t { Highest = 1, Middle = 2, Lowest = 4 };
}

/// A chow, pung or kong. The default value means "no meld". A player has at most five.
struct Meld {
    enum Kind : std::uint8_t { Chow, Pon, ExposedKong, ConcealedKong };

    MJWORD value = Tile::kNone;

    /// For a chow, `tile` is the lowest one, and `place` says which one was claimed: from 0 for the lowest to 2 for the highest. `tile` is
    /// "no tile" for an opponent's concealed kong until the end of the round.
    static constexpr Meld Of(Kind kind, Tile tile, int place = 0) {
        return {static_cast<MJWORD>(place << 12 | kind << 8 | tile.Plain().value)};
    }
    /// Returns the chow that `claimed` makes for a `ChowType`. If `type` is a sum of several, the lowest bit counts. Returns no meld if the
    /// suit has no such run.
    static constexpr Meld OfChow(Tile claimed, int type) {
        const int place = type & ChowType::Highest ? 2 : type & ChowType::Middle ? 1 : 0;
        const int lowest = claimed.Rank() - place;
        if (!(type & 7) || !claimed.IsNumber() || lowest < 0 || lowest > 6) return {};
        return Of(Chow, claimed.Plain() - place, place);
    }

    constexpr explicit operator bool() const { return value != Tile::kNone; }
    constexpr Kind GetKind() const { return static_cast<Kind>(value >> 8 & 15); }
    constexpr Tile GetTile() const { return Tile{value}.Plain(); }
    constexpr int Place() const { return value >> 12; }
    constexpr bool IsKong() const { return GetKind() == ExposedKong || GetKind() == ConcealedKong; }

    constexpr bool operator==(const Meld&) const = default;
};

/// Returns the tile field for a chow's record: the claimed tile, with the `ChowType` in the top four bits. Client and server both use it.
constexpr Tile ChowWord(Tile claimed, int type) { return {static_cast<MJWORD>(claimed.value | type << 12)}; }
constexpr int ChowTypeOf(Tile word) { return word.value >> 12; }

}
